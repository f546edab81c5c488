#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "social/rank/RankProxyBase.h"
#include "social/rank/RankStructs.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// One of the three most popular players, on his step. Empty until the player is known. States: the places,
/// "NUM1" to "NUM3".
class CharPopularRender : public Layout {
public:
    CharPopularRender();
    void setChar(const CharPopularStruct& player);

    std::shared_ptr<C2DImage> imgHead;
    std::shared_ptr<TextLabel> lblCharName;
    std::shared_ptr<C2DImage> imgHeart;
    std::shared_ptr<NumLabel> lblOrzCount;
    std::shared_ptr<NumLabel_s> lblPower;

private:
    std::shared_ptr<Node> m_content;
};

class CharPopularFrame : public Layout {
public:
    CharPopularFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<Node> grpGround;  ///< confetti falls in front of it
    std::shared_ptr<CharPopularRender> csvChar1, csvChar2, csvChar3;
};

/// The three players who were worshipped most.
class CharPopularProxy : public RankProxyBase {
public:
    explicit CharPopularProxy(std::shared_ptr<CharPopularFrame> frame);

private:
    void take(const nlohmann::json& answer) override;

    std::shared_ptr<CharPopularFrame> m_frame;
};

/// The stage of the most popular players. It opens by itself once a login.
class CharPopularView : public CModalWindow, public IBack {
public:
    CharPopularView();
    void release() override;
    void back() override { closeSelf(); }

private:
    std::shared_ptr<CharPopularFrame> m_frame = std::make_shared<CharPopularFrame>();
    CharPopularProxy m_list{m_frame};
};

}  // namespace kv
