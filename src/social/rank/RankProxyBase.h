#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

#include "core/LifeCycle.h"
#include "player/AwaitedQuery.h"

namespace kv {

/// A leaderboard, which a query script answers page by page. While it is asked for, the waiting overlay lies
/// over the game; whatever goes wrong, the rows that are there stay, and the player is told.
class RankProxyBase : public IRelease {
public:
    void requestRankList(i32 page);
    void showFirstPage() { requestRankList(0); }
    void showNextPage();
    void showLastPage();  // the one before
    void showFinalPage();
    /// Nobody hears of an answer that comes later.
    void release() override { m_query.release(); }

protected:
    struct Source {
        const char* className;
        const char* name;  // for the log: "角色坦克战力排行榜"
        std::string script;
        FetchRequest::Fields fields;
        i32 rowsPerPage = 0;  // 0: the script answers all there is
    };
    explicit RankProxyBase(Source source) : m_source(std::move(source)) {}

    /// Shows what has come.
    virtual void take(const nlohmann::json& answer) = 0;
    /// How many rows there are on all pages.
    void setRowCount(i32 count);

private:
    bool onAnswer(i32 page, const std::optional<std::string>& answer);

    Source m_source;
    i32 m_curPageIndex = 0, m_totalPage = 0;
    bool m_isShown = false;
    AwaitedQuery m_query;
};

}  // namespace kv
