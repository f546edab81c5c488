/*
 * Lays out the panel for one activity and runs it. setActType() is the way in: it stops what the
 * former activity had going, switches the state of the layout, shows the time left and then fills
 * either the awards for levels or a ranking. A ranking is asked of a query script; its answer goes
 * through takeRankList() and showPlaces(), which pairs places with awards, and ends in
 * refreshSelfData(). m_actType and m_activity are read along this whole path, so they are set
 * before anything else is shown.
 */
#include "progress/activities/OpenServerActivityContent.h"

#include <nlohmann/json.hpp>

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/FontDefine.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/QueryRows.h"
#include "player/QueryScript.h"
#include "player/tables/StageTables.h"
#include "protocol/ProgressCodes.h"

namespace kv {

namespace {

using namespace OPEN_SERVICE_ACTIVITY_TYPE;

// The same names serve in the layout, in setStates() and in stateOf(). A part limited to certain
// states shows only if they agree.
constexpr const char *LEVEL = "TYPE0", *TOP_LEVEL = "TYPE1", *TOP_INSTANCE = "TYPE2", *TOP_CHG_RANK = "TYPE3";
constexpr const char* OPEN_SERVER_ACTIVITY_CONTENT_PROXY = "OpenServerActivityContentProxy";

/// Null for a type that this window doesn't know.
const char* stateOf(u32 type) {
    switch (type) {
        case OS_ACTIVITY_LEVEL: return LEVEL;
        case OS_ACTIVITY_TOP_LEVEL: return TOP_LEVEL;
        case OS_ACTIVITY_TOP_INSTANCE: return TOP_INSTANCE;
        case OS_ACTIVITY_TOP_CHG_RANK: return TOP_CHG_RANK;
        default: return nullptr;
    }
}

/// What counts in a ranking, as its script wants to be told.
u32 conditionOf(const OpenServiceActivityTemplet& activity) {
    // Only the ranking by stages needs a conversion: there nJoin is the id of a map, and the
    // script gets a number made of its parts. City type 1, chapter 3 and order 7 give 10307. The
    // parts stay apart as long as chapter and order are below 100. An unknown map gives 0.
    if (activity.nType != OS_ACTIVITY_TOP_INSTANCE) return activity.nJoin;
    const auto* stage = CityTempleteData::getTemplete(activity.nJoin);
    return stage ? stage->nCityType * 10'000 + stage->nChapterId * 100 + stage->nOrderId : 0;
}

}  // namespace

OpenServerActivityContent::OpenServerActivityContent() : Layout(1216, 782) {
    const auto label = [](auto part, f64 size, Colour colour) {
        return part.set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true);
    };
    const auto caption = [&](const std::string& text) {
        return label(part<TextLabel>(text), 28, Tone::QUIET);
    };
    // The two lists start at the same height and take turns by state. The awards may run down to
    // the bottom at 782; the ranking stops at 688 to leave room for the player's own line at 704.
    build({
        part<C2DImage>()
            .as(NAMED(imgTitle))
            .varies(&Picture::setSource, ui("act/title_steps.png"),
                    {{TOP_LEVEL, ui("act/title_level.png")},
                     {TOP_INSTANCE, ui("act/title_stage.png")},
                     {TOP_CHG_RANK, ui("act/title_arena.png")}}),
        label(part<TextLabel>(), 34, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(txtDesc))
            .at(36, 26)
            .sized(600, 108)
            .set(&Label::setOutline, 0x0a2234, 2)
            .set(&Label::setWrapping, true)
            .set(&Label::setLineGap, 8),
        part<Box>(Tone::shade(0.55)).at(30, 148).sized(390, 48),
        caption(GameText::ACT_LEFT_TIME).at(48, 152).sized(124, 40),
        label(part<NumLabel>(), 34, Tone::GOLD).as(NAMED(lblLefttime)).at(184, 152).sized(226, 40),
        part<List>().as(NAMED(lstLvAward)).at(0, 226).sized(1216, 556).set(&List::setGap, 14).only({LEVEL}),
        part<List>(Scroller::Direction::HORIZONTAL)
            .as(NAMED(lstRank))
            .at(0, 226)
            .sized(1216, 462)
            .set(&List::setGap, 24)
            .only({TOP_LEVEL, TOP_INSTANCE, TOP_CHG_RANK}),
        part<Node>()
            .at(0, 704)
            .only({TOP_LEVEL, TOP_INSTANCE, TOP_CHG_RANK})
            .with({
                part<C2DImage>(ui("public/inset.png")).sized(1216, 78),
                caption(GameText::ACT_MY_RANK).at(34, 16).sized(156, 46),
                label(part<TextLabel>(), 36, Tone::GOLD).as(NAMED(lblMyRank)).at(202, 16).sized(240, 46),
                caption(GameText::CONTROL_TEXT39).as(NAMED(lblMyLvTitle)).at(470, 16).sized(70, 46),
                label(part<NumLabel>(), 36, 0xffffff).as(NAMED(lblMyLv)).at(552, 16).sized(120, 46),
                caption(GameText::CONTROL_TEXT47).at(790, 16).sized(118, 46),
                label(part<NumLabel>(), 36, 0xffffff).as(NAMED(lblMyPower)).at(920, 16).sized(280, 46),
            }),
    });
    setStates({LEVEL, TOP_LEVEL, TOP_INSTANCE, TOP_CHG_RANK});
    lstLvAward->setRow<OpenServerActLevelRender>();
    lstRank->setRow<OpenServerActRankRender>();
    // Nothing here listens for a selection. An award is claimed with the button in its row.
    lstLvAward->setSelectable(false);
    lstRank->setSelectable(false);
}

OpenServerActivityContentProxy::OpenServerActivityContentProxy(
    std::shared_ptr<OpenServerActivityContent> frame)
    : m_frame(std::move(frame)) {
    m_listening += ActivityModel::getInstance().getMessage(ActEvent::ACT_GIFT_DRAWED_IDX_CHANGE, [this] {
        // Showing the same type again refills the list, so a claimed award changes its look,
        // without the title coming in anew. The rankings don't show what has been claimed and are
        // spared another query.
        if (m_actType == OS_ACTIVITY_LEVEL) setActType(m_actType);
    });
}

void OpenServerActivityContentProxy::release() {
    m_timer.end();
    m_query.end();
    m_listening.endAll();
}

void OpenServerActivityContentProxy::setActType(u32 type) {
    // Has to go first, before the early returns below, or the old countdown would go on writing
    // into the label.
    m_timer.end();
    m_query.end();  // an answer would come into the wrong ranking
    // Stores the new type and compares the former one in a single step. A repeated type is only a
    // refresh: no motion, and the places stay until the answer is there.
    const bool isAnother = std::exchange(m_actType, type) != type;
    const char* state = stateOf(type);
    if (!state) return;
    m_frame->setState(state);
    if (isAnother) comeIn({m_frame->imgTitle, m_frame->txtDesc}, FROM_THE_RIGHT);
    const Awards awards = OpenServiceActivityData::getTypeActs(static_cast<i32>(type));
    // The first award stands for the activity from here on, with its id and its text, so there has
    // to be one.
    if (awards.empty()) return;
    const auto* activity = ActivityModel::getInstance().getActInstanceByActId(awards.front()->nId);
    // An activity that the model doesn't have counts as not started. It is kept by value, as the
    // countdown and the answer to the query need it after this call.
    m_activity = activity ? *activity : ActivityInfo{.m_nState = ACTIVITY_STATE::ACT_NOT_START};
    m_frame->txtDesc->setText(awards.front()->szContent);
    refreshActLeftTime();
    if (type == OS_ACTIVITY_LEVEL) return m_frame->lstLvAward->setItems(awards);
    // The places of another ranking must not stay while the query is out. Blank ones with the new
    // awards take over, and the player's own rank stays empty until it is known.
    if (isAnother) {
        m_isRankKnown = false;
        showPlaces({});
    }
    requestRankList(awards);
}

// ---- time

void OpenServerActivityContentProxy::refreshActLeftTime() {
    if (m_activity.m_nState == ACTIVITY_STATE::ACT_NOT_START)
        return m_frame->lblLefttime->setText(GameText::CONTROL_TEXT413);
    if (m_activity.m_nState == ACTIVITY_STATE::ACT_CLOSED)
        return m_frame->lblLefttime->setText(GameText::CONTROL_TEXT417);
    const i64 left = i64{m_activity.m_nClose} - CTime::getTimestamp();
    // Above one day only whole days are shown, rounded down: two and a half days read as 2. No
    // timer is started, so this text stays until the activity is shown again. Exactly one day
    // already counts by the second.
    if (left > CTime::DAY_SECOND)
        return m_frame->lblLefttime->setText(fmt::to_string(left / CTime::DAY_SECOND) + GameText::TIME_TEXT2);
    // The timer's first tick is a second away, so countDown() is also called directly to fill the
    // label now. If the time is already up, it writes zero and no timer is needed.
    if (left > 0) m_timer = clock().every(1000, [this] { countDown(); });
    countDown();
}

void OpenServerActivityContentProxy::countDown() {
    // Worked out from the clock each time, not counted down from the last value, so late ticks add
    // no error. It stops at zero even if a tick comes after the end.
    const i64 left = std::max<i64>(i64{m_activity.m_nClose} - CTime::getTimestamp(), 0);
    m_frame->lblLefttime->setText(CTime::secondToHHMMSS(static_cast<i32>(left)));
    if (left == 0) m_timer.end();
}

// ---- the ranking

void OpenServerActivityContentProxy::requestRankList(const Awards& awards) {
    // Nobody can have a place yet, so no query is sent. The rank counts as known, which makes the
    // player's own line say so instead of staying empty.
    if (m_activity.m_nState == ACTIVITY_STATE::ACT_NOT_START) {
        m_isRankKnown = true;
        return showPlaces({});
    }
    const bool isSettled = m_activity.m_nState == ACTIVITY_STATE::ACT_CLOSED;
    // Asks for as many places as there are awards, and for the settled ranking once the activity
    // is closed. The subscription is kept so that setActType() or release() can end the query
    // before its answer arrives.
    m_query = queryScript("/cQueryOpenServiceActRank.php",
                          {{"id", fmt::to_string(awards.front()->nId)},
                           {"type", fmt::to_string(m_actType)},
                           {"num", fmt::to_string(awards.size())},
                           {"settle", isSettled ? "1" : "0"},
                           {"cond", fmt::to_string(conditionOf(*awards.front()))}},
                          [this](const std::optional<std::string>& answer) {
                              // Without an answer the places and m_isRankKnown stay as they are;
                              // after a switch these are the blank places.
                              if (!answer)
                                  return CLog::log("http流错误： " + GameDefine::queryUrl,
                                                   OPEN_SERVER_ACTIVITY_CONTENT_PROXY);
                              takeRankList(*answer);
                          });
}

/// Whatever can't be read leaves the places as they are.
void OpenServerActivityContentProxy::takeRankList(const std::string& answer) {
    if (answer.empty())
        return CLog::log(fmt::format("开服活动地址{}\n数据为空", GameDefine::queryUrl),
                         OPEN_SERVER_ACTIVITY_CONTENT_PROXY);
    try {
        // Parsing comes before the flag is set, so a text that isn't JSON leaves both the flag and
        // the places alone.
        const auto places = nlohmann::json::parse(answer);
        m_isRankKnown = true;
        showPlaces(rowsOf<OpenServerActRankStruct>(places, "charlist"));
    } catch (const nlohmann::json::exception& error) {
        CLog::log(error.what(), OPEN_SERVER_ACTIVITY_CONTENT_PROXY);
    }
}

/// The awards go by the order of the places. There are three at least, if need be without anybody.
void OpenServerActivityContentProxy::showPlaces(std::vector<OpenServerActRankStruct> places) {
    constexpr std::size_t LEAST = 3;
    // The size before adding gives the next rank: with one player in the answer, blank places with
    // ranks 2 and 3 follow.
    while (places.size() < LEAST)
        places.push_back({.rank = static_cast<i32>(places.size()) + 1});
    const Awards awards = OpenServiceActivityData::getTypeActs(static_cast<i32>(m_actType));
    // Pairs by position, not by the rank in the data. With five places and three awards the last
    // two keep a null actTemplate, and their rows show neither items nor progress.
    for (std::size_t i = 0; i < std::min(places.size(), awards.size()); ++i)
        places[i].actTemplate = awards[i];
    // Has to be stored before refreshSelfData(), which looks for the player in it.
    m_rankData = std::move(places);
    m_frame->lstRank->setItems(m_rankData);
    refreshSelfData();
}

void OpenServerActivityContentProxy::refreshSelfData() {
    const CharModel& self = CharModel::getInstance();
    const auto own = std::ranges::find_if(m_rankData, [&](const OpenServerActRankStruct& place) {
        // Blank places have an empty uid; leaving them out keeps them from matching a player whose
        // own id is empty.
        return !place.isBlank && place.uid == self.charUuid();
    });
    // Three outcomes: the rank if the player is among the places, the text for having none if the
    // ranking is known, and nothing while it isn't.
    m_frame->lblMyRank->setText(own != m_rankData.end()
                                    ? fill(GameText::CONTROL_TEXT412, {{GameText::WILDCARD_NUM_1, own->rank}})
                                : m_isRankKnown ? GameText::CONTROL_TEXT411
                                                : "");
    m_frame->lblMyLv->setText(fmt::to_string(self.level));
    m_frame->lblMyPower->setText(fmt::to_string(self.milExp));
    // The player's level matters only in the ranking by level; in the others its title and number
    // are filled but hidden.
    const bool isByLevel = m_actType == OS_ACTIVITY_TOP_LEVEL;
    m_frame->lblMyLvTitle->setVisible(isByLevel);
    m_frame->lblMyLv->setVisible(isByLevel);
}

}  // namespace kv
