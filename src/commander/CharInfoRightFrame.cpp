/*
 * Lays out three radio tabs above a card and swaps the content of the panel beneath them.
 * CharRightInfoProxy keeps one entry per tab: the button, a function that makes the content, and
 * the content once made. Taps and the constructor's first call both go through show(), which hides
 * the old content, then either shows and refreshes what exists or makes it and adds it to grpTab.
 */
#include "commander/CharInfoRightFrame.h"

#include "commander/CharEquipImproveProxy.h"
#include "commander/CharPropertyProxy.h"
#include "core/GameText.h"

namespace kv {

CharInfoRightFrame::CharInfoRightFrame() : Layout(944, 888) {
    setTouch(Touch::CHILDREN);
    const auto tabs = std::make_shared<RadioGroup>();
    const auto tab = [&](const std::string& caption, f64 x) {
        return part<C2DRadioButton>(RadioButtonNoDotSkin, caption)
            .at(x, -50)
            .set(&RadioButton::setGroup, tabs);
    };
    build({
        part<C2DImage>(ui("public/card.png")).at(0, 30).sized(944, 858),
        tab(GameText::COMMANDER_PROPERTY, 40).as(NAMED(btnProperty)),
        tab(GameText::COMMANDER_UPGRADE, 296).as(NAMED(btnUpgrade)),
        tab(GameText::COMMANDER_ENHANCE, 552).as(NAMED(btnEquipEnhance)),
        part<Node>().as(NAMED(grpTab)).touch(Touch::CHILDREN),
    });
    btnProperty->setSelected(true);
}

CharRightInfoProxy::CharRightInfoProxy(std::shared_ptr<CharInfoRightFrame> frame)
    : m_frame(std::move(frame)) {
    // One recipe for contents with and without a panel argument: the unary plus turns the lambda
    // into the plain function pointer that Tab::make holds.
    const auto make = []<class Content>() {
        return +[](const std::shared_ptr<Node>& panel) -> std::unique_ptr<CharInfoTab> {
            if constexpr (std::is_default_constructible_v<Content>)
                return std::make_unique<Content>();
            else
                return std::make_unique<Content>(panel);
        };
    };
    m_tabs.push_back({m_frame->btnProperty, make.operator()<CharPropertyProxy>()});
    m_tabs.push_back({m_frame->btnUpgrade, make.operator()<CharEquipUpgradeProxy>()});
    m_tabs.push_back({m_frame->btnEquipEnhance, make.operator()<CharEquipEnhanceProxy>()});
    // Each handler keeps a reference into m_tabs, so the three entries must be in place first; a
    // later push_back could move them and leave the handlers dangling.
    for (Tab& tab : m_tabs)
        m_taps += tab.button->on(EventType::TAP, [this, &tab] { show(tab); });
    show(m_tabs.front());
}

void CharRightInfoProxy::release() {
    m_taps.endAll();
    for (Tab& tab : m_tabs)
        if (tab.content) tab.content->release();
}

void CharRightInfoProxy::show(Tab& tab) {
    if (m_shown == &tab) return;
    if (m_shown) m_shown->content->frame()->setVisible(false);
    m_shown = &tab;
    if (tab.content) {
        tab.content->frame()->setVisible(true);
        return tab.content->refreshSelectEquip();
    }
    // New content gets no refreshSelectEquip(); that call is for a return to the tab.
    tab.content = tab.make(m_frame);
    m_frame->grpTab->add(tab.content->frame());
}

}  // namespace kv
