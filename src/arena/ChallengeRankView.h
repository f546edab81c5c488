#pragma once

#include <nlohmann/json_fwd.hpp>

#include "arena/RankSportsDetailFrame.h"
#include "arena/SportsListFrame.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "player/AwaitedQuery.h"
#include "theme/RowPlate.h"

namespace kv {

/// A fighter of the arena, as the query script tells it.
struct OneChallengeRankData {
    struct Tank {
        u32 id = 0, level = 0, star = 0, grade = 0, power = 0;  // without an id there is none
    };
    u32 rank = 0, level = 0, avatarId = 0, winCount = 0;
    std::string playerName;
    std::array<Tank, 5> tanks;

    static OneChallengeRankData fillData(const nlohmann::json& row);
    u32 score() const;  ///< what the tanks are worth together
};

/// A tap goes to whoever has made the list.
class RankSportsRender : public RowOf<OneChallengeRankData> {
public:
    using Choose = std::function<void(const OneChallengeRankData&)>;
    explicit RankSportsRender(const Choose& choose);
    std::shared_ptr<Label> lblRank, lblLevel, lblCharName, lblScore;

private:
    void show(const OneChallengeRankData& fighter) override;

    std::shared_ptr<RowPlate> m_ground;
    OneChallengeRankData m_fighter;
};

/// The best fighters of the arena. A tap on one shows his tanks, and a tap on these closes them.
class ChallengeRankView : public CModalWindow, public IBack {
public:
    ChallengeRankView();
    void release() override;
    void back() override { closeSelf(); }

private:
    bool take(const std::string& answer);
    void showDetail(const OneChallengeRankData& fighter);

    std::shared_ptr<SportsListFrame> m_frame;
    std::shared_ptr<RankSportsDetailFrame> m_detail;
    AwaitedQuery m_query;
};

}  // namespace kv
