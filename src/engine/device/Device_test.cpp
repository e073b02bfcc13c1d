/*
 * Checks the device facts, the opening of addresses and the clipboard against a temporary save
 * folder. The fixture gives each test an empty folder and cleared Statics, so the first Device()
 * in a test looks around anew. Tests call ResetAll themselves where they need another look.
 */
#include "engine/device/Device.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/data/Files.h"

namespace engine {
namespace {

class DeviceTest : public testing::Test {
protected:
    DeviceTest() {
        // An array and not a pointer to a literal, because mkdtemp writes the folder's real name
        // over the X's.
        char name[] = "/tmp/device-XXXXXX";
        Files::KeepIn(folder = mkdtemp(name));
        StaticBase::ResetAll();
    }
    ~DeviceTest() override {
        StaticBase::ResetAll();
        Files::KeepIn("");
        Files::Delete(folder);
    }
    std::string folder;
};

TEST_F(DeviceTest, TheIdOutlivesARestartButNotTheInstallation) {
    const auto id = Device().id;
    EXPECT_EQ(id.size(), 32u);
    // Stands for a restart: the record is forgotten, but the id's file remains. Deleting the save
    // folder below stands for a new installation.
    StaticBase::ResetAll();
    EXPECT_EQ(Device().id, id);
    Files::Delete(Files::Persistent());
    StaticBase::ResetAll();
    EXPECT_NE(Device().id, id);
    EXPECT_GT(Device().memoryMegabytes, 0);
}

TEST_F(DeviceTest, AFileReplacesFacts) {
    // Must be written before the first Device(), which reads it once. `platform` is not named in
    // it and keeps its default.
    Files::Write(Files::Persistent("platform/device.json"), R"({"reachability": "Local", "model": "Tablet"})");
    EXPECT_EQ(Device().reachability, Reachability::Local);
    EXPECT_EQ(Device().model, "Tablet");
    EXPECT_EQ(Device().platform, "Android");
}

TEST_F(DeviceTest, LanguagesHaveEnglishNames) {
    const std::pair<const char*, const char*> cases[] = {
        {"de_DE.UTF-8", "German"},
        {"zh_TW", "ChineseTraditional"},
        {"zh_CN.UTF-8", "ChineseSimplified"},
        {"C.UTF-8", "English"},
        {"vi", "Vietnamese"},
    };
    const char* before = std::getenv("LC_ALL");
    // Copied, because setenv may invalidate the pointer that getenv gave; later `before` is only
    // compared with null.
    const std::string kept = before ? before : "";
    for (const auto& [locale, name] : cases) {
        setenv("LC_ALL", locale, 1);
        StaticBase::ResetAll();
        EXPECT_EQ(Device().language, name) << locale;
    }
    if (before)
        setenv("LC_ALL", kept.c_str(), 1);
    else
        unsetenv("LC_ALL");
}

TEST_F(DeviceTest, OnlyAddressesOfTheWebAndOfAppsAreOpened) {
    LogLines quiet;
    std::vector<std::string> opened;
    OpenAddressesWith([&](const std::string& address) {
        opened.push_back(address);
        return true;
    });
    for (const char* bad : {"", "page", "/etc/passwd", "file:///etc/passwd", "FILE:/x", "-help:x", "a b:x",
                            "https://a\nb", "javascript:alert(1)"})
        EXPECT_FALSE(OpenAddress(bad)) << bad;
    EXPECT_TRUE(OpenAddress("https://game.example/a?b=1&c=$(x)"));
    EXPECT_TRUE(OpenAddress("market://details?id=com.lampfall.game"));
    // Two, so none of the refused addresses reached the opener.
    EXPECT_EQ(opened.size(), 2u);
}

TEST_F(DeviceTest, TheClipboardWorksWithoutAWindow) {
    CopyToClipboard("invite 42");
    EXPECT_EQ(Clipboard(), "invite 42");
}

}  // namespace
}  // namespace engine
