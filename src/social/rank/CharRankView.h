#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "social/rank/CharRankFrames.h"
#include "social/rank/RankProxyBase.h"

namespace kv {

/// The commanders by power.
class CharRankProxy : public RankProxyBase {
public:
    static constexpr u32 NO_RANK = 0xffffffff;

    explicit CharRankProxy(std::shared_ptr<CharRankFrame> frame);
    /// Counts one more help at once. The next answer brings the server's own number.
    void fakeWarshipData(int index);
    /// Among the first ten; otherwise NO_RANK.
    u32 getSelfRank() const { return m_selfRank; }
    const std::vector<CharRankStruct>& rows() const { return m_rows; }

private:
    void take(const nlohmann::json& answer) override;

    std::shared_ptr<CharRankFrame> m_frame;
    std::vector<CharRankStruct> m_rows;
    u32 m_selfRank = NO_RANK;
};

/// Another player's garage, over the leaderboard.
class CharRankDetailView : public CModalWindow {
public:
    CharRankDetailView();
    void setDetail(const CharWatchInfoStruct& garage);

private:
    std::shared_ptr<CharRankDetailFrame> m_frame = std::make_shared<CharRankDetailFrame>();
};

/// The leaderboard of the commanders. Once a day the player helps the research of one of the first ten, and
/// gets material for it.
class CharRankView : public CModalWindow, public IBack {
public:
    CharRankView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void listenToControls();
    void listenToGame();
    void showHelp();
    void help();
    void showGarage(const CharWatchInfoStruct& garage);

    std::shared_ptr<CharRankFrame> m_frame = std::make_shared<CharRankFrame>();
    CharRankProxy m_list{m_frame};
    std::shared_ptr<CharRankDetailView> m_detail;
};

}  // namespace kv
