/*
 * Puts three switches, for popups, notifications and parties, behind one interface. The first two
 * flip a setting through GMTool, the third flips the state held by PartyManager; All() makes new
 * objects that the caller owns.
 */
#include "devtools/panel/TestConfig.h"

#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "events/news/IngamePopupSystem.h"
#include "events/parties/PartyManager.h"
#include "social/notifications/LocalPushRemoteConfig.h"

namespace devtools {

namespace {

// A stored 1 becomes 0, and anything else becomes 1.
void FlipTestSetting(const char* key) { GMTool::SaveInt(key, Settings::GetInt(key) != 1); }

class TestConfigIngamePopup : public TestConfig {
    void Switch() override { FlipTestSetting(events::IngamePopupSystem::PREF_TEST_IG_POPUP); }
};

class TestConfigLocalNotification : public TestConfig {
    void Switch() override { FlipTestSetting(social::LocalPushRemoteConfig::PREF_TEST_LOCAL_NOTIFICATION); }
};

class TestConfigParty : public TestConfig {
    void Switch() override {
        const auto parties = events::PartyManager::Instance();
        // Adding one modulo two swaps the values: 0 gives 1, and 1 gives 0.
        parties->SetTestPartyEnabled((parties->TestPartyEnabled() + 1) % 2);
    }
};

}  // namespace

std::vector<std::unique_ptr<TestConfig>> TestConfig::All() {
    std::vector<std::unique_ptr<TestConfig>> testConfigs;
    testConfigs.push_back(std::make_unique<TestConfigIngamePopup>());
    testConfigs.push_back(std::make_unique<TestConfigLocalNotification>());
    testConfigs.push_back(std::make_unique<TestConfigParty>());
    return testConfigs;
}

}  // namespace devtools
