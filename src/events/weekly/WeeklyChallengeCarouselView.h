// The songs of the week as discs in a row. The chosen one is larger, turns and plays its preview; its button starts
// the song, or asks for a video where a replay costs one.
#pragma once
#include "events/weekly/WeeklyChallengeController.h"
#include "ui/navigation/widgets/lists/CarouselView.h"

namespace navigation {
class LoadWebImage;
}

namespace events {

enum class WeeklyChallengeSongState { Activate = 0, Deactivate = 1, Locked = 2, ActiveLocked = 3, ActiveAds = 4 };

class WeeklyChallengeSongUGUI : public Component {
public:
    Event<> OnPlayButtonClicked, OnSongItemClick;

    void Refresh(const WeeklyChallengeSongData& entry);
    void SetState(WeeklyChallengeSongState newState);
    bool Locked() const { return !data.SongData || data.Locked; }
    bool IsAds() const { return isAds; }

    void OnCreate() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<WeeklyChallengeSongUGUI>& t);

private:
    void OnPlayClick();

    Ref<navigation::LoadWebImage> cover;
    Ref<SceneObject> coverObject;  // what grows
    Ref<Image> difficultyBorder;
    Ref<Button> playButton, cardButton;
    Ref<navigation::VisualState> look;

    WeeklyChallengeSongData data;
    WeeklyChallengeSongState state = WeeklyChallengeSongState::Deactivate;
    bool isAds = false;
};

class WeeklyChallengeCarouselView : public navigation::CarouselView {
public:
    Event<> OnSongItemClickPlay;

    void SetUpElement(const std::vector<WeeklyChallengeSongData>& songs);
    void HighLightSong(int index);

    void OnCreate() override;
    static void Describe(TypeBuilder<WeeklyChallengeCarouselView>& t);

private:
    Ref<Button> leftButton, rightButton;
    std::vector<Ref<WeeklyChallengeSongUGUI>> songCells;
};

}  // namespace events
