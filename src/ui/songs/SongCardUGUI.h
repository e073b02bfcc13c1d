// The card of a song: its cover, how hard it is, what the player has reached on it, and the button that plays it. It
// stands in lists, whose cells bring the song, or alone:
//
//     card->SetConfigSongModel(song);
//
// A tap on the card unfolds its details, one on its button starts the song. A song that the player has not unlocked
// shows what it takes, with a button where it can be had at once, and starts for nobody.
#pragma once
#include "app/ISongCard.h"
#include "app/SignalBus.h"
#include "engine/base/Static.h"
#include "player/PlayModes.h"
#include "ui/navigation/widgets/lists/CellView.h"
#include "ui/songs/ISongModel.h"
#include "ui/songs/Room.h"
#include "ui/songs/buttons/ButtonPlaySongCard.h"

namespace engine {
class CanvasGroup;
class Container;
class Label;
}  // namespace engine
namespace navigation {
class LoadWebImage;
class VisualState;
}  // namespace navigation

namespace songcards {

class DifficultyTag;
class SongTagScript;
class StarGroupUI;

class SongCardUGUI : public navigation::CellView, public app::ISongCard<songs::ConfigSongDataItem> {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    Event<> OnSongPlayClicked;
    Event<> OnRefreshed;        // it shows the profile's lock and stars again
    Callback<Song> callBefore;  // just before the song is handed over

    Shared<ISongModel> model;  // the player's best
    int tempPos = 0;           // its place in the list, from 1
    int txtIndex = 0;          // likewise
    std::string from;          // what analytics call the list
    player::GAME_PLAY_MODE gamePlayMode = player::GAME_PLAY_MODE::NORMAL;

    // The rules of SongUtilities, for those who know only cards.
    static bool CheckSongUnlock(const Song& song);

    Song ConfigSongModel() const override { return configSongModel; }
    void SetConfigSongModel(Song song) override;
    void RefreshItemView() override;
    void PlayUnlockAnimation(Callback<> onComplete) override;
    void UpdatePlayedInfoUI(bool show, const Shared<ISongModel>& played);

    void OnBtnUnlockAds();                       // the play button
    static void LetPlay() { lastPlay = never; }  // home is there again, however soon

    // Buttons in place of the play button, one of each type.
    std::vector<SongCardButtonType> SongCardButtonKeys() const;
    void AddSongCardButon(SongCardButtonType type, const Ref<SongCardButton>& button);
    // Shows that one alone. Without one of the type the card is only drawn anew.
    void SetSongCardButton(SongCardButtonType type, int state = 0, const Value& data = {});

    void Construct(const Ref<Container>& resolver, const Ref<app::SignalBus>& signalBus);
    void Refresh() override;
    void OnClickButtonCard() override;
    static void Describe(TypeBuilder<SongCardUGUI>& t);

private:
    void ShowCover();
    void ShowLock(bool isUnlocked);
    std::string WayToOpen() const;  // the text that tells it
    void ShowDetails(bool isAnimated);
    bool OfferUnlock();
    void Play(Song song);

    Song configSongModel;
    bool wasExpanded = false;
    Ref<app::SignalBus> _signalBus;
    Ref<Container> _resolver;
    Dictionary<SongCardButtonType, Ref<SongCardButton>> buttons;

    // Set by the file; any may be none.
    Ref<navigation::LoadWebImage> cover;
    Ref<Label> title, artist, lockText, highScore;
    Ref<DifficultyTag> difficulty;
    Ref<SongTagScript> tags;  // in its place, on cards with room for several
    Ref<StarGroupUI> stars;
    Ref<navigation::VisualState> lock;  // "Open", "Locked"; beside a button "Offered" and "OpenByButton"
    Ref<SceneObject> buttonContainer;
    Ref<CanvasGroup> details;  // seen while it is unfolded

    // When any card has last started a song. Until the board is there no other may, for the loader would get its song.
    static constexpr double never = -1000;
    static inline Static<double> lastPlay{never};
};

}  // namespace songcards
