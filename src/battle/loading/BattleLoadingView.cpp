/*
 * Runs the loading screen from the choice of what it shows to the request to enter the battle. The
 * constructor builds the frame for the room, and the frame's change of state calls start(), which
 * fills it, plays the entrance, listens to the other players and loads. Progress goes to the bar,
 * the convoy and the server. When all is loaded, the pictures are uploaded, and a second later
 * enter() sends the request and starts a deadline, which each report of a player's progress
 * renews. Timers, movements and loader are members so that release() can end them.
 */
#include "battle/loading/BattleLoadingView.h"

#include <fmt/format.h>

#include "battle/BattleNeeds.h"
#include "battle/BattleTool.h"
#include "battle/hud/HudParts.h"
#include "battle/map/ScrollDefine.h"
#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "shell/SoundTool.h"
#include "theme/ReadyPictures.h"

namespace kv {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

namespace {

// Rooms that are neither PVP, free nor automatic are shown as a journey, so a new kind of room
// ends up there unless it is added here.
const char* stateOf(i32 room) {
    if (room == ROOM_PVP || room == ROOM_FREELY) return BattleLoadingFrame::STATE_PVP;
    return isAutomatic(room) ? BattleLoadingFrame::STATE_HERO : BattleLoadingFrame::STATE_PVE;
}

/// The cards of the player's tanks in this battle: the one to drive, and those that help where there is room
/// for them.
std::vector<std::string> ownCards(const MapTemplet& map) {
    // In this room the card comes from the player's entry in the battle, not from the tanks he
    // owns. If he has no entry yet, his own tanks are shown as in other rooms.
    if (const CHAR_BRIEF* self = battle().getPlayerInfo(CharModel::getInstance().charOid);
        self && battle().roomType == ROOM_HAPPY)
        return {TankInstanceTool::getTankAvatarByBrief(self->otherData)};
    std::vector<TankPtr> tanks{battle().roomType == ROOM_SOLO
                                   ? TankInstanceTool::getSoloOnBattleTank()
                                   : TankInstanceModel::getInstance().getOnBattleTank()};
    // The helpers come after the player's own tanks, because the first card is the one shown in
    // front.
    if (map.nRedNum > 1) std::ranges::copy(TankInstanceTool::getAssistTankList(), std::back_inserter(tanks));
    std::vector<std::string> cards;
    // An empty slot is left out, so the next tank moves up and no gap is shown.
    for (const TankPtr& tank : tanks)
        if (tank) cards.push_back(TankInstanceTool::getTankAvatarByInstance(*tank));
    return cards;
}

/// The picture of the boss, or of the stage. Battles that follow another one belong to its stage.
std::string goalOf(const MapTemplet& map) {
    if (!map.szBossImage.empty()) return ResPath::MAP_FILE_PATH + map.szBossImage;
    for (const CityTemplete* stage : CityTempleteData::arrCitys()) {
        const MapTemplet* first = MapTempletData::getTemplet(stage->nMapId);
        // If a stage has map 5 and map 5 leads on to map 6, both 5 and 6 give the picture of that
        // stage. Only this one step is followed.
        if (stage->nMapId == map.nMapId || (first && first->nNextMapId == map.nMapId))
            return ResPath::IMG_INSTANCE_STATION_PATH + stage->szGuiImage;
    }
    // An empty path tells showJourney() that there is no goal to show.
    return {};
}

// This only looks into the pools and loads nothing, so it has to run after the file is there. What
// is neither an image nor a sheet is taken for an animation, whose sheet is the picture; a missing
// sheet or animation gives an empty image.
Image imageOf(const BattleFile& file) {
    const ResourcesPools& pools = ResourcesPools::instance();
    if (file.type == PreloadBase::IMAGE) return pools.getTexture(file.path);
    if (file.type == PreloadBase::SPRITE_SHEET) {
        const auto sheet = pools.getTextureAtlas(file.path);
        return sheet ? sheet->whole() : Image();
    }
    const auto animation = pools.getSkeletonFactory(file.path);
    return animation ? animation->sheet : nullptr;
}

LoadingTeams teamsOn(const MapTemplet* map) {
    // The frame is built before start() can report a missing map. Without seats each team still
    // gets one cell, so building it works.
    if (!map) return {};
    return {map->nRedNum, map->nBlueNum, battle().getSelfCampType() == CAMP_B};
}

}  // namespace

BattleLoadingView::BattleLoadingView()
    : m_map(MapTempletData::getTemplet(battle().mapId)),
      m_frame(std::make_shared<BattleLoadingFrame>(stateOf(battle().roomType), teamsOn(m_map))) {
    // The room's standard is set before the scale is worked out, and both before loading begins,
    // because upload() prepares the pictures for scaleInBattle.
    ScrollDefine::setStandard(battle().roomType);
    GlobalData::scaleInBattle = ScrollDefine::battleScale(GlobalData::stageWidth, GlobalData::stageHeight);
    GUITools::windowScale(*this);
    add(m_frame);
    add(m_uploads);
    // The frame's parts are filled only when it reports its state, not here in the constructor.
    keep(m_frame->on(EventType::STATE_CHANGE, [this] { start(); }));
    SoundTool::playMusic(ResPath::MP3_BATTLE_BGM);
}

void BattleLoadingView::release() {
    // The timers end first, so that neither the request to enter nor the offer to go home comes
    // from a screen that has been left. The cells are cleared before the frame goes, since they
    // work on its parts.
    m_enter.end();
    m_patience.end();
    m_movements.endAll();
    m_loader.reset();
    for (auto& side : m_cells)
        side.clear();
    Node::release();
    GUITools::releaseChild(m_frame);
}

void BattleLoadingView::start() {
    // Nothing is shown or loaded without a map: showJourney() reads m_map without a check and
    // relies on this return.
    if (!m_map) {
        CLog::log(fmt::format("无效的地图模板ID:{}", battle().mapId), "BattleLoadingView");
        return BattleTool::offerWayHome(GameText::BATTLE_NO_MAP);
    }
    m_frame->lblMapName->setText(BattleTool::getMapName());
    const std::string& state = m_frame->state();
    if (state == BattleLoadingFrame::STATE_PVE)
        showJourney();
    else if (state == BattleLoadingFrame::STATE_PVP)
        showTeams();
    else
        showCommanders();
    showEntrance();
    listenToPlayers();
    // Last, so that the first progress finds the texts filled and the listeners in place.
    load();
}

// ---- who fights where

void BattleLoadingView::showJourney() {
    constexpr f64 ALONE_IN_THE_MIDDLE = -390;
    m_frame->frmTanks->show(ownCards(*m_map), CharModel::getInstance().charName);
    const std::string picture = goalOf(*m_map);
    // With no goal on the left, the convoy moves 390 pixels that way and stands in the middle.
    if (picture.empty()) m_frame->frmTanks->setX(ALONE_IN_THE_MIDDLE);
    keep(loadSoon(picture, [this](const Showable& goal) {
        m_frame->imgGoal->setImage(goal.picture);
        // Made invisible in the same step in which it gets its picture, so it doesn't flash up
        // before it fades in.
        m_frame->imgGoal->setAlpha(0);
        m_movements += play(fadeTo(m_frame->imgGoal, 1, 0.2));
    }));
}

void BattleLoadingView::showTeams() {
    const auto show = [this](const BattleLoadingTeamFrame& team, i32 camp) {
        auto& cells = cellsOf(camp);
        for (const auto& cell : {team.cvsLoading0, team.cvsLoading1, team.cvsLoading2}) {
            // The seat is the number of cells so far: 0, 1, 2. All three are taken, even those
            // that aren't present, so a seat is also the index into cells, on which the handlers
            // below rely.
            const i32 seat = i32(cells.size());
            cells.emplace_back(cell).initPlayerFrame(camp, seat);
        }
    };
    show(*m_frame->frmTeam, CAMP_A);
    show(*m_frame->frmBlueTeam, CAMP_B);
}

void BattleLoadingView::showCommanders() {
    const auto show = [](C2DAnimClip& portrait, TextLabel& words, const LineupLeader& leader) {
        portrait.setSource(CharTool::getCharAvatarSource(leader.avatar));
        words.setText(fmt::format("LV.{} {}", leader.level, leader.name));
    };
    const CharModel& self = CharModel::getInstance();
    show(*m_frame->imgSelfAvatar, *m_frame->lblSelfDesc, {self.charAvatarId, self.level, self.charName});
    const CHALLENGE_BRIEF& rival = battle().enemyChallengeBrief;
    // In an expedition the rival's leader comes from battleNeeds(); elsewhere the challenge brief
    // names him.
    show(*m_frame->imgEnemyAvatar, *m_frame->lblEnmeyDesc,
         battle().roomType == ROOM_EXPEDITION
             ? battleNeeds().getExpeditionLeader()
             : LineupLeader{rival.m_nAvatar, rival.m_nLevel, rival.m_szName});
}

/// The sides come in, and the two letters between them hit the ground.
void BattleLoadingView::showEntrance() {
    constexpr f64 FALL = 0.2, SHAKE = 8;
    constexpr Point FROM_FAR_LEFT{-500, 0}, FROM_FAR_RIGHT{500, 0};
    if (m_frame->frmTanks) comeIn({m_frame->frmTanks}, FROM_FAR_RIGHT);
    if (m_frame->frmTeam) {
        // Each team comes from the edge on its own side. For a player in B, team A stands on the
        // right and so comes from the right.
        const bool isPlayerInB = battle().getSelfCampType() == CAMP_B;
        comeIn({m_frame->frmTeam}, isPlayerInB ? FROM_FAR_RIGHT : FROM_FAR_LEFT);
        comeIn({m_frame->frmBlueTeam}, isPlayerInB ? FROM_FAR_LEFT : FROM_FAR_RIGHT);
    }
    if (!m_frame->imgVersus) return;
    const auto& versus = m_frame->imgVersus;
    const Point middle{versus->width() / 2, versus->height() / 2};
    versus->setPivot(middle);
    // The pivot goes to the middle so that the letters shrink around it, and the position moves by
    // the same amount. At 734 and 400 wide they would get pivot 200 and position 934, which at
    // scale 1 is the same place as before.
    versus->setPosition(versus->x() + middle.x, versus->y() + middle.y);
    versus->setScale(2.5);
    // One after the other: the frame shakes only when the letters have reached their size, as if
    // they had struck it.
    playWhenSeen(*versus, inOrder({scaleTo(versus, 1, {FALL, Ease::QUAD_IN}),
                                   moveToY(m_frame, SHAKE, {0.04, Ease::LINEAR, true})}));
}

// ---- who else loads

void BattleLoadingView::listenToPlayers() {
    keep(RoomModel::getInstance().getMessage(
        RoomEvent::LOAD_AND_DELAY_CHANGE, [this](const NotifyLoadedRate& rate) {
            // The deadline runs only after enter(). Before that a report must not start it, or a
            // slow loader would be sent home while still loading.
            if (m_patience.isActive()) waitForTheOthers();
            for (const i32 camp : {CAMP_A, CAMP_B}) {
                const i32 seat = battle().getPlayerInfoIndex(camp, rate.m_nTankId);
                auto& cells = cellsOf(camp);
                // The tank belongs to one camp at most, so the other lookup finds no seat. The
                // upper bound matters as well: outside PVP there are no cells at all, and a team
                // has three at most.
                if (seat >= 0 && std::size_t(seat) < cells.size())
                    cells[std::size_t(seat)].updatePlayerDelayAndLoad(rate.m_nDelay, rate.m_nLoaded);
            }
        }));
    if (m_frame->state() != BattleLoadingFrame::STATE_PVP) return;
    const auto refillFrom = [this](i32 first, i32 camp) {
        auto& cells = cellsOf(camp);
        // A change at seat 1 fills seats 1 and 2 again, as those behind may have moved. A negative
        // slot starts at 0; converted to an unsigned number it would be huge and fill nothing.
        for (i32 seat = std::max(first, 0); std::size_t(seat) < cells.size(); ++seat)
            cells[std::size_t(seat)].initPlayerFrame(camp, seat);
    };
    BattleModel& players = BattleModel::getInstance();
    // refillFrom is copied into the handler, which is called long after this method has returned.
    keep(players.getMessage(BattleEvent::PLAYER_ADD, [refillFrom](const BattlePlayerAdd& player) {
        refillFrom(player.slotIndex, player.campType);
    }));
    keep(players.getMessage(BattleEvent::PLAYER_REMOVE, [refillFrom](const BattlePlayerRemove& player) {
        refillFrom(player.slotIndex, player.campType);
    }));
}

// ---- loading

void BattleLoadingView::load() {
    constexpr i64 UNTIL_ENTERING = 1000;
    // The loader must exist before anyone can listen to it, and the listeners must be there before
    // load(), or early reports would be lost.
    m_loader.emplace();
    keep(m_loader->UPDATE_PROGRESS.listen([this](i32 percent) { showProgress(percent); }));
    keep(m_loader->LOAD_FAIL.listen([] { BattleTool::offerWayHome(GameText::BATTLE_NO_MAP); }));
    keep(m_loader->LOAD_COMPLETE.listen([this] {
        // Only now are the battle's own files in the pools, where imageOf() looks for them. The
        // second before entering leaves time for the uploads.
        upload(filesOfBattle());
        m_enter = clock().after(UNTIL_ENTERING, [this] { enter(); });
    }));
    m_loader->load();
    upload(filesOfAllBattles());  // they are there, and the others take a while
}

/// The battle draws them from its first frame on, and those of the display at several sizes.
void BattleLoadingView::upload(const std::vector<BattleFile>& files) {
    const HudSizes display = HudSizes::now();
    for (const BattleFile& file : files) {
        const Image image = imageOf(file);
        m_uploads->add(image, GlobalData::scaleInBattle);
        // Only the sheet of the display goes on to the three further scales; the rest is prepared
        // for the scale of the battle alone.
        if (file.path != std::string(ResPath::GAME_UI)) continue;
        for (const f64 scale : {display.design, display.scale, display.skills})
            m_uploads->add(image, scale);
    }
}

void BattleLoadingView::showProgress(i32 percent) {
    m_frame->lblProgress->setText(fmt::format("{}%", percent));
    m_frame->frmLoading->setPercent(percent);
    if (m_frame->frmTanks) m_frame->frmTanks->driveTo(percent);
    // The server passes this on to the other players, whose cells for this player then move.
    BattleTool::syncLoadAndDelay(u32(percent));
}

void BattleLoadingView::enter() {
    NetMsg::send(RequestBattleEnter{.m_nSceneId = battle().sceneId});
    // From here on m_patience is active, and listenToPlayers() may renew it.
    waitForTheOthers();
}

/// As long as anybody gets on, the server may still wait for him.
void BattleLoadingView::waitForTheOthers() {
    // Assigning the new timer replaces the one before, so each report gives the full time again.
    // Only when no report comes for that long is the way home offered.
    m_patience =
        clock().after(BattleTool::UNTIL_ALL_IS_LOST, [] { BattleTool::offerWayHome(GameText::SYS_5); });
}

}  // namespace kv
