/*
 * Lays out a portrait in three variants and fills it, either once for some other player or
 * continuously for the player's own commander. The frame knows only positions and states; the two
 * proxies write into its named parts. The one for the player's own commander reads from the
 * character model at the start and again at each change it subscribes to.
 */
#include "shell/home/PortraitFrame.h"

#include <fmt/format.h>

#include "core/ResPath.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"

namespace kv {

namespace {

constexpr const char *NORMAL = "Normal", *NO_TEXT = "noText", *LITTLE = "Little";

/// The two small states have a smaller head, in a plate of its own.
template <class T>
Part<T> placed(Part<T> control, const Rect& full, const Rect& small) {
    // Gives one property its full value by default and the small value in both small states. The
    // head's width, for instance, is 130 in "Normal" and 112 in "noText" and "Little". It captures
    // by reference, which is fine as it is used only within this call.
    const auto differs = [&](void (Node::*set)(f64), f64 inFull, f64 inSmall) {
        control.varies(set, inFull, {{NO_TEXT, inSmall}, {LITTLE, inSmall}});
    };
    differs(&Node::setX, full.x, small.x);
    differs(&Node::setY, full.y, small.y);
    differs(&Node::setWidth, full.width, small.width);
    differs(&Node::setHeight, full.height, small.height);
    return control;
}

// The font size varies along with the box. The name is set at 32 in "Normal" but at 36 in the
// small states, where its box is wider and taller; longer texts shrink to fit.
Part<TextLabel> text(const Rect& full, const Rect& small, f64 size, f64 smallSize) {
    return placed(part<TextLabel>(), full, small)
        .set(&Label::setShrinking, true)
        .varies(&Label::setFontSize, size, {{NO_TEXT, smallSize}, {LITTLE, smallSize}});
}

}  // namespace

PortraitFrame::PortraitFrame(const std::string& state) : Layout(420, 150) {
    setTouch(Touch::SELF);
    // "LV." is a label of its own only in "Little", at x 146 with the number following at 194. In
    // "Normal" lblLevel stands alone, so a prefix there has to be part of its text. The head has
    // no restriction and appears in all three states.
    build({
        part<C2DImage>(ui("home/head_bg.png")).only({NORMAL}),
        part<C2DImage>(ui("public/inset.png")).sized(124, 124).only({NO_TEXT, LITTLE}),
        placed(part<C2DImage>().as(NAMED(imgHead)), {10, 10, 130, 130}, {6, 6, 112, 112}),
        text({164, 34, 210, 42}, {146, 12, 250, 50}, 32, 36)
            .as(NAMED(lblPlayerName))
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        text({0, 0, 0, 0}, {146, 64, 50, 40}, 28, 28)
            .set(&Label::setText, "LV.")
            .set(&Label::setColour, 0x8fe9ff)
            .only({LITTLE}),
        text({164, 78, 110, 36}, {194, 64, 100, 40}, 28, 28)
            .as(NAMED(lblLevel))
            .set(&Label::setColour, 0x8fe9ff)
            .set(&Label::setOutline, 0x0a1a26, 2)
            .only({NORMAL, LITTLE}),
        part<C2DImage>().as(NAMED(imgVipLv)).at(286, 76).sized(92, 40).only({NORMAL}),
    });
    // The states are declared before one is chosen. The argument must be one of these three
    // strings, spelled exactly so.
    setStates({NORMAL, NO_TEXT, LITTLE});
    setState(state);
}

// Writes a snapshot and subscribes to nothing, so a later change needs another call. The level is
// a bare number, and the VIP badge is left as it was.
void PortraitProxy::setPlayer(u32 avatarId, u32 level, const std::string& name) {
    m_frmPortrait->imgHead->setSource(CharTool::getCharHead(avatarId));
    m_frmPortrait->lblLevel->setText(fmt::to_string(level));
    m_frmPortrait->lblPlayerName->setText(name);
}

// The name is written once and has no subscription here, while level, head and VIP badge each
// follow an event of their own. The handlers capture this, and release() ends them.
SelfHeadProxy::SelfHeadProxy(std::shared_ptr<PortraitFrame> frmPortrait)
    : m_frmPortrait(std::move(frmPortrait)) {
    CharModel& character = CharModel::getInstance();
    m_frmPortrait->lblPlayerName->setText(character.charName);
    showLevel();
    showHead();
    showVip();
    m_subscriptions += character.getMessage(CharEvent::LEVEL_CHANGE, [this](u32) { showLevel(); });
    m_subscriptions += character.getMessage(CharEvent::CHAR_AVATAR_CHANGE, [this] { showHead(); });
    m_subscriptions += character.getMessage(CharEvent::VIP_POINT_CHANGE, [this] { showVip(); });
    m_subscriptions += m_frmPortrait->on(
        EventType::TAP, [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::SELF_INFO); });
}

void SelfHeadProxy::showLevel() {
    // The prefix is written into the text itself, which suits the "Normal" state, where no
    // separate "LV." label is shown.
    m_frmPortrait->lblLevel->setText(fmt::format("LV.{}", u32(CharModel::getInstance().level)));
}

void SelfHeadProxy::showHead() {
    m_frmPortrait->imgHead->setSource(CharTool::getCharHead(CharModel::getInstance().charAvatarId));
}

// Level 0 has no badge: it is hidden and the picture list isn't consulted. The event reports
// points rather than levels, so this often may set the same picture again, which does no harm.
void SelfHeadProxy::showVip() {
    const u32 level = VipTool::getSelfVipLevel();
    m_frmPortrait->imgVipLv->setVisible(level > 0);
    if (level > 0) m_frmPortrait->imgVipLv->setSource(ResPath::IMG_VIP_LEVEL_LIST[level]);
}

}  // namespace kv
