/*
 * Plays a battle between a real server-side battle and the client's scene, joined by a fake
 * connection and two queues that hold packets back. begin() reads the map, fills the client's
 * models, builds the scene and then the battle, and plays until the first packets can have
 * arrived. Each turn() lets the server take requests and tick, hands the client what is due,
 * advances one frame and queues what the client sent meanwhile. The client's side lives in global
 * models and in NetMsg::connect, so end() has to clear it before another battle begins.
 */
#pragma once

#include <deque>
#include <filesystem>
#include <map>
#include <random>

#include "app/tables/GameTables.h"
#include "battle/BattleTool.h"
#include "battle/map/ScrollDefine.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/notices/BattleNotices.h"
#include "battle/scene/BattleScene.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "net/NetMsg.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "player/tables/TankTables.h"
#include "practice/battle/Battle.h"
#include "protocol/MatchMessages.h"
#include "resources/cache/ResourcesPools.h"
#include "support/Drive.h"
#include "support/TurnUntil.h"

namespace kv {

/// A battle of the practice server and the scene that shows it, in one process and by one clock. What they
/// say to each other takes as long as the test wants.
///
///     SceneRun run;
///     run.setDelay(150, 50);
///     run.begin(116, {SceneRun::player(1, CAMP_A), SceneRun::player(2, CAMP_B, true)});
///     run.play(5000);
class SceneRun {
public:
    // The constructor gives the client this account; the server's packets are filtered by it, and
    // each request is served in its name.
    static constexpr u32 SELF = 1;

    // The link is a member with an initializer, so it exists before this body hands it to NetMsg.
    SceneRun() {
        Define::setStageSize(1920, 1080);
        GlobalData::scaleInBattle = 1.5;
        ScrollDefine::setStandard(ROOM_TYPE::ROOM_PVP);
        NetMsg::connect = m_link;
        CharModel::getInstance().charOid = SELF;
    }
    ~SceneRun() {
        end();
        NetMsg::connect.reset();
    }

    /// Pictures and animations of battles that have been built, from these files and folders.
    static void loadPictures(const std::vector<std::string>& from) {
        namespace fs = std::filesystem;
        const std::string package = device().facts.packageFolder + "/";
        std::vector<std::string> files;
        for (const std::string& part : from) {
            // Entries are relative to the resource folder, but the paths kept are relative to the
            // package, as the pools are given them.
            const std::string path = package + ResPath::RES_PATH + part;
            if (fs::is_directory(path))
                for (const auto& file : fs::recursive_directory_iterator(path))
                    files.push_back(file.path().string().substr(package.size()));
            else
                files.push_back(path.substr(package.size()));
        }
        auto& pools = ResourcesPools::instance();
        std::size_t wanted = 0, there = 0;
        Subscriptions requests;
        const auto note = [&](const std::string&) { ++there; };
        // An .atf with an .xml of the same stem is a sprite sheet, without one a plain texture.
        // Other files are skipped before they are counted, or the wait below would never be
        // satisfied.
        for (const std::string& path : files) {
            const std::string stem = path.substr(0, path.rfind('.'));
            if (path.ends_with(".anim"))
                requests += pools.loadSkeletonFactory(path, note, true);
            else if (!path.ends_with(".atf"))
                continue;
            else if (fs::exists(package + stem + ".xml"))
                requests += pools.loadSpriteSheet(stem, note, true);
            else
                requests += pools.loadTexture(path, note, true);
            ++wanted;
        }
        // Also reached when the minute in turnUntil runs out with fewer answers than requests.
        if (wanted == 0 || !turnUntil([&] { return there == wanted; }))
            throw std::runtime_error("There are no pictures in " + package);
    }

    static BattleMember player(u32 accountId, i32 camp, bool isComputer = false, u32 tankId = 100010) {
        return {.accountId = accountId,
                .name = accountId == SELF ? "铁甲先锋" : "player " + std::to_string(accountId),
                .camp = camp,
                .tanks = {{.m_tpltId = tankId,
                           .m_level = 20,
                           .m_star = 1,
                           .m_equipVec = std::vector<u32>(6),
                           .m_skill_Lv1 = 1,
                           .m_skill_Lv2 = 1}},
                .isComputer = isComputer};
    }

    /// Each message is on its way so many milliseconds, more or less.
    void setDelay(i64 milliseconds, i64 jitter) {
        m_delay = milliseconds;
        m_jitter = jitter;
    }

    // Order matters: tellStart() reads the members before they are moved into the setup, and m_map
    // is copied before the map is moved into MapModel.
    void begin(u32 mapId, std::vector<BattleMember> members, i32 roomType = ROOM_TYPE::ROOM_PVP) {
        end();
        m_row = *MapTempletData::getTemplet(mapId);
        MapContent map;
        const std::string file =
            device().facts.packageFolder + "/" + (ResPath::MAP_FILE_PATH + m_row.szFileName);
        if (!readMap(readFile(file).value_or(""), map)) throw std::runtime_error("There is no " + file);
        m_map = map;
        tellStart(mapId, members, roomType);
        MapModel::getInstance().initMap(std::move(map));

        show();
        battle = std::make_unique<field::Battle>(
            BattleSetup{.mapId = mapId, .roomType = roomType, .members = std::move(members)}, m_row, m_map,
            [this](u32 accountId, const Packet& packet) {
                // Packets for account 0 reach this client as well as its own; those for other
                // accounts are dropped.
                if (accountId == 0 || accountId == SELF) m_toClient.push(now(), latency(), packet);
            });
        battle->show(SELF);
        m_nextTick = now();
        // The slowest first packet takes delay plus jitter. Frames are at most 17 ms apart, so 20
        // ms more ensures a turn that begins after its arrival: with 150 and 50 this plays 220 ms.
        play(m_delay + m_jitter + 20);
    }

    /// Who fights, as the loading screen hears it.
    static void tellStart(u32 mapId, const std::vector<BattleMember>& members, i32 roomType) {
        NotifyStartGame start{.m_nSceneId = 1, .m_nMapId = mapId, .m_type = static_cast<u8>(roomType)};
        for (const BattleMember& member : members) {
            CHAR_BRIEF brief;
            brief.charData.nAcctId = member.accountId;
            brief.charData.szName = member.name;
            brief.bCamp = static_cast<u8>(member.camp);
            // Each member needs at least one tank, and the first is the one shown. Without a table
            // row for its first star, tankExternal keeps its default.
            const u32 tankId = member.tanks.front().m_tpltId;
            if (const auto* star = TankStarData::getTemplet(tankId, 1))
                brief.otherData.tankExternal = star->nExternal;
            start.m_charData.push_back(brief);
        }
        BattleModel::getInstance().initBattleModel(start);
    }

    /// Only the scene of what the models know: the test says what happens.
    void show() {
        scene = std::make_shared<BattleScene>();
        scene->setName("scene");
        drive.stage()->add(scene);
        m_notices.emplace(scene->field());
    }

    // Does nothing unless a scene stands, so begin() and the destructor can call it freely. The
    // notices go first, because they were built on the scene's field.
    void end() {
        if (!scene) return;
        m_notices.reset();
        scene->release();
        scene->removeFromParent();
        scene.reset();
        battle.reset();
        BattleTool::releaseBattleModel();
        endTurn();
    }

    /// `eachTurn` is called between the frames, 60 of which are shown a second.
    void play(i64 milliseconds, const std::function<void()>& eachTurn = {}) {
        for (const i64 end = now() + milliseconds; now() < end;) {
            // 16, 17 and 17 ms make 50 ms for three frames, which is 60 a second in whole
            // milliseconds. The count runs on from one play() to the next, so short calls keep the
            // rhythm.
            turn(m_turns++ % 3 == 0 ? 16 : 17);
            if (eachTurn) eachTurn();
        }
    }
    void turn(i64 milliseconds) {
        // Integer division makes a tick 41 ms. A long turn catches up on several ticks at the next
        // call, and a request waits for a tick even when its delay is over.
        for (; m_nextTick <= now(); m_nextTick += 1000 / 24) {
            m_toServer.deliver(now(), [this](const Packet& packet) { serve(packet); });
            if (battle) battle->tick();
        }
        m_toClient.deliver(now(), [this](const Packet& packet) {
            heard.push_back(packet);
            m_link->hear(packet);
        });
        drive.turn(milliseconds);
        // The list is taken and left empty, so each packet is queued once. It is stamped after the
        // frame, with the time at which the client spoke.
        for (const Packet& packet : std::exchange(m_link->sent, {})) {
            sent.push_back(packet);
            m_toServer.push(now(), latency(), packet);
        }
    }

    /// What the server says besides what happens in its battle.
    template <IsNetMessage M>
    void tell(const M& message) {
        // Goes round the delay and is not recorded in `heard`.
        m_link->hear(buildPacket(message));
        endTurn();
    }
    template <IsNetMessage M>
    std::vector<M> allSent() const {
        return only<M>(sent);
    }
    template <IsNetMessage M>
    std::vector<M> allHeard() const {
        return only<M>(heard);
    }
    template <IsNetMessage M>
    static std::vector<M> only(const std::vector<Packet>& packets) {
        // Decodes the packets of one type in their recorded order and passes over the rest.
        std::vector<M> all;
        for (const Packet& packet : packets) {
            if (packetType(packet) != M::THIS_MSG_TYPE) continue;
            WireReader reader(packetBody(packet));
            readFromStream(reader, all.emplace_back());
        }
        return all;
    }

    static i64 now() { return clock().now(); }

    Drive drive;
    std::shared_ptr<BattleScene> scene;
    std::unique_ptr<field::Battle> battle;
    std::vector<Packet> sent, heard;  ///< all that the player's client has said, and what it was told

private:
    struct Link : CNetConnection {
        Link() : CNetConnection(GATE_SERVER) {}
        // Keeps the packet for turn() to collect and reports success to the game.
        bool send(const Packet& packet) override {
            sent.push_back(packet);
            return true;
        }
        void hear(const Packet& packet) { dispatch(packet); }
        std::vector<Packet> sent;
    };
    /// A line keeps the order: what is late holds up what follows.
    struct Line {
        std::deque<std::pair<i64, Packet>> packets;

        void push(i64 now, i64 latency, const Packet& packet) {
            // A packet is due no earlier than the one before it. Sent at 0 with 200 ms and at 16
            // with 100 ms, both arrive at 200, not the second at 116.
            packets.emplace_back(std::max(now + latency, packets.empty() ? 0 : packets.back().first), packet);
        }
        void deliver(i64 now, const auto& take) {
            while (!packets.empty() && packets.front().first <= now) {
                // Copied and removed before it is handed on, so `take` may add to the queue.
                const Packet packet = packets.front().second;
                packets.pop_front();
                take(packet);
            }
        }
    };

    i64 latency() {
        // With 150 and 50 this gives 100 to 200 ms. The generator has its default seed, so a run
        // repeats the same delays.
        return m_delay + (m_jitter ? std::uniform_int_distribution<i64>(-m_jitter, m_jitter)(m_random) : 0);
    }

    void serve(const Packet& packet) {
        if (!battle) return;
        // Tries one message type; the empty message passed in names the type and is filled from
        // the packet. Packets of types not listed below, or that can't be read, don't reach the
        // battle.
        const auto take = [&]<class M>(M message, auto handle) {
            if (packetType(packet) != M::THIS_MSG_TYPE) return;
            WireReader reader(packetBody(packet));
            if (readFromStream(reader, message)) handle(message);
        };
        take(RequestMoveForward{}, [this](const auto& request) { battle->move(SELF, request); });
        take(RequestUseSkill{}, [this](const auto& request) { battle->useSkill(SELF, request); });
    }

    std::shared_ptr<Link> m_link = std::make_shared<Link>();
    // Optional because it can't be built before there is a scene.
    std::optional<BattleNotices> m_notices;
    MapTemplet m_row;
    MapContent m_map;
    Line m_toClient, m_toServer;
    i64 m_delay = 0, m_jitter = 0, m_nextTick = 0;
    int m_turns = 0;
    std::minstd_rand m_random;
};

}  // namespace kv
