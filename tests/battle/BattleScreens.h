/*
 * Puts a whole battle into the models, so that its screens can be opened without a server. SetUp
 * reads the game tables, fills the player's account and garage, and waits for the shared battle
 * pictures; a test then calls begin to fill the battle, map and time models, and opens its view
 * after that. The state lies in singletons, which is why the helpers can be static and a view
 * finds the data without being handed it.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/tables/GameTables.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/TankModel.h"
#include "battle/preload/BattleLoadCommon.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/ServerTimeManager.h"
#include "platform/io/Device.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"
#include "protocol/EconomyCodes.h"
#include "protocol/MatchMessages.h"
#include "protocol/TankCodes.h"
#include "support/Drive.h"
#include "support/FakeLink.h"
#include "support/Players.h"
#include "support/Speak.h"
#include "support/TurnUntil.h"

namespace kv {

/// A battle of which only the models know: what its screens show of them.
struct BattleScreens : testing::Test {
    static constexpr u32 SELF = 1, OTHER = 7, SCENE = 5;
    static constexpr u32 MAP_VERSUS = 116, MAP_STAGE = 2011;

    FakeLink link;
    BattleLoadCommon common;

    void SetUp() override {
        setPictureFolders({device().facts.packageFolder});
        ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty());
        CharModel& self = CharModel::getInstance();
        self.charOid = SELF;
        self.charName = "铁甲先锋";
        self.charAvatarId = 57002;
        self.level = 22;
        // The first tank has the templet that begin hands to SELF, so the player's battle entry
        // has a match in the garage.
        TankInstanceModel::getInstance().initTankList({
            ownTank(100010, 31, TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE | TANK_EXT_FLAG_BIT::TEF_PVP),
            ownTank(100001, 28, TANK_EXT_FLAG_BIT::TEF_ASSISTANT),
        });
        bool isLoaded = false;
        // Listening has to start before load, and the subscription is declared after isLoaded so
        // that it ends first and cannot write to a flag that is gone.
        const Subscription loading = PreloadBase::loadMessage.COMPLETE.listen([&] { isLoaded = true; });
        common.load();
        ASSERT_TRUE(turnUntil([&] { return isLoaded; }));
        ASSERT_TRUE(common.missing().empty());
    }

    // The uuid is the templet id as text, so two tanks of one templet in the same list would share
    // their uuid.
    static TankInstance ownTank(u32 templateId, u32 level, i32 flag) {
        return {.m_tankUuid = std::to_string(templateId),
                .m_tpltId = templateId,
                .m_level = level,
                .m_grade = 2,
                .m_star = 3,
                .m_extFlag = u32(flag),
                .m_power = 18950,
                .m_elo = 1386,
                .m_equipVec = std::vector<u32>(6)};
    }
    // Copies the size of the drive's stage into Define; to be repeated for each new Drive, as the
    // two sizes are kept apart.
    static void setStage(const Drive& drive) {
        Define::setStageSize(i32(drive.stage()->width()), i32(drive.stage()->height()));
    }

    /// Large pictures are decoded beside the game.
    static void waitForPictures(Drive& drive) {
        EXPECT_TRUE(turnUntilAllIsLoaded());
        drive.step(1000);
    }

    /// The battle of a room, against others.
    static void begin(i32 roomType, u32 mapId, i32 mode = MatchMode::NONE) {
        TankModel::getInstance().reset();
        BattleModel& battle = BattleModel::getInstance();
        NotifyStartGame start{.m_nSceneId = SCENE, .m_nMapId = mapId, .m_type = u8(roomType)};
        start.m_charData = {player(SELF, CAMP_TYPE::CAMP_A), player(OTHER, CAMP_TYPE::CAMP_B)};
        start.m_charData[0].otherData = {.tankId = 100010, .tankLevel = 31, .tankStar = 1};
        start.m_charData[1].otherData = {.tankId = 100007, .tankLevel = 30, .tankStar = 1};
        battle.initBattleModel(start);
        // Start and present are the same second, so the whole 180 seconds of the map are left.
        // Tests that name absolute times, such as an end at 1005, count from this 1000.
        battle.beginUtcSecond = 1000;
        ServerTimeManager::getInstance().setServerUtcSecond(1000);
        MapModel::getInstance().initMap(
            {{.mapWidth = 2040, .mapHeight = 1512, .gameSecond = 180, .gameMode = mode}});
    }
};

}  // namespace kv
