/*
 * Subscribes to the campaign's network notices and passes their contents on. City information and
 * records go to PveLockModel, chapter scenes to ActInstanceModel, and sweep awards straight to a
 * window. The subscriptions are collected in m_handlers, so they last until release ends them.
 */
#include "campaign/CampaignManager.h"

#include "campaign/PveLockModel.h"
#include "campaign/instances/ActInstanceModel.h"
#include "core/CWindowManager.h"
#include "net/NetMsg.h"

namespace kv {

CampaignManager::CampaignManager() {
    PveLockModel& model = PveLockModel::getInstance();
    m_handlers += NetMsg::on<NotifyCityInfoInit>(
        [&](const NotifyCityInfoInit& notice) { model.setPveInfo(notice.m_infoVec); });
    // An update takes the same way into the model as the first list.
    m_handlers +=
        NetMsg::on<UpdateCityInfo>([&](const UpdateCityInfo& notice) { model.setPveInfo(notice.m_infoVec); });
    m_handlers += NetMsg::on<NotifyPveRecordList>(
        [&](const NotifyPveRecordList& notice) { model.updateRecords(notice); });
    m_handlers += NetMsg::on<NotifyChapterScenes>(
        [](const NotifyChapterScenes& notice) { ActInstanceModel::getInstance().init(notice); });
    m_handlers += NetMsg::on<NotifySweepAward>([](const NotifySweepAward& notice) {
        CWindowManager::getInstance().openWindow(WindowId::PVE_SWEEP_RESULT, notice.m_awards);
    });
}

}  // namespace kv
