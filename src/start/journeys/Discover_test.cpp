// Discover in the whole game and by fingers: search, shelves and pages, and the album for diamonds.
#include "ads/shop/ShopPopup.h"
#include "analytics/ScenePopupTracking.h"
#include "analytics/testing/SentEvents.h"
#include "app/actions/ActionSystem.h"
#include "config/ConfigManager.h"
#include "engine/ui/InputField.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/home/songlist/HomeDoors.h"
#include "ui/home/songlist/SongPackPromoted.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/discovery/LayoutDiscovery.h"
#include "ui/songs/discovery/SearchLayout.h"

namespace app {
namespace {

using navigation::MergeSceneType;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Each test starts from a freshly started home scene. The helpers look the Discover pages up anew
// on each call, so they still work after a song or a restart has replaced the scene.
class Discover : public testing::Test, protected Phone {
protected:
    void SetUp() override {
        KnowTheGame();
        Start();
    }
    // Kept apart from SetUp so that a test can call Kill() and then start the game again on what
    // was saved, without repeating KnowTheGame().
    void Start() {
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
    void Look(const std::string& name) {
        if (!isDrawing) return;
        // The sleep adds up to at least 0.3 s of real time. Stepping the game alone would not give
        // the covers time to arrive.
        for (int frame = 0; frame < 30; ++frame) app->Step(), usleep(10'000);  // covers are read beside the game
        Phone::Look(name);
    }
    // What the action answers: "+" for each success, "-" for each failure.
    std::string Go(const std::string& path) {
        // The callbacks share ownership of the string, so a late answer still has somewhere to go.
        // Answers are appended: one success gives "+", two would give "++" and fail the
        // comparison, and silence for 1.5 s leaves it empty.
        const auto answers = MakeShared<std::string>();
        const auto tabs = Scenes::FindFirst<home::ContentSceneController>();
        // The path is pasted into the JSON as it is, so it must not contain quotes or backslashes.
        ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": ")" + path + R"("}})",
                                    {tabs, [answers] { *answers += "+"; }}, {tabs, [answers] { *answers += "-"; }});
        app->RunSeconds(1.5);
        return *answers;
    }
    static Ref<SceneObject> Pages() { return Scenes::FindFirst<songcards::LayoutDiscovery>()->Object()->Child(0); }
    static Ref<SceneObject> Part(const std::string& path) { return Pages()->FindChild(path); }
    void Touch(const Ref<SceneObject>& object) {
        // A failed assertion here leaves only Touch. The test itself goes on and reports its later
        // failures as well.
        ASSERT_TRUE(object && object->IsActiveInScene());
        Tap(object);
        app->RunSeconds(0.8);
    }
    void Back() {
        app->Back();
        app->RunSeconds(0.8);
    }
    // Reads the data behind every list under the pages, not just the cells on screen, so a song
    // scrolled out of view counts too. Without list data the result is empty, which the tests take
    // as the sign that no song list is open.
    static std::vector<std::string> Songs() {
        std::vector<std::string> names;
        for (const auto& list : Pages()->GetAllInChildren<navigation::ScrollerController>())
            for (const auto& cell : list->Data())
                names.push_back(cell.As<navigation::DataCellSong>()->configSongDataItem->songName);
        return names;
    }
    static MergeSceneType Tab() { return Scenes::FindFirst<home::ContentSceneController>()->CurrentSceneType(); }
    static bool IsOpen(int song) {
        return songs::SongUtilities::IsSongUnlock(
            config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(song));
    }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }
};

TEST_F(Discover, ASongIsFoundAndPlayedAndTheSameListIsThereAfterwards) {
    Touch(Scenes::FindFirst<home::TopBarController>()->Object()->FindChild("Meta/Search"));
    Look("shelves");
    // The test does not touch the field first, so opening the search has to leave it focused.
    InputField::Feed("zzz");
    app->RunSeconds(0.3);
    Look("nothing");
    EXPECT_TRUE(Find("No such song"));
    // Emptied first, so that the search is for "ELISE" alone. Its one hit, "Für Elise", shows that
    // upper and lower case are treated alike.
    InputField::Focused()->Clear();
    InputField::Feed("ELISE");
    app->RunSeconds(0.3);
    Look("found");
    ASSERT_THAT(Songs(), ElementsAre("Für Elise"));

    const analytics::SentEvents sent;
    Pages()->GetInChildren<songcards::SongCardUGUI>()->OnBtnUnlockAds();
    EXPECT_EQ(sent.Last("song_click").Get("unlock_type").ToText(), "LEVEL");
    EXPECT_EQ(sent.Last("song_click").Get("location").ToText(), "All");
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, 2);
    EXPECT_EQ(Profile()->DiscoverySection, "search");
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    EXPECT_THAT(Songs(), ElementsAre("Für Elise"));
    // A purchase announced while the results are open must not reset the section that the next
    // song is credited to.
    MessageBus::Announce({MessageBusType::OnBuySong});
    app->RunSeconds(0.1);
    EXPECT_EQ(Profile()->DiscoverySection, "search") << "the next hit that is played comes from the search, too";

    // The values are the kind, the id and a heading, here left empty. The album opens above the
    // search, so one Back must uncover the same results.
    MessageBus::Announce({MessageBusType::ShowCategory, std::vector<Value>{"ALBUM", 1, ""}});
    app->RunSeconds(1);
    EXPECT_EQ(Songs().size(), 4u);
    Back();
    EXPECT_THAT(Songs(), ElementsAre("Für Elise"));

    // From the results, one Back leads to the shelves and the next to HOME, where the section is
    // cleared.
    Back();
    EXPECT_TRUE(Songs().empty() && Find("Albums") && Tab() == MergeSceneType::DISCOVERY);
    Back();
    EXPECT_EQ(Tab(), MergeSceneType::HOME);
    EXPECT_EQ(Profile()->DiscoverySection, "");
}

TEST_F(Discover, WhoFindsNothingMayAskForASong) {
    analytics::SentEvents sent;
    Touch(Scenes::FindFirst<home::TopBarController>()->Object()->FindChild("Meta/Search"));
    InputField::Feed("zzz");
    app->RunSeconds(0.3);
    Touch(Find("Request a song")->Object());
    Look("request");
    ASSERT_EQ(navigation::SV_Root::Instance()->CurrentPopup(), "FeedbackPopup");
    // The popup's own field is touched first, so that the title is typed there and not into the
    // search behind it.
    Touch(navigation::SV_Root::Instance()->top->Object()->GetInChildren<InputField>()->Object());
    InputField::Feed("Clair de lune");
    Touch(Find("Send")->Object());
    EXPECT_EQ(sent.Last("request_submit").Get("song_name"), Value("Clair de lune"));
    EXPECT_THAT(sent.Names(), testing::IsSupersetOf({"search", "request_impression"}));
    EXPECT_TRUE(Find("No such song"));
}

TEST_F(Discover, PathsAndFingersLeadDownAndTheBackKeyUp) {
    EXPECT_EQ(Go("DISCOVERY/ARTIST/beethoven"), "+");
    EXPECT_THAT(Songs(), UnorderedElementsAre("Für Elise", "Ode to Joy", "Moonlight Sonata"));
    // An unknown artist, an unknown album and an unknown kind of page must each answer with
    // exactly one failure.
    for (const char* path : {"DISCOVERY/ARTIST/nobody", "DISCOVERY/ALBUM/99", "DISCOVERY/OTHER"})
        EXPECT_EQ(Go(path), "-") << path;
    EXPECT_EQ(Go("DISCOVERY/GENRE/Children"), "+");
    EXPECT_THAT(Songs(), testing::Contains("Lullaby"));
    // Two paths were followed, yet one Back has to reach the shelves: the next touch needs their
    // heading to be active.
    Back();

    Touch(Part("Top/Shelves/Column/Artists/Head"));
    Look("artists");
    Touch(Find("Strauss")->Object());
    EXPECT_THAT(Songs(), ElementsAre("The Blue Danube"));
    // The location records the way taken: the artists, their full list, then the one artist.
    EXPECT_EQ(player::GlobalService::Instance()->GetDetailSongLoc(1, ""),
              "discovery.(2)artist.(0)see_all.(14)johann_strauss_ii.1");
    Back();
    EXPECT_TRUE(Songs().empty() && Find("Vivaldi"));
    // The page's own button and the back key climb the same way: the key led from the artist to
    // the full list, the button closes that list.
    Touch(Part("Page/Head/Back"));
    EXPECT_FALSE(player::GlobalService::Instance()->IsShowingDiscoveryList());

    MessageBus::Announce({MessageBusType::JumpToDiscovery, std::vector<Value>{"ALBUM", 1, "For tonight"}});
    app->RunSeconds(1);
    EXPECT_TRUE(Find("For tonight") && Songs().size() == 4);
    EXPECT_FALSE(Part("Page/Head/Texts/Buy")->IsActive() || IsOpen(4)) << "a free album's songs keep their locks";
}

TEST_F(Discover, AnalyticsKnowTheOpenPageAndTheCardsThatWereSeen) {
    const auto place = analytics::ScenePopupTracking::GetCurrentScenePopup;
    analytics::SentEvents sent;
    const auto count = [&](const char* name) { return std::ranges::count(sent.Names(), name); };
    ASSERT_EQ(Go("DISCOVERY/ARTIST"), "+");
    EXPECT_EQ(place(), "discover.artist_all");
    Back();
    const auto tab = place();
    EXPECT_EQ(tab, "discover");

    Touch(Scenes::FindFirst<home::TopBarController>()->Object()->FindChild("Meta/Search"));
    InputField::Feed("ELISE");
    // The impression is held back: none after 1.5 s, exactly one after 5.5 s. A card that is only
    // passed over is therefore not counted.
    app->RunSeconds(1.5);
    EXPECT_EQ(place(), "search");
    EXPECT_EQ(count("song_impression"), 0);
    app->RunSeconds(4);
    EXPECT_EQ(count("song_impression"), 1);
    EXPECT_EQ(sent.Last("song_impression").Get("song_name").ToText(), "Für Elise");
    // No frame runs between closing and the check, so the place must be right again at once.
    Pages()->GetInChildren<songcards::SearchLayout>()->Close();
    EXPECT_EQ(place(), tab);
}

TEST_F(Discover, RagtimeSendsThePoorToTheShopAndIsBoughtOnce) {
    // Adding the difference sets the balance to exactly 39, whatever it was before.
    Profile()->AddRuby(39 - Profile()->GetRuby());
    ASSERT_EQ(Go("DISCOVERY/ALBUM/2"), "+");
    Look("album");
    const auto buy = Part("Page/Head/Texts/Buy");
    Touch(buy);
    EXPECT_TRUE(navigation::SV_Root::Instance()->top.As<ads::ShopPopup>() && Find("You need more diamonds."));
    EXPECT_FALSE(IsOpen(5) || IsOpen(11));
    Back();

    // 39 + 42 = 81, and 41 are left at the end, so the album costs 40 and the first try was one
    // diamond short. Paying twice would leave 1.
    Profile()->AddRuby(42);
    // Tap is used instead of Touch because Touch would let 0.8 s pass before the second tap.
    Tap(buy);
    Tap(buy);
    app->RunSeconds(1);
    Look("bought");
    EXPECT_FALSE(buy->IsActive());
    // Songs and balance are checked after a restart, so they must have been saved and not just
    // changed in memory.
    Kill();
    Start();
    EXPECT_TRUE(IsOpen(5) && IsOpen(11));
    EXPECT_EQ(Profile()->GetRuby(), 41);
}

TEST_F(Discover, TheDoorCountsUnplayedAlbumSongsAndIsNewOnlyOnce) {
    const auto door =
        Scenes::FindFirst<home::UGUI_Home>()->Object()->GetInChildren<home::HomeDoors>()->Object()->FindChild(
            "Discover");
    // Switching the door off and on makes it work out its badges again. The result is the number
    // shown, or an empty text when that badge is hidden, and whether "New" is visible.
    const auto show = [&] {
        door->SetActive(false);
        door->SetActive(true);
        app->RunSeconds(0.6);
        return std::pair(
            door->FindChild("Unplayed")->IsActive() ? door->FindChild("Unplayed")->GetInChildren<Label>()->Text() : "",
            door->FindChild("New")->IsActive());
    };
    EXPECT_EQ(show(), std::pair(std::string("2"), false));
    // Songs 5 and 11 make up the 2. Changing the type of one leaves 1, and unlocking the other
    // hides the number. Only then does "New" appear, and a click on the album ends it.
    config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(5)->SetTypes_S(
        songs::SongTypes::PACK_COIN);
    EXPECT_EQ(show(), std::pair(std::string("1"), false));
    songs::SongUtilities::UnlockSong(config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(11),
                                     player::UNLOCK_METHOD::REWARD_AD, "ads");
    EXPECT_EQ(show(), std::pair(std::string(), true));
    door->GetComponent<home::SongPackPromoted>()->OnAlbumClick();
    EXPECT_EQ(show(), std::pair(std::string(), false));
}

}  // namespace
}  // namespace app
