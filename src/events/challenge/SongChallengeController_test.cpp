/*
 * Drives a real SongChallengeController over a real model and saved settings, with a clock the
 * tests set by hand. Start plays one launch of the game: it moves the clock, loads what was saved,
 * builds a new controller and runs one status check, while the events fired are noted as letters.
 * What one Start saves is what the next one finds. The last test checks the popup's time text
 * alone.
 */
#include "events/challenge/SongChallengeController.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "events/challenge/SongChallengeOnBoardPopupView.h"

namespace events {
namespace {

class SongChallengeSchedule : public testing::Test {
protected:
    SongChallengeSchedule() {
        // The clock reads the fixture's own now, so a test moves time by assigning it.
        WallClock::Use({[this] { return now.As(DateTime::Kind::Utc); }, [](DateTime) { return Span(); }});
    }
    // The clock's function holds this fixture, so it must be replaced before the fixture goes.
    ~SongChallengeSchedule() override { WallClock::Use({}); }

    static DateTime At(int hour) { return DateTime(2027, 3, 1).AddHours(hour); }
    // A start of the game.
    void Start(int hour, int startHour, int duration) {
        now = At(hour);
        app::Singleton::FeatureConfig()->SongChallengeConfig.Set(true, {.StartHour = startHour, .Duration = duration});
        model.Load();
        // The old controller worked on the same model, so it is disposed before another takes its
        // place.
        if (challenge) challenge->Dispose();
        challenge.emplace(&model, nullptr);
        challenge->OnEventStart.Add(&model, [this] { heard += 's'; });
        challenge->OnEventEnd.Add(&model, [this] { heard += 'e'; });
        // Cleared just before the check, so heard holds what that check fired.
        heard.clear();
        challenge->EventStatusCheck();
    }

    DateTime now;
    TestApp game;
    SongChallengeModel model;
    std::optional<SongChallengeController> challenge;
    std::string heard;
};

TEST_F(SongChallengeSchedule, TheFirstStartFindsItsPlaceInTheDay) {
    const struct {
        int hour, startHour, duration;
        bool runs;
        int start;
    } cases[] = {{7, 8, 12, false, 8}, {9, 8, 12, true, 8},   {21, 8, 12, false, 32}, {1, 22, 6, false, 22},
                 {7, 30, 12, true, 6}, {23, -2, 6, true, 22}, {8, 8, 0, false, 32}};
    // Start hours wrap into the day: 30 becomes 6 and -2 becomes 22. At 21 the window from 8 to 20
    // is over, so the next start is 32, which is 8 tomorrow. A duration of 0 never runs.
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} {1} {2}", c.hour, c.startHour, c.duration));
        // Without this the schedule saved by the case before would be carried on.
        Settings::Delete(SongChallengeModel::KEY);
        Start(c.hour, c.startHour, c.duration);
        EXPECT_EQ(challenge->IsUnlocked(), c.runs);
        EXPECT_EQ(challenge->GetStartTime(), At(c.start));
        // While it runs this is the time to the end, at 9 o'clock 20 - 9 = 11 hours; before that,
        // the time to the start, at 7 o'clock 8 - 7 = 1 hour.
        EXPECT_EQ(challenge->GetDuration(), At(c.runs ? c.start + c.duration : c.start) - now);
    }
}

TEST_F(SongChallengeSchedule, MissedDaysPassOneByOneHoweverManyTheyAre) {
    Start(7, 8, 12);
    Start(24 * 2 + 9, 8, 12);
    // Two whole days are made up, a start and an end for each, and then the third day's start.
    EXPECT_EQ(heard, "seses");
    const auto session = model.Data.SessionData.SessionID;
    Start(24 * 2 + 10, 8, 12);
    EXPECT_EQ(model.Data.SessionData.SessionID, session);
    Start(24 * 20'000 + 21, 8, 12);
    EXPECT_EQ(challenge->GetStartTime(), At(24 * 20'001 + 8));
}

TEST_F(SongChallengeSchedule, ItIsSavedInItsOwnFormAndRubbishBeginsAnew) {
    Settings::SetText(SongChallengeModel::KEY, "{ not JSON");
    Start(9, 8, 12);
    auto saved = *ReadJson(Settings::GetText(SongChallengeModel::KEY));
    EXPECT_EQ(saved["SessionData"]["SessionID"].Text().size(), 36u);
    // The id is random, so it is blanked before the whole text is compared.
    saved.Edit("SessionData").Set("SessionID", "");
    EXPECT_EQ(saved.Write(),
              R"({"Status":1,"CacheLastPlayedSong":null,"StartDateString":"2027-03-01T08:00:00.0000000",)"
              R"("EndDateString":"2027-03-01T20:00:00.0000000","SessionData":{"SessionID":"","SongIds":[],)"
              R"("ProgressData":{"SongProgress":null}},"EndDate":"2027-03-01T20:00:00.0000000",)"
              R"("StartDate":"2027-03-01T08:00:00.0000000"})");
}

TEST(SongChallengeOnBoardPopup, TellsTheTwoOrThreeLargestUnits) {
    using Popup = SongChallengeOnBoardPopupView;
    EXPECT_EQ(Popup::TimeText(Span::Minutes(26 * 60 + 5)), "1d 2h 5m");
    EXPECT_EQ(Popup::TimeText(Span::Minutes(200)), "3h 20m");
    EXPECT_EQ(Popup::TimeText(Span::Seconds(45 * 60 + 10)), "45m 10s");
}

}  // namespace
}  // namespace events
