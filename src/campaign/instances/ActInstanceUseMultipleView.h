#pragma once

#include <array>
#include <optional>

#include "campaign/instances/ActInstanceTool.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class HeroUseMultipleFrame : public Layout {
public:
    static constexpr std::size_t CARDS = 2;

    HeroUseMultipleFrame();
    /// One card alone stands in the middle.
    void showCards(std::size_t count);

    std::array<std::shared_ptr<Node>, CARDS> grpCards;  ///< each holds one of the next two
    std::array<std::shared_ptr<Node>, CARDS> itemBgs;   ///< behind the chosen card
    std::array<std::shared_ptr<BagItemNumFrame>, CARDS> itemFrames;
    std::shared_ptr<C2DImage> imgLight;
    std::shared_ptr<C2DButton> btnUse, btnClose;
};

/// Offers the cards that multiply the reward of a treasure chapter. What a card does, the server decides, and
/// tells it with the chapter's record.
class ActInstanceUseMultipleView : public CModalWindow, public IBack {
public:
    explicit ActInstanceUseMultipleView(const ActInstanceStruct& chapter);
    void back() override { closeSelf(); }

private:
    void initMultiItem(const ActInstanceStruct& chapter);
    void onItemClick(std::size_t place);
    void onUseClick();

    std::shared_ptr<HeroUseMultipleFrame> m_frame = std::make_shared<HeroUseMultipleFrame>();
    std::array<std::optional<BagItemNumFrameProxy>, HeroUseMultipleFrame::CARDS> m_arrProxy;
    std::vector<u32> m_itemId;
    u32 m_selectItemId = 0;
    Subscription m_turning;
};

}  // namespace kv
