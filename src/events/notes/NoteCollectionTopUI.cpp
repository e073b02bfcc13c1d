/*
 * Animates the counter in answer to scene changes and to the service's OnReward. Leaving the board
 * starts PlayEffect, which leads through PlayParticleEffect to ProgressBarEffect; that grows the
 * bar from the previous count to the current one and then makes the two equal. After that the
 * service either pays out by itself or waits for a tap on the claim button. Both ways end in
 * OnReward, which runs the bar once more from zero.
 */
#include "events/notes/NoteCollectionTopUI.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "results/ResultSceneController.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/effects/FlyingPictures.h"

namespace events {

REGISTER_COMPONENT(NoteCollectionTopUI);

void NoteCollectionTopUI::Describe(TypeBuilder<NoteCollectionTopUI>& t) {
    using T = NoteCollectionTopUI;
    t.Base<Component>();
    t.Fields<&T::_mileStoneProgressText, &T::_slider, &T::_button, &T::_buttonClaim, &T::_noteParticle, &T::_noteIcon,
             &T::_interval, &T::_effectDuration>();
}

void NoteCollectionTopUI::OnCreate() {
    using T = NoteCollectionTopUI;
    _service = app::KeshGDKServiceLoader::GetService<NoteCollectionService>();
    // Set before subscribing, so the first scene change has a scene to be compared with.
    lastScene = navigation::SceneManager::Instance()->CurrentScene;
    UpdateCounter();
    _button->OnClick.Add(this, &T::OnButtonClick);
    _buttonClaim->OnClick.Add(this, &T::OnButtonClaimClick);
    _service->OnReward.Add(this, &T::OnRewardEvent);
    app::MessageBus::Subscribe({{app::MessageBusType::SetSceneType, {this, &T::OnSetSceneType}},
                                {app::MessageBusType::OnChangeSceneType, {this, &T::OnSetSceneType}},
                                {app::MessageBusType::OnChangeScene, {this, &T::OnChangeScene}}});
}

void NoteCollectionTopUI::OnEnable() {
    if (!NoteCollectionService::Config().ClaimButton) return;
    AfterReal(this, _timeDelayUpdateButtonClaim, [this] {
        // Tested after the delay, not before it: an effect that has begun meanwhile settles the
        // button itself when its bar is done.
        if (!_particleEffectPlayed) UpdateButtonClaim();
    });
}

void NoteCollectionTopUI::UpdateCounter() {
    _mileStoneProgressText->SetText(_service->ProgressText(_service->GetCurrentProgressCount()));
    _slider->Set(_service->ProgressShare(_service->GetPreviousProgressCount()));
}

void NoteCollectionTopUI::OnSetSceneType(const app::Message& message) {
    using enum navigation::MergeSceneType;
    const auto tab = message.data.Get<navigation::MergeSceneType>();
    if (!tab) return;
    // Coming back to the song list arms the effect for the next run.
    if (tab == SONGLIST) _particleEffectPlayed = false;
    Object()->SetActive(tab != LEADERBOARD && tab != DISCOVERY && tab != PROFILE);
}

void NoteCollectionTopUI::OnChangeScene(const app::Message& message) {
    constexpr auto board = navigation::Scenes::GamePlay;
    const auto next = message.data.Get<navigation::Scenes>();
    // The exchange stores the new scene on each message that carries one, whether or not the
    // effect plays. From the board to the result it plays; from the board to the board it does
    // not.
    if (next && std::exchange(lastScene, *next) == board && next != board) PlayEffect();
}

// ---- the notes of a run arrive

void NoteCollectionTopUI::PlayEffect() {
    // The flag is set before any waiting, so a second call during the animation does nothing.
    if (!_service || std::exchange(_particleEffectPlayed, true)) return;
    _mileStoneProgressText->SetText(_service->ProgressText(_service->GetPreviousProgressCount()));
    if (_effectData.GameplayNoteCount < 1) return UpdateButtonClaim();
    PlayParticleEffect();
}

Task<> NoteCollectionTopUI::PlayParticleEffect() {
    using navigation::FlyingPictures;
    isArriving = true;
    const auto result = results::ResultSceneController::Instance();
    co_await Seconds(2, LifeToken());
    // Without a result controller there is no count to wait for, and the notes fly after the two
    // seconds.
    co_await Until([result] { return !result || result->HasCounted(); }, LifeToken());

    const auto start = _effectData.StartPoint;
    // Half the notes, from 1 to 15: 1 note gives 1 picture, 7 give 3, and 40 give 15.
    _noteParticle->count = ParticleCount(_effectData.GameplayNoteCount);
    // The flight covers the pause and the growth of the bar, 0.3 + 0.6 = 0.9 seconds by default,
    // so both end together.
    _noteParticle->Play(start ? FlyingPictures::PlaceOf(start) : Vector2(), _noteIcon, _interval + _effectDuration);
    co_await Seconds(_interval, LifeToken());
    co_await ProgressBarEffect(false);
    // The bar run that follows a payment is not awaited here, so isArriving falls while that run
    // is still going.
    if (!NoteCollectionService::Config().ClaimButton) _service->ProcessMileStone();
    isArriving = false;
}

Task<> NoteCollectionTopUI::ProgressBarEffect(bool afterReward) {
    growing.Kill();
    if (!afterReward) StartBubbleEffect();
    const int start = afterReward ? 0 : _service->GetPreviousProgressCount();
    const auto show = [this](double progress) {
        _mileStoneProgressText->SetText(_service->ProgressText(ToInt(progress)));
        // The share is known for whole counts only, so the bar is blended between two of them. At
        // 10.25, with shares of 0.10 and 0.11, it stands at 0.1025.
        _slider->Set(Lerp(_service->ProgressShare(FloorToInt(progress)), _service->ProgressShare(CeilToInt(progress)),
                          static_cast<float>(progress - std::floor(progress))));
    };
    show(start);
    growing = TweenValue(this, start, _service->GetCurrentProgressCount(), _effectDuration, show).With(Ease::Linear);
    // Waits for a copy of its own tween, because a later run puts another one in the member.
    co_await Until([mine = growing] { return !mine.IsPlaying(); }, LifeToken());
    StopBubbleEffect();
    // Only now, as the start of the growth was read from the previous count.
    _service->UpdatePreviousProgressCount();
    if (NoteCollectionService::Config().ClaimButton) UpdateButtonClaim();
}

void NoteCollectionTopUI::OnRewardEvent() {
    // Does not disturb the animation, which starts at 0 after a reward.
    _service->UpdatePreviousProgressCount();  // the screen may be left before the bar has grown
    ProgressBarEffect(true);
}

void NoteCollectionTopUI::StartBubbleEffect() {
    StopBubbleEffect();
    const auto feel = [] {
        if (NoteCollectionService::Config().HapticFeedback)
            gameplay::HapticFeedbackController::Instance()->PlayHaptic();
    };
    _bubbleTween = Sequence(this);
    // One beat takes 0.1 seconds and calls the haptics twice, if the setting allows. It repeats
    // until StopBubbleEffect.
    _bubbleTween.Append(ScaleTo(_button->Object(), 1.2f, 0.05f).With(Ease::OutQuad))
        .Call(this, feel)
        .Append(ScaleTo(_button->Object(), 1, 0.05f).With(Ease::InQuad))
        .Call(this, feel)
        .Loop(-1);
}

void NoteCollectionTopUI::StopBubbleEffect() {
    _bubbleTween.Kill();
    // A beat can be cut off halfway, so the size is put back by hand.
    _button->Object()->SetLocalScale(1);
    _noteIcon->SetLocalScale(1);
}

// ---- buttons

void NoteCollectionTopUI::UpdateButtonClaim() {
    ShowButtonClaim(_service->ProgressShare(_service->GetCurrentProgressCount()) >= 1);
}

// Exactly one of the two buttons is active at a time.
void NoteCollectionTopUI::ShowButtonClaim(bool isShown) {
    _buttonClaim->Object()->SetActive(isShown);
    _button->Object()->SetActive(!isShown);
}

std::string NoteCollectionTopUI::GetCurrentScreen() {
    return navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::ResultUI ? "result" : "home";
}

void NoteCollectionTopUI::OnButtonClick() {
    _service->Analytic->LogShowFeaturePopup(GetCurrentScreen());
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::NoteCollectionPopup);
}

// The bar begins anew when the service tells of the reward.
void NoteCollectionTopUI::OnButtonClaimClick() {
    _service->Analytic->LogShowClaimPopup(GetCurrentScreen());
    // Hidden before the reward is processed, so the same button can't be tapped again meanwhile.
    // It returns after the bar's next run if the progress still fills a milestone.
    ShowButtonClaim(false);
    _service->ProcessMileStone();
}

}  // namespace events
