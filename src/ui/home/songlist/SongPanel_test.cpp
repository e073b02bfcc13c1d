/*
 * Plays the packaged home panel with taps, drags and messages, and compares what the list holds
 * and where its parts lie. The fixture puts twenty songs into the config before a test begins;
 * Open then builds the services, makes the panel and lets a second pass. What the panel reads as
 * it starts, such as a flag or the current song, has to be set before Open. Cells writes the list
 * as one line of text. Index 0 is the header, so in the plain full list Card(n) is song n.
 */
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/scene/ContainerBuilder.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/IDailySongChoiceService.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/home/songlist/StickyTabs.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/widgets/lists/ScrollViewTabHome.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/LitSongCard.h"

namespace home {
namespace {

using Song = Shared<songs::ConfigSongDataItem>;
using app::MessageBus;
using app::MessageBusType;
using navigation::TypeCell;
using player::GlobalService;
using player::PlayerDataService;

// The choice is static because the container makes the object: a test sets the song without
// holding the service. 0 stands for no choice and matches no song, as the ids begin at 1.
struct DailyChoice : Tracked, events::IDailySongChoiceService {
    static inline int chosen = 0;
    std::optional<player::PlayerDataModel::SongPair> GetSelectedSong() override {
        if (chosen == 0) return std::nullopt;
        return {{chosen, "chosen"}};
    }
    bool IsSongOfTheDay(int id) override { return id == chosen; }
    Cells GetSuggestedSongs() override { return {}; }
    void SelectSong(int) override {}
    void SkipSong() override {}
    static void Describe(TypeBuilder<DailyChoice>&) {}
};

// The packaged panel on a screen of 540 x 1170, with a catalogue of twenty songs; the sixth is locked, and every third
// is a classical one.
class SongPanel : public testing::Test {
protected:
    SongPanel() {
        DailyChoice::chosen = 0;
        std::vector<Song> songs;
        for (int id = 1; id <= 20; ++id) {
            const auto song = MakeShared<songs::ConfigSongDataItem>();
            song->id = id;
            song->lykID = "c" + ToText(id);
            song->songName = "Song " + ToText(id);
            song->genre = id % 3 == 0 ? "Classical" : "Pop";
            song->levelUnlock = id == 6 ? 99 : 0;
            songs.push_back(song);
        }
        const auto catalogue = MakeShared<songs::ConfigSongData>();
        catalogue->SetData(songs);
        config::ConfigManager::Instance()->SetConfigSongData(catalogue);
        app::Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.Set(false);  // its banner would move the rows
    }
    ~SongPanel() override {
        if (services) services->Dispose();
    }

    void Open() {
        if (services) services->Dispose();
        ContainerBuilder builder;
        // No filter with a key is registered, so the panel opens on "All". AsSelf is needed as
        // well, for the panel looks the default filter up by its own type.
        builder.Register<DefaultSongFilterStrategy>(Lifetime::Scoped).As<ISongFilterStrategy>().AsSelf();
        builder.Register<DailyChoice>(Lifetime::Singleton).As<events::IDailySongChoiceService>();
        builder.RegisterInstance(Ref<app::SignalBus>(&bus)).AsSelf();
        bus.DeclareSignal<app::OnClickSongCardSignal>();
        bus.DeclareSignal<app::SongUnlockSignal>();
        bus.DeclareSignal<app::HomeSongListFilterSignal>();
        services = builder.Build();
        GlobalService::Instance()->Construct(services);
        const auto canvas = SceneObject::Make("Canvas")->AddComponent<Canvas>();
        canvas->Object()->AddComponent<CanvasScaler>();
        panel = services->Instantiate("Scene/UGUI/UGUI_Home", canvas->Object())->GetComponent<UGUI_Home>();
        list = panel->Object()->GetInChildren<navigation::ScrollerController>();
        game.RunSeconds(1);
    }

    // "2*" is song 2 unfolded.
    std::string Cells() const {
        std::string all;
        for (const auto& cell : list->Data()) {
            const auto song = cell.As<navigation::DataCellSong>();
            // The header has no song data, so it is answered before song is read. The banner is a
            // song cell without a song and has to come before the two cases that read one.
            all += cell->Type == TypeCell::Header       ? "header"
                   : cell->Type == TypeCell::SOTDBanner ? " banner"
                   : cell->Type == TypeCell::SongSotd   ? " today:" + ToText(song->configSongDataItem->id)
                                                        : " " + ToText(song->configSongDataItem->id);
            if (cell->IsExpanded && song->configSongDataItem) all += "*";
        }
        return all;
    }
    Vector2 PlaceOf(const Ref<SceneObject>& object) const {
        return object->GetComponent<RectTransform>()->WorldCenter();
    }
    Ref<SceneObject> Card(int index) const { return list->scroller->ShownRow(index)->Object(); }
    void Tap(const Ref<SceneObject>& object) {
        game.Tap(PlaceOf(object));
        game.RunSeconds(0.4);
    }
    // Positive pixels move the finger up, which takes the list towards its end: Drag(300) goes
    // from 400 to 700 in ten moves of 30. The wait after the release leaves room for the quarter
    // of a second in which the tabs may glide to rest.
    void Drag(float pixels) {
        game.Press({270, 400});
        for (int i = 1; i <= 10; ++i) {
            game.Step();
            game.Move({270, 400 + pixels * static_cast<float>(i) / 10});
        }
        game.RunSeconds(0.3);  // held still, so that nothing is thrown
        game.Release();
        game.RunSeconds(0.6);
    }
    static std::vector<int> Played() { return GlobalService::Instance()->ListIdSongPlayed(); }

    TestApp game;
    app::SignalBus bus;
    Ref<Container> services;
    Ref<UGUI_Home> panel;
    Ref<navigation::ScrollerController> list;
};

TEST_F(SongPanel, TabsFilterTheSongs) {
    Open();
    const auto tabs = panel->Object()->GetInChildren<navigation::ScrollViewTabHome>();
    EXPECT_EQ(tabs->mSongTabIDItem, (std::vector<std::string>{"All", "Pop", "Classical"}));
    EXPECT_EQ(Cells(), "header 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20");
    std::string told;
    bus.Subscribe<app::HomeSongListFilterSignal>({game.Owner(), [&](const auto& signal) { told += signal.FilterID; }});
    Drag(300);
    Tap(tabs->tabItemButton[2]);
    // The second tap is on the open tab and must not fire again, or told would read
    // "ClassicalClassical".
    Tap(tabs->tabItemButton[2]);
    EXPECT_EQ(Cells(), "header 3 6 9 12 15 18");
    EXPECT_EQ(told, "Classical");
    // Songs 3, 6 and 9 follow the header at 0, so 9 is at 3. Song 10 is a Pop song and not in this
    // tab.
    EXPECT_EQ(panel->GetIndexByLykID("c9"), 3);
    EXPECT_EQ(panel->GetIndexByLykID("c10"), -1);
}

TEST_F(SongPanel, ACardStartsItsSongUnlessItIsLocked) {
    Open();
    Drag(400);
    Tap(Card(6)->FindChild("Hanging/Cover"));  // unfolds
    Tap(Card(6)->FindChild("Hanging/Play"));   // hidden, so this folds up
    EXPECT_TRUE(Played().empty());
    Tap(Card(5)->FindChild("Hanging/Play"));
    EXPECT_EQ(Played(), (std::vector{5}));
    Tap(Card(4)->FindChild("Hanging/Play"));
    EXPECT_EQ(Played(), (std::vector{5})) << "the loader would get another song on its way";
    game.RunSeconds(3);
    Tap(Card(4)->FindChild("Hanging/Play"));
    EXPECT_EQ(Played(), (std::vector{5, 4}));
}

TEST_F(SongPanel, UnfoldsOneCardAndKeepsItSoFromTabToTab) {
    Open();
    const float folded = Card(1)->GetComponent<RectTransform>()->Height();
    Tap(Card(1)->FindChild("Hanging/Cover"));
    EXPECT_GT(Card(1)->GetComponent<RectTransform>()->Height(), folded);
    Tap(Card(3)->FindChild("Hanging/Cover"));
    EXPECT_EQ(Card(1)->GetComponent<RectTransform>()->Height(), folded);
    EXPECT_EQ(Cells().substr(0, 16), "header 1 2 3* 4 ");
    const auto tabs = panel->Object()->GetInChildren<navigation::ScrollViewTabHome>();
    tabs->OnClickFilterItemNameManual("Pop");
    // Song 3 is classical, so nothing in this tab is unfolded; the panel still remembers its id
    // and unfolds it again under "All".
    EXPECT_EQ(Cells().substr(0, 13), "header 1 2 4 ");
    tabs->OnClickFilterItemNameManual("All");
    EXPECT_EQ(Cells().substr(0, 16), "header 1 2 3* 4 ");
}

TEST_F(SongPanel, ACardComesOutFromUnderTheTabsWhenItUnfolds) {
    Open();
    Drag(515);
    const auto tabs = panel->Object()->GetInChildren<StickyTabs>()->Object();
    // Corner 0 lies on the lower edge of the rectangle, corner 1 on the upper one.
    const auto edge = [](const Ref<SceneObject>& object, int corner) {
        return object->GetComponent<RectTransform>()->Corners()[corner].y;
    };
    // Looks for the first card whose lower edge hangs at least 30 below the tabs. The assertion
    // after the loop checks that its upper edge is behind them, so that the card is really cut in
    // two.
    int half = 1;
    while (!list->scroller->ShownRow(half) || edge(Card(half), 0) > edge(tabs, 0) - 30) ASSERT_LT(++half, 10);
    ASSERT_GT(edge(Card(half), 1), edge(tabs, 0) + 10);
    // The middle of the card may be under the tabs, so the tap goes 15 above its lower edge, into
    // the part that is in sight.
    game.Tap(PlaceOf(Card(half)).WithY(edge(Card(half), 0) + 15));
    game.RunSeconds(0.4);
    EXPECT_TRUE(list->Data()[half]->IsExpanded);
    EXPECT_LE(edge(Card(half), 1), edge(tabs, 0) + 1);
}

TEST_F(SongPanel, TheTabsStayInReach) {
    Open();
    const auto sticky = panel->Object()->GetInChildren<StickyTabs>();
    const float start = PlaceOf(sticky->Object()).y;
    Drag(40);
    EXPECT_NEAR(PlaceOf(sticky->Object()).y, start + 40, 12);
    Drag(600);
    EXPECT_TRUE(sticky->IsAtTop());
    const float top = PlaceOf(sticky->Object()).y;
    Drag(100);
    EXPECT_EQ(PlaceOf(sticky->Object()).y, top);
    Drag(-2000);
    EXPECT_NEAR(PlaceOf(sticky->Object()).y, start, 0.1f);

    // Leaves the tabs 15 short of the top. That is less than half of the 165 for the doors, so
    // ComeToRest takes them the rest of the way and not back.
    Drag(top - start - 15);
    game.RunSeconds(0.5);
    EXPECT_TRUE(sticky->IsAtTop()) << "no list rests with a half row above its tabs";
}

TEST_F(SongPanel, AfterASongItsCardIsInSightAndTheHeaderWholeOrGone) {
    Open();
    const auto sticky = panel->Object()->GetInChildren<StickyTabs>();
    const float start = PlaceOf(sticky->Object()).y;
    for (int index = 1; index <= 20; ++index) {
        SCOPED_TRACE(index);
        list->scrollRect->SetVerticalPosition(1);
        const auto song = list->Data()[index].As<navigation::DataCellSong>()->configSongDataItem;
        // This makes one more run each time: ShowLastPlayed does nothing when the number of runs
        // is the same as at its last call.
        GlobalService::Instance()->SetSongToPlay(song, "", player::GAME_PLAY_MODE::NORMAL, "home");
        panel->Object()->SetActive(false);
        panel->Object()->SetActive(true);
        game.Step();
        const auto view = list->scrollRect->View();
        EXPECT_GE(Card(index)->GetComponent<RectTransform>()->Corners()[0].y, view->Corners()[0].y - 1);
        // A list that stayed at its start shows the whole header, and one that moved has the tabs
        // at the top; nothing between the two is accepted.
        EXPECT_EQ(sticky->IsAtTop(), list->scrollRect->VerticalPosition() < 1);
        EXPECT_EQ(sticky->IsAtTop(), PlaceOf(sticky->Object()).y > start);
    }
}

TEST_F(SongPanel, AButtonLeadsBackToTheTop) {
    Open();
    const auto button = list->Object()->FindChild("ToTop");
    Drag(700);
    EXPECT_FALSE(button->IsActive()) << "on the way down";
    Drag(-100);
    EXPECT_TRUE(button->IsActive());
    Tap(button);
    game.RunSeconds(0.3);
    EXPECT_FALSE(button->IsActive());
    EXPECT_EQ(list->scrollRect->VerticalPosition(), 1);
}

TEST_F(SongPanel, SongsTakeThePlaceOfHiddenTabs) {
    const auto flags = app::Singleton::UseCodeDefaults();
    Open();
    const float place = PlaceOf(Card(1)).y;
    flags->DynamicCategoryTab.Set(true, {.HideCategoryBar = true});
    Destroy(panel->Object());
    Open();
    EXPECT_GT(PlaceOf(Card(1)).y, place + 50);
    EXPECT_FALSE(panel->Object()->GetInChildren<navigation::ScrollViewTabHome>());
}

TEST_F(SongPanel, TheSongOfTheDayHasAPlaceOfItsOwn) {
    const auto flags = app::Singleton::UseCodeDefaults();
    flags->DailySongChoiceSOTDConfig.Set(true);
    Open();
    // The banner has position 2, counted from 0, so two songs precede it.
    EXPECT_EQ(Cells().substr(0, 21), "header 1 2 banner 3 4");
    DailyChoice::chosen = 1;
    panel->Object()->SetActive(false);
    panel->Object()->SetActive(true);
    MessageBus::AnnouceHighPriorityMessage({MessageBusType::SongListChanged});
    // Now one song precedes it: song 1 is passed over at position 0 but still uses it up, song 2
    // takes position 1, and the chosen song goes in at 2.
    EXPECT_EQ(Cells().substr(0, 22), "header 2 today:1 3 4 5");
    panel->Object()->GetInChildren<navigation::ScrollViewTabHome>()->OnClickFilterItemNameManual("Pop");
    // Song 1 is a Pop song too, yet with the daily choice on it is left out of a genre's tab.
    EXPECT_EQ(Cells().substr(0, 14), "header 2 4 5 7");
}

TEST_F(SongPanel, TheSongOfTheDayFoldsNothingUpThatThePlayerHasUnfolded) {
    const auto flags = app::Singleton::UseCodeDefaults();
    flags->DailySongChoiceSOTDConfig.Set(true);
    Open();
    DailyChoice::chosen = 1;
    MessageBus::AnnouceHighPriorityMessage({MessageBusType::SongListChanged});
    // Row 1 is song 2 now. The tap comes within the second that ExpandOnce waits after the choice,
    // so that routine finds an unfolded song when it wakes and leaves song 1 folded.
    Tap(Card(1)->FindChild("Hanging/Cover"));
    EXPECT_EQ(Cells().substr(0, 17), "header 2* today:1");
    game.RunSeconds(1.5);
    EXPECT_EQ(Cells().substr(0, 19), "header 2* today:1 3");
}

TEST_F(SongPanel, HasTheSongsThatCameWhileAnotherTabWasOpen) {
    Open();
    const auto lit = panel->Object()->GetInChildren<songcards::LitSongCard>();
    EXPECT_EQ(lit->ConfigSongModel()->id, 1);
    // Song 1 is in neither list, so the lit card goes to the first row, 9. In the second list 9
    // comes last but is still there, and the card keeps it.
    for (const auto& [ids, shown, next] : {std::tuple(std::array{9, 2}, "header 9 2", 9), {{2, 9}, "header 2 9", 9}}) {
        panel->Object()->SetActive(false);
        std::vector<Song> rows;
        for (const int id : ids) {
            rows.push_back(MakeShared<songs::ConfigSongDataItem>());
            rows.back()->id = id;
        }
        const auto songs = MakeShared<songs::ConfigSongData>();
        songs->SetData(rows);
        config::ConfigManager::Instance()->SetConfigSongData(songs);
        // The panel is off now: it just notes the change and builds the cells when it is enabled.
        MessageBus::AnnouceHighPriorityMessage({MessageBusType::SongListChanged});
        panel->Object()->SetActive(true);
        EXPECT_EQ(Cells(), shown);
        // The rows are new objects, and comparing pointers shows that the card has let go of the
        // old ones.
        EXPECT_EQ(lit->ConfigSongModel(), songs->GetSongDataItemById(next)) << "as the new list has it";
    }
}

TEST_F(SongPanel, OpensWithTheSongInViewThatWasPlayed) {
    GlobalService::Instance()->SetCurrentSongPlay(
        config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(15));
    Open();
    ASSERT_TRUE(list->scroller->ShownRow(15));
    const float y = PlaceOf(Card(15)).y;
    EXPECT_TRUE(y > 50 && y < 900) << y;
}

TEST_F(SongPanel, FiltersOfThePlayersOwnSongs) {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    profile->ClearPlayerSongs();
    const struct {
        int id, stars, crowns;
    } records[] = {{4, 3, 2}, {9, 0, 0}, {7, 3, 0}, {2, 1, 0}, {5, 0, 0}};
    // The call takes crowns before stars, the other way round from the table above.
    for (const auto& [id, stars, crowns] : records) profile->UpdateSongDataScore(id, crowns, stars, 100, false, "");
    const SongFilterContext context{.ConfigSongData = config::ConfigManager::Instance()->configSongData()};
    const auto ids = [](const SongRows& rows) {
        std::string all;
        for (const auto& row : rows) all += ToText(row->id) + " ";
        return all;
    };
    SuggestedSongFilterStrategy suggested;
    YourSongFilterStrategy yours;
    // 4, 7 and 2 have stars and drop out. 9 and 5 were tried without winning one and keep the
    // order of their records; the rest follow in catalogue order.
    EXPECT_EQ(ids(suggested.GetSongConfigs(context)), "9 5 1 3 6 8 10 11 12 13 14 15 16 17 18 19 20 ");
    // The sums of stars and crowns are 0 for 9 and 5, then 1, 3 and 5.
    EXPECT_EQ(ids(yours.GetSongConfigs(context)), "9 5 2 7 4 ");

    profile->ClearPlayerSongs();
    EXPECT_EQ(yours.GetSongConfigs(context).size(), 5u) << "it changes only with the catalogue";
    yours.ClearCache();
    EXPECT_TRUE(yours.GetSongConfigs(context).empty());
}

}  // namespace
}  // namespace home
