/*
 * Inflates the whole file into m_records, then lets workInSlices call takeNext() until the table
 * list is used up. m_position is the place in the bytes and m_taken the place in the list; both
 * only move forward during a run. Once the slices have begun, a bad record is only logged, so
 * loadComplete follows all the same.
 */
#include "resources/tables/PreloadTempletFromDat.h"

#include "core/CLog.h"
#include "core/CXmlTool.h"
#include "resources/ResourceNeeds.h"
#include "resources/load/Inflate.h"
#include "resources/load/SlicedWork.h"

namespace kv {
namespace {

constexpr const char* PRELOAD_TEMPLET_FROM_DAT = "PreloadTempletFromDat";
constexpr i64 HEAD = 8067;  // stands before each record
// The limit for the inflated content: 128 << 20 is 134,217,728 bytes.
constexpr i64 LONGEST = 128 << 20;

}  // namespace

void PreloadTempletFromDat::loadAll() {
    m_subscriptions += m_loader.complete.listen([this] { expand(); });
    m_subscriptions += m_loader.LOAD_ERROR.listen([this] { loadFail.send(); });
    m_loader.load({.address = ResPath::XML_PACK_FILE()});
}

void PreloadTempletFromDat::release() {
    // This also stops the slices, whose subscription is kept among the others.
    m_subscriptions.endAll();
    m_loader.release();
    m_records = {};
}

void PreloadTempletFromDat::expand() {
    auto records = inflateWhole(m_loader.data(), LONGEST);
    if (!records) {
        CLog::log("解开XML dat资源出错！", PRELOAD_TEMPLET_FROM_DAT);
        loadFail.send();
        return;
    }
    m_records = std::move(*records);
    m_position = m_taken = 0;
    m_subscriptions += workInSlices({.step = [this] { return takeNext(); },
                                     .progress = [this] { loadProgress.send(); },
                                     .done = [this] { loadComplete.send(); }});
}

bool PreloadTempletFromDat::takeNext() {
    // The step may run before anything has checked the list, so an empty one is caught here. With
    // two tables the first call returns true and the second false.
    if (m_taken < tableCount()) fill(resourceNeeds().gameTables[m_taken++]);
    return m_taken < tableCount();
}

/// The next big-endian number; nothing when the bytes end before.
std::optional<i64> PreloadTempletFromDat::readNumber(std::size_t bytes) {
    if (m_records.size() - m_position < bytes) {
        // Using up the rest makes the later reads fail too: the remaining tables are logged one by
        // one and left alone.
        m_position = m_records.size();
        return std::nullopt;
    }
    u32 number = 0;
    for (std::size_t i = 0; i < bytes; ++i)
        number = number << 8 | static_cast<u8>(m_records[m_position++]);
    // The casts bring back the sign: FF FF gives -1, and a length with its top bit set turns
    // negative, which fill() refuses.
    return bytes == 4 ? static_cast<i32>(number) : static_cast<i16>(number);
}

void PreloadTempletFromDat::fill(const GameTableEntry& table) {
    const bool isMarked = readNumber(2) == HEAD;
    const auto length = isMarked ? readNumber(4) : std::nullopt;
    if (!length || *length < 0 || *length > static_cast<i64>(m_records.size() - m_position)) {
        CLog::log("解开XML dat资源出错！", PRELOAD_TEMPLET_FROM_DAT);
        return;
    }
    pugi::xml_document document;
    const auto size = static_cast<std::size_t>(*length);
    // Parsing in place changes m_records, and the document points into it, so the bytes must stay
    // until init() is through.
    const auto result = document.load_buffer_inplace(m_records.data() + m_position, size, pugi::parse_default,
                                                     pugi::encoding_utf8);
    // Moves on before the result is looked at, so that a malformed document doesn't keep the next
    // record from being found.
    m_position += size;
    if (!result) {
        CLog::log(std::string("读取XML文件出错。") + result.description(), "错误");
        return;
    }
    if (const auto element = CXmlTool::cutRoot(document.document_element())) table.init(element);
}

}  // namespace kv
