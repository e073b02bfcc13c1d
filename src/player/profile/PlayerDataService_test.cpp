/*
 * Takes the player's profile through saving, restarts, damaged files, a full disk and data from
 * the server, and checks the currencies, counters and song order that rest on it. A restart is
 * played by destroying the service; the next access makes a new one, which has to find its state
 * on disk. The tests therefore change the profile, save it or deliberately do not, restart, and
 * compare. Those on the catalogue put in a few rows of their own and look at the order of ids.
 */
#include "player/profile/PlayerDataService.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataRecords.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "songs/NoteData.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {
namespace {

using config::ConfigManager;

// The service and the profile are fetched anew at each use, as a reference taken before Restart
// belongs to the service that is gone.
class PlayerDataServiceTest : public testing::Test {
protected:
    static Ref<PlayerDataService> Service() { return PlayerDataService::Instance(); }
    static PlayerDataModel& Profile() { return *Service()->GetPlayerData(); }
    static void Restart() { engine::Destroy(Service()->Object()); }
    static std::string Saved() {
        // Writing may still be under way, so the file is read only after it has ended.
        Saves::Wait();
        return Files::Read(File()).bytes;
    }
    static std::string File() { return Files::Persistent("ProfileService"); }

    // Rows with these ids; content ids are "c3", "c5" and so on.
    static Shared<songs::ConfigSongData> Catalogue(const std::vector<int>& ids) {
        // The same rows go into the records and into positions, because PopularPos is built from
        // positions and the artists from the records. A change to a row is seen through both
        // lists.
        PlayerDataService::SongList songs;
        for (const int id : ids) {
            const auto song = songs.emplace_back(MakeShared<songs::ConfigSongDataItem>());
            song->id = id;
            song->lykID = "c" + ToText(id);
        }
        const auto catalogue = MakeShared<songs::ConfigSongData>();
        catalogue->SetData(songs);
        catalogue->positions = songs;
        ConfigManager::Instance()->SetConfigSongData(catalogue);
        return catalogue;
    }
    static std::vector<int> Ids(const PlayerDataService::SongList& songs) {
        std::vector<int> ids;
        for (const auto& song : songs) ids.push_back(song->id);
        return ids;
    }

    TestApp game;
};

// ---- the file

TEST_F(PlayerDataServiceTest, WritesAChangeAfterTwoSecondsOrWithWhateverElseIsSaved) {
    EXPECT_FALSE(Service()->GetPlayerData()->device_id.empty());
    EXPECT_TRUE(Service()->IsNewUser());
    game.RunSeconds(2.1);
    const auto first = Saved();
    EXPECT_FALSE(first.empty());
    EXPECT_EQ(first.find("device_id"), std::string::npos);

    Profile().SetCountry("de");
    Service()->Save();
    // 1.9 seconds are just short of the delay of two, so the file must be the old one; the next
    // 0.2 take it past.
    game.RunSeconds(1.9);
    EXPECT_EQ(Saved(), first);
    game.RunSeconds(0.2);
    const auto second = Saved();
    EXPECT_NE(second, first);
    // Nothing has changed since the last write, so this must leave the file as it is.
    Service()->ForceSave(false);
    EXPECT_EQ(Saved(), second);

    // The service is destroyed before another frame has run, so "fr" is lost and "de" comes back.
    // Further down a single Step is enough for the same change to be kept.
    Profile().SetCountry("fr");
    Settings::SetInt("paid", 1);
    Settings::Flush();
    Restart();
    EXPECT_EQ(Profile().country, "de");
    Profile().SetCountry("fr");
    game.Step();
    Restart();
    EXPECT_EQ(Profile().country, "fr");
    EXPECT_FALSE(Service()->IsNewUser());
}

TEST_F(PlayerDataServiceTest, IsTheSameAfterARestart) {
    auto& profile = Profile();
    profile.UpdateSongDataScore(17, 1, 3, 900, false, "abc");
    profile.SetLastSongPlayNewID({{17, "abc"}});
    profile.last_song_played_id = "17";
    profile.favorite = {"17", "abc"};
    profile.ShopData();
    profile.SetRewardToLoop();
    // Both ways of saving are tried: ForceSave(true) asks for a sync and does not write plain
    // JSON, while ForceSaveButNotNeedSync writes plain JSON and asks for none.
    for (const bool isPlain : {false, true}) {
        isPlain ? Service()->ForceSaveButNotNeedSync() : Service()->ForceSave(true);
        EXPECT_EQ(Saved().starts_with('{'), isPlain);
        EXPECT_EQ(Saved().find(R"("last_song_played_id")"), std::string::npos);
        auto before = ToJson(Profile());
        // This field is not written to the file, so it is taken out on both sides before they are
        // compared.
        before.Remove("last_song_played_id");
        Restart();
        auto after = ToJson(Profile());
        after.Remove("last_song_played_id");
        EXPECT_EQ(after, before);
        EXPECT_EQ(Profile().is_need_sync, !isPlain);
    }
}

TEST_F(PlayerDataServiceTest, SavesWhenThePlayerLeavesAndOutlivesEveryScene) {
    Profile().SetCountry("de");
    // Leaving the app must save by itself; the cleared flag shows that no change is waiting.
    Service()->OnPauseApp(true);
    EXPECT_FALSE(Profile().is_need_save);
    const auto service = Service();
    Scenes::Load("Empty");
    game.RunSeconds(0.5);
    // The same object must still answer after the change of scene, not a new one that was loaded
    // from the file.
    EXPECT_EQ(Service(), service);
}

TEST_F(PlayerDataServiceTest, ADamagedFileIsSetAsideAndItsCopyComesBack) {
    Profile().UpdateSongDataScore(17, 0, 3, 900, false, "");
    Service()->ForceSave(true);
    const auto whole = Saved();
    // Half a file, an empty one, plain text, valid JSON with a record of the wrong shape, and JSON
    // that is no object. Each has to be recognized as damaged.
    const std::string damages[] = {
        whole.substr(0, whole.size() / 2), "", "nonsense", R"({"coin": 5, "new_song_data": {"17": [1]}})", "[]",
    };
    for (const auto& damage : damages) {
        SCOPED_TRACE(damage.substr(0, 50));
        Files::Write(File(), damage);
        LogLines log;
        Restart();
        // The three stars are in none of the damaged files, so they can only come from the copy.
        EXPECT_EQ(Profile().GetTotalStar(), 3);
        EXPECT_FALSE(Service()->IsNewUser());
        EXPECT_EQ(log.Count("is damaged"), 1);
        // The second restart shows that the recovered profile was written back and that the good
        // copy was not replaced by the damaged file.
        Restart();
        EXPECT_EQ(Profile().GetTotalStar(), 3);
    }
    // Each damaged file is kept under a name of its own: the first without a number, the fifth
    // with a 5.
    EXPECT_EQ(Files::Read(File() + ".damaged").bytes, damages[0]);
    EXPECT_EQ(Files::Read(File() + ".damaged5").bytes, damages[4]);

    // Without a copy what can be read is better than nothing, also for the start after this one.
    LogLines log;
    // With the copy gone, only the damaged file itself is left to read from.
    Files::Delete(File() + ".last");
    Files::Write(File(), damages[3]);
    Restart();
    // The coins are readable although the song records next to them are not.
    EXPECT_EQ(Profile().coin, 5);
    EXPECT_FALSE(Saved().empty());
    Files::Delete(File() + ".last");
    Files::Write(File(), "nonsense");
    Restart();
    // Nothing can be read and there is no copy, so the player starts as a new one.
    EXPECT_TRUE(Profile().new_song_data.IsEmpty() && Service()->IsNewUser());
}

TEST_F(PlayerDataServiceTest, AKeptPassStaysUntilTheDiskHasItsRecord) {
    FinishedPass{.song = 17, .lykId = "", .star = 3, .score = 900, .accuracy = 80, .notes = 90}.Keep();
    Profile();
    Settings::Wait();
    LogLines log;
    // A full disk: the pass is booked into the profile in memory, but the profile cannot be
    // written.
    Files::PretendFree(0);
    FinishedPass::BookLeftOver();
    // Reads the settings from disk again and drops the service, so that neither keeps anything
    // from memory.
    const auto beginAnew = [] {
        Settings::Open(Files::Persistent("settings.txt"));
        Restart();
    };
    // The disk is still full at this point, so the old service cannot write the booking while it
    // goes away.
    beginAnew();
    Files::PretendFree(-1);
    // The first booking is lost with the service, and the pass must still be in the settings to be
    // booked again below.
    EXPECT_EQ(Profile().GetTotalStar(), 0);
    EXPECT_FALSE(Service()->isTutorialDone());
    FinishedPass::BookLeftOver();
    beginAnew();
    EXPECT_EQ(Profile().GetPlayerSongData("17")->Accuracy, 80);
    // The kept pass may go only now that the record is on disk.
    EXPECT_FALSE(Settings::Has("FINISHED_PASS"));
    EXPECT_TRUE(Service()->isTutorialDone()) << "or the first song would pay in full once more";
}

// ---- what the player has

TEST_F(PlayerDataServiceTest, CurrenciesTellWhatHasChanged) {
    app::MessageBus::Instance()->Initialize();
    std::vector<std::string> heard;
    for (const auto type : {app::MessageBusType::CoinChanged, app::MessageBusType::DiamondChanged,
                            app::MessageBusType::DiamondChangedDelayForMenuShow})
        app::MessageBus::Subscribe(type, {game.Owner(), [&](const app::Message& message) {
                                              const auto change = message.data.Get<app::ChangedData>();
                                              heard.push_back(Format("{0}: {1} to {2}", message.messageType,
                                                                     change->OldData, change->NewData));
                                          }});
    Service()->AddCoin(20);
    // Adding 0 must send no message; the list below has none for it.
    Service()->AddCoin(0);
    // Coins may fall below zero here: 20 less 30 gives -10.
    Service()->AddCoin(-30);
    // The second argument changes the type of the message to the one for the menu, but not the
    // sum.
    Service()->AddRuby(5, true);
    Service()->AddRuby(-2);
    // The messages are looked at after a frame has run.
    game.Step();
    EXPECT_EQ(heard, (std::vector<std::string>{"CoinChanged: 0 to 20", "CoinChanged: 20 to -10",
                                               "DiamondChangedDelayForMenuShow: 0 to 5", "DiamondChanged: 5 to 3"}));
    // coin_achive and total_ruby sum up only what was gained, so the -30 and the -2 leave them
    // alone. Spent rubies add up as a negative number.
    EXPECT_EQ(Profile().coin_achive, 20);
    EXPECT_EQ(Profile().total_ruby, 5);
    EXPECT_EQ(Profile().rubies_spend, -2);
    Service()->AddGachaKey(3);
    Service()->AddGachaKey(-10);
    // Unlike coins, keys stop at zero: 3 less 10 gives 0.
    EXPECT_EQ(Service()->GetGachaKey(), 0);
}

TEST_F(PlayerDataServiceTest, TheTutorialIsDoneInEitherWay) {
    auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    // Without a TutorialFlow a saved value of 1 is enough, with one it takes 2. The value -1
    // stands for neither.
    const struct {
        bool isRearranging;
        int saved;
        bool isDone;
    } cases[] = {{false, -1, false}, {false, 0, false}, {false, 1, true},
                 {false, 2, true},   {true, 1, false},  {true, 2, true}};
    // flow refers to the shared configuration, so each case sets it anew, and the last one stays
    // in force for the checks after the loop.
    for (const auto& [isRearranging, saved, isDone] : cases) {
        flow = isRearranging ? MakeShared<config::TutorialFlowConfig>() : nullptr;
        Settings::SetInt("IS_NEW_USER", saved);
        EXPECT_EQ(Service()->isTutorialDone(), isDone) << saved;
        // Must write a value that counts as done under the flow of this case, whichever it is.
        Service()->SetTutorialDone(true);
        EXPECT_TRUE(Service()->isTutorialDone());
    }
    Service()->SetTutorialState(true);
    EXPECT_FALSE(Service()->isTutorialDone());
    Service()->SetTutorialState(false);
    EXPECT_TRUE(Service()->isTutorialDone());
    EXPECT_EQ(Service()->Tutorial2Step(), 2);
}

TEST_F(PlayerDataServiceTest, CountsDaysAndSessions) {
    // Static, because the clock function below has no capture and can reach only a variable of
    // static lifetime.
    static DateTime now;
    WallClock::Use({[] { return now; }, [](DateTime) { return Span(); }});
    const struct {
        // The two days count differently. The first grows by whole spans of 24 hours between
        // starts: 23 hours add nothing and the 49 hours up to June 5 add 2. The second counts
        // dates since the installation, so it is 1 on June 3 and 3 on June 5. A clock that was set
        // back lowers neither.
        DateTime start;
        int day, session, calendarDay, calendarSession;
    } starts[] = {
        {DateTime(2025, 6, 2, 20), 0, 1, 0, 1},  // the installation
        {DateTime(2025, 6, 2, 23), 0, 2, 0, 2},
        {DateTime(2025, 6, 3, 22), 0, 3, 1, 1},  // 23 hours later, but the next day
        {DateTime(2025, 6, 5, 23), 2, 1, 3, 1},
        {DateTime(2025, 6, 5, 1), 2, 2, 3, 1},  // the clock was set back
    };
    for (const auto& one : starts) {
        now = one.start;
        Restart();
        Service()->Init();
        EXPECT_EQ(Service()->install_day, one.day) << ToText(now);
        EXPECT_EQ(Service()->session_in_day, one.session) << ToText(now);
        EXPECT_EQ(Service()->install_day_0h, one.calendarDay) << ToText(now);
        EXPECT_EQ(Service()->session_in_day_0h, one.calendarSession) << ToText(now);
    }
    // Gives the clock back, since the replacement would otherwise outlive this test.
    WallClock::Use({});
}

TEST_F(PlayerDataServiceTest, TheOldestOfManyPlayedSongsMakesRoom) {
    auto& played = Profile().listSongPlayed;
    // Song 50 gets time 1 and the others 1001 to 1121, so it is the oldest although it stands in
    // the middle.
    for (int i = 1; i <= 121; ++i) played.push_back({i, "", i == 50 ? 1 : 1000 + i});
    // Song 7 is already in the list, so its entry at index 6 only gets a new time and nothing has
    // to leave.
    Service()->AddSongPlayed(7, "");
    EXPECT_EQ(played.size(), 121u);
    EXPECT_GT(played[6].lastTimePlayed, 1'000'000);
    // Each new song pushes out the oldest: "abc" takes the room of song 50 and "def" that of song
    // 1. Both have id 0, so they must be told apart by their content ids.
    Service()->AddSongPlayed(0, "abc");
    Service()->AddSongPlayed(0, "def");
    EXPECT_EQ(played.size(), 121u);
    EXPECT_EQ(std::ranges::count(played, 50, &SongHistoryData::songID), 0);
    EXPECT_EQ(played[119].lykID, "abc");
    EXPECT_EQ(played[120].lykID, "def");
}

TEST_F(PlayerDataServiceTest, TheCloudsProfileKeepsWhatOnlyThisDeviceKnows) {
    auto& local = Profile();
    local.currentQuests = MakeShared<QuestPack>();
    local.questCycle = 3;
    local.countGenre.Set("Pop", 4);
    local.SyncLocalData()->current_game_time = 99;
    local.SyncLocalData()->songFirstPlayed = {"a", "b"};
    const auto server = MakeShared<PlayerDataModel>();
    // A negative balance from the server has to arrive as 0.
    server->coin = -5;
    server->SetCountry("fr");
    Service()->SetDataFromServer(server);
    EXPECT_EQ(Profile().country, "fr");
    EXPECT_EQ(Profile().coin, 0);
    // The server's profile knows nothing of the quests, genres and local data, so these must be
    // carried over from the old one.
    EXPECT_EQ(Profile().questCycle, 3);
    EXPECT_EQ(Service()->NumPlayedByGenre("Pop"), 4);
    EXPECT_EQ(Profile().SyncLocalData()->current_game_time, 99);
    EXPECT_EQ(Profile().SyncLocalData()->songFirstPlayed.size(), 2u);
}

TEST_F(PlayerDataServiceTest, AResetByTheServerChangesMoneyAndPurchasesButNoRecords) {
    Profile().UpdateSongDataScore(17, 0, 3, 900, false, "abc");
    CloudLoginResult reset{.data = MakeShared<PlayerDataModel>()};
    reset.data->coin = -5;
    reset.data->ruby = 7;
    reset.data->song_buy.Set("3", 1);
    Service()->ResetPlayerData(reset);
    // A result without data must leave everything as the first call has set it.
    Service()->ResetPlayerData({});
    // No save is asked for here, so the reset has to reach the disk by itself.
    Restart();
    EXPECT_EQ(Profile().coin, 0);
    EXPECT_EQ(Profile().ruby, 7);
    EXPECT_TRUE(Profile().song_buy.Has("3"));
    // The server's data held no records at all; the three stars must still be there.
    EXPECT_EQ(Profile().GetTotalStar(), 3);
}

TEST_F(PlayerDataServiceTest, TheDailyRewardIsOfferedOnceADayAndNotAtTheFirstStart) {
    EXPECT_FALSE(Service()->CanShowDailyRewardNormalPopUp());
    // With a saved profile the next start is no longer the first, and the offer may come.
    Service()->ForceSave(true);
    Restart();
    EXPECT_TRUE(Service()->CanShowDailyRewardNormalPopUp());
    const auto now = GlobalService::Instance()->GetTimeLocal().Ticks();
    // Opened just now gives no offer, opened a day ago gives one.
    for (const auto& [opened, isOffered] : {std::pair(now, false), {now - Span::PerDay, true}}) {
        Service()->GetUserDailyReward()->timeOpen = opened;
        EXPECT_EQ(Service()->CanShowDailyRewardNormalPopUp(), isOffered);
    }
}

// ---- the catalogue

TEST_F(PlayerDataServiceTest, SongsPlayedLatelyComeLast) {
    const auto catalogue = Catalogue({3, 5, 7, 9});
    catalogue->records[0]->artistId = catalogue->records[2]->artistId = "ana";
    // Song 4 was played but is not in the catalogue, so it must not appear in the lists.
    Profile().listSongPlayed = {{3, "", 100}, {7, "", 200}, {4, "", 300}};
    Service()->BuildCacheCategoryPosition();
    EXPECT_EQ(Ids(Service()->PopularPos), (std::vector{5, 9, 3, 7}));
    EXPECT_EQ(Ids(Service()->TotalSongArtist.Get("ana")), (std::vector{3, 7}));

    // The first play of a song counts for its artist, every play moves it.
    const auto play = [&](int index) {
        const auto& song = catalogue->records[std::size_t(index)];
        // The order matters: the counts are for a first play, and AddSongPlayed makes the song a
        // played one.
        Service()->CaculateCategoryPosition(GAME_PLAY_MODE::NORMAL, song);
        Service()->AddSongPlayed(song->id, song->lykID);
    };
    catalogue->records[1]->artistId = "ana";
    catalogue->records[1]->packid = 12;
    play(1), play(1), play(0);
    // From 5, 9, 3, 7 the play of 5 gives 9, 3, 7, 5; its repetition changes nothing; the play of
    // 3 then gives 9, 7, 5, 3.
    EXPECT_EQ(Ids(Service()->PopularPos), (std::vector{9, 7, 5, 3}));
    // Song 5 counts once for its two plays. Song 3 was in the history from the start, so its play
    // adds nothing for the artist.
    EXPECT_EQ(Service()->NumPlayedByArtist("ana"), 1);
    EXPECT_EQ(Service()->NumPlayedByAlbum(12), 1);
}

TEST_F(PlayerDataServiceTest, TheFirstSongsOpenAndLeadTheCatalogue) {
    // A new profile already owns a song, which would let the first call below rearrange the rows.
    Profile().ClearPlayerSongs();
    auto catalogue = Catalogue({3, 5, 7, 9});
    Service()->ArrangeSongBasedOnData();  // nothing was played yet
    Profile().SetSongData(catalogue->records[2], false, UNLOCK_METHOD::NORMAL);
    Service()->ArrangeSongBasedOnData();
    EXPECT_EQ(Ids(catalogue->records), (std::vector{7, 3, 5, 9}));
    EXPECT_EQ(catalogue->records[0]->levelUnlock, 1);
    // With no saved list of at least two songs, the first one owned is taken and remembered by its
    // content id.
    EXPECT_EQ(Profile().SyncLocalData()->songFirstPlayed, std::vector<std::string>{"c7"});

    // Two or more saved ids are used as they stand, and "gone" is in no row and is skipped.
    Profile().SyncLocalData()->songFirstPlayed = {"c9", "gone", "c5"};
    Service()->ArrangeSongBasedOnData();  // once in a run
    EXPECT_EQ(Ids(catalogue->records), (std::vector{7, 3, 5, 9}));
    // Lowers the flag that lets the rows be arranged once, as for a new run.
    Service()->ResetCommonVar();
    Service()->ArrangeSongBasedOnData();
    // From 7, 3, 5, 9 first 5 goes to the front and then 9 before it.
    EXPECT_EQ(Ids(catalogue->records), (std::vector{9, 5, 7, 3}));
}

TEST_F(PlayerDataServiceTest, ANewPlayerOwnsTheFirstSong) {
    Catalogue({3, 5});
    // The only record is that of the first row, with no score yet.
    EXPECT_EQ(Profile().PlayerSongCount(), 1);
    EXPECT_EQ(Profile().GetPlayerSongData("3")->score, 0);
    EXPECT_EQ(Service()->GetMostProgressSong().size(), 1u);

    // Three pointers to one and the same note, which earns nothing beyond SCORE_PERFECT.
    const PlayerDataService::Notes notes(3, MakeShared<songs::Cantivo::NoteData>());
    EXPECT_EQ(Service()->GetTotalScoreAtStar(4, notes, 1, 1, 1), 15);
    // Three notes at 5 points make 15, which counts three times above star 5.
    EXPECT_EQ(Service()->GetTotalScoreAtStar(6, notes, 1, 1, 1), 45);
}

}  // namespace
}  // namespace player
