/*
 * Work goes through a pack in three stages: open() checks it, writeNext() writes one file per
 * call, and close() brings everything to the disk and then updates the list. Background jobs call
 * goOn() for a slice of this at a time. Each report starts its slot again until the state is no
 * longer GOES_ON; end() then logs what Work has collected and sends one closing signal.
 */
#include "resources/update/ExpendResPackProxy.h"

#include <chrono>
#include <vector>
#include <zlib.h>

#include "core/CLog.h"
#include "platform/io/Background.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/PackRecords.h"
#include "resources/update/ResExchangeTool.h"

namespace kv {

/// What the thread beside the game does. The game looks at it only when it is over.
class ExpendResPackProxy::Work {
public:
    // m_records reads the folder from m_pack, so m_pack must stay declared before it.
    explicit Work(PackToExpend pack) : m_pack(std::move(pack)), m_records(m_pack.folder) {}

    // The clock is looked at between steps only, so a large file, or the whole of open(), can
    // exceed the limit. Once the state has left GOES_ON, further calls do nothing and return it
    // again.
    Slice goOn() {
        constexpr std::chrono::milliseconds MAX_TIME(41);
        const auto end = std::chrono::steady_clock::now() + MAX_TIME;
        while (m_state == State::GOES_ON && std::chrono::steady_clock::now() < end)
            m_state = !m_reader ? open() : m_reader->left() > 0 ? writeNext() : close();
        // With 50 of 200 bytes left this gives 0.75; before open() is through, or for an empty
        // pack, it is 0.
        const bool isBegun = m_reader && m_reader->length() > 0;
        return {m_state, isBegun ? 1 - f64(m_reader->left()) / f64(m_reader->length()) : 0};
    }

    std::string error;
    std::vector<std::string> refused;

private:
    /// Looks through the whole pack before anything is written.
    State open() {
        if (!fileLength(m_pack.file)) return refuse("no pack");
        PackReader reader(m_pack.file);
        u32 packSum = 0;
        while (reader.left() > 0) {
            if (!reader.next()) return damaged();
            const auto length = static_cast<i64>(reader.content().size());
            const u32 sum = sumOf(reader.content());
            // Extends the pack's sum by the head, then joins the sum of the content to it, so that
            // no content is summed twice.
            packSum = static_cast<u32>(crc32_combine(sumOf(reader.head(), packSum), sum, length));
            const std::string path = m_records.pathOf(reader.path());
            if (path.empty()) refused.push_back(reader.path());
            // Files left out here have already gone into packSum, which covers the whole pack.
            if (path.empty() || (m_pack.wanted && !m_pack.wanted->contains(path))) continue;
            // If a path occurs twice, the later entry counts, just as the later content is the one
            // that stays on the disk.
            m_files[path] = {.length = length, .sum = sum, .pack = m_pack.name};
        }
        if (m_pack.sum && packSum != *m_pack.sum) return damaged();
        // The first reader has run to the end, so writing needs a new one.
        m_reader.emplace(m_pack.file);
        m_installed = InstalledFiles::read(m_pack.folder);
        return m_pack.wanted ? State::GOES_ON : forgetOldFiles();
    }

    /// Until this pack is through, nobody can tell what its files should be. (Those that are only repaired
    /// have to stay known as damaged.)
    State forgetOldFiles() {
        const auto isReplaced = [&](const auto& file) { return m_files.contains(file.first); };
        const bool isChanged = std::erase_if(m_installed.files, isReplaced) > 0;
        // The shortened list is written before the first file, so that after an interruption no
        // old sum stands for new content.
        return isChanged ? afterWriting(m_installed.write(m_pack.folder)) : State::GOES_ON;
    }

    State writeNext() {
        if (!m_reader->next()) return refuse("changed meanwhile");
        const std::string path = m_records.pathOf(m_reader->path());
        // Passes over what open() has left out, refused paths as well as unwanted ones.
        if (!m_files.contains(path)) return State::GOES_ON;
        return afterWriting(writeFileSoon(m_pack.folder + path, m_reader->content()));
    }

    State close() {
        // The list may name the files only once they have reached the disk, hence this order.
        const State written = afterWriting(reachDisk(m_pack.folder));
        if (written != State::GOES_ON) return written;
        if (m_pack.wanted)
            for (const auto& path : *m_pack.wanted)
                m_installed.files.erase(path);  // also those that the pack doesn't hold any more
        for (auto& [path, file] : m_files)
            file.time = fileTime(m_pack.folder + path).value_or(0);
        // merge() keeps an entry that already exists, so the old ones must be gone by now:
        // forgetOldFiles() has removed them for a whole pack, the loop above for a repair.
        m_installed.files.merge(m_files);
        const State listed = afterWriting(m_installed.write(m_pack.folder));
        return listed == State::GOES_ON ? State::DONE : listed;
    }

    State afterWriting(const FileResult& result) { return result ? State::GOES_ON : refuse(result.error); }
    State damaged() {
        error = "damaged";
        return State::DAMAGED;
    }
    State refuse(const std::string& reason) {
        error = reason;
        return State::REFUSED;
    }

    PackToExpend m_pack;
    PackRecords m_records;
    State m_state = State::GOES_ON;
    std::optional<PackReader> m_reader;
    InstalledFiles m_installed;
    std::map<std::string, InstalledFiles::File> m_files;  ///< what is to be written
};

void ExpendResPackProxy::expend(PackToExpend pack) {
    m_work = std::make_shared<Work>(std::move(pack));
    for (auto& slice : m_slices)
        start(slice);
}

void ExpendResPackProxy::release() {
    for (auto& slice : m_slices)
        slice.end();
}

void ExpendResPackProxy::start(Subscription& slice) {
    // The job holds its own share of Work, which thus outlives a release() while a slice is still
    // running.
    slice = inBackground([work = m_work] { return work->goOn(); },
                         [this, &slice](const Slice& result) {
                             if (result.state != State::GOES_ON) return end(result.state);
                             // Starts before it reports: a listener that calls release() on
                             // PROGRESS then ends this new slice too.
                             start(slice);
                             PROGRESS.send(result.done);
                         });
}

void ExpendResPackProxy::end(State state) {
    release();
    // m_work is emptied before the signal goes out, so a listener may call expend() for the next
    // pack.
    const auto work = std::exchange(m_work, nullptr);
    for (const auto& path : work->refused)
        CLog::log("资源包路径错误：" + path, "ExpendResPackProxy");
    if (!work->error.empty()) CLog::log("解压资源包出错：" + work->error, "ExpendResPackProxy");
    const auto& signal = state == State::DONE ? COMPLETE : state == State::DAMAGED ? DAMAGED : FAIL;
    signal.send();
}

}  // namespace kv
