#pragma once

#include "progress/activities/ActivityModel.h"
#include "progress/activities/OpenServerActRows.h"

namespace kv {

/// One activity. States: TYPE0 with awards for levels, TYPE1 to TYPE3 with a ranking.
class OpenServerActivityContent : public Layout {
public:
    OpenServerActivityContent();
    std::shared_ptr<C2DImage> imgTitle;
    std::shared_ptr<TextLabel> txtDesc, lblMyRank, lblMyLvTitle;
    std::shared_ptr<NumLabel> lblLefttime, lblMyLv, lblMyPower;
    std::shared_ptr<List> lstLvAward, lstRank;
};

/// Fills it: how long the activity still runs, and its awards or its ranking, which a query script answers.
class OpenServerActivityContentProxy : public IRelease {
public:
    explicit OpenServerActivityContentProxy(std::shared_ptr<OpenServerActivityContent> frame);
    void release() override;

    /// Shows the activity of this OPEN_SERVICE_ACTIVITY_TYPE. A ranking is asked for anew each time.
    void setActType(u32 type);

private:
    using Awards = std::vector<const OpenServiceActivityTemplet*>;

    void refreshActLeftTime();
    void countDown();
    void requestRankList(const Awards& awards);
    void takeRankList(const std::string& answer);
    void showPlaces(std::vector<OpenServerActRankStruct> places);
    void refreshSelfData();

    std::shared_ptr<OpenServerActivityContent> m_frame;
    u32 m_actType = 0;
    ActivityInfo m_activity;
    std::vector<OpenServerActRankStruct> m_rankData;
    bool m_isRankKnown = false;  // the places are those of the latest answer, or nobody can hold one yet
    Subscription m_timer, m_query;
    Subscriptions m_listening;
};

}  // namespace kv
