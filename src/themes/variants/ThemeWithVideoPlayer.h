// A theme whose backgrounds are video clips. Two players take turns: while one plays, the other prepares the clip of
// the mood that the song's map names next, so a change only has to swap them. A change that finds it unprepared leaves
// the clip that plays.
#pragma once
#include "engine/draw/VideoPlayer.h"
#include "engine/motion/Sequence.h"
#include "themes/variants/ThemeNormal.h"

namespace themes {

class ThemeWithVideoPlayer : public ThemeController, public ConfiguredTapEffects, public ConfiguredSounds {
public:
    std::vector<Asset<VideoClip>> _moodVideoClips;
    Ref<VideoPlayer> _videoPlayerA;  // has the first clip
    Ref<VideoPlayer> _videoPlayerB;
    Ref<SpriteRenderer> _videoPlaceHolder;  // until that is ready

    void InitThemeVisual() override;
    void ChangeBgMainSprite(int index) override;
    int ValidateMoodIndex(int index) const override { return MapMood(index, _moodVideoClips.size()); }
    Routine DelayChangeBG(float seconds, int index) override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<ThemeWithVideoPlayer>& t);

protected:
    void PlayVideoZoomEffect();

private:
    Asset<themes::ThemeConfig> Config() const override { return _themeConfig; }
    const Ref<VideoPlayer>& Inactive() const {
        return _activeVideoPlayer == _videoPlayerA ? _videoPlayerB : _videoPlayerA;
    }
    void OnFirstClipPrepared();
    void ShowClip(int index);
    Routine PrewarmNextClip();

    Ref<VideoPlayer> _activeVideoPlayer;
    RoutineHandle prewarming;
    Sequence _videoZoomTween;
    Vector3 _initialBgScale = Vector3::One;
};

}  // namespace themes
