/*
 * Builds a real card from its template in a test application and checks what the player would see:
 * texts, pictures and which parts are active. Songs are made by hand and handed to the card
 * directly, without a list. Where something takes time, such as a picture or a tween, the test
 * runs the clock itself.
 */
#include "ui/songs/SongCardUGUI.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace songcards {
namespace {

class SongCard : public testing::Test {
protected:
    // A level of 0 makes an open song, a positive one asks for that level, and negative ones are
    // the special codes.
    static SongCardUGUI::Song Song(int id, std::string cover, int level = 0) {
        const auto song = MakeShared<songs::ConfigSongDataItem>();
        song->id = id;
        song->songName = "Song " + ToText(id);
        song->coverUrl = "https://songs.invalid/" + cover + ".png";
        song->levelUnlock = level;
        return song;
    }
    Ref<SceneObject> Part(const std::string& path) const { return card->Object()->FindChild("Hanging/" + path); }
    std::string Text(const std::string& path) const { return Part(path)->GetComponent<Label>()->Text(); }

    // Declared before the card, whose initialiser needs it, and therefore also destroyed after it.
    TestApp game;
    Ref<SongCardUGUI> card = game.Instantiate<SongCardUGUI>("home/song_card");
};

TEST_F(SongCard, AReusedCardDropsThePictureOfItsFormerSong) {
    const auto first = Song(1, "first-light"), second = Song(2, "fur-elise");
    card->SetConfigSongModel(first);
    card->SetConfigSongModel(second);
    const auto cover = Part("Cover")->GetComponent<Image>();
    // No time has run yet, so this is what the card shows while the new picture is on its way.
    EXPECT_EQ(cover->sprite->Name(), "covers/default");
    // Long enough for both pictures to arrive; the one asked for first must not end up on the
    // card.
    game.RunSeconds(1);
    EXPECT_EQ(cover->sprite, navigation::ImageFactory::GetWithoutCheck(second->coverUrl));
    card->SetConfigSongModel(first);
    EXPECT_EQ(cover->sprite, navigation::ImageFactory::GetWithoutCheck(first->coverUrl)) << "it is known by now";
}

TEST_F(SongCard, ShowsTheBestOfItsSongOrWhatItTakes) {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    // Stored before the card gets its song, because the card looks the record up when it is drawn.
    profile->UpdateSongDataScore(2, 1, 3, 12345, false, "");
    card->SetConfigSongModel(Song(2, "fur-elise"));
    EXPECT_EQ(Text("Details/Best"), "Best score 12,345");
    EXPECT_EQ(card->model->Crown(), 1);
    EXPECT_TRUE(Part("Play")->IsActive() && Part("Level")->IsActive());

    card->SetConfigSongModel(Song(3, "fur-elise", 99));
    EXPECT_EQ(Text("LockText"), "Opens at level 99");
    EXPECT_EQ(Text("Details/Best"), "Play other songs to get there");
    EXPECT_FALSE(Part("Play")->IsActive() || Part("Level")->IsActive());
    // The special codes name no level, so the lock text is the general one and only the details
    // tell them apart.
    card->SetConfigSongModel(Song(4, "fur-elise", -1));
    EXPECT_EQ(Text("LockText"), "Not open yet");
    EXPECT_EQ(Text("Details/Best"), "Open it, and it’s yours for good");
    card->SetConfigSongModel(Song(5, "fur-elise", -2));
    EXPECT_EQ(Text("Details/Best"), "It comes with its album");
    card->SetConfigSongModel(Song(4, "fur-elise", -1));

    bool isDone = false;
    // The card shares this object but does not watch it, so it stays locked until
    // PlayUnlockAnimation redraws it.
    card->ConfigSongModel()->levelUnlock = 0;
    card->PlayUnlockAnimation({game.Owner(), [&] { isDone = true; }});
    // The tween lasts 0.42 seconds, so one second covers it and its callback.
    game.RunSeconds(1);
    EXPECT_TRUE(isDone && Part("Play")->IsActive());
    EXPECT_EQ(Text("Details/Best"), "Not played yet");

    // Closed behind the card's back again: the play button has to notice, redraw the lock and
    // start nothing.
    card->ConfigSongModel()->levelUnlock = 99;
    card->OnBtnUnlockAds();
    EXPECT_EQ(Text("LockText"), "Opens at level 99") << "it has closed meanwhile";
}

TEST_F(SongCard, StandsInLightWhileItsMusicIsHeard) {
    app::Singleton::FeatureConfig()->SongCardEffect.Set(true);
    // The flag is read once, when the card is created, so the fixture's card came too early and a
    // new one is needed.
    card = game.Instantiate<SongCardUGUI>("home/song_card");
    const auto heard = Song(2, "fur-elise");
    const auto isLit = [this] {
        // The look is set once a frame, so a change shows only after a step.
        game.Step();
        return Part("Shadow")->GetComponent<Image>()->sprite->Name() == "ui/sheet_glow";
    };
    card->SetConfigSongModel(heard);
    EXPECT_FALSE(isLit());
    player::GlobalService::Instance()->CurrentHighlightSong = heard;
    EXPECT_TRUE(isLit());
    // The heard song is still the same; only the card has moved on to another.
    card->SetConfigSongModel(Song(3, "first-light"));
    EXPECT_FALSE(isLit());
}

}  // namespace
}  // namespace songcards
