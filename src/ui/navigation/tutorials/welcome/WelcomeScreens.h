// Three ways to welcome a new player, each with one thing to tap, which starts the first song. The packaged game shows
// none of them: its splash screen starts that song itself. A fourth, with a choice of songs, is TutorialOnboarding.
#pragma once
#include "ui/navigation/SSController.h"
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"

namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

namespace navigation {

class UITweener;

// The plain one: the scene "OnBoarding".
class OnBoardingUGUI : public SSController {
public:
    void PlaySong() { start.PlaySong(this, {this, &OnBoardingUGUI::PlaySongActive}); }
    void PlaySongActive();
    void LogClickPlayBtn();
    void LogClickOutPlayBtn();

    void OnEnable() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<OnBoardingUGUI>& t);

private:
    FirstSongStart start{"onboarding", FirstSongStart::Funnel::NewPlayers};
    FirstSongStart::Song m;
};

// The older one, which names its song and can greet line by line: the scene "OnBoardingGreeting".
class OnBoarding : public SSController {
public:
    void PlaySong() { start.PlaySong(this, {this, &OnBoarding::PlaySongActive}); }
    void PlaySongActive();
    void AbOp0();  // the greeting

    void OnEnable() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<OnBoarding>& t);

private:
    Routine Greet();

    Ref<UITweener> helloScale, helloAlpha, wcAlpha, pcAlpha, decorAlpha, decorScale;
    Ref<ClipPlayer> wellcomeAnm;
    Ref<Label> lbNameSong, lbNameSong1;
    Ref<SceneObject> abtestObj, fadeout, abObj0, abObj1;
    FirstSongStart start;
    FirstSongStart::Song m;
};

// Shows how the game is played; after six seconds a touch on any HitArea of its camera starts the song.
class OnboardingVideo : public Component {
public:
    void PlaySong() { start.PlaySong(this, {this, &OnboardingVideo::PlaySongActive}); }
    void PlaySongActive();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<OnboardingVideo>& t);

private:
    bool IsTargetAt(Vector2 pixels) const;

    Ref<Camera> onboardingCamera;
    bool isCanPlay = false;
    FirstSongStart start{"onboardingVideo"};
};

}  // namespace navigation
