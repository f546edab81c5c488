/*
 * Joins the server's notices on relations to BuddyModel and RelationModel, and those models'
 * events to lines in the chat. A notice changes a model, the model sends an event if something has
 * changed, and the handlers here look up the name in BuddyModel and write the line. The network
 * side and the model side share one set of subscriptions, which release() ends together.
 */
#include "social/friend/RelationManager.h"

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "social/friend/BuddyModel.h"
#include "social/friend/RelationModel.h"

namespace kv {

namespace {

void tell(const std::string& text, const std::string& name) {
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT, fill(text, {{GameText::WILDCARD_NAME, name}}));
}

/// Nothing is said of a player whose name isn't known.
void tellChange(const std::string& uuid, const std::string& text) {
    if (const auto brief = BuddyModel::getInstance().getBuddyBrief(uuid))
        tell(text, CHtml::replaceLessThan(brief->m_name));
}

void tellOnlineState(const std::string& uuid) {
    const auto brief = BuddyModel::getInstance().getBuddyBrief(uuid);
    // State changes arrive for any player whose brief is known, so those who aren't friends are
    // dropped here.
    if (!brief || !RelationModel::getInstance().isFriend(uuid)) return;
    tell(brief->m_online == 1 ? GameText::TIP_46 : GameText::TIP_47,
         CHtml::generateColorText(CHtml::replaceLessThan(brief->m_name), "#FF0000"));
}

}  // namespace

RelationManager::RelationManager() {
    listenToServer();
    listenToModels();
}

void RelationManager::listenToServer() {
    // The handlers outlive this method, but what they capture are the static models themselves,
    // not locals.
    RelationModel& relations = RelationModel::getInstance();
    BuddyModel& buddies = BuddyModel::getInstance();
    m_subscriptions += NetMsg::on<NotifyBuddyBrief>([&](const NotifyBuddyBrief& notice) {
        buddies.addBuddyList(notice.m_briefVec);
        Send::sendMessage(MsgType::BUDDY_BRIEF_ADD);
    });
    m_subscriptions += NetMsg::on<UpdateBuddyBrief>(
        [&](const UpdateBuddyBrief& notice) { buddies.updateBuddyLevel(notice.m_data); });
    m_subscriptions += NetMsg::on<NotifyRelationInit>([&](const NotifyRelationInit& notice) {
        relations.initRelation(notice.m_friendVec, notice.m_blackVec, notice.m_enemyVec);
    });
    m_subscriptions += NetMsg::on<NotifyAddRelationInfo>([&](const NotifyAddRelationInfo& notice) {
        // The brief has to come first: addRelation sends the event that makes tellChange look up
        // the name, and without a brief nothing would be said.
        buddies.addBuddy(notice.m_info);
        relations.addRelation(notice.m_type, notice.m_info.m_charUuid, notice.m_killCount);
    });
    m_subscriptions += NetMsg::on<NotifyDeleteRelation>([&](const NotifyDeleteRelation& notice) {
        relations.deleteRelation(notice.m_charUuid, notice.m_type);
    });
    m_subscriptions += NetMsg::on<UpdateEnemyKillCount>([&](const UpdateEnemyKillCount& notice) {
        relations.setEnemyKillCount(notice.m_charUuid, notice.m_killCount);
    });
}

void RelationManager::listenToModels() {
    RelationModel& relations = RelationModel::getInstance();
    const auto tells = [&](const Message<std::string>& event, const std::string& text) {
        // The handler holds a reference to the text, so a temporary string must not be passed
        // here.
        m_subscriptions +=
            relations.getMessage(event, [&text](const std::string& uuid) { tellChange(uuid, text); });
    };
    // Moving somebody from the blacklist to the friends gives two lines, TIP_50 and then TIP_42.
    // Enemies have no line, as their events aren't subscribed to.
    tells(RelationEvent::FRIEND_ADD, GameText::TIP_42);
    tells(RelationEvent::FRIEND_DELETE, GameText::TIP_48);
    tells(RelationEvent::BLACK_ADD, GameText::TIP_49);
    tells(RelationEvent::BLACK_DELETE, GameText::TIP_50);
    m_subscriptions += BuddyModel::getInstance().getMessage(BuddyEvent::ONLINE_STATE_CHANGE, tellOnlineState);
}

}  // namespace kv
