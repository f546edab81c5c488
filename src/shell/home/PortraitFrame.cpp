#include "shell/home/PortraitFrame.h"

#include <fmt/format.h>

#include "core/ResPath.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"

namespace kv {

PortraitFrame::PortraitFrame(const std::string& state) : Layout(420, 150) {
    setTouch(Touch::SELF);
    const auto text = [](double x, double y, double width, double size) {
        return part<TextLabel>()
            .at(x, y)
            .wide(width)
            .set(&Label::setFontSize, size)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("home/head_bg.png")),
        part<C2DImage>().as(NAMED(imgHead)).at(10, 10).sized(130, 130),
        text(164, 34, 210, 32).as(NAMED(lblPlayerName)).set(&Label::setColour, 0xfff1d9),
        text(164, 78, 110, 28)
            .as(NAMED(lblLevel))
            .set(&Label::setColour, 0x8fe9ff)
            .only({"Normal", "Little"}),
        part<C2DImage>().as(NAMED(imgVipLv)).at(286, 76).sized(92, 40).only({"Normal"}),
    });
    setStates({"Normal", "noText", "Little"});
    setState(state);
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
