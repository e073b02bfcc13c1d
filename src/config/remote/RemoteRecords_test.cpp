/*
 * Checks that the remote records survive a round trip through JSON, keep their defaults where a
 * text is silent or damaged, and derive the right answers from their fields. Most tests create a
 * TestApp first, read a short text over a fresh record and then compare single values. Many
 * expected numbers are defaults of the records, so changing a default there means changing it here
 * too.
 */
#include "app/Deployment.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/AbTests.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/KeptConfig.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/NewGameplayConfig.h"
#include "config/remote/ReadSetting.h"
#include "config/remote/ReviveConfig.h"
#include "config/remote/TileConfig.h"
#include "config/remote/VersionedValues.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

// Compares the two written texts, so the records need no comparison of their own. A member that is
// not described is absent from both texts and goes unnoticed here. A failed ASSERT leaves just
// this helper, and the calling test goes on with the next type.
template <class T>
void ExpectSameAfterReading() {
    const T record;
    const auto text = WriteRecord(record);
    T read;
    ASSERT_TRUE(ReadRecord(text, read)) << TypeName<T>();
    EXPECT_EQ(WriteRecord(read), text) << TypeName<T>();
}

TEST(RemoteRecords, KeepTheirDefaultsThroughJson) {
    TestApp game;
    LogLines lines;
    ExpectSameAfterReading<GameConfigFirebase>();
    ExpectSameAfterReading<GameConfigModel>();
    ExpectSameAfterReading<GameVersionModel>();
    ExpectSameAfterReading<DefaultConfig>();
    // The message is built only on failure, so Texts()[0] is not touched while the list is empty.
    EXPECT_TRUE(lines.Texts().empty()) << lines.Texts()[0];
}

// A value without a line in GameConfigFirebaseFields.cpp would be left out without a word.
TEST(RemoteRecords, HaveAFieldForEachPackagedValue) {
    TestApp game;
    const LogLines lines;
    GameConfigFirebase settings;
    // With reportUnknown, a packaged name that no field takes ends up in the log, which is why the
    // log is checked as well as the result.
    EXPECT_TRUE(ReadFields(PackagedJson("firebaseconfig"), TypeOf<GameConfigFirebase>(), &settings,
                           {.reportUnknown = true, .source = "firebaseconfig.json"}));
    EXPECT_THAT(lines.Texts(), testing::IsEmpty());
}

TEST(RemoteRecords, TakeWhatARemoteTextNamesAndLeaveTheRest) {
    TestApp game;
    GameConfigFirebase settings;
    ASSERT_TRUE(ReadRecord(R"({
        "levelShowBottomBar": "9",
        "rating_pop_up": {"fist_show": 5},
        "TutorialFlow": {"freeRevive": false},
        "missionTemplate1": [{"mission": 1}],
        "sr_config": {"TutResultTimer": 15},
        "defaultConfig": {"enable_haptic_tile": "LightImpact", "tileConfig": {"tiles": [{"type": "holder"}]}}
    })",
                           settings));
    // The text gives this number in quotes, and it is still read as an int.
    EXPECT_EQ(settings.levelShowBottomBar, 9);
    EXPECT_EQ(settings.rating_pop_up->fist_show, 5);
    // The text names fist_show alone, so its neighbour must keep the default: nested records are
    // read over, not replaced.
    EXPECT_EQ(settings.rating_pop_up->re_open_after, 2);
    EXPECT_FALSE(settings.TutorialFlow->freeRevive);
    EXPECT_TRUE(settings.TutorialFlow->NeedRearrange());
    // This setting stays a text of its own. It is written anew from the parsed JSON, which is why
    // the space after the colon is gone.
    EXPECT_EQ(settings.missionTemplate1, R"([{"mission":1}])");
    EXPECT_EQ(settings.sr_config["TutResultTimer"].Int(), 15);
    EXPECT_EQ(settings.defaultConfig->hapticTileType, HapticTypeConfig::LightImpact);
    // currentHolder is "holder" by default, which the text lists. currentSlider is "slider2",
    // which it does not, so the slider gives null.
    EXPECT_TRUE(settings.defaultConfig->tileConfig->GetHolderConfig());
    EXPECT_FALSE(settings.defaultConfig->tileConfig->GetSliderConfig());
    EXPECT_EQ(settings.ironSourceAppKey, app::PackagedKey("ironSourceAppKey"));
    // Two empty texts would satisfy the comparison above as well.
    EXPECT_NE(settings.ironSourceAppKey, "");
}

TEST(RemoteRecords, ThoseThatNoScreenReadsAreKeptWithTheirDefaults) {
    TestApp game;
    GameConfigFirebase settings;
    EXPECT_EQ(settings.signInWithAppleConfig["serverConfig"]["servers"][0]["appId"].Text(), "QX3_V2_APPLE");
    EXPECT_EQ(settings.serverParseConfig["timeOut"].Int(), 10);
    EXPECT_EQ(settings.adsConfigP1["oguryRetryDelay"].Int(), 30);
    EXPECT_EQ(settings.surveySuggestionConfig["song_start"].Int(), 5);
    EXPECT_EQ(settings.defaultConfig->analyticOptConfig["configs"].Size(), 0u);

    ReadRecord(R"({"sr_config": {"NotiDay": 4}, "songBannerConfig": {"enable": true, "later": 1},
                   "promotePopularSong": {"idSongPack": 11}})",
               settings);
    // The setting is kept as plain JSON holding just what was sent. Its typed record is read from
    // that on demand, and this is where the other defaults, like totalUnlockSongs, come in.
    const auto choice = ReadRecord<sr_config>(settings.sr_config);
    ASSERT_TRUE(choice);
    EXPECT_EQ(choice->NotiDay, 4);
    EXPECT_EQ(choice->totalUnlockSongs, 3);
    EXPECT_EQ(ReadRecord<PromotePopularSong>(settings.promotePopularSong)->colorText, "#39FF92FF");
    // No type filters this setting, so even the name "later" survives being written again.
    EXPECT_THAT(WriteRecord(settings), testing::HasSubstr(R"("songBannerConfig":{"enable":true,"later":1})"));

    const auto prices = ReadRecord<ConfigCoinData>(R"({"linkSongData": "a"})");
    EXPECT_EQ(prices->videoAdsRewardLife, 2);
    EXPECT_EQ(ReadRecord<PromoteAlbumResult>(R"({"albumId": 3})")->position, 1);
    EXPECT_EQ(ReadRecord<TutorialCachingConfig>(R"({"cached_song_ids": [5, 6]})")->CachedSongIds.back(), 6);
    // An empty object is a valid text and gives a record made of defaults.
    EXPECT_EQ(ReadRecord<AppShortcutConfig>("{}")->AmountToReward, 3);
    EXPECT_EQ(ReadRecord<AdsPopUpModel>(R"({"linkUrl": "b"})")->linkUrl, "b");
    EXPECT_TRUE(ReadRecord<CrossPromotionModel>(R"({"enableinandroid": true})")->enableinandroid);
}

TEST(RemoteRecords, FindAnswersInTheirFields) {
    TestApp game;
    GameConfigFirebase settings;
    EXPECT_TRUE(settings.GetListAllAbtest().empty());
    ReadRecord(R"({"logV2Config": "ads , dev", "revive_ui": {"color": "GREEN"}, "revive_package": {"type": "song_ap"},
                   "listAllAbtest_2019Jan2": [{"dataVersion": 1, "data": [{}]}, {"dataVersion": 2, "data": [{}, {}]}],
                   "listAllAbtest": [{"dataVersion": 2, "data": [{}]}]})",
               settings);
    // The list was already asked for while empty, so setDirty comes between the change and the
    // next question.
    settings.setDirty();
    // The text holds 1 + 2 + 1 = 4 data entries, of which three count.
    EXPECT_EQ(settings.GetListAllAbtest().size(), 3u);
    // The spaces around the comma are dropped, and two names that the text does not hold follow
    // its own.
    EXPECT_EQ(settings.GetLogV2Config(), (std::vector<std::string>{"ads", "dev", "event_analytics", "log_config"}));
    EXPECT_TRUE(settings.abReviveUI().IsGreenColor);
    EXPECT_EQ(settings.RevivePackageVariant(), 2);
    // The text gives only the type, and the sum fits the defaults of 2 and 2 in
    // RevivePackageConfig. It would not notice one count growing while the other shrinks.
    EXPECT_EQ(settings.FreeReviveCount() + settings.SongFailCount(), 4);
    EXPECT_FALSE(settings.ForReviveUser() || settings.GetFSCommercialBreakType());
    settings.tutorialSongList = R"([{"id": 2, "song_ids": [7, 9]}])";
    settings.setDirty();
    EXPECT_EQ(settings.TutSongList().at(0).song_ids.back(), 9);
    // Compares addresses: the layout must be the very object in the settings, not an equal copy.
    EXPECT_EQ(&settings.DiscoveryLayout(), settings.layout2020.Get());
    settings.spinoffConfig->countryEnableBannerDay0 = {"vn", "US"};
    // A listed "vn" answers to "VN", but asking for "us" finds nothing although "US" is listed.
    // Callers must ask in capitals.
    EXPECT_TRUE(settings.spinoffConfig->CheckCountryShowBannerDay0("VN"));
    EXPECT_FALSE(settings.spinoffConfig->CheckCountryShowBannerDay0("us"));
    EXPECT_TRUE(settings.globalConfig->hashAFEvent().contains("EventBox_Claim"));
    EXPECT_EQ(settings.GetLongNoteHapticSetting().intensity, 0.4f);
    settings.longNoteHaptic = R"({"intensity": 1, "sharpness": 0.5, "interval": 0.2})";
    // There is no setDirty before this question, so the answer has to follow the changed text by
    // itself.
    EXPECT_EQ(settings.GetLongNoteHapticSetting().interval, 0.2f);
    Settings::SetInt("GM_ShowSongRewardInBattleResult", 2);
    // The setting 2 must give false here, so it is not enough to test such a number for being
    // other than 0.
    EXPECT_FALSE(settings.ShowSongRewardInBattleResult());
}

TEST(GameConfigFirebase, TellsWhetherAFetchWorked) {
    TestApp game;
    const auto service = std::make_shared<RemoteConfigurationStandIn>();
    RemoteConfiguration::Use(service);
    std::string heard;
    for (const bool fails : {false, true}) {
        service->failing = fails;
        GameConfigFirebase::Fetchdata({game.Owner(), [&](bool worked) { heard += worked ? "+" : "-"; }});
        // Lets the answer arrive before the next fetch changes failing. The first round adds "+",
        // the second "-", and a lost or doubled answer would change the text.
        game.Step();
    }
    EXPECT_EQ(heard, "+-");
    RemoteConfiguration::Use(nullptr);
}

TEST(RemoteRecords, KeepTheirDefaultsWhereATextWithinThemIsDamaged) {
    TestApp game;
    LogLines lines;
    GameConfigFirebase settings;
    // The closing brace is left out on purpose. The value before it is readable, yet
    // generalEnabled must stay false, since a damaged text changes nothing.
    settings.newGameplayConfig = R"({"generalEnabled": true)";
    settings.longNoteHaptic = "{";
    ReadRecord(R"({"listAllAbtest_2019Jan2": [{"dataVersion": 2, "data": [null, {"focusOp": 1}]}]})", settings);
    EXPECT_FALSE(settings.MusicalizationConfig().generalEnabled);
    EXPECT_EQ(settings.GetLongNoteHapticSetting().intensity, 0.4f);
    // The null in the list is passed over, and the record after it still counts.
    EXPECT_EQ(settings.GetListAllAbtest().size(), 1u);
    EXPECT_EQ(settings.GetListAllABTestRun().size(), 1u);
    // One line for each of the two damaged texts; the null adds none.
    EXPECT_EQ(lines.Texts().size(), 2u) << lines.Texts().back();
}

TEST(RemoteRecords, ValuesByVersionTakeTheNewestThatFits) {
    // Each call builds a new config from its own copy of the list, because a config keeps the
    // first answer it finds.
    const auto value = [](std::vector<IntByVersion> configs, const std::string& version) {
        return IntConfigByVersion{.configs = std::move(configs)}.GetValueGreaterEqualTo(version);
    };
    // The newer entry stands first, so the lookup has to sort. "1.1.5" counts as 115, between 100
    // and 120, and takes the value 1.
    const std::vector<IntByVersion> two = {{120, 2}, {100, 1}};
    EXPECT_EQ(value(two, "1.1.5"), 1);
    EXPECT_EQ(value(two, "1.2.0"), 2);
    // "0.9.9" becomes 99, below both entries, and falls back to the lowest one. The same happens
    // to "1.0", which is 10, against 200.
    EXPECT_EQ(value(two, "0.9.9"), 1);
    EXPECT_EQ(value({{200, 7}}, "1.0"), 7);
    EXPECT_EQ(value({}, "1.0"), -1);
    EXPECT_EQ(value(two, "beta"), -1);
}

TEST(AbTestRedTileData, ItsHighestNumberComesFirst) {
    const auto data = ReadRecord<AbTestRedTileData>(R"({"songDataUrl": "a", "config": ["2:b", "10:c", "1:d"]})");
    EXPECT_EQ(data->SongDataUrl(), "a");
    // The order goes by the number before the colon. Sorted downwards as text, "2:b" would come
    // first.
    EXPECT_EQ(data->Config(), (std::vector<std::string>{"10:c", "2:b", "1:d"}));
}

TEST(RemoteRecords, NewRulesOfPlayOpenWithTheirEvent) {
    TestApp game;
    const auto isOn = [](const char* text, bool general = true) {
        return NewGameplayCriteria(text, general).IsEnable();
    };
    // The count is 3, so a rule that asks for 3 is open and one that asks for 4 is not.
    Settings::SetInt("me_start", 3);
    EXPECT_TRUE(isOn("enable,me_start:3"));
    EXPECT_TRUE(isOn("1,me_start:0"));
    EXPECT_FALSE(isOn("enable,me_start:4"));
    EXPECT_FALSE(isOn("enable,me_start:0", false));
    EXPECT_FALSE(isOn("disable,0"));
    EXPECT_FALSE(isOn("enable"));
    // The number 0 is reached by any count, so what keeps this one off is the unknown event.
    EXPECT_FALSE(isOn("enable,other:0"));

    NewGameplayConfig config{.generalEnabled = true};
    EXPECT_FALSE(config.BigTile().IsEnable());
    // The question above has already stored the answer from "disable,0". Without Reset the new
    // setting would not be looked at.
    config.Reset();
    Settings::SetText("GM_BigTile", "enable,me_start:0");
    EXPECT_TRUE(config.BigTile().IsEnable());
}

TEST(RemoteRecords, LinksFallBackToTheDefaultCountry) {
    const LinkConfig links{.listData = {{"a", "default"}, {"b", "VN"}}};
    EXPECT_EQ(links.GetDataWithCoutryCode("VN")->url, "b");
    // Countries are compared with their case, so "vn" misses the entry for "VN" and gets the one
    // named "default".
    EXPECT_EQ(links.GetDataWithCoutryCode("vn")->url, "a");
    // Without any entry there is no default either, and the result is empty.
    EXPECT_FALSE(LinkConfig().GetDataWithCoutryCode("VN"));
}

TEST(ConfigManager, HasTheValuesOfTheCodeFromTheBeginning) {
    TestApp game;
    const auto holder = ConfigManager::Instance();
    EXPECT_EQ(holder->configsFrb->maxContinuePerGame, 6);
    EXPECT_EQ(holder->configs->SCORE_PERFECT, 5);
    EXPECT_EQ(holder->configSOTD().quantity, 40);
    EXPECT_FALSE(holder->SongSuggestionOption().isInAbtest);
    // Asked twice, it must give the same answer both times.
    EXPECT_EQ(holder->GetEffectAudio(), holder->GetEffectAudio());
    EXPECT_TRUE(ABTestManager::Instance()->ABTestNextEvolution().isUsingBooster);
}

}  // namespace
}  // namespace config
