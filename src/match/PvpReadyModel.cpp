/*
 * Picks the player's own team out of a found match and keeps the records of its members current.
 * Later notices are matched by uuid against that team, and listeners get the index of the changed
 * member, which getCharInfoByIndex takes.
 */
#include "match/PvpReadyModel.h"

#include <algorithm>

#include "match/CampModel.h"
#include "player/CharModel.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"

namespace kv {
namespace {

const std::string& uuidOf(const CHAR_BRIEF& player) {
    return player.charData.szCharUuid;
}

}  // namespace

PvpReadyModel& PvpReadyModel::getInstance() {
    static PvpReadyModel model;
    return model;
}

void PvpReadyModel::initTeamInfo(const NotifyPairSceneStart& match) {
    m_starSecond = match.m_nTime;
    m_type = match.m_type;
    const CharModel& self = CharModel::getInstance();
    auto campA = CampTool::filterCharByCmp(match.m_charData, CAMP_TYPE::CAMP_A);

    if (m_type == ROOM_TYPE::ROOM_HAPPY) {  // everybody fights alone
        const auto own = std::ranges::find(campA, self.charOid,
                                           [](const CHAR_BRIEF& player) { return player.charData.nAcctId; });
        if (own != campA.end()) m_team = {*own};
        return;
    }
    auto campB = CampTool::filterCharByCmp(match.m_charData, CAMP_TYPE::CAMP_B);
    // Camp A is the fallback: it is also taken when the player stands in neither list.
    const bool isInB = std::ranges::find(campB, self.charUuid(), uuidOf) != campB.end();
    m_team = std::move(isInB ? campB : campA);
}

// Notices about anybody outside the team, such as an opponent, end here without a message. The
// record is written before the message goes out, so a listener already reads the new data.
void PvpReadyModel::updateCharInfo(const NotifyRoomCharChange& notice) {
    const auto player = std::ranges::find(m_team, notice.m_charData.szCharUuid, uuidOf);
    if (player == m_team.end()) return;
    player->charData = notice.m_charData;
    player->otherData = notice.m_otherData;
    player->isOpenMic = notice.m_isOpenMic;
    dispatchMsg(PvpReadyEvent::CHARINFO_UPDATE, static_cast<u32>(player - m_team.begin()));
}

}  // namespace kv
