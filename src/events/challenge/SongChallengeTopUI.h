// The lit card at the head of the song challenge's list: one song to play next, with the best of the player's profile.
// It fades and shrinks as the list is scrolled.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "events/ChallengeSongs.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class ScrollView;
}  // namespace engine
namespace navigation {
class LoadWebImage;
class VisualState;
}  // namespace navigation

namespace events {

class SongChallengeTopUI : public Component {
public:
    static constexpr const char* from = "song_challenge_main_menu";  // the screen, as analytics call it

    Event<float> ScrollEffectCallBack;  // with its opacity

    void Init(const ChallengeSongs::Song& song);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongChallengeTopUI>& t);

private:
    void OnScroll(Vector2 position);
    void OnPlayClick();
    void OnVideoWatched(const app::Message&);

    Ref<navigation::LoadWebImage> _cover;
    Ref<Label> _songName, _artistName, _highScore;
    Ref<navigation::VisualState> _visualState;                     // by difficulty
    Ref<navigation::VisualState> _playButtonVS, _ctaPlayButtonVS;  // playable, for a video
    Ref<navigation::VisualState> _starAndCrownVS;
    std::vector<Ref<Button>> _playButtons;
    Ref<Button> _ctaButton;
    Ref<ScrollView> _scrollRect;
    Ref<CanvasGroup> _canvasGroup;
    float _scrollEffectDistance = 250, _effectFinalScale = 0.7f;
    ChallengeSongs::Song _configSongData;
};

}  // namespace events
