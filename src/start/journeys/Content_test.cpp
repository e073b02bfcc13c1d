// The content service in the whole game: rights at a switch of mode, the content of AB_RVD, and songs fetched ahead.
#include "app/MessageBus.h"
#include "assets/download/PreDownloadSongManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "content/LykHelper.h"
#include "content/client/LykSDK.h"
#include "content/rows/SongRowConverter.h"
#include "devtools/sandboxes/ServicesSandbox.h"
#include "engine/device/Device.h"
#include "engine/ui/InputField.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "standin/content/ContentService.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/home/prompts/SwitchModePopup.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/SongCardFileSelection.h"
#include "ui/songs/discovery/SearchLayout.h"

namespace app {
namespace {

using assets::PreDownloadSongManager;
using assets::PreDownloadState;
using content::LykHelper;

// A base class listed before Phone, so the servers are built before the phone and outlive it. The
// game can therefore reach them during its start and while it shuts down.
struct WithContentServers {
    standin::StandInForTests servers;
};

class ContentJourney : public testing::Test, public WithContentServers, public Phone {
protected:
    // Done in the constructor, so it precedes each start a test makes.
    ContentJourney() { KnowTheGame(); }
    void ComeHome(bool withRvd = false) {
        TurnOn();
        // Runs again on each step until the test "AB_RVD" is in the list, then puts the player
        // into its option 0; the comma expression assigns and returns true. This has to happen
        // before the home is reached, as the content is chosen on the way there.
        const auto joinTest = [] {
            for (const auto& test : config::AbtestController::Instance()->listAllAbtestModel)
                if (test->abName == "AB_RVD") return test->focusOp = 0, true;
            return false;
        };
        ASSERT_TRUE(!withRvd || app->RunUntil(joinTest));
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
    // Waits for the popup to appear and then to go by itself. Without the first wait the second
    // would be met at once, before the switch had even begun.
    void SwitchMode() {
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::SwitchModePopup);
        ASSERT_TRUE(app->RunUntil([] { return bool(Scenes::FindFirst<home::SwitchModePopup>()); }));
        ASSERT_TRUE(app->RunUntil([] { return !Scenes::FindFirst<home::SwitchModePopup>(); }));
        app->RunSeconds(1);
    }
    // Hides the version of Phone. When pictures are drawn it first runs 30 frames with 10 ms of
    // real time between them, about 0.3 seconds, for work that does not follow the game's clock.
    // Otherwise it returns at once and costs the tests nothing.
    void Look(const std::string& name) {
        if (!isDrawing) return;
        for (int frame = 0; frame < 30; ++frame) app->Step(), usleep(10'000);
        Phone::Look(name);
    }
    // Asks the manager each time instead of keeping the catalogue, so the tests see its present
    // state after a switch or a restart. The same holds for a song fetched by its number.
    static const auto& Catalogue() { return config::ConfigManager::Instance()->configSongData(); }
    static Shared<songs::ConfigSongDataItem> Song(int id) { return Catalogue()->GetSongDataItemById(id); }
    standin::ContentService& Service() { return servers.Get<standin::ContentService>(); }

    LogLines lines;
};

TEST_F(ContentJourney, AWithdrawnSongLeavesAtASwitchAndWithoutTheServiceAllDo) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_EQ(LykHelper::CurrentInitState(), content::InitState::Successful);
    const int count = Catalogue()->Count();
    ASSERT_TRUE(Card("Clair de lune"));
    // Only the config text is changed here. After the switch the colour must have been read from
    // it into songNameColor, and the sound noted below must still be the same.
    Song(3)->backgroundConfig = R"({"songNameColor": "#102030"})";
    const auto sound = Song(3)->moodchangeSound;
    ASSERT_NE(sound, "");

    const auto player = player::PlayerDataService::Instance();
    // Song 7 is entered before song 5, so 7 is the one played first and has to lead the list, also
    // after the switch has loaded the rows anew.
    for (const int id : {7, 5}) {
        player->GetPlayerData()->SetSongData(Song(id), false, player::UNLOCK_METHOD::NORMAL);
        player->GetPlayerData()->SyncLocalData()->songFirstPlayed.push_back(Song(id)->lykID);
    }
    player->ArrangeSongBasedOnData();

    Service().withdrawn = {"clair-de-lune"};
    ASSERT_NO_FATAL_FAILURE(SwitchMode());
    EXPECT_EQ(Catalogue()->records[0]->id, 7) << "what was played first still leads the list";
    EXPECT_EQ(Catalogue()->Count(), count - 1);
    EXPECT_FALSE(Card("Clair de lune"));
    EXPECT_EQ(Song(3)->moodchangeSound + Song(3)->songNameColor, sound + "#102030");

    // From here on the content service drops its connections, so the next switch gets no rows and
    // the catalogue is empty.
    servers.Fault("content", {.drop = true});
    ASSERT_NO_FATAL_FAILURE(SwitchMode());
    EXPECT_EQ(Catalogue()->Count(), 0);
    app->RunSeconds(12);
    Look("empty");
    // Both pages are opened with the empty catalogue; they must bear it without an exception.
    for (const auto tab : {navigation::MergeSceneType::DISCOVERY, navigation::MergeSceneType::HOME}) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        app->RunSeconds(1);
    }
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
    EXPECT_EQ(lines.Texts(LogKind::Exception), std::vector<std::string>());

    TurnOff();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // Neither the fault nor the withdrawal has been lifted, yet a fresh start shows the full
    // number of songs again.
    EXPECT_EQ(Catalogue()->Count(), count);
}

TEST_F(ContentJourney, WithRvdContentTheKeyChangesAndTheSearchAsksTheService) {
    ASSERT_NO_FATAL_FAILURE(ComeHome(true));
    EXPECT_EQ(LykHelper::Sdk()->GameId(), "stand-in contentKeyRvd");
    EXPECT_EQ(LykHelper::Instance()->CurrentBGMSlotId, LykHelper::BGM_SlotID_RVD);

    const auto session = player::GlobalService::Instance();
    // Takes both songs out of the local index, so a search can find them just through the service.
    for (const int id : {902, 903}) Catalogue()->RemoveFromIndex(Song(id));
    MessageBus::Announce({MessageBusType::SetSceneType, navigation::MergeSceneType::DISCOVERY});
    app->RunSeconds(1.5);
    const auto search = Scenes::FindFirst<songcards::SearchLayout>();
    ASSERT_TRUE(search);
    // Forgets what the start has asked, so that the count below covers these searches alone.
    servers.ForgetCalls();
    servers.Fault("content/v4/search", {.delay = 1});
    // The service is asked once typing has rested for more than 0.8 but less than 1.2 seconds. So
    // "j" and "hab" are overtaken before they are sent, and "jingle" and "haban" make the two
    // calls expected below. The answer to "jingle" is held back for a second and arrives when
    // "hab" is already typed, so it must not be shown.
    for (const auto& [typed, pause] : {std::pair{"j", 0.8}, {"jingle", 1.2}, {"hab", 0.8}, {"haban", 0.0}}) {
        search->Search(typed);
        app->RunSeconds(pause);
    }
    // The expectation inside is checked on each step, so even a brief appearance of the outdated
    // hit fails the test.
    ASSERT_TRUE(app->RunUntil([&] {
        EXPECT_FALSE(Find("Jingle Bells"));
        return bool(Find("Habanera"));
    }));
    EXPECT_EQ(servers.Calls("content/v4/search").size(), 2u);
    Look("search");
    servers.Heal();

    // What the service finds comes below, and leaves alone what the player does meanwhile.
    search->Search("a");
    const auto hits = search->Object()->GetInChildren<navigation::ScrollerController>();
    // The number of hits found locally; more than this means that the service's answer has been
    // added.
    const auto known = hits->Data().size();
    app->RunSeconds(0.1);
    hits->scroller->GoTo(5);
    app->RunSeconds(0.1);
    hits->ExpandByIndex(6);
    app->RunSeconds(0.5);
    // Taken about 0.7 seconds after the search was typed, which is still too early for the service
    // to be asked. Scrolling and the opened card have thus settled before new rows come.
    const float place = hits->scrollRect->content->AnchoredPosition().y;
    EXPECT_GT(place, 0);
    ASSERT_TRUE(app->RunUntil([&] { return hits->Data().size() > known; }));
    // One more step lets the list lay out the added rows before the place is compared. It must be
    // exactly the same, and the card at index 6 must still be open.
    app->Step();
    EXPECT_EQ(hits->scrollRect->content->AnchoredPosition().y, place);
    EXPECT_TRUE(hits->Data()[6]->IsExpanded);
    search->Search("haban");
    ASSERT_TRUE(app->RunUntil([&] { return bool(Find("Habanera")); }));

    Tap(search->Object()->GetInChildren<songcards::SongCardUGUI>()->Object()->FindChild("Hanging/Play"));
    ASSERT_TRUE(WaitForSong());
    // The song was found through the service and not in the index, and still has to be playable
    // from its card.
    EXPECT_EQ(session->CurrentSongPlay()->lykID, "habanera");

    EXPECT_TRUE(servers.Calls("recommend").empty()) << "not before a song has been begun";
    TapStartTile();
    PlayFor(1);
    // Sets the same song once more after it has been begun; by the end of the next second the
    // recommendations must have come and include song 2.
    session->SetSongToPlay(session->CurrentSongPlay(), "", session->playmode, "test");
    PlayFor(1);
    EXPECT_THAT(session->ostinaRecommends, testing::Contains(Song(2)));
    EXPECT_EQ(lines.Texts(LogKind::Exception), std::vector<std::string>());
}

TEST_F(ContentJourney, TheMenusMusicAndTheFilesForApprovalComeFromTheService) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto audio = songs::AudioEffectManager::Instance();
    // Cleared so that the preloading has to fetch the music again, which also leaves it as a file
    // on the disk.
    audio->introSong = nullptr;
    audio->PreloadIntroSong();
    app->RunSeconds(1);
    EXPECT_TRUE(audio->introSong);
    EXPECT_TRUE(Files::Exists(Files::Persistent("content/idle.ogg")));

    // Loaded on top of the home, because the card of the home is still needed: its song is handed
    // to the card with the file chooser before the button is clicked.
    Scenes::Load("HomeWidgets", Scenes::Mode::Additive);
    app->RunSeconds(0.2);
    const auto chooser = Scenes::FindFirst<songcards::SongCardFileSelection>();
    const auto card = chooser->Object()->GetInParents<songcards::SongCardUGUI>();
    card->SetConfigSongModel(Card("Clair de lune")->ConfigSongModel());
    chooser->OnBtnSelectClicked();
    app->RunSeconds(0.5);
    EXPECT_EQ(chooser->GetContentId(1), "clair-de-lune/chart-draft-2");
}

TEST_F(ContentJourney, ACardWithoutACoverShowsThatOfItsGenre) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    constexpr auto cover = "https://songs.invalid/habanera.png";
    *content::SongRowConverter::cacheGenre = {MakeShared<config::GenreConfigInfo>(
        config::GenreConfigInfo{.genre = "dance", .iconPath = cover, .songCover = cover})};
    const auto card = Card("Clair de lune");
    const auto song = card->ConfigSongModel();
    // Both addresses are emptied, since either could serve as a cover. The genre is found as the
    // second name in "Classical,Dance", although its own entry is written "dance".
    song->coverUrl = song->squareCover = "";
    song->genre = "Classical,Dance";
    // Setting the song again makes the card look for a cover, and the address it finds is stored
    // in the song itself.
    card->SetConfigSongModel(song);
    EXPECT_EQ(song->squareCover, cover);
}

TEST_F(ContentJourney, ASongIsFetchedAheadOrThePlayerIsToldWhyNot) {
    using enum PreDownloadState;
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto downloads = PreDownloadSongManager::Instance();
    std::string told;
    // The message carries a list whose second entry is the new state. The states are strung
    // together, so their order and number can be compared as one text.
    MessageBus::Subscribe(MessageBusType::DonePredownloadSong,
                          {downloads, [&](const Message& message) {
                               const auto both = *message.data.Get<std::vector<Value>>();
                               told += ToText(*both[1].Get<PreDownloadState>()) + " ";
                           }});
    // Asks twice for the same song; the second request must not start another download or send the
    // states again. Right after the request the song counts as downloading exactly when the device
    // is online. Six seconds of game time then let it end, and the collected text is handed over
    // and emptied.
    const auto fetch = [&](int id) {
        downloads->DownloadSong(Song(id));
        EXPECT_EQ(downloads->IsDownloading(Song(id)->GetCorrectSongId()), Device().IsOnline());
        downloads->DownloadSong(Song(id));
        app->RunSeconds(6);
        return std::exchange(told, "");
    };
    EXPECT_EQ(downloads->CheckSongState(Song(2)), DONE) << "it is packaged";
    EXPECT_EQ(downloads->CheckSongState(Song(902)), EMPTY);
    EXPECT_EQ(fetch(902), "DOWNLOADING DONE ");
    // Compares the stored file with what the server gives out, so a cut or mixed-up file would
    // fail.
    EXPECT_EQ(Files::Read(Song(902)->GetLocalAudioFilePath()).bytes, servers.Ask("GET", "songs/habanera.ogg").body);

    // Of its two charts, the one that is played.
    Song(903)->musicaliztionMidi = "https://songs.invalid/twinkle-twinkle.mid";
    // A file at the audio's path is enough to count as DOWNLOADED_SONG, whatever it contains. Just
    // the chart is left to fetch, and the check further down confirms that the audio was never
    // asked for.
    Files::Write(Song(903)->GetLocalAudioFilePath(), "music");
    EXPECT_EQ(downloads->CheckSongState(Song(903)), DOWNLOADED_SONG);
    EXPECT_EQ(fetch(903), "DOWNLOADING DONE ");
    EXPECT_EQ(Files::Read(Song(903)->GetLocalNoteDataPath()).bytes,
              servers.Ask("GET", "songs/twinkle-twinkle.mid").body);
    EXPECT_TRUE(servers.Calls("songs/jingle-bells.ogg").empty());

    // Expects the given states and then the matching message. An empty text stands for the popup
    // about the full disk, which is looked for by its name and not by a text. Back closes either
    // one, so the next case starts from a clear screen.
    const auto failsWith = [&](const std::string& states, const std::string& text) {
        EXPECT_EQ(fetch(901), states);
        EXPECT_TRUE(text.empty() ? IsAt("OverloadHardDisk") : bool(Find(Localization::Get(text))));
        Look("ahead-" + text);
        app->Back();
        app->RunSeconds(1);
    };
    // The audio breaks off on the way; the song must then count as EMPTY, as if nothing had been
    // fetched.
    servers.Fault("songs/twinkle-twinkle.ogg", {.cut = 100});
    failsWith("DOWNLOADING EMPTY ", "142");
    servers.Heal();
    Device().reachability = Reachability::None;
    // Without a network no state is sent at all, since the download does not begin; the player
    // just gets the message.
    failsWith("", "140");
    Device().reachability = Reachability::Local;
    downloads->UpdateSongState(Song(901), DOWNLOADED_MIDI);
    // The space on the disk is checked only while this setting is on, so it has to be set before
    // the disk is pretended full.
    config::ConfigManager::Instance()->configs->IS_CHECK_HARDDISK = true;
    Files::PretendFree(0);
    failsWith("DOWNLOADING EMPTY ", "");
    Files::PretendFree(100);
    // A failed download must leave no file behind, because a file at this path would count as a
    // downloaded song.
    EXPECT_FALSE(Files::Exists(Song(901)->GetLocalAudioFilePath()));
}

TEST_F(ContentJourney, TheSandboxTriesWhatNoScreenCalls) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    devtools::ServicesSandbox::Open();
    app->RunSeconds(1);
    const auto popup = Scenes::FindFirst<devtools::ServicesSandbox>();
    // Each entry names what to try, what to type and a part of the expected answer. The trials run
    // in one game, so a later one can meet what an earlier one has fetched.
    for (const auto& [title, typed, answer] : {std::tuple{"Content: search", "bizet", "Habanera"},
                                               {"Content: genre", "children", "Jingle Bells"},
                                               {"Content: download music", "", "habanera.ogg"},
                                               {"Content: remote values", "", "aws"},
                                               {"Songs: pre-download", "", "Habanera: EMPTY"},
                                               {"Content: artists", "", "Georges Bizet"}}) {
        // Set even when there is nothing to type, which clears what the previous trial left in the
        // field.
        popup->field->SetText(typed);
        ASSERT_TRUE(popup->Try(title));
        app->RunSeconds(0.5);
        EXPECT_THAT(popup->answer->Text(), testing::HasSubstr(answer));
    }
    Look("sandbox");
}

}  // namespace
}  // namespace app
