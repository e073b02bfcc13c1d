#include "config/flags/Feature.h"

#include "app/registry/Singleton.h"
#include "config/flags/ActionPhraseSoundSO.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/RemoteConfigManager.h"
#include "config/flags/ReportFlags.h"
#include "config/flags/TileFlags.h"
#include "engine/data/Files.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

class FeatureTest : public testing::Test {
protected:
    FeatureTest() { RemoteConfiguration::Use(service); }
    ~FeatureTest() override { RemoteConfiguration::Use(nullptr); }
    void Fetch() {
        RemoteConfigManager::Instance()->FetchConfig();
        // A failed fetch ends this wait too. The flag is not set back by a later fetch, so a test
        // that fetches again has to wait for something else.
        game.RunUntil([] { return FeatureRemoteConfig::IsCompleted(); });
    }

    TestApp game;
    std::shared_ptr<RemoteConfigurationStandIn> service = std::make_shared<RemoteConfigurationStandIn>();
    const Feature<ReplayConfig> follows{"feature_replay"};
};

TEST_F(FeatureTest, RemoteValuesWinOverDefaults) {
    Files::Write(Files::Persistent("platform/remote_configuration.json"), R"({
        "feature_replay": { "is_enabled": true, "config": { "maximum_replay_per_session": 3 } },
        "feature_fever_mode": { "is_enabled": false },
        "feature_sentry": { "config": "{\"excluded_exceptions\": [\"X\"], \"custom_trace_sampling\": {\"a\": 1}}" },
        "feature_call_out_text": { "is_enabled": "true", "config": { "thresholddatas": [{ "threshold": 5 }] } }
    })");
    // No remote entry exists yet, so the default counts. Asking here also makes the
    // FeatureRemoteConfig before the fetch starts.
    EXPECT_FALSE(follows.IsEnabled());
    Fetch();
    EXPECT_TRUE(follows.IsEnabled());
    EXPECT_EQ(follows.Config().MaximumReplayPerSession, 3);
    // The remote config names only the maximum per session; a field that it leaves out keeps its
    // default, here 10.
    EXPECT_EQ(follows.Config().MaxCompletionPercentageForReplay, 10);

    // With Prefers::Default the lookup gives no remote entry, so the remote false is not seen and
    // the true passed here holds.
    const Feature<FeverModeConfig> keeps("feature_fever_mode", Prefers::Default, true);
    EXPECT_TRUE(keeps.IsEnabled());

    // Lists of defaults get more entries, others are replaced.
    const auto reports = Feature<SentryConfig>("feature_sentry").Config();
    // One remote entry joins two defaults in the list, and likewise in the dictionary below, which
    // makes 3 each. Whoever changes those defaults has to change these counts.
    EXPECT_EQ(reports.ExcludedExceptions.size(), 3u);
    EXPECT_EQ(reports.CustomTraceSampling.Count(), 3u);
    const Feature<CallOutTextConfig> texts("feature_call_out_text");
    EXPECT_FALSE(texts.IsEnabled());  // a text is no truth
    // This list is of the replaced kind, so just the one remote threshold is in it. SfxEnabled is
    // not named remotely and stays true.
    EXPECT_EQ(texts.Config().ThresholdDatas.size(), 1u);
    EXPECT_TRUE(texts.Config().SfxEnabled);
}

TEST_F(FeatureTest, WhereARemoteValueIsDamagedTheDefaultHolds) {
    struct Case {
        const char* key;
        const char* value;
        // Each flag below is made with true as its default, so true here means that the default
        // decided and false that the remote value did.
        bool isEnabled;
    };
    // The first is broken JSON and the second is no object, so neither gets an entry. The third is
    // sound but has no config. The fourth has an entry whose config puts a text where a number
    // belongs: only the config is dropped, and its is_enabled still counts.
    const Case cases[] = {
        {"feature_cut_short", R"({"is_enabled": fal)", true},
        {"feature_bare", "false", true},
        {"feature_without_record", R"({"is_enabled": false})", false},
        {"feature_misfit", R"({"is_enabled": false, "config": {"maximum_replay_per_session": "often"}})", false},
    };
    for (const auto& [key, value, isEnabled] : cases) service->values.Set(key, value);
    // This has to listen before the fetch, because the first two cases are logged while the values
    // are taken in.
    LogLines lines;
    Fetch();
    for (const auto& [key, value, isEnabled] : cases) {
        Feature<ReplayConfig> feature(key, Prefers::Remote, true);
        ReadRecord(R"({"_defaultConfigValue": {"maximum_replay_per_session": 3}})", feature);
        // The misfit is found by the first Config call, which drops the remote config. The second
        // round shows that the answers stay the same and that nothing more is logged.
        for (int i = 0; i < 2; ++i) {
            EXPECT_EQ(feature.IsEnabled(), isEnabled) << key;
            EXPECT_EQ(feature.Config().MaximumReplayPerSession, 3) << key;
        }
    }
    // Two lines come from the fetch, for feature_cut_short and feature_bare, and one from the
    // first reading of feature_misfit. A config that is simply absent is no error.
    EXPECT_EQ(lines.Texts(LogKind::Error).size(), 3u) << "one line each";
}

TEST_F(FeatureTest, AFailedFetchLeavesTheDefaultsAndMayBeRepeated) {
    service->values = {{"feature_replay", R"({"is_enabled": true})"}};
    service->failing = true;
    std::string heard;
    const auto manager = RemoteConfigManager::Instance();
    // Two listeners wait for the same fetch, and each adds one sign: a failure must reach both,
    // hence "--".
    for (int i = 0; i < 2; ++i)
        manager->OnFetchComplete({game.Owner(), [&](bool worked) { heard += worked ? "+" : "-"; }});
    Fetch();
    EXPECT_FALSE(follows.IsEnabled());
    EXPECT_FALSE(manager->HasCached());
    EXPECT_EQ(heard, "--");

    service->failing = false;
    manager->FetchConfig();
    // IsCompleted has been true since the failed fetch, so only HasCached can tell that the second
    // one has brought values.
    game.RunUntil([&] { return manager->HasCached(); });
    manager->OnFetchComplete({game.Owner(), [&](bool worked) { heard += worked ? "+" : "-"; }});
    // The single plus comes from the listener just added, which is told at once because values are
    // cached. The first two were done after one call; otherwise there would be more signs.
    EXPECT_EQ(heard, "--+");
    const auto calls = service->calls.size();
    manager->FetchConfig();
    // Once values are cached, another FetchConfig must not reach the service. The step gives a
    // late call the chance to show itself before the count is compared.
    game.Step();
    EXPECT_EQ(service->calls.size(), calls);
}

TEST(Registry, BringsWhatTheGameIsPackagedWith) {
    // Made before the game, so that errors during its start are caught as well.
    LogLines lines;
    TestApp game;
    EXPECT_TRUE(app::Singleton::Instance());
    EXPECT_TRUE(app::Singleton::AddressablesLoader);
    EXPECT_TRUE(app::Singleton::OffloadFeaturesManager);
    EXPECT_TRUE(app::Singleton::AdManager);

    const auto package = app::Singleton::GameConfigManager();
    EXPECT_FALSE(package->IsDevMode());
    EXPECT_EQ(package->GameInfo()->DefaultTheme(), "DEFAULT");
    EXPECT_TRUE(package->GameInfo()->DefaultSongCover());
    EXPECT_TRUE(package->ActionPhraseSoundSO()->SFXSound.StartBtnSound);

    const auto flags = app::Singleton::FeatureConfig();
    // The fields of the base are counted apart, so 88 is the number that FeatureConfig adds
    // itself. Adding or removing a described flag means changing it here.
    EXPECT_EQ(TypeOf<FeatureConfig>().Fields().size(), TypeOf<SettingsAsset>().Fields().size() + 88);
    EXPECT_TRUE(flags->PostGameplayMode.IsEnabled());
    EXPECT_EQ(flags->ReviveVisual.Config().ReviveVisual, ReviveVisual::Mascot);
    EXPECT_THAT(lines.Texts(LogKind::Error), testing::IsEmpty());
}

TEST(Registry, ATestCanChooseItsSwitches) {
    TestApp game;
    // The flags returned are the very object that the registry hands out, so a Set on them reaches
    // whoever asks later, as the last check shows.
    const auto flags = app::Singleton::UseCodeDefaults();
    EXPECT_TRUE(flags->FeverMode.IsEnabled());
    flags->EndlessMode.Set(true, {.CountDownDuration = 4});
    EXPECT_EQ(app::Singleton::FeatureConfig()->EndlessMode.Config().CountDownDuration, 4);
}

// What one build writes another must be able to read, under the names and with the kinds of its own records.
template <class... Records>
void ExpectReadable() {
    const auto check = [](const auto& record) {
        using Record = std::decay_t<decltype(record)>;
        std::string problem;
        Record read;
        // Only the reading is judged, with a misfit in one field failing the whole record; the
        // values are not compared. The record written holds the defaults of the code.
        EXPECT_TRUE(ReadRecord(WriteRecord(record), read, {.allOrNothing = true, .problem = &problem})) << problem;
    };
    (check(Records()), ...);
}

// The types are listed by hand, so a new record is covered only once it is added to one of these
// lists.
TEST(FlagRecords, CanBeReadAsTheyAreWritten) {
    ExpectReadable<ComboVFXConfig, CallOutTextConfig, AccuracyTextConfig, TapAccuracyVFX, TapBarVisualizerConfig,
                   AudioVisualizerConfig, PerfectZoneConfig, LaneTapEffectConfig, FeverModeConfig, CameraShakeConfig,
                   MoodChangeVFXConfig, ActionPhaseVFXConfig, ProgressiveVFXConfig, NewProgressBarUIConfig,
                   ScoreMultiplierConfig, SongEndEffectConfig, ActionPhaseSoundConfig, GameplayStartingScreenConfig,
                   EndlessModeConfig, ReviveVisualConfig, SplashScreenConfig, PostGameplayMode, EmptyFeatureConfig>();
    ExpectReadable<WeeklyChallengeConfig, SongChallengeConfig, ChallengePromoteConfig, NoteCollectionConfig,
                   GiveAwayRewardsConfig, GlobalRewardPopupConfig, SongPackRewardConfig, AppShortcutsReturnConfig,
                   CurrencyConfig, PlayerLevelConfig, ReplayConfig, PopupRatingConfig, LeaderboardConfig,
                   SongResultConfig, ResultMascotConfig>();
    ExpectReadable<SeasonalUIConfig, SongDifficultyConfig, SongPromotionConfig, SongCardEffectConfig, SongRequestConfig,
                   NewSongsDiscoveryConfig, PromoteNewSongsConfig, DynamicCategoryTabConfig, CustomSongCategoryConfig,
                   ForcedThemeConfig, ExcludedThemesConfig, DefaultThemeSwitchConfig, ThemeOtaConfig,
                   CustomAssetVersionConfig, AvatarSetConfig, PlayCountConfig, MultiDifficultyConfig, BtnPlayConfig,
                   OnboardingHintConfig, LoadingScreenVFXConfig, TutorialConfig, HideHomeConfig, CustomUIKpopConfig,
                   DailySongChoiceSOTDConfig>();
    ExpectReadable<BannerConfig, NativeAdsConfig, SentryConfig, ExampleNewFeatureConfig, WavyAndFlickNoteConfig,
                   AllLaneFlickNoteConfig, AllLaneStrongConfig, StrongNoteConfig, SpamNoteConfig, TraceNoteConfig,
                   SlideTileConfig, NewUIXLongNoteConfig, FeatureTileLongHoldTick, TileColliderSizeConfig,
                   FeatureHapticFeedback>();
    // An enum value is given by its name in the text.
    const auto bursts = ReadRecord<StartExplodeConfig>(R"({"ExplosionType": "Instant"})");
    EXPECT_EQ(bursts->ExplosionType, StartExplosionType::Instant);
}

TEST(FlagRecords, AnswerAboutThemselves) {
    const ExcludedThemesConfig excluded{.ExcludedThemeIds = {"", "Kdh ", "ZOD"}};
    // Both sides become "KDH" before they are compared. The empty id below is refused although the
    // list holds an empty entry.
    EXPECT_TRUE(excluded.IsThemeExcluded(" kdh "));
    EXPECT_FALSE(excluded.IsThemeExcluded(""));
    EXPECT_EQ(excluded.FilterExcludedThemes({"zod", "DEFAULT"}), std::vector<std::string>{"DEFAULT"});

    ForcedThemeConfig forced;
    // Song 7 gets its theme trimmed and in capitals. The entry of song 8 is blank after trimming,
    // so the current theme stays.
    forced.ForcedSongs = {{"7", " zod"}, {"8", "  "}};
    EXPECT_EQ(forced.TryGetForcedTheme("7", "DEFAULT"), "ZOD");
    EXPECT_EQ(forced.TryGetForcedTheme("8", "DEFAULT"), "DEFAULT");

    SongPackRewardConfig packs{.amountSongsOffer = {1, 4}};
    // Day 1 picks the entry at index 1, which is 4. Day 5 lies beyond the two entries and falls
    // back to the first, 1; an empty list gives 0.
    EXPECT_EQ(packs.GetAmountSongOffer(1), 4);
    EXPECT_EQ(packs.GetAmountSongOffer(5), 1);
    packs.amountSongsOffer.clear();
    EXPECT_EQ(packs.GetAmountSongOffer(0), 0);

    EXPECT_TRUE(LeaderboardConfig{.EnableTab = {"Global"}}.IsTabActive("global"));
    EXPECT_EQ(AccuracyTextConfig().GetStreakPerfectValidated().size(), 5u);
    EXPECT_TRUE(packs.CanOfferSongPackReward(0));
    EXPECT_TRUE(BannerConfig{.Placements = {Placement::Home}}.IsPlacementEnabled(Placement::Home));
    EXPECT_TRUE(DynamicCategoryTabConfig().IsEmpty());
    EXPECT_FALSE(ExampleNewFeatureConfig{.MaxAttempts = 1}.IsValid());
    const SongPromotionConfig promotion{.SongPromoteDatas = {{.CountryCode = "VN", .SongIds = {"4", "5"}}}};
    // Only the end is compared, so the default position and URL in the heading do not matter.
    EXPECT_TRUE(promotion.ToText().ends_with("\ncountry code: VN | songIds: 4,5")) << promotion.ToText();
}

TEST(GameInfo, TheLastPackagedThemeIsTheDefault) {
    TestApp game;
    GameInfo info;
    EXPECT_EQ(info.DefaultTheme(), "");
    // B stands last but is false, so C is the last theme that counts. SetDefaultTheme below can
    // still choose B.
    ReadFields(*ReadJson(R"({"_cachedThemesInfo": {"A": true, "C": true, "B": false}})"), TypeOf<GameInfo>(), &info);
    EXPECT_EQ(info.DefaultTheme(), "C");
    EXPECT_EQ(info.ListAvatarSets(), std::vector{UserAvatarSet::Default});
    info.SetDefaultTheme("B");
    EXPECT_EQ(info.DefaultTheme(), "B");
}

}  // namespace
}  // namespace config
