/*
 * Builds a small resource server for tests, with made-up packs and the lists that announce them.
 * The constructor points the global resource settings at the server, so it has to run before the
 * code under test asks for anything. addPack() and addVersion() serve what packOf() makes, with
 * size and checksum; installed() reads back what lies on disk, in the form that summary() gives to
 * expected files.
 */
#pragma once

#include <fmt/format.h>

#include "core/GlobalData.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "resources/support/FileServer.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResExchangeTool.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {

/// By path: what lies in a folder, or comes in a pack.
using Files = std::map<std::string, std::string>;

/// The same with contents that can be printed.
inline Files summary(Files files) {
    for (auto& [path, content] : files)
        content = fmt::format("{} bytes, {:x}", content.size(), sumOf(content));
    return files;
}

/// A resource server with packs of made-up files, for a game that has chosen the quality HD.
struct SmallWorld {
    /// The files in the pack folder that tell what is installed.
    static constexpr const char* RECORDS[] = {"versionRecord", "begunRecord", "packsRecord",
                                              InstalledFiles::NAME, InstalledFiles::COPY};
    FileServer server;

    // The server is a member and so already listens here; address() needs its port.
    SmallWorld() {
        GlobalData::localResourceRootFolder = device().facts.dataFolder;
        GlobalData::serverResourceUrl = server.address();
        GlobalData::useResourceMode("HD");
    }

    static std::string content(std::size_t length, int kind) {
        std::string bytes(length, ' ');
        // Without i / 251 the bytes would repeat every 256; kind shifts them all. With kind 1,
        // byte 0 is 31 and byte 251 is 1757 + 1 + 31 = 1789, cut to 253.
        for (std::size_t i = 0; i < length; ++i)
            bytes[i] = static_cast<char>(i * 7 + i / 251 + static_cast<std::size_t>(kind) * 31);
        return bytes;
    }
    static std::string packOf(const Files& files) {
        std::string pack;
        const std::string folder = device().facts.dataFolder + "/source/";
        for (const auto& [path, bytes] : files) {
            static_cast<void>(writeFile(folder + path, bytes));
            ResExchangeTool::writeFileToByteArray(pack, path, folder);
        }
        return pack;
    }

    void addPack(const std::string& name, const Files& files) {
        const std::string pack = packOf(files);
        server.serve("HD/InstallPacker/" + name, pack);
        addPackSize(name, pack);
    }
    // Announces a pack without serving it, so a test can name one that is absent or differs. The
    // list is served whole again, former entries included.
    void addPackSize(const std::string& name, const std::string& pack) {
        m_sizes += fmt::format("<p><key>{}</key><value>{}</value><crc32>{:x}</crc32></p>", name, pack.size(),
                               sumOf(pack));
        server.serve("HD/InstallPacker/packSizeInfo.xml", "<a><b><c>" + m_sizes + "</c></b></a>");
    }
    void addVersion(const std::string& version, const Files& files = {}, const std::string& deleted = "") {
        const std::string pack = packOf(files), folder = "up" + version;
        server.serve("HD/UpdatePacker/" + folder + "/update", pack);
        server.serve("HD/UpdatePacker/" + folder + "/deleteConfig.xml",
                     "<a><b><f value=\"" + deleted + "\"/></b></a>");
        m_versions += fmt::format(R"(<u folderName="{}" version="{}" size="{}" crc32="{:x}"/>)", folder,
                                  version, pack.size(), sumOf(pack));
        // The list comes last: whoever finds the version in it also finds its files.
        server.serve("HD/updateList.cub", "<a><b><c>" + m_versions + "</c></b></a>");
    }

    /// A summary of all that lies in the pack folder, apart from the records.
    static Files installed() {
        Files files;
        collect(files, GlobalData::localResourceFolderName + "res", "");
        for (const char* record : RECORDS)
            files.erase(record);
        return summary(files);
    }

private:
    static void collect(Files& files, const std::string& folder, const std::string& below) {
        // The keys are paths from the top folder, like those given to packOf(). An unreadable file
        // counts as "?" instead of being left out.
        for (const auto& [name, isFolder] : listFolder(folder))
            if (isFolder)
                collect(files, folder + "/" + name, below + name + "/");
            else
                files[below + name] = readFile(folder + "/" + name).value_or("?");
    }

    std::string m_sizes, m_versions;
};

}  // namespace kv
