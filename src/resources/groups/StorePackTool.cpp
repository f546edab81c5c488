/*
 * Unpacks a pack in slices, so that the game goes on in between. `storePack` opens the reader,
 * `storeNext` hands over one file per step, `waitForDisk` lets a background task see the files to
 * the disk, and `end` removes the pack and tells the outcome. `m_hasFailed` gathers damage and
 * failed writes on the way, and `m_work` holds whichever stage is running.
 */
#include "resources/groups/StorePackTool.h"

#include "core/CLog.h"
#include "core/GlobalData.h"
#include "core/LoadProgressStruct.h"
#include "core/Send.h"
#include "platform/io/Background.h"
#include "resources/load/SlicedWork.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

void tellProgress(i64 done, i64 total) {
    Send::sendMessage(MsgType::UPDATE_UNPACK_PROGRESS, {static_cast<i32>(done), static_cast<i32>(total)});
}

/// Paths in these packs begin below "res", or with the folders that they were made in.
std::string fromRes(const std::string& path) {
    constexpr std::string_view RES = "/res/";
    // The slash put in front lets "res/a.png" match as well. It shifts `place` by one, hence the
    // -1 below: "x/res/a.png" has place 2, and the rest from 6 on is "a.png".
    const auto place = ("/" + path).find(RES);
    return "res/" + (place == std::string::npos ? path : path.substr(place + RES.size() - 1));
}

}  // namespace

void StorePackTool::storePack(const std::string& pack) {
    m_pack = pack;
    m_reader = std::make_unique<PackReader>(pack);
    m_hasFailed = false;
    m_work = workInSlices(
        {.step = [this] { return storeNext(); },
         .progress = [this] { tellProgress(m_reader->length() - m_reader->left(), m_reader->length()); },
         .done = [this] { waitForDisk(); }});
}

bool StorePackTool::storeNext() {
    if (m_reader->left() == 0) return false;
    if (!m_reader->next()) {
        m_hasFailed = true;
        return false;
    }
    const PackRecords folder(GlobalData::localResourceFolderName);
    const std::string path = folder.pathOf(fromRes(m_reader->path()));
    // A refused path is only logged: the rest of the pack goes on, and the pack doesn't fail by
    // it.
    if (path.empty())
        CLog::log("refused " + m_reader->path(), "StorePackTool");
    else
        check(writeFileSoon(folder.folder() + path, m_reader->content()), path);
    return true;
}

/// The pack is needed until its files are safe.
void StorePackTool::waitForDisk() {
    m_work = inBackground([folder = GlobalData::localResourceFolderName] { return reachDisk(folder); },
                          [this](const FileResult& reached) {
                              check(reached, m_pack);
                              end();
                          });
}

void StorePackTool::check(const FileResult& written, const std::string& path) {
    if (written) return;
    CLog::log(written.error + path, "StorePackTool");
    m_hasFailed = true;
}

void StorePackTool::end() {
    m_reader.reset();
    ResLocalConfigTool::deleteFile(m_pack);
    if (m_hasFailed) return storeFail.send();
    // The copy shares the listeners: whoever hears of the progress may destroy this tool, and no
    // member is touched after that.
    const auto complete = storeComplete;
    tellProgress(100, 100);
    complete.send();
}

}  // namespace kv
