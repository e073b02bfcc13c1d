/*
 * Plays runs without music by raising the board's hit events by hand, and checks at which tiles
 * stars and crowns come. A test sets up a chart, which the manager marks by writing into the notes
 * that the fixture also holds, so the marks can be read back from them. Hits are then raised with
 * the tile's place in the whole run, and the stars arrive in `earned` through the static event.
 * The last tests look at the points that a star adds to the player's profile for a tournament.
 */
#include "gameplay/effects/StarCrownManager.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {
namespace {

class Stars : public testing::Test, protected TestBoard {
protected:
    Stars() {
        app::Singleton::UseCodeDefaults()->PostGameplayMode.Set(true);
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        stars = core->Object()->AddComponent<StarCrownManager>();
        // Nothing here empties the list at a new set-up, so it holds the stars of a whole test in
        // the order in which they came.
        StarCrownManager::onStarChange.Add(app.Owner(), [this](int star, bool) { earned.push_back(star); });
    }
    void SetUpStars(NoteList newNotes) {
        notes = std::move(newNotes);
        stars->OnGameSetUp(notes, song, 30);
    }
    // As the board tells it, with the place of the tile in the whole run.
    void Hit(int index) {
        const auto tile = MakeTile(index);
        core->OnTileHit_PointerDown.Raise(tile, {});
    }
    // The place runs on over the passes while the notes repeat: with 50 notes, tile 65 carries
    // note 15 and keeps 65 as its place. There must be at least one note, for the place is divided
    // by their number.
    Ref<TileBase> MakeTile(int index) {
        const auto tile = app.Owner()->AddComponent<PlainTile>();
        tile->noteData = notes[static_cast<std::size_t>(index) % notes.size()];
        tile->globalIndex = index;
        return tile;
    }
    // Only even events above 0 are taken as marks, so 2 counts and 0, 1 or 3 do not.
    std::vector<int> MarkedNotes() const {
        std::vector<int> marked;
        for (std::size_t i = 0; i < notes.size(); ++i)
            if (notes[i]->noteEvent > 0 && notes[i]->noteEvent % 2 == 0) marked.push_back(static_cast<int>(i));
        return marked;
    }

    Ref<StarCrownManager> stars;
    NoteList notes;
    std::vector<int> earned;
};

// The song's own marks stay only in the first case; in the others all of them are replaced, not
// filled up. With 100 notes the places are then 30 (30 %), 60 (60 %) and 99 (the last). As the
// whole list is compared, a written mark that was replaced, such as 40 in the last case, must also
// be gone from the notes.
TEST_F(Stars, AreMarkedBySectionsOfTheSongElseByItsLength) {
    const struct {
        const char* name;
        const char* sections;
        std::vector<int> written;  // marks in the chart of 100 notes
        std::vector<int> marked;
    } cases[] = {
        {"sections", "0;10;20", {40, 80, 99}, {40, 80, 99}},
        {"sections without marks", "0;10;20", {}, {30, 60, 99}},
        {"a mark on the first note", "0;10;20", {0, 50, 99}, {30, 60, 99}},
        {"equal times, and marks that mean nothing", "0;0;0", {10, 20, 98, 99}, {30, 60, 99}},
        {"too few times", "0;10", {40, 99}, {30, 60, 99}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        song = MakeShared<songs::ConfigSongDataItem>();
        song->UpdateSongTrackClip(std::string(c.sections));
        player::GlobalService::Instance()->SetCurrentSongPlay(song);
        for (int play = 0; play < 2; ++play) {  // the second one finds times in the row
            // The chart is new for each play, so marks from the first one cannot help the second;
            // only the song is kept.
            auto chart = Taps(100);
            for (int i : c.written) chart[static_cast<std::size_t>(i)]->noteEvent = 2;
            SetUpStars(chart);
            EXPECT_EQ(MarkedNotes(), c.marked);
        }
    }
    // A song of one note and an empty one have no room for three marks; setting them up just has
    // to get through.
    SetUpStars(Taps(1));
    SetUpStars({});
}

TEST_F(Stars, ComeInTheFirstPassAndCrownsInTheNextTwo) {
    SetUpStars(Taps(50));
    // With 50 notes the marks are 15, 30 and 49. The second pass adds 50 to the first and third,
    // giving 65 and 99, and the third pass adds 100 to the last, giving 149.
    EXPECT_EQ(stars->pointToNextStar, (std::array{0, 15, 30, 49, 65, 99, 149}));
    std::vector<int> at;
    // Four passes are played, so marks that bring nothing are hit as well: 80 and 115, for
    // example, and all those of the fourth pass.
    for (int i = 0; i < 200; ++i) {
        const auto before = earned.size();
        Hit(i);
        // The star must come during the hit itself. A hit that brought two would be noted once
        // here and leave `at` shorter than `earned`.
        if (earned.size() > before) at.push_back(i);
    }
    EXPECT_EQ(earned, (std::vector{1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(at, (std::vector{15, 30, 49, 65, 99, 149}));
    EXPECT_EQ(Counter::star, 6);
}

TEST_F(Stars, CountMarksThatLieTogetherOnceAndThoseThatWereTakenAway) {
    SetUpStars(Taps(50));
    // Marked after the set-up, which would have chosen the marks itself. It lies three notes
    // behind the one at 15 and so brings no second star.
    notes[18]->noteEvent = 2;
    Hit(15);
    Hit(18);
    EXPECT_EQ(stars->currentStar, 1);
    // The marked tile 30 goes without a hit. Tile 29 lies before it and must not bring its star;
    // 31, the first hit behind it, does.
    core->OnRemoveTileForSync.Raise(MakeTile(30));
    Hit(29);
    EXPECT_EQ(stars->currentStar, 1);
    Hit(31);
    EXPECT_EQ(stars->currentStar, 2);
}

TEST_F(Stars, ARunFromACheckpointBeginsWithThoseBeforeIt) {
    SetUpStars(Taps(50));
    TileStart::onStartInCheckPoint.Raise(2, 1000);
    // The stars before the checkpoint come one after the other in a routine, which needs some
    // time. After that the run goes on with the third mark at 49 and the first of the next pass at
    // 65.
    app.RunSeconds(0.5);
    EXPECT_EQ(earned, (std::vector{1, 2}));
    Hit(49);
    Hit(65);
    EXPECT_EQ(stars->currentStar, 4);
}

TEST_F(Stars, CountForATournamentWhileItRuns) {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    const struct {
        const char *from, *to;
        int counted;
        bool isOwnMusic = false;
    } cases[] = {{"2000-01-01", "2999-01-01", 1},
                 {"2000-01-01", "2001-01-01", 0},
                 {"soon", "later", 0},
                 {"2000-01-01", "2999-01-01", 0, true}};
    // Only a tournament that is running counts: one that is over, dates that cannot be read and
    // the player's own music all leave the points at 0. The profile is shared by the cases, so its
    // points are set back each time.
    for (const auto& c : cases) {
        song = MakeShared<songs::ConfigSongDataItem>();
        if (c.isOwnMusic) song->types_Str = "AUTO_GENERATED";
        player::GlobalService::Instance()->SetCurrentSongPlay(song);
        Settings::SetText("tournament_starttime", c.from);
        Settings::SetText("tournament_endtime", c.to);
        profile->tournament_id = "weekly|1";
        profile->crownsTournament = 0;
        SetUpStars(Taps(50));
        Hit(15);
        EXPECT_EQ(profile->crownsTournament, c.counted) << c.from;
    }
}

// He joins when he first comes home online, and his first day's points come along, too.
TEST_F(Stars, OfTheFirstDayCountForATournamentThatIsYetToBeJoined) {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    for (const int daysAgo : {0, 1}) {
        // Only this date differs between the two rounds: a star counts on the day of the first
        // play, and no longer on the day after.
        profile->SetUserFirstPlayDate(DateTime::Today().AddDays(-daysAgo));
        profile->crownsTournament = 0;
        SetUpStars(Taps(50));
        Hit(15);
        EXPECT_EQ(profile->crownsTournament, daysAgo == 0 ? 1 : 0);
    }
}

}  // namespace
}  // namespace gameplay
