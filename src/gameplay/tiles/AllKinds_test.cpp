// Songs from their charts to the last tile, with every kind that they have.
#include "engine/base/Format.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/testing/SongScene.h"
#include "songs/charts/TileLessons.h"

namespace gameplay {
namespace {

// As the packaged list has them.
std::vector<std::string> ListedSongs() {
    // Building the scene already reads the song list, so it needn't be opened; the names are
    // copied out before it goes.
    const SongScene scene;
    std::vector<std::string> names;
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
        names.push_back(song->lykID);
    return names;
}

// Three passes; returns the kinds of tile that were played.
std::set<std::string_view> PlayEveryTileOf(const std::string& name, double late, bool hasOnePointer = false,
                                           bool hasKeys = false) {
    SCOPED_TRACE(Format("{0}, {1} s late", name, late));
    SongScene scene(name);
    scene.song->ActionPhase = "DEFAULT";  // themes and their lamps have tests of their own
    // The empty set makes the callers' checks fail.
    if (!scene.Open()) return {};
    scene.app.RunSeconds(1.2);
    scene.player->late = late;
    scene.player->hasOnePointer = hasOnePointer;
    scene.player->hasKeys = hasKeys;
    const auto& core = scene.core;
    std::set<std::string_view> kinds;
    // By address: a note counts once its tile was completed beyond 0.9, and each pass has to fill
    // the set anew.
    std::set<const NoteData*> completed;
    core->OnTileHit_Completed.Add(scene.app.Owner(), [&](const Ref<TileBase>& tile) {
        if (tile->GetCompletePercent() > 0.9f) completed.insert(tile->noteData.Get());
        kinds.insert(tile->ComponentType().Name());
    });
    scene.TapStartTile();
    for (int pass = 0; pass <= GamePlayCore::LastLoop; ++pass) {
        scene.app.RunUntil([&] { return core->isPlaying; });
        // True for a loss too, so isEnded is looked at next.
        EXPECT_TRUE(scene.PlayPass());
        if (core->isEnded) {
            ADD_FAILURE() << *GamePlaySceneController::reasonGameLose << " in pass " << pass << " at "
                          << core->lastDieTile->noteData->ToString();
            return kinds;
        }
        for (const auto& note : core->noteDatas)
            EXPECT_TRUE(completed.contains(note.Get())) << "pass " << pass << ": " << note->ToString();
        // Else a note completed in this pass would hide that it was missed in the next.
        completed.clear();
        // The stars and the offer of the endless mode are checked after the first pass only;
        // accepting it lets the loop play on.
        if (pass > 0) continue;
        EXPECT_EQ(Counter::star, 3);
        // The call of front() below needs a popup to be there.
        scene.app.RunUntil([&] { return scene.play->IsEndLessPopupShowing(); });
        Scenes::FindAll<UIEndLessModePopup>().front()->OnClickYes();
    }
    // Counted over all passes: who is exactly in time gets nothing but perfect hits.
    if (late == 0) EXPECT_EQ(Counter::perfect, Counter::tile_hit);
    return kinds;
}

TEST(AllKinds, AreCompletedByWhoPlaysInTimeAlsoInTheLastPass) {
    // Compared as a whole, so a kind that no longer turns up fails the test as much as one that
    // isn't listed here.
    const std::set<std::string_view> all{"TileShort", "TileLongDefault",   "SlideTile",        "BigTile",  "TileFlick",
                                         "TileWavy",  "TileAllLaneStrong", "TileAllLaneFlick", "TileSpam", "TileTrace"};
    for (const double late : {0.0, -0.06, 0.06}) EXPECT_EQ(PlayEveryTileOf("mountain-king", late), all);
    EXPECT_EQ(PlayEveryTileOf("mountain-king", 0.06, false, true), all) << "with four keys";
}

// Each in one manner; ALL_MANNERS=1 plays each in all three. The slow ones are played with one pointer.
TEST(AllKinds, TheOtherSongsCanBePlayedInTimeEarlyAndLate) {
    constexpr double manners[] = {0, -0.06, 0.06};
    const std::set<std::string_view> slow{"lullaby", "morning-mood", "new-world-largo", "air"};
    const auto songs = ListedSongs();
    for (std::size_t song = 0; song < songs.size(); ++song) {
        const auto& name = songs[song];
        if (name == "mountain-king") continue;
        // The index picks the manner: song 4 gives 4 % 3 = 1, so it is played 0.06 s early. The
        // skipped song still takes up its index. ALL_MANNERS counts as soon as it is set, whatever
        // its value.
        for (std::size_t manner = 0; manner < 3; ++manner)
            if (song % 3 == manner || std::getenv("ALL_MANNERS"))
                EXPECT_FALSE(PlayEveryTileOf(name, manners[manner], slow.contains(name)).empty());
    }
}

std::vector<int> PanelsOf(const GamePlayCore& core) {
    using enum NoteDataType;
    // The numbers are those in the music_tut_ settings. Two kinds of flick share 4, and 2 is
    // missing because it comes from the companion phase and not from a kind.
    static const std::map<NoteDataType, int> numbers{
        {Slide, 1}, {Big_Tile, 3},   {Single_Flick, 4}, {Dual_Single_Flick, 4},
        {Wavy, 5},  {Trace_Tile, 6}, {Spam, 7},         {All_Lane_Flick, 9}};
    std::set<int> panels;
    for (const auto& note : core.noteDatas) {
        if (note->inCompanionPhase) panels.insert(2);
        if (const auto number = numbers.find(note->type); number != numbers.end()) panels.insert(number->second);
    }
    // Ascending and without repeats, which the comparison with the listed lessons relies on: Wavy,
    // Slide, Wavy gives 1, 5.
    return {panels.begin(), panels.end()};
}

TEST(AllKinds, DownTheListNoSongExplainsMoreThanOne) {
    const auto listed = songs::TileLessons::BySong();
    // Carries what has been explained from song to song, as for a player who goes down the list.
    std::set<int> known;
    for (const auto& name : ListedSongs()) {
        SongScene scene(name);
        // Has to follow the constructor, which marks all nine as known; then only those explained
        // by earlier songs are marked again.
        SongScene::KnowAllTiles(false);
        for (const int kind : known) Settings::SetInt(Format("music_tut_{0}", kind), 1);
        ASSERT_TRUE(scene.Open());
        EXPECT_TRUE(player::GlobalService::Instance()->music_tut_list.empty()) << name;
        const auto panels = PanelsOf(*scene.core);
        EXPECT_EQ(panels, listed.contains(name) ? listed.at(name) : std::vector<int>()) << name;
        std::vector<int> news, shown;
        // With 1 known and panels 1 and 4, only 4 is news.
        std::ranges::copy_if(panels, std::back_inserter(news), [&](int kind) { return !known.contains(kind); });
        // The insert is reached only for a kind marked in the settings and succeeds only for a new
        // one, so this both lists what opening the song explained and remembers it for the next
        // songs.
        for (int kind = 1; kind <= 9; ++kind)
            if (Settings::GetInt(Format("music_tut_{0}", kind)) && known.insert(kind).second) shown.push_back(kind);
        EXPECT_EQ(shown, news) << name;
        EXPECT_LE(news.size(), 1u) << name;
        // Here panels explained earlier count as well: such a song may need one in all.
        if (!news.empty() || scene.song->levelUnlock == 0)
            EXPECT_LE(panels.size(), 1u) << name << " can be the second song";
    }
}

TEST(AllKinds, AfterEachReviveTheTilesStillMeetTheirNotes) {
    SongScene scene("mountain-king");
    ASSERT_TRUE(scene.Open());
    scene.app.RunSeconds(1.2);
    const auto& core = scene.core;
    int dropped = 0, losses = 0;
    core->OnRemoveTileForSync.Add(scene.app.Owner(), [&](const Ref<TileBase>&) { ++dropped; });
    // In place of the chain of a loss, whose offers would run out.
    GamePlayLoseLogic::OnGameLose.Assign(scene.app.Owner(), [&](const OnLoseContext&) { core->Continue(); });
    scene.TapStartTile();
    while (true) {
        // Plays a little, then touches nothing until a missed tile ends the run.
        scene.PlayFor(0.7);
        if (!core->NextTile() || !scene.app.RunUntil([&] { return core->isEnded || !core->NextTile(); })) break;
        // No tile was left and nothing was lost, so the song is through.
        if (!core->isEnded) break;
        ++losses;
        scene.app.RunSeconds(1.5);
        ASSERT_FALSE(core->isEnded);
        for (const auto& tile : core->activeTiles) {
            if (tile->isHit) continue;
            // The middle's height over the line has to match what the board scrolls until the note
            // is due. The tolerance is 5 ms of travel: 0.05 at a speed of 10.
            const double above = tile->trans->Position().y + tile->tileSizeY / 2 - core->syncLine->Position().y;
            const double due = core->DueTime(*tile->noteData);
            ASSERT_NEAR(above, core->ScrolledBetween(core->elapsedTime, due), 0.005 * tile->cameraSpeed) << due;
        }
        scene.TapNext();
        // Three frames, as many as SkilledPlayer takes to move a flick and lift the finger.
        scene.PlayFor(0.05);  // a flick has to be thrown
        ASSERT_TRUE(core->isPlaying) << core->NextTile()->noteData->ToString();
    }
    // Catches a loop that broke off early and so checked next to nothing.
    EXPECT_GT(losses, 30);
    EXPECT_EQ(dropped, 0);
}

TEST(AllKinds, AFlickThatOpensASongLooksLikeItsTheme) {
    SongScene scene;
    ASSERT_TRUE(scene.Open());
    // Changed before ReplayGame, so that the first tile is made from the new type.
    scene.core->noteDatas[0]->type = NoteDataType::Single_Flick;
    scene.core->ReplayGame();
    const auto flick = scene.core->NextTile().As<TileFlick>();
    EXPECT_EQ(flick->sprite->sprite, scene.play->startTile->sprite->sprite);
    EXPECT_EQ(flick->_tapHoldEffectRenderer->sprite, flick->sprite->sprite);
}

TEST(AllKinds, ARapidTapTileMovesTheStarBarOnce) {
    SongScene scene("maple-leaf-rag");
    ASSERT_TRUE(scene.Open());
    scene.app.RunSeconds(1.2);
    std::size_t steps = 0;
    StarCrownManager::onTileRemoved.Add(scene.app.Owner(), [&] { ++steps; });
    scene.TapStartTile();
    ASSERT_TRUE(scene.PlayPass());
    // One step for each note, however many taps its tile took.
    EXPECT_EQ(steps, scene.core->noteDatas.size());
    // Repeated taps count as hits, so these outnumber the steps: with 300 steps there must be at
    // least 321. Without that margin the song would show little about rapid tiles.
    EXPECT_GT(*Counter::tile_hit, static_cast<int>(steps) + 20);
}

}  // namespace
}  // namespace gameplay
