/*
 * Deletes in two stages: the background first takes the paths out of the folder's list of
 * installed files, and then slices of work remove the files themselves. m_work holds whichever
 * stage is running, so release() can end either.
 */
#include "resources/update/DeleteResProxy.h"

#include "core/CLog.h"
#include "platform/io/Background.h"
#include "resources/load/SlicedWork.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

constexpr i64 MAX_TIME = 41;

/// What is meant to go is not missing afterwards.
FileResult forget(const std::string& folder, const std::vector<std::string>& places) {
    auto installed = InstalledFiles::read(folder);
    bool isChanged = false;
    for (const auto& place : places)
        isChanged |= installed.files.erase(place.substr(folder.size())) > 0;
    return isChanged ? installed.write(folder) : FileResult{};
}

}  // namespace

void DeleteResProxy::deleteByConfig(const std::string& address, const std::string& folder) {
    release();
    m_config.load(
        address, [this, folder] { begin(folder); }, 1);
}

void DeleteResProxy::release() {
    m_config.release();
    m_work.end();
}

void DeleteResProxy::begin(const std::string& folder) {
    std::vector<std::string> places;
    for (const auto& row : m_config.content().children()) {
        // pathOf() gives "" for paths that lead outside and for the folder's own records, so an
        // update cannot delete those.
        const std::string path = PackRecords(folder).pathOf(row.attribute("value").value());
        if (!path.empty()) places.push_back(folder + path);
    }
    // deleteFiles() needs at least one place: its step takes one without asking, and the progress
    // is divided by their number.
    if (places.empty()) return COMPLETE.send();
    m_work = inBackground([folder, places] { return forget(folder, places); },
                          [this, places](const FileResult& forgotten) {
                              // A list that could not be written is logged, but the files are
                              // deleted nevertheless.
                              if (!forgotten) CLog::log(forgotten.error, "DeleteResProxy");
                              deleteFiles(places);
                          });
}

void DeleteResProxy::deleteFiles(std::vector<std::string> places) {
    const auto count = places.size();
    // Shared, because the step moves it on and the progress reads it: after one of four places it
    // reports 25.
    const auto position = std::make_shared<std::size_t>(0);
    m_work = workInSlices(
        {.step =
             [places = std::move(places), position] {
                 const auto& place = places[(*position)++];
                 if (fileLength(place)) ResLocalConfigTool::deleteFile(place);
                 return *position < places.size();
             },
         .progress = [this, position, count] { PROGRESS.send(100.0 * f64(*position) / f64(count)); },
         .done = [this] { COMPLETE.send(); },
         .budget = MAX_TIME});
}

}  // namespace kv
