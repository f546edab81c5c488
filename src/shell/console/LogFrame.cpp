/*
 * Builds a panel with two tabs, a text area and a command line, and connects them. A change of tab
 * and an update of `CLog` both lead to `showList`, which writes the whole text anew. Lines added
 * to `ConsoleModel` are handed on to `CLog`. The button and the Enter key share `sendCommand`.
 */
#include "shell/console/LogFrame.h"

#include "core/CLog.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "protocol/LoginMessages.h"
#include "shell/console/ConsoleModel.h"

namespace kv {

LogFrame::LogFrame() : Layout(720, 1080) {
    constexpr Colour BACKGROUND{0x07141d, 0.88};
    const auto kinds = std::make_shared<RadioGroup>();
    const auto tab = [&](const char* caption, f64 x) {
        return part<C2DRadioButton>(RadioButtonNoDotSkin, caption)
            .at(x, 16)
            .set(&RadioButton::setGroup, kinds);
    };
    build({
        part<Box>(BACKGROUND).filling(),
        tab("Log", 24).as(NAMED(btnLog)),
        tab("Net", 280).as(NAMED(btnNet)),
        part<TextArea>().as(NAMED(txtList)).at(24, 124).sized(672, 820).set(&TextArea::setFontSize, 24),
        part<InputField>("GM").as(NAMED(txtGm)).at(24, 968).sized(480, 88),
        part<C2DButton>(Btn_180_75_blue, "Send").as(NAMED(btnGm)).at(516, 974),
    });
    setName("LogFrame");
    btnLog->setSelected(true);

    keep(btnLog->on(EventType::CHANGE, [this] { showList(); }));
    keep(btnNet->on(EventType::CHANGE, [this] { showList(); }));
    keep(btnGm->on(EventType::TAP, [this] { sendCommand(); }));
    keep(txtGm->on(EventType::ENTER, [this] { sendCommand(); }));
    keep(CLog::UPDATE.listen([this] { showList(); }));
    keep(ConsoleModel::getInstance().getMessage(ConsoleEvent::TEXT_APPEND,
                                                [](const std::string& line) { CLog::log(line); }));
    // The tab was selected before anything listened, so the first filling needs its own call.
    showList();
}

void LogFrame::showList() {
    std::string all;
    for (const std::string& line : btnNet->isSelected() ? CLog::netList() : CLog::infoList())
        all += line + "\n";
    txtList->setText(all);
}

void LogFrame::sendCommand() {
    const CharModel& character = CharModel::getInstance();
    // Whoever is no game master sends nothing, and the typed text stays in the field. It is
    // emptied after a command was sent.
    if (txtGm->text().empty() || !character.isGM) return;
    NetMsg::send(GmCommand{.m_command = txtGm->text(), .m_gmName = character.charName});
    txtGm->setText("");
}

}  // namespace kv
