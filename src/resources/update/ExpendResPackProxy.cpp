#include "resources/update/ExpendResPackProxy.h"

#include <chrono>

#include "core/CLog.h"
#include "platform/io/Background.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResExchangeTool.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

constexpr std::chrono::milliseconds MAX_TIME(41);

enum class State { GOES_ON, DONE, DAMAGED, REFUSED };

}  // namespace

/// What the thread beside the game does. The game looks at it only between two slices.
class ExpendResPackProxy::Work {
public:
    explicit Work(PackToExpend pack) : m_pack(std::move(pack)) {}

    State goOn() {
        const State state = m_bytes ? State::GOES_ON : open();
        if (state != State::GOES_ON) return state;
        const auto end = std::chrono::steady_clock::now() + MAX_TIME;
        while (!m_rest.empty() && std::chrono::steady_clock::now() < end)
            if (!writeNext()) return State::REFUSED;
        return m_rest.empty() ? close() : State::GOES_ON;
    }

    f64 done() const { return m_bytes->empty() ? 1 : 1 - f64(m_rest.size()) / f64(m_bytes->size()); }
    const std::string& error() const { return m_error; }
    std::vector<std::string> refused;

private:
    State open() {
        m_bytes = readFile(m_pack.file);
        if (!m_bytes) return refuse("no pack");
        m_rest = *m_bytes;
        if ((m_pack.sum && sumOf(m_rest) != *m_pack.sum) || !ResExchangeTool::isWhole(m_rest)) {
            m_error = "damaged";
            return State::DAMAGED;
        }
        m_installed = InstalledFiles::read(m_pack.folder);
        return m_pack.wanted || forgetOldFiles() ? State::GOES_ON : State::REFUSED;
    }

    /// Until this pack is through, nobody can tell what its files should be. (Those that are only repaired
    /// have to stay known as damaged.)
    bool forgetOldFiles() {
        bool isChanged = false;
        for (auto rest = m_rest; !rest.empty();)
            isChanged |= m_installed.files.erase(pathOf(*ResExchangeTool::takeEntry(rest))) > 0;
        return !isChanged || write(m_installed.write(m_pack.folder));
    }

    bool writeNext() {
        const auto entry = *ResExchangeTool::takeEntry(m_rest);
        const std::string path = pathOf(entry);
        if (path.empty()) refused.emplace_back(entry.path);
        if (path.empty() || (m_pack.wanted && !m_pack.wanted->contains(path))) return true;
        m_files[path] = {static_cast<i64>(entry.content.size()), sumOf(entry.content), m_pack.name};
        return write(writeFileSoon(m_pack.folder + path, entry.content));
    }

    State close() {
        if (!write(reachDisk(m_pack.folder))) return State::REFUSED;
        if (m_pack.wanted)
            for (const auto& path : *m_pack.wanted)
                m_installed.files.erase(path);  // also those that the pack doesn't hold any more
        m_installed.files.merge(m_files);
        return write(m_installed.write(m_pack.folder)) ? State::DONE : State::REFUSED;
    }

    /// The path in the folder; "" when the file may not be there.
    std::string pathOf(const ResExchangeTool::Entry& entry) const {
        const std::string place = ResLocalConfigTool::placeOf(m_pack.folder, entry.path);
        return place.empty() ? "" : place.substr(m_pack.folder.size());
    }

    bool write(const FileResult& result) {
        m_error = result.error;
        return bool(result);
    }
    State refuse(const char* error) {
        m_error = error;
        return State::REFUSED;
    }

    PackToExpend m_pack;
    std::optional<std::string> m_bytes;
    std::string_view m_rest;
    InstalledFiles m_installed;
    std::map<std::string, InstalledFiles::File> m_files;
    std::string m_error;
};

void ExpendResPackProxy::expend(PackToExpend pack) {
    m_work = std::make_shared<Work>(std::move(pack));
    next();
}

void ExpendResPackProxy::next() {
    m_slice = inBackground(
        [work = m_work] { return work->goOn(); },
        [this](State state) {
            const auto work = m_work;
            if (state == State::GOES_ON) {
                next();
                return PROGRESS.send(work->done());
            }
            m_work.reset();
            for (const auto& path : work->refused)
                CLog::log("资源包路径错误：" + path, "ExpendResPackProxy");
            if (!work->error().empty()) CLog::log("解压资源包出错：" + work->error(), "ExpendResPackProxy");
            const auto& end = state == State::DONE ? COMPLETE : state == State::DAMAGED ? DAMAGED : FAIL;
            end.send();
        });
}

}  // namespace kv
