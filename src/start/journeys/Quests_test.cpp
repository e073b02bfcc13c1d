// The quests of the day, and the missions that developers can switch on.
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ConfigDailyQuest.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/AudioDevices.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/hud/DailyQuestReporter.h"
#include "player/quests/DailyQuestService.h"
#include "player/quests/QuestManager.h"
#include "player/quests/QuestRules.h"
#include "player/session/GlobalService.h"
#include "results/DailyQuestReport.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/home/quests/AchivementInHomeItem.h"
#include "ui/home/quests/AchivementItem.h"
#include "ui/home/quests/OpenMissionGiftBox.h"
#include "ui/home/quests/QuestItemView.h"
#include "ui/home/quests/UGUI_Quest.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace app {
namespace {

using player::DailyQuestService;
using player::DailyQuestStatus;
using player::QuestManager;
using player::QuestType;

// Starts each test at home, at noon on a fixed Monday. The app reads its time from the member
// `now`, so a test moves to another day by changing that value and, where a view is open, letting
// some time run.
class Quests : public testing::Test, protected Phone {
protected:
    Quests() {
        KnowTheGame();
        ComeHome();
    }
    // The clock's function points into this fixture, so it has to be taken out before `now` is
    // gone. The app is turned off first, while its clock still works.
    ~Quests() override {
        TurnOff();
        WallClock::Use({});
    }
    void ComeHome() {
        TurnOn();
        // Set at each start, so a test that kills the app goes on with the same simulated day.
        WallClock::Use({[this] { return now; }, [](DateTime) { return Span(); }});
        EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
    void OpenSheet() {
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::DailyAchivement);
        app->RunSeconds(1);
    }
    // Pretends that a run has ended. The three counters are shared by the whole game, so all of
    // them are written, leaving nothing from the run before.
    static void Report(int stars, int perfectHits, int score) {
        gameplay::Counter::star = stars;
        gameplay::Counter::perfect = perfectHits;
        gameplay::Counter::score = score;
        results::ReportRunToDailyQuests();
    }
    // Returns a copy, so a value has to be fetched again after each report. What Row() leads to is
    // shared with the table, and tests that change it there change the quest itself.
    static player::QuestElementModel Daily(int place) {
        return DailyQuestService::Instance()->GetDailyQuest()->quest_data.at(place);
    }
    static int Diamonds() { return player::PlayerDataService::Instance()->GetRuby(); }

    // A Monday: three stars, then 150 perfect hits, then a score of 1500.
    DateTime now = DateTime(2027, 1, 4).AddDays(0.5).As(DateTime::Kind::Utc);
};

// Three quests open one after the other. A run counts for the one that is open when it begins, so
// progress past its goal does not spill into the next.
TEST_F(Quests, OfTheDayOpenInTurnPayOnceAndAreNewTomorrow) {
    const int before = Diamonds();
    Report(2, 500, 9000);
    // Stars are kept as the best of one run: 2 and then 1 leave 2. A sum would have been 3 and
    // would have finished the quest.
    Report(1, 500, 9000);
    EXPECT_EQ(Daily(0).value, 2);  // the best run, and nothing for those that are locked
    EXPECT_EQ(Daily(1).status, DailyQuestStatus::Lock);
    Report(3, 500, 9000);
    // The run before finished the stars and opened this quest, but its own 500 hits do not count
    // here. The sheet therefore says 100, not 600.
    Report(0, 100, 9000);
    OpenSheet();
    Look("sheet");
    ASSERT_TRUE(Find("<b>100/150</b>"));
    EXPECT_FALSE(Find("<b>+10</b>"));  // behind its lock
    const auto running = Find("<b>100/150</b>")->Object()->Parent();
    EXPECT_FALSE(running->FindChild("Lock")->IsActiveInScene());

    Kill();
    ComeHome();
    // Adds 50 to the 100 from before the restart, which makes the 150 needed. Hits are summed over
    // runs, unlike stars, and survive a new start.
    Report(0, 50, 9000);
    Report(0, 0, 1500);
    EXPECT_EQ(DailyQuestService::Instance()->GetQuestStatus(), DailyQuestStatus::Finished);
    const auto door = Instantiate("quests/door")->GetComponent<home::AchivementInHomeItem>();
    // Three quests are finished and none is claimed yet, hence the 3.
    EXPECT_EQ(door->Object()->FindChild("Badge/Text")->GetComponent<Label>()->Text(), "3");
    OpenSheet();
    EXPECT_TRUE(TapText("part.claim"));
    EXPECT_GT(Diamonds(), before);
    for (const auto& row : navigation::SV_Root::Instance()->top->Object()->GetAllInChildren<home::AchivementItem>())
        for (int taps = 0; taps < 2; ++taps) row->ClaimQuest();
    app->RunSeconds(2);
    Look("claimed");
    EXPECT_FALSE(Find(Localization::Get("part.claim")));

    Kill();
    ComeHome();
    EXPECT_EQ(Diamonds(), before + 20);
    const auto doorAtHome = Instantiate("quests/door");
    // With nothing left to do or claim, the door hides itself.
    EXPECT_FALSE(doorAtHome->IsActiveInScene());
    // The day changes while home stays open. The door has to notice by itself, without a restart
    // or a change of tab.
    now = now.AddDays(1);
    app->RunSeconds(1.5);
    EXPECT_TRUE(doorAtHome->IsActiveInScene()) << "midnight has passed while home stands";
    EXPECT_EQ(DailyQuestService::Instance()->GetDailyQuest()->day_of_week, "TUESDAY");
    EXPECT_EQ(Daily(0).status, DailyQuestStatus::Running);
}

// Coming home, the list normally moves to the song just played. A new gift keeps it at the top
// instead, once per gift, so that the door is seen.
TEST_F(Quests, EachNewGiftIsInSightWhenASongHasEnded) {
    const auto panel = Scenes::FindFirst<home::UGUI_Home>()->Object();
    const auto list = panel->GetInChildren<navigation::ScrollerController>()->scrollRect;
    const auto comeBack = [&] {
        // Hiding and showing the panel runs what it does on a return from a song, without playing
        // one.
        panel->SetActive(false);
        panel->SetActive(true);
        app->Step();
    };
    // Starts from the top, where 1 is the upper end, and makes the last song of the catalogue the
    // current one. Unless a gift holds the list, it has to move far away.
    const auto isAtTopAfterSong = [&] {
        list->SetVerticalPosition(1);
        player::GlobalService::Instance()->SetCurrentSongPlay(
            config::ConfigManager::Instance()->configSongData()->records.back());
        comeBack();
        return list->VerticalPosition() > 0.999f;
    };
    EXPECT_FALSE(isAtTopAfterSong()) << "the list goes to the song";
    Report(3, 500, 0);
    EXPECT_FALSE(isAtTopAfterSong()) << "a newcomer has no door to his quests yet";
    // With the bar's level lowered to 0 the new player gets his door, and the gift already earned
    // comes into view.
    config::ConfigManager::Instance()->configsFrb->levelShowBottomBar = 0;
    comeBack();
    for (const int gift : {1, 2}) {
        EXPECT_TRUE(isAtTopAfterSong()) << gift;
        const auto door = panel->GetInChildren<home::AchivementInHomeItem>();
        EXPECT_TRUE(door && door->Object()->FindChild("Badge")->IsActiveInScene()) << gift;
        EXPECT_FALSE(isAtTopAfterSong()) << gift << " has been seen";
        // Finishes the next quest. In the first round that is the one for perfect hits, which
        // gives the second gift.
        Report(3, 500, 0);
    }
}

// Some kinds that the table may name are shown and lead to a song, but nothing counts them.
TEST_F(Quests, OfEachDayCanBeFinishedByPlaying) {
    // Goes through a whole week. Quests open in turn and a run does not carry over to the next
    // one, so several runs are needed each day, all with good values.
    for (int day = 0; day < 7; ++day, now = now.AddDays(1)) {
        for (int run = 0; run < 6; ++run) Report(3, 500, 9000);
        EXPECT_EQ(DailyQuestService::Instance()->GetQuestStatus(), DailyQuestStatus::Finished)
            << ToText(now.DayOfWeek());
    }
}

TEST_F(Quests, TheSheetIsNewAtMidnightEachTimeItStandsOpen) {
    // These are the first rows of Tuesday and of Wednesday. The second round shows that a sheet
    // which was closed and opened again still follows the clock.
    for (const char* first : {"<b>0/50</b>", "<b>0/1</b>"}) {
        OpenSheet();
        EXPECT_FALSE(Find(first));
        now = now.AddDays(1);
        app->RunSeconds(1.5);
        EXPECT_TRUE(Find(first));
        app->Back();
        app->RunSeconds(1);
    }
}

TEST_F(Quests, OfTheDayCanFollowTheDaysThatArePlayed) {
    auto& global = config::ConfigManager::Instance()->configsFrb->globalConfig;
    if (!global) global = MakeShared<config::CorGlobalConfig>();
    // With this switched on, three days of absence lead from Monday to Tuesday. By the calendar it
    // would be Thursday.
    global->enable_questsongs = true;
    EXPECT_EQ(DailyQuestService::Instance()->GetDailyQuest()->day_of_week, "MONDAY");
    now = now.AddDays(3);
    EXPECT_EQ(DailyQuestService::Instance()->GetDailyQuest()->day_of_week, "TUESDAY");
}

// Follows a quest from its row in the sheet through a real song to the result, and checks that the
// news comes during play, exactly once.
TEST_F(Quests, ARowStartsASongWhoseResultCounts) {
    OpenSheet();
    ASSERT_TRUE(TapText("daily.go"));
    ASSERT_TRUE(WaitForSong());
    const auto reporter = Scenes::FindFirst<gameplay::DailyQuestReporter>();
    int told = 0;
    // The comparison adds 1 when the finished quest is the first of the day. The star count inside
    // shows that the news comes with the third star.
    reporter->OnQuestCompleted.Add(app->Owner(), [&](const player::QuestElementModel& quest) {
        told += quest.id == Daily(0).id;
        EXPECT_EQ(gameplay::Counter::star, 3);
    });
    const float usual = reporter->questCompletedAnim->LocalPosition().y;
    // Makes another effect appear to be on screen, so that the message has to move 100 lower than
    // its usual place.
    reporter->activeEffects = {reporter->Object()};
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(reporter->questCompletedAnim->IsActive());
    EXPECT_EQ(reporter->questCompletedAnim->LocalPosition().y, usual - 100) << "it makes way";
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    EXPECT_EQ(Daily(0).status, DailyQuestStatus::Finished);
}

// A quest for stars names its song, and one for different songs leads to a song not played yet.
// The data is laid out so that both must arrive at the same song.
TEST_F(Quests, ARowLeadsToWhatItsQuestAsksFor) {
    for (const std::string param : {"PLAY_SONG_STAR", "PLAY_SONG_DIFFERENT"}) {
        SCOPED_TRACE(param);
        const auto row = Daily(0).Row();
        const auto songs = config::ConfigManager::Instance()->configSongData()->GetAllSongCollected();
        const auto wanted = songs.at(2);
        row->paramEffect = param;
        row->customData = ToText(wanted->id);
        std::string played;
        // Marks all songs but the wanted one as played, which leaves a single answer for the
        // second kind.
        for (const auto& song : songs)
            if (song != wanted) played += ToText(song->id) + ",";
        DailyQuestService::Instance()->GetDailyQuest()->quest_data.at(0).data = played;
        OpenSheet();
        Look(param);
        const auto item = navigation::SV_Root::Instance()->top->Object()->GetInChildren<home::AchivementItem>();
        EXPECT_EQ(item->Object()->FindChild("Song")->IsActive(), param == "PLAY_SONG_STAR");
        item->ClaimQuest();
        ASSERT_TRUE(WaitForSong());
        EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, wanted->id);
        ComeHome();
    }
}

// A kind that nothing counts stays running and is named in the log once.
TEST_F(Quests, TheLogNamesOneThatNothingCounts) {
    Daily(0).Row()->paramEffect = "BATTLE_WIN";
    const LogLines log;
    // A week later it is Monday again, so the changed row comes up once more in a freshly made set
    // of quests.
    now = now.AddDays(7);
    EXPECT_EQ(Daily(0).status, DailyQuestStatus::Running);
    EXPECT_EQ(log.Count("nothing counts"), 1);
}

TEST_F(Quests, PluggingInAHeadsetFulfilsItsQuest) {
    const auto row = Daily(0).Row();
    // Turns the first quest of the day into one that a single plugged-in headset fulfils.
    row->paramEffect = "HEADPHONE";
    row->typeParam = "ADD";
    row->paramValue = 1;
    const auto door = Instantiate("quests/door");
    // Time passes without a headset first, to show that the quest does not finish by itself.
    app->RunSeconds(3);
    EXPECT_EQ(Daily(0).status, DailyQuestStatus::Running);
    dynamic_cast<AudioDevicesStandIn&>(AudioDevices::Current()).PlugIn("Buds;TYPE_BLUETOOTH_A2DP");
    app->RunSeconds(3);
    EXPECT_EQ(Daily(0).status, DailyQuestStatus::Finished);
    EXPECT_TRUE(door->FindChild("Badge")->IsActive());
}

// Opens these screens through the developer menu. The weekly reward must pay its 50 and then
// disappear.
TEST_F(Quests, DevelopersSeeTheScreensThatNothingOpens) {
    const int before = Diamonds();
    ASSERT_TRUE(devtools::RunEntry("Quests/Introduction"));
    app->RunSeconds(1);
    Look("introduction");
    EXPECT_TRUE(TapText("answer.ok"));
    app->RunSeconds(1);
    ASSERT_TRUE(devtools::RunEntry("Quests/Reward of the week"));
    app->RunSeconds(1);
    Look("week");
    EXPECT_TRUE(Find("+50"));
    EXPECT_TRUE(TapText("part.claim"));
    app->RunSeconds(1);
    EXPECT_EQ(Diamonds(), before + 50);
    EXPECT_FALSE(Find("+50"));
}

TEST_F(Quests, MissionsAdvanceOnlyWhenForcedOn) {
    const auto missions = QuestManager::Instance();
    // Without the developer entry there is no list at all, not an empty one.
    missions->InitQuest();
    EXPECT_FALSE(missions->ListPlayerQuests());

    ASSERT_TRUE(devtools::RunEntry("Quests/Missions"));
    app->RunSeconds(1.5);
    Look("mission-info");
    EXPECT_TRUE(TapText("answer.ok"));
    const auto& quests = missions->ListPlayerQuests()->quests;
    EXPECT_EQ(player::GetProgressText(quests.at(2)), "1/2");  // today's visit
    // The first count overshoots the goal of 6 and is kept as 7. The quest is complete then, so
    // the further star is ignored and the text stays 7/6.
    missions->CountQuest(QuestType::CollectStar, 7);
    missions->CountQuest(QuestType::CollectStar, 1);
    // With false the number is a level reached, not an amount to add: 2 and then 1 leave 2/3,
    // where adding would have given 3/3.
    missions->CountQuest(QuestType::PlaySong, 2, false);
    missions->CountQuest(QuestType::PlaySong, 1, false);
    app->RunSeconds(1);
    EXPECT_TRUE(Find("7/6"));
    EXPECT_TRUE(Find("2/3"));

    const auto panel = Scenes::FindFirst<home::UGUI_Quest>();
    ASSERT_TRUE(panel);
    panel->GiftBox_OnClick();
    panel->Object()->GetAllInChildren<home::QuestItemView>().at(2)->ShowInfo();
    navigation::SV_Root::Instance()->LoadOverlay(navigation::PopupID::QuestNoti);
    app->RunSeconds(1.5);
    Look("missions");
    EXPECT_TRUE(Find("Shield") && Find("×1"));
    EXPECT_TRUE(Find("Collect 6 stars"));
    // Showing the notice uses up the mark that something has changed.
    EXPECT_FALSE(missions->isChanged);
    app->RunSeconds(3);
    EXPECT_FALSE(Find("Collect 6 stars"));
    panel->ButtonInfo();
    app->RunSeconds(1);
    EXPECT_TRUE(TapText("answer.ok"));
    app->RunSeconds(1);
    for (const auto& [place, kind, tab] : {std::tuple{0, QuestType::PlayQuickMatch, navigation::MergeSceneType::ONLINE},
                                           {1, QuestType::PlaySong, navigation::MergeSceneType::HOME}}) {
        const auto mission = panel->Object()->GetAllInChildren<home::QuestItemView>(true).at(place);
        // Overwrites a row with a chosen kind, so that the jump can be checked whatever quests the
        // player was given. Going online first makes the return home a real change of tab.
        mission->Set({.questType = kind, .requirement = 3});
        mission->ButtonDirect();
        app->RunSeconds(0.5);
        EXPECT_EQ(config::ConfigManager::Instance()->CurrentSceneType(), tab);
    }

    // The gift opens by itself, and makes way for the list of what was in it.
    missions->OpenMissionRewardPopup({quests.at(0).rewards});
    app->RunSeconds(0.5);
    EXPECT_TRUE(Scenes::FindFirst<home::OpenMissionGiftBox>());
    app->RunSeconds(3);
    EXPECT_FALSE(Scenes::FindFirst<home::OpenMissionGiftBox>());
    EXPECT_EQ(navigation::SV_Root::Instance()->CurrentPopup(), "TournamentRewardPopup");

    // After the packaged packs: no two quests of one kind, and always a reward.
    player::PlayerDataService::Instance()->GetPlayerData()->questCycle = 3;
    // Draws thirty packs, as a single one could meet the conditions by chance. The list is fetched
    // anew in each round, because the pack has been replaced.
    for (int i = 0; i < 30; ++i) {
        missions->UpdateNewQuestPack();
        const auto& drawn = missions->ListPlayerQuests()->quests;
        // Stops here on a wrong size, before the places below are read.
        ASSERT_EQ(drawn.size(), 3u);
        EXPECT_NE(drawn[1].questType, drawn[2].questType);
        EXPECT_GT(drawn[0].rewards.quantity, 0);
    }
}

TEST_F(Quests, AMissionForAnArtistCountsHisSongs) {
    ASSERT_TRUE(devtools::RunEntry("Quests/Missions"));
    app->RunSeconds(1.5);
    ASSERT_TRUE(TapText("answer.ok"));
    app->RunSeconds(1);
    const auto saved = MakeShared<player::QuestPack>();
    // A saved quest that names no artist. InitQuest has to fill one in, and it reads the pack from
    // the player's data, which is why the pack is put there first.
    saved->quests = {{.questType = QuestType::HaveSongsInArtistAlbum}};
    player::PlayerDataService::Instance()->GetPlayerData()->currentQuests = saved;
    QuestManager::Instance()->InitQuest();
    auto& quest = saved->quests[0];
    EXPECT_NE(quest.valueForQuest, "") << "one that has lost its artist gets one of whom there are songs";

    OpenSheet();
    ASSERT_TRUE(TapText("daily.go"));
    ASSERT_TRUE(WaitForSong());
    const auto artist = player::GlobalService::Instance()->CurrentSongPlay()->artistId;
    // Points the quest at the artist of the song that is loading. The goal of 9 keeps it from
    // finishing while it is counted.
    quest.valueForQuest = artist;
    quest.count = 0, quest.requirement = 9;
    TapStartTile();
    EXPECT_EQ(quest.count, 1) << artist;
    // Several artists come as one text with commas between them, and it is enough that one of them
    // fits.
    QuestManager::Instance()->CheckQuestForArtist("a guest," + artist);
    EXPECT_EQ(quest.count, 2);
    quest.valueForQuest = "bach";
    // Names are compared as a whole: "offenbach" contains "bach" but must not count for him.
    QuestManager::Instance()->CheckQuestForArtist("offenbach");
    EXPECT_EQ(quest.count, 2);
}

}  // namespace
}  // namespace app
