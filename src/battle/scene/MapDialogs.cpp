/*
 * Shows and removes map dialogs when the battle sends their ids. Each message goes through find(),
 * which drops rows of another type, then through later(), which waits for the row's delay, and
 * ends in show() or remove(). Nodes are kept by id in m_shown, so removal needs nothing but the
 * id.
 */
#include "battle/scene/MapDialogs.h"

#include <fmt/format.h>

#include "battle/tables/DialogData.h"
#include "core/CLog.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"

namespace kv {

MapDialogs::MapDialogs(Node& layer, i32 dialogType, Make make)
    : m_layer(layer), m_type(dialogType), m_make(std::move(make)) {
    m_subscriptions += Send::getMessage(MsgType::SHOW_DIALOG, [this](u32 id) {
        // The row is held by pointer during the delay, so it has to stay in the table until then.
        if (const DialogTemplet* dialog = find(id)) later(dialog->nDelayTime, [=, this] { show(*dialog); });
    });
    m_subscriptions += Send::getMessage(MsgType::REMOVE_DIALOG, [this](u32 id) {
        if (const DialogTemplet* dialog = find(id)) later(dialog->iReuseD, [=, this] { remove(id); });
    });
}

const DialogTemplet* MapDialogs::find(u32 dialogId) const {
    const DialogTemplet* dialog = DialogData::getTemplet(dialogId);
    if (!dialog) CLog::log(fmt::format("无效的对话模板ID:{}", dialogId), "MapDialogs");
    return dialog && dialog->iType == m_type ? dialog : nullptr;
}

void MapDialogs::later(i64 seconds, std::function<void()> call) {
    if (seconds <= 0) return call();
    m_subscriptions += clock().after(seconds * 1000, std::move(call));
}

/// One that is shown again before it was removed stands there twice, and the first one stays.
void MapDialogs::show(const DialogTemplet& dialog) {
    const std::shared_ptr<Node> node = m_make(dialog);
    if (!node) return;
    node->setPosition(dialog.iReuseA, dialog.iReuseB);
    m_layer.add(node);
    m_shown[dialog.nId] = node;
    // Only dialogs of the sky get a timer, and -1 keeps even those until REMOVE_DIALOG.
    const bool isTimed = dialog.iType == DialogType::SKY_DIALOG && dialog.iTime != -1;
    if (isTimed) later(dialog.iTime, [this, id = dialog.nId] { remove(id); });
}

void MapDialogs::remove(u32 dialogId) {
    // An id that isn't shown gives an empty handle and does nothing, so a dialog's own timer and
    // REMOVE_DIALOG may both come.
    if (const auto shown = m_shown.extract(dialogId)) m_layer.remove(shown.mapped());
}

}  // namespace kv
