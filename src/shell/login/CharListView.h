#pragma once

#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "protocol/CharMessages.h"
#include "resources/tables/PreloadTempletManager.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A commander to choose.
class CharItemRenderer : public RowOf<CharPickInfo> {
public:
    CharItemRenderer();

protected:
    void show(const CharPickInfo& character) override;

private:
    std::shared_ptr<C2DImage> imgHead;
    std::shared_ptr<TextLabel> lblName, lblLevel;
};

class CharListFrame : public Layout {
public:
    CharListFrame();
    std::shared_ptr<List> lstCharList;
    std::shared_ptr<C2DButton> btnLogin;
};

/// The commanders of the account. With one of them the player goes into the world.
class CharListView : public Node, public IEnter {
public:
    static std::vector<std::string> largePictures() { return {ui("createchar/background.png")}; }

    CharListView();
    void release() override;
    void enter() override { login(); }

private:
    void login() const;

    std::shared_ptr<CharListFrame> m_frame;
    std::optional<PreloadTempletManager> m_tables;
};

}  // namespace kv
