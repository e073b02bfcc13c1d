// A song that a new player may choose as the first one: cover, names, a button for its preview and one that plays it.
// It knows no locks. Template: "ItemSong4".
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace engine {
class Image;
}
namespace navigation {
class LoadWebImage;
class MoveTextBox;
}  // namespace navigation

namespace songcards {

class TutorialSongCardUGUI : public Component {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    Event<> OnPlayClick;  // before the song is started
    Event<> OnPlayPreview;
    Event<> OnPausePreview;
    Ref<Image> songCardBG;

    const Song& ConfigSongModel() const { return song; }
    void SetConfigSongModel(Song newSong);

    void Play();
    void PlayPreview();
    void PausePreview();

    void OnFrame() override;
    static void Describe(TypeBuilder<TutorialSongCardUGUI>& t);

private:
    Song song;
    Ref<navigation::LoadWebImage> cover;
    Ref<navigation::MoveTextBox> title, artist;
    Ref<SceneObject> playPreviewButton, pausePreviewButton;
};

}  // namespace songcards
