// Two start tiles for the tutorial song that show how the game is played; the feature flag OnboardingHint puts one of
// them in the place of the theme's. Their templates lie in "gameplay/first_song".
#pragma once
#include "engine/sound/AudioClip.h"
#include "gameplay/core/SceneSingleton.h"
#include "gameplay/tiles/start/TileStart.h"

namespace engine {
class Animator;
class Button;
}  // namespace engine

namespace gameplay {

class NewTutorialController : public SceneSingleton<NewTutorialController> {
public:
    const Ref<TileStart>& VideoTutorial() const { return _tutorialVideo; }
    const Ref<TileStart>& TutorialStartNote() const { return _tutorialStartNote; }

    static void Describe(TypeBuilder<NewTutorialController>& t);

private:
    Ref<TileStart> _tutorialVideo, _tutorialStartNote;
};

// A small board that plays itself, on the start tile below.
class NewVideoTutorial : public Component {
public:
    static constexpr const char* VIDEO_ANIM_1 = "videoAnim";
    static constexpr const char* VIDEO_ANIM_2 = "videoAnim_v2";

    void Play(int index);  // 1 or 2; any other hides it

    // Called by its clips.
    void PopupStartBtn();
    void PlayTextAudioClip() { PlayClip(_musicTextClip); }
    void PlayNoTextAudioClip() { PlayClip(_musicNoTextClip); }

    void OnCreate() override { _startBtn->SetLocalScale(0); }
    static void Describe(TypeBuilder<NewVideoTutorial>& t);

private:
    void PlayClip(const Asset<AudioClip>& clip);

    Ref<Animator> _animator;
    Ref<SceneObject> _startBtn;
    Asset<AudioClip> _musicTextClip, _musicNoTextClip;
    bool _isPopupStartBtn = false;
};

class TileStartVideo : public TileStart {
public:
    void UpdateSongInfo();
    void OnClickStartBtn() { OnPointerClick({}); }

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<TileStartVideo>& t);

private:
    std::vector<Ref<Button>> _startBtns;
    Ref<Label> _songName, _authorName;
};

}  // namespace gameplay
