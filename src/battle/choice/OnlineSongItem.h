// A song in the host's list: cover with preview, title, artist and difficulty. One that stays in sight for two seconds
// counts as an impression.
#pragma once
#include "app/MessageBus.h"
#include "battle/Room.h"
#include "engine/base/Rect.h"
#include "engine/motion/Tween.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine
namespace navigation {
class MoveTextBox;
class VisualState;
}  // namespace navigation
namespace songs {
class ConfigSongDataItem;
}

namespace battle {

class SongCover;

class OnlineSongItem : public Component {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    Ref<SongCover> cover;
    Ref<navigation::MoveTextBox> titleText, authorText;
    Ref<Label> diffTxt;  // optional
    Ref<SceneObject> btnSelect;
    Ref<navigation::VisualState> PreviewCtrl;  // 1 while it plays
    Ref<CanvasGroup> tossMsg;                  // says that the room cannot play it

    Event<Song, Ref<OnlineSongItem>> OnItemSelect;
    int pos = 0;  // in the list, from 1

    // Nothing changes for the song that it shows already.
    void Init(const Song& song, int position);
    void ShowToastMessage();

    void OnSelectBtnClicked() { OnItemSelect.Raise(songModel, this); }
    void OnBtnPreviewPlay();
    void OnBtnPreviewPause();
    void OnDownloadImageProgress(float /*progress*/) {}  // covers come without a bar

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<OnlineSongItem>& t);

private:
    app::MessageBus::Listeners Listeners();
    void Refresh();
    void ProcessTag();
    void ResetToastMessage();
    void CheckPreviewStatus();
    void OnPreviewChanged(const app::Message&) { CheckPreviewStatus(); }
    Routine LogSongImpression();

    Song songModel;
    Tween seq;
    Rect screenBounds;
    bool isVisible = false;
    RoutineHandle C_LogSongImpression;
};

}  // namespace battle
