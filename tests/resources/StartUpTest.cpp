/*
 * Tests what happens between the start of the application and the game: settings, tables,
 * translations, the choice of quality and the check for a newer application. The fixture puts a
 * local configuration into the package folder that points to the test's server, and the server
 * offers the remaining files. start() runs StartUpFiles once and returns whether it completed or
 * told the player of a failure. What was downloaded stays on the device between the starts of a
 * test, so later ones show what is loaded again and what is not.
 */
#include <gmock/gmock.h>

#include "core/GameDefine.h"
#include "core/Language.h"
#include "core/Send.h"
#include "resources/ResourceNeeds.h"
#include "resources/start/AppVersion.h"
#include "resources/start/ResourceTool.h"
#include "resources/start/StartUpFiles.h"
#include "resources/support/Deflated.h"
#include "resources/support/SmallWorld.h"
#include "resources/update/ResLocalConfigTool.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

std::string settings(const std::string& content) {
    return "<a><b><c>" + content + "</c></b></a>";
}

/// A device with one table to read, and the servers that it asks.
struct StartUp : testing::Test, SmallWorld {
    // Static because the reader in TABLES captures nothing and so can't reach a member. start()
    // sets it back to 0, so it counts the tables read by the last start.
    static inline int tablesRead = 0;
    static constexpr GameTableEntry TABLES[] = {
        {"One", {"xml/one.xml"}, [](pugi::xml_node) { ++tablesRead; }}};
    std::vector<std::string> shown;  ///< by the waiting overlay
    bool hasFailed = false;
    Subscriptions bus;

    StartUp() {
        resourceNeeds().gameTables = TABLES;
        device().facts.packageFolder = device().facts.dataFolder + "/package";
        EXPECT_TRUE(writeFile(device().facts.packageFolder + "/res/local.cub",
                              settings("<serverCubUrl>" + server.address() + "</serverCubUrl>")));
        configure("");
        const std::string table = settings("<row/>");
        // The table's size goes into the single byte before it, 27 here, so the table has to stay
        // short.
        const std::string record =
            std::string{'\x1f', '\x83', 0, 0, 0, static_cast<char>(table.size())} + table;
        offerTables("one.dat", deflated(record));
        // These are the application's own translations from the source tree. They have to be
        // there, since the result is used without a check.
        for (const std::string name : Language::MO_FILE_LIST)
            server.serve("res/mo/" + name, *readFile(KV_SOURCE_DIR "/build/app/res/vi_VN/" + name));

        bus += Send::getMessage(
            MsgType::COMMON_BEGIN_WAITTING,
            [this](const std::optional<std::string>& text) { shown.push_back(text.value_or("")); });
        bus += Send::getMessage(MsgType::LOAD_SERVERCUB_FAIL, [this] { hasFailed = true; });
    }
    void configure(const std::string& more) {
        // Only the first address of the list is expected to be used.
        server.serve("server.cub",
                     settings("<resourceUrl>" + server.address() + "|other</resourceUrl>" + more));
    }
    // Also makes the configuration name this pack. Offering another name is how the server
    // announces new tables.
    void offerTables(const std::string& name, const std::string& content) {
        server.serve("res/xml/" + name, content);
        server.serve("res/resConfig.cub",
                     settings("<moVersion>7</moVersion><xmlPack>" + name + "</xmlPack>"));
    }

    /// False when it told the player that it can't go on.
    bool start() {
        bool isComplete = false;
        hasFailed = false;
        shown.clear();
        tablesRead = 0;
        // Drops older requests, so that a test sees only those of this start.
        server.takeRequests();
        StartUpFiles files;
        const auto end = files.complete.listen([&] { isComplete = true; });
        files.loadLocalConfig();
        EXPECT_TRUE(turnUntil([&] { return isComplete || hasFailed; }));
        return isComplete;
    }
    static std::string local(const std::string& path) { return device().facts.dataFolder + "/res/" + path; }
};

TEST_F(StartUp, SettingsReplaceWhatWasBuiltIn) {
    device().facts.isDevelopment = true;
    configure(
        "<serverIp>10.0.0.1|10.0.0.2</serverIp><port>77</port><localeDefine/><isShowGuestBtn>1.5"
        "</isShowGuestBtn><closeRegister>1 of 2</closeRegister><isUseDAT>01</isUseDAT>");
    EXPECT_TRUE(start());
    EXPECT_EQ(GlobalData::loginServerIP, "10.0.0.1");
    EXPECT_EQ(GlobalData::loginServerPort, 77);
    EXPECT_EQ(GameDefine::LOCALE, "zh_CN");
    EXPECT_FALSE(GameDefine::isShowLogBtn);  // not in the file
    EXPECT_TRUE(GameDefine::isShowGuestBtn);
    EXPECT_FALSE(GlobalData::closeRegister);
    EXPECT_TRUE(GlobalData::isUseDAT);
    EXPECT_EQ(GlobalData::serverResourceUrl, server.address());
    EXPECT_EQ(GlobalData::serverUpdatePackerPath, server.address() + "/UpdatePacker/");  // no quality yet
    // On a development device the start completes without asking for tables or translations.
    EXPECT_THAT(server.takeRequests(), ElementsAre("server.cub"));
}

TEST_F(StartUp, TellsThePlayerWhenItCannotGoOn) {
    const Files served = server.files();
    const struct {
        const char *what, *file, *content;
    } CASES[] = {
        {"no configuration", "server.cub", nullptr},
        {"no settings in it", "server.cub", "<a/>"},
        {"no XML", "server.cub", "<a><b>"},
        {"no tables named", "res/resConfig.cub", "<a><b><c/></b></a>"},
        {"tables elsewhere", "res/resConfig.cub", "<a><b><c><xmlPack>../x.dat</xmlPack></c></b></a>"},
        {"no tables", "res/xml/one.dat", nullptr},
        {"damaged tables", "res/xml/one.dat", "no tables"}};
    for (const auto& [what, file, content] : CASES) {
        server.serveOnly(served);
        // No content stands for a file that the server doesn't have; otherwise the file is
        // replaced. Every other file is served as usual, so only this one can stop the start.
        content ? server.serve(file, content) : server.withdraw(file);
        EXPECT_FALSE(start()) << what;
        EXPECT_EQ(tablesRead, 0) << what;
    }
    server.serveOnly(served);
    // Shows that the start works again, so the failure below comes from the missing package folder
    // alone.
    EXPECT_TRUE(start());
    EXPECT_TRUE(removePath(device().facts.packageFolder));
    EXPECT_FALSE(start());
}

TEST_F(StartUp, TablesComeOnceAndAgainWithANewName) {
    EXPECT_TRUE(start());
    EXPECT_EQ(tablesRead, 1);
    EXPECT_THAT(shown, Contains("12.50%"));
    EXPECT_TRUE(start());
    // The tables are read at every start, but from the device: the server isn't asked for them
    // again.
    EXPECT_EQ(tablesRead, 1);
    EXPECT_THAT(server.takeRequests(), Not(Contains(HasSubstr("res/xml"))));

    EXPECT_TRUE(writeFile(local("xml/kept.data"), "not mine"));
    offerTables("two.dat", server.files().at("res/xml/one.dat"));
    EXPECT_TRUE(start());
    EXPECT_EQ(tablesRead, 1);
    // The pack with the old name is removed, while a file beside it with another ending is left
    // alone.
    EXPECT_FALSE(fileLength(local("xml/one.dat")));
    EXPECT_TRUE(fileLength(local("xml/kept.data")));
}

TEST_F(StartUp, TablesThatAreNotWholeAreRepaired) {
    const std::string whole = server.files().at("res/xml/one.dat");
    std::string changed = whole;
    changed[whole.size() / 2] ^= 4;
    // An empty file, the first 20 bytes, and a file of full length with one changed bit, which
    // only a look at the content can find.
    for (const std::string& present : {std::string(), whole.substr(0, 20), changed}) {
        EXPECT_TRUE(writeFile(local("xml/one.dat"), present));
        EXPECT_TRUE(start());
        EXPECT_EQ(tablesRead, 1);
        EXPECT_EQ(readFile(local("xml/one.dat")), whole);
    }
}

TEST_F(StartUp, TranslationsComeWithTheirVersionAndWhenDamaged) {
    EXPECT_TRUE(start());
    // Nothing is translated in the default language, so no translations are fetched.
    EXPECT_THAT(server.takeRequests(), Not(Contains(HasSubstr("res/mo"))));

    configure("<localeDefine>vi_VN</localeDefine>");
    EXPECT_TRUE(start());
    EXPECT_EQ(ResLocalConfigTool::moVersionNum(), "7");
    EXPECT_THAT(shown, Contains("100.00%"));
    // The text comes back changed, so the downloaded translations are in use and not just on the
    // disk.
    EXPECT_NE(_("下载失败，请检查您的网络后重新启动游戏"), "下载失败，请检查您的网络后重新启动游戏");
    EXPECT_TRUE(start());
    EXPECT_THAT(server.takeRequests(), Not(Contains(HasSubstr("res/mo"))));

    std::string changed = *readFile(local("mo/ui.mo"));
    // Damages one file near its end. Only that file may be fetched again, and game.mo must not be.
    changed[changed.size() - 3] ^= 1;
    EXPECT_TRUE(writeFile(local("mo/ui.mo"), changed));
    EXPECT_TRUE(start());
    EXPECT_EQ(readFile(local("mo/ui.mo")), server.files().at("res/mo/ui.mo"));
    EXPECT_THAT(server.takeRequests(), Not(Contains(HasSubstr("game.mo"))));

    server.serve("res/resConfig.cub", settings("<moVersion>8</moVersion><xmlPack>one.dat</xmlPack>"));
    // One file of version 8 is missing. The game starts all the same, but the recorded version
    // stays at 7, because the new set is not complete.
    server.withdraw("res/mo/data_c.mo");
    EXPECT_TRUE(start());
    EXPECT_EQ(ResLocalConfigTool::moVersionNum(), "7");
}

TEST_F(StartUp, QualityIsOneOfTwoAndOutlastsTheRun) {
    const std::string file = device().facts.dataFolder + "/ResMode.cub";
    EXPECT_EQ(ResourceTool::getResourceMode(), "");
    ResourceTool::setResourceMode("LOW");
    EXPECT_EQ(readFile(file), "LOW");
    ResourceTool::resetResourceUrlPath();
    EXPECT_TRUE(GlobalData::isLowRAMMode);
    EXPECT_EQ(ResPath::RES_PATH, device().facts.dataFolder + "/LOW/KorvenhaleRes/res/zh_CN/");
    // The stored text becomes part of a path, so anything but a known quality has to count as
    // none.
    EXPECT_TRUE(writeFile(file, "../.."));
    EXPECT_EQ(ResourceTool::getResourceMode(), "");

    // A folder in the place of the file makes writing impossible. The choice must then hold in
    // memory.
    EXPECT_TRUE(removePath(file) && writeFile(file + "/in/the/way", ""));
    ResourceTool::setResourceMode("HD");
    EXPECT_EQ(ResourceTool::getResourceMode(), "HD");  // for this run
}

TEST_F(StartUp, ApplicationVersionIsCompared) {
    // Parts are compared as numbers, so 1.1.10 is newer than 1.1.9. Missing parts count as 0,
    // which makes 1.9 equal to 1.9.0, and a fourth part is ignored. A part that is no number
    // counts as 0 too: x.1 is newer than 0.0.9 by its second part.
    for (const auto& [version, than, isNewer] : {std::tuple("1.2.0", "1.1.9", true),
                                                 {"1.1.10", "1.1.9", true},
                                                 {"2.0", "1.9.9", true},
                                                 {"1.9", "1.9.0", false},
                                                 {"1.2.3.4", "1.2.3", false},
                                                 {"", "0.0.0", false},
                                                 {"x.1", "0.0.9", true}})
        EXPECT_EQ(AppVersion::isNewer(version, than), isNewer) << version << " " << than;

    std::optional<AppVersionCheckStruct> result;
    bus += Send::getMessage(MsgType::APP_VERSION_CHECK_COMPLETE,
                            [&](const AppVersionCheckStruct& check) { result = check; });
    // Clears the last result first, so that the wait ends with the answer to this check. The
    // message has to come even when the file is missing or broken, or the start would wait
    // forever.
    const auto needsUpdate = [&] {
        result.reset();
        AppVersion version;
        version.checkVersion();
        EXPECT_TRUE(turnUntil([&] { return result.has_value(); }));
        return result->needUpdate;
    };
    const std::string file = "version." + device().facts.applicationId + ".cub";
    EXPECT_FALSE(needsUpdate());  // there is no file
    server.serve(file, settings("<version_apk>9.0.0</version_apk><apkUrl>http://a/b</apkUrl>"));
    EXPECT_FALSE(needsUpdate());  // a desktop
    // With this system text the device counts as one that the apk version applies to; the file on
    // the server is the same as before.
    device().facts.systemText = "Linux";
    EXPECT_TRUE(needsUpdate());
    EXPECT_EQ(result->apkUrl, "http://a/b");
    server.serve(file, "<a");
    EXPECT_FALSE(needsUpdate());
}

}  // namespace
}  // namespace kv
