// Each feature flag and each A/B test, turned alone as a server does it. A new player and one who knows the game find
// their way on after each loss, and both get home. A few of them always; SWITCHES=all tries each, and
// SWITCHES=ReviveVisual,AB_RVD those that it names.
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/ReportFlags.h"
#include "config/flags/TileFlags.h"
#include "config/remote/AbTests.h"
#include "engine/base/Text.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "start/testing/Phone.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using gameplay::NoteHitPrecisionLogic;

// What an option says, where an empty one turns nothing on.
const std::map<std::string_view, std::string_view> Options = {
    {"AB_CONTINUE_2_BUTTON", R"({"enable": true, "all_time": true})"},
    {"AB_FEVER_MODE5", "30|off"},
    {"AB_FORCE_WATCH_RW_CONTINUE", "3, 1"},
    {"AB_NEXT_EVOLUTION", R"({"isUsingMission": true, "isUsingEmoticon": true, "isUsingMultiplier": true})"},
    {"AB_NEXT_EVOLUTION_2", R"({"isUsingLeaderboard": true, "unlockShard": 3})"},
    {"AB_NEXT_EVOLUTION_SONGSHARD_REVAMP", R"({"isUsingSongShard": true, "dailyShard": 10})"},
    {"AB_NO_AD_NUM_ME_START", "4"},
    {"AB_PERFECT_LINE_OPTIMIZATION2", R"({"numSongsToOnboardingAP": 5})"},
    {"AB_RVD2", R"({"recommendAPI": "test", "enable": true})"},
};

// Without them a chart has other tiles.
const std::set<std::string_view> RulesOfPlay = {"WavyAndFlickNote"};

// Runs the game on a phone with one switch turned and plays it as a person would, trying what the
// screen offers until he is where he wants to be. TurnOn starts the phone, keeps the flags as
// packaged and only then turns the switch, so the two can be compared later. Each search for a
// song, a way on or home has a limited number of rounds and returns false when they run out, so a
// dead end fails the test instead of hanging it.
class Switches : public testing::Test, protected Phone {
protected:
    using Grades = std::vector<std::pair<int, gameplay::HitPrecision>>;

    static Json Flags() { return ToJson(*Singleton::FeatureConfig()); }
    static std::vector<std::string> All() {
        std::vector<std::string> names;
        // Kept alive for the whole function, so that there is a running app whose flags can be
        // read.
        const TestApp reader;
        const auto flags = Flags();
        for (const auto& flag : flags.Members())
            if (flag.value.Has("_defaultIsEnabledValue")) names.push_back(flag.name);
        for (const auto& test : TypeOf<config::ABName>().Enumerators())
            if (test.name.starts_with("AB_")) names.emplace_back(test.name);
        return names;
    }
    // Before the start has asked for it.
    static void Turn(const std::string& name) {
        // A test is turned by a remote list that holds it alone, with one option at index 0 in
        // focus. A name missing from Options gets an empty text. A flag is read first and written
        // back reversed: one that is off is sent as on. An empty name changes nothing.
        if (name.starts_with("AB_")) {
            const auto option = Options.find(name);
            const auto test = Json::Object({{"abName", name},
                                            {"state", "FOCUS"},
                                            {"applyFor", "all"},
                                            {"focusOp", 0},
                                            {"listData", Json::List({option == Options.end() ? "" : option->second})}});
            const auto list = Json::List({Json::Object({{"dataVersion", 2}, {"data", Json::List({test})}})});
            dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current())
                .values.Set("listAllAbtest_2019Jan2", list.Write());
        } else if (!name.empty()) {
            const bool isOn = Flags()[name]["_defaultIsEnabledValue"].Bool();
            const auto turned = Json::Object({{"_preferDefaultValue", true}, {"_defaultIsEnabledValue", !isOn}});
            ReadRecord(Json::Object({{name, turned}}), *Singleton::FeatureConfig());
        }
    }
    // True means that the switch had no effect. A test name that the enumeration does not know
    // counts as packaged too, so a misspelt one is reported instead of passing unnoticed.
    bool IsPackaged(const std::string& name) const {
        if (name.starts_with("AB_")) {
            const auto number = TypeOf<config::ABName>().NumberOf(name);
            return !number || !config::AbtestController::IsIn(static_cast<config::ABName>(*number));
        }
        return Flags()[name]["_defaultIsEnabledValue"] == packagedFlags[name]["_defaultIsEnabledValue"];
    }
    void TurnOn(const std::string& name) {
        Phone::TurnOn();
        // Must stand between the two calls: before the start there are no flags to read, and after
        // Turn they are no longer the packaged ones.
        packagedFlags = Flags();
        Turn(name);
        // From here on, any exception that reaches the log fails the test but lets it play on.
        Log::OnEntry.Add(app->Owner(),
                         [](const LogEntry& entry) { EXPECT_NE(entry.kind, LogKind::Exception) << entry.text; });
    }

    // The scene alone is not enough, since a popup may lie over it in either of the two navigation
    // systems. Both have to be empty.
    bool IsHome() const {
        return IsAt("MergeSceneUI_3") && !navigation::SV_Root::Instance()->HavePopupOrScreen() &&
               (*navigation::SSSceneManager::m_Instance)->M_StackPopUp() == 0;
    }
    // Whoever reads what the screen says, and otherwise waits a little before he tries the back key.
    bool FindsASong() {
        // Up to 30 rounds of a second each. At home he taps the song's card. Elsewhere he only
        // watches for the first nine rounds, and from the tenth he taps the play button or, where
        // there is none, goes back.
        for (int i = 0; i < 30; ++i) {
            const auto board = gameplay::GamePlayCore::Instance();
            if (board && board->gamePlaySceneController) return WaitForSong();
            if (const auto card = IsHome() ? Card("Clair de lune") : nullptr)
                Tap(card->Object()->FindChild("Hanging/Play"));
            else if (i > 8 && !TapText("card.play"))
                app->Back();
            app->RunSeconds(1);
        }
        return false;
    }
    bool GoesOnAfterALoss() {
        // Having no core, standing at the result and playing again all count as a way on. A
        // waiting tile is touched first. The button to go on is tried only from the fourth round,
        // about 2.7 seconds in, which leaves time for it to appear.
        for (int i = 0; i < 40; ++i) {
            if (!core || IsAt("ResultUI") || IsPlaying()) return true;
            if (!core->isEnded && core->NextTile())
                player->TouchNext();
            else if (i > 2)
                TapText("revive.go_on");
            app->RunSeconds(0.9);
        }
        return false;
    }
    bool FindsHome() {
        // One act in each round, so the screen can answer before the next. The refusals are tried
        // in turn and stop at the first that is found. The back key comes only in rounds 3, 7, 11
        // and so on, and only when none of them was there.
        for (int i = 0; i < 60; ++i) {
            if (IsHome()) return true;
            if (IsPlaying())
                PlayPass();
            else if (core && !core->isEnded && core->NextTile())
                player->TouchNext();
            else if (!TapText("endless.no") && !TapText("song.leave.yes") && !TapText("revive.end") && i % 4 == 3)
                app->Back();
            app->RunSeconds(1);
        }
        return false;
    }

    void PlayFirstSong(const std::string& name) {
        SCOPED_TRACE("a new player");
        Forget();
        TurnOn(name);
        ASSERT_TRUE(FindsASong());
        TapStartTile();
        PlayFor(6);
        // If he cannot be made to miss, there is no loss to recover from, and that passes too.
        EXPECT_TRUE(!Miss() || GoesOnAfterALoss());
        Look(name + "-first-loss");
        EXPECT_TRUE(FindsHome());
        Look(name + "-first-home");
    }
    Grades PlayAnEvening(const std::string& name) {
        SCOPED_TRACE("a returning player");
        Forget();
        KnowTheGame();
        TurnOn(name);
        Grades grades;
        // Every hit is kept in order with its lane, so two runs are equal only if the same tiles
        // were hit in the same way.
        NoteHitPrecisionLogic::OnHitPrecisionDetermined.Add(
            app->Owner(), [&](int lane, gameplay::HitPrecision grade) { grades.emplace_back(lane, grade); });
        if (!FindsASong()) {
            ADD_FAILURE() << "no song";
            return {};
        }
        TapStartTile();
        EXPECT_TRUE(PlayPass());
        // Copied here because the listener keeps adding hits if he plays on. Only the first pass
        // is comparable between runs.
        const auto first = grades;
        app->RunSeconds(3);
        if (TapText("endless.yes")) {
            app->RunUntil([&] { return IsPlaying(); }, 5);
            PlayFor(4);
            EXPECT_TRUE(!Miss() || GoesOnAfterALoss()) << "shields may keep him from any loss";
            Look(name + "-loss");
        }
        EXPECT_TRUE(FindsHome());
        // Asked at the end, so a switch that was set but lost again during play is noticed as
        // well. The run with the empty name is left out because it turns nothing.
        EXPECT_TRUE(name.empty() || !IsPackaged(name));
        Look(name + "-home");
        return first;
    }

    Json packagedFlags;
};

TEST_F(Switches, LeadOnTurnedAlone) {
    std::vector<std::string> names = {"ReviveVisual", "LongNoteHoldTick", "AB_CONTINUE_V2", "AB_FEVER_MODE5"};
    if (const char* wanted = std::getenv("SWITCHES")) {
        names = All();
        if (std::string_view(wanted) != "all") {
            names.clear();
            for (const auto& name : Split(wanted, ',')) names.emplace_back(name);
        }
    }
    // The run without any switch is the measure for the others. It needs more than 60 hits, since
    // a run that finds no song returns an empty list, and two empty lists would pass as equal.
    const auto packaged = PlayAnEvening("");
    EXPECT_GT(packaged.size(), 60u);
    for (const auto& name : names) {
        SCOPED_TRACE(name);
        PlayFirstSong(name);
        const auto grades = PlayAnEvening(name);
        // A switch may change looks and menus but not what is hit in the song, except for those
        // listed in RulesOfPlay.
        EXPECT_TRUE(grades == packaged || RulesOfPlay.contains(name)) << "other lanes or grades";
    }
}

}  // namespace
}  // namespace app
