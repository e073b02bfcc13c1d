// The card at the head of the song list that plays back the last run: the score counts up, stars and crowns land, the
// other numbers follow. Nothing can be touched until the score stands. It fades as the songs scroll over it.
#pragma once
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "results/Room.h"
#include "results/card/ResultCardScoreTextView.h"
#include "ui/navigation/widgets/lists/HeaderOffsetScrollView.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"
#include "ui/songs/DifficultyTag.h"
#include "ui/songs/StarGroupUI.h"

namespace results {

// SongResultController fills this with designated initializers, which C++ wants in the order of
// declaration. Moving a field here means moving it there too.
struct ResultCardStats {
    int Score = 0, Star = 0, Crown = 0, PerfectCount = 0, MaxStreakCount = 0;
    float Accuracy = 0;  // percent
    int NoteTappedCount = 0;
};

// TakeRun builds this by position: stats, cover, song name, difficulty, artist. Four members share
// one type, so swapping two of them would still compile and put one text in the place of another.
struct SongResultCardData {
    ResultCardStats SongResultStats;
    std::string CoverUrl, SongName, DifficultyTag, ArtistName;
};

// The look of the card for some difficulties.
struct HomeUISongResultCardConfig {
    Color OutlineColor{0, 0, 0, 0};  // all 0: that of the file
    Asset<Template> BackgroundVFX, SongCoverVFX;
    static void Describe(TypeBuilder<HomeUISongResultCardConfig>& t);
};

struct HomeUIResultCardData : SongResultCardData, HomeUISongResultCardConfig {};

// The base plays nothing and so ends nothing: a subclass that overrides PlayAnimation has to see
// to it that OnAnimationComplete is called.
class SongResultCardView : public Component {
public:
    Event<> OnAnimationCompleteEvent;

    virtual void PlayAnimation() {}
    // An override has to call this one or raise the event itself, otherwise its listeners never
    // learn that the card is done.
    virtual void OnAnimationComplete() { OnAnimationCompleteEvent.Raise(); }
    void SetScore(int score, Color outline) const;

    static void Describe(TypeBuilder<SongResultCardView>& t);

protected:
    Ref<ResultCardScoreTextView> _scoreTextView;
    Ref<navigation::LoadWebImage> _songCoverImageView;
    Ref<navigation::MoveTextBox> _songTitleText, _artistNameText;
};

class HomeUISongResultCardView : public SongResultCardView, public navigation::IScrollViewHeaderItemHandler {
public:
    void SetupData(const HomeUIResultCardData& data);
    void PlayAnimation() override;
    void OnAnimationComplete() override;
    void OnHeaderScroll(const navigation::ScrollData& data) override;
    void OnReplayButtonClicked();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    // A card can go before its animation has ended; unlocking here keeps the lock from outliving
    // it. Since this also runs for a card that was never played, Unlock has to bear a call with
    // nothing locked.
    void OnDestroy() override { Unlock(); }
    static void Describe(TypeBuilder<HomeUISongResultCardView>& t);

private:
    // The target is a double because it holds both the int counts and the float accuracy without
    // loss.
    Tween TweenStat(const Ref<Label>& text, double to, float delay, std::string prefix = "", std::string suffix = "");
    void OnStarCrownAppear(int index);
    void OnDraggingSuggestScroll(const app::Message& message);
    Task<> FlyCoins();
    void Unlock();
    // Looked up anew at each call, so it follows a change of parent. The card must have a parent
    // by then, as the result of Parent() is used unchecked.
    Ref<RectTransform> ParentRect() const { return Object()->Parent()->GetComponent<RectTransform>(); }

    Ref<CanvasGroup> _canvasGroup;
    Ref<SceneObject> _backgroundVFXRect, _songCoverVFXRect;
    Curve _statsTweenCurve = Curve::EaseInOut(0, 0, 1, 1);
    float _statTweenDuration = 4, _statTweenDelayBetween = 0.1f;  // seconds
    Ref<songcards::StarGroupUI> _starGroupUI;
    Ref<Label> _accuracyText, _perfectCountText, _maxStreakText, _noteTappedText;
    Ref<Button> _replayButton;
    Ref<app::SignalBus> _signalbus;
    HomeUIResultCardData _data;
};

}  // namespace results
