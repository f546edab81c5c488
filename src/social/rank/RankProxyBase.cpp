/*
 * Pages are requested from a query script, and each readable answer goes to take() of the derived
 * class. The current page moves only once its answer has been read, so a failed request leaves the
 * paging where it was.
 */
#include "social/rank/RankProxyBase.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/GameText.h"

namespace kv {

void RankProxyBase::requestRankList(i32 page) {
    // A copy, so that the page fields don't pile up in m_source from one request to the next.
    FetchRequest::Fields fields = m_source.fields;
    if (m_source.rowsPerPage > 0) {
        fields.emplace_back("p", std::to_string(page));
        fields.emplace_back("limit", std::to_string(m_source.rowsPerPage));
    }
    m_query.ask(
        m_source.script, fields, [this, page](const auto& answer) { return onAnswer(page, answer); },
        GameText::TIP_421);
}

bool RankProxyBase::onAnswer(i32 page, const std::optional<std::string>& answer) {
    if (!answer)
        CLog::log("http流错误： " + m_source.script, m_source.className);
    else if (answer->empty())
        CLog::log(fmt::format("排行榜地址{}\n{}数据为空", GameDefine::queryUrl, m_source.name),
                  m_source.className);
    const auto rows = nlohmann::json::parse(answer.value_or(""), nullptr, false);
    // Parsing yields a discarded value instead of throwing, also for a missing or empty answer.
    // Such a value reaches take() only on the very first answer.
    const bool isReadable = !rows.is_discarded(), isFirst = !std::exchange(m_isShown, true);
    if (isReadable) m_curPageIndex = page;
    if (isReadable || isFirst) take(rows);  // without any, the list says so
    return isReadable;
}

void RankProxyBase::setRowCount(i32 count) {
    const i32 perPage = std::max(m_source.rowsPerPage, 1);
    // Rounds up: 21 rows at 10 a page give 30 / 10 = 3 pages, and no rows still give 1. The sum is
    // made in 64 bits so that a large count can't overflow.
    m_totalPage = std::max(i32((i64(count) + perPage - 1) / perPage), 1);
}

void RankProxyBase::showNextPage() {
    if (m_curPageIndex + 1 < m_totalPage) requestRankList(m_curPageIndex + 1);
}

void RankProxyBase::showLastPage() {
    if (m_curPageIndex > 0) requestRankList(m_curPageIndex - 1);
}

void RankProxyBase::showFinalPage() {
    if (m_totalPage > 1) requestRankList(m_totalPage - 1);
}

}  // namespace kv
