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

/// Beside the head in the full portrait; the two small states have their texts above and below it.
template <class T>
Part<T> placed(Part<T> control, const Rect& full, const Rect& small) {
    const auto differs = [&](void (Node::*set)(f64), f64 inFull, f64 inSmall) {
        control.varies(set, inFull, {{NO_TEXT, inSmall}, {LITTLE, inSmall}});
    };
    differs(&Node::setX, full.x, small.x);
    differs(&Node::setY, full.y, small.y);
    differs(&Node::setWidth, full.width, small.width);
    differs(&Node::setHeight, full.height, small.height);
    return control;
}

Part<TextLabel> text(const Rect& full, const Rect& small, f64 size, f64 smallSize) {
    return placed(part<TextLabel>(), full, small)
        .set(&Label::setShrinking, true)
        .varies(&Label::setFontSize, size, {{NO_TEXT, smallSize}, {LITTLE, smallSize}})
        .varies(&Label::setAlign, TextAlign::LEFT,
                {{NO_TEXT, TextAlign::CENTRE}, {LITTLE, TextAlign::CENTRE}});
}

}  // namespace

PortraitFrame::PortraitFrame(const std::string& state) : Layout(420, 150) {
    setTouch(Touch::SELF);
    build({
        part<C2DImage>(ui("home/head_bg.png")).only({NORMAL}),
        part<C2DImage>(ui("public/inset.png")).at(40, 0).sized(120, 104).only({NO_TEXT, LITTLE}),
        placed(part<C2DImage>().as(NAMED(imgHead)), {10, 10, 130, 130}, {50, 2, 100, 100}),
        text({164, 34, 210, 42}, {0, 104, 200, 46}, 32, 36)
            .as(NAMED(lblPlayerName))
            .set(&Label::setColour, 0xfff1d9),
        text({164, 78, 110, 36}, {40, 0, 120, 34}, 28, 26)
            .as(NAMED(lblLevel))
            .set(&Label::setColour, 0x8fe9ff)
            .set(&Label::setOutline, 0x0a1a26, 2)
            .only({NORMAL, LITTLE}),
        part<C2DImage>().as(NAMED(imgVipLv)).at(286, 76).sized(92, 40).only({NORMAL}),
    });
    setStates({NORMAL, NO_TEXT, LITTLE});
    setState(state);
    if (state != NORMAL) setWidth(200);
}

void PortraitProxy::setPlayer(u32 avatarId, u32 level, const std::string& name) {
    m_frmPortrait->imgHead->setSource(CharTool::getCharHead(avatarId));
    m_frmPortrait->lblLevel->setText(fmt::to_string(level));
    m_frmPortrait->lblPlayerName->setText(name);
}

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
    m_frmPortrait->lblLevel->setText(fmt::format("LV.{}", u32(CharModel::getInstance().level)));
}

void SelfHeadProxy::showHead() {
    m_frmPortrait->imgHead->setSource(CharTool::getCharHead(CharModel::getInstance().charAvatarId));
}

void SelfHeadProxy::showVip() {
    const u32 level = VipTool::getSelfVipLevel();
    m_frmPortrait->imgVipLv->setVisible(level > 0);
    if (level > 0) m_frmPortrait->imgVipLv->setSource(ResPath::IMG_VIP_LEVEL_LIST[level]);
}

}  // namespace kv
