/*
 * Fills three popups from the models they are opened with and sends the player's answer back
 * through a callback. Await arms the shared base with that callback, a button notes the answer and
 * starts the closing, and the callback is taken out as it is called. The two song popups load a
 * cover, while the mission popup animates its count once it is on screen.
 */
#include "social/shortcuts/ReturnPopups.h"

#include "app/LogV2.h"
#include "assets/pictures/ResourcesManager.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace social {

REGISTER_COMPONENT(GiftRewardPopup);
REGISTER_COMPONENT(MissionPopup);
REGISTER_COMPONENT(MissionRewardPopup);

void ReturnPopup::Describe(TypeBuilder<ReturnPopup>& t) {
    using R = ReturnPopup;
    t.Base<SVView>();
    t.Fields<&R::_playButton, &R::_closeButton, &R::_rewardIcon, &R::_defaultIcon>();
}

void ReturnPopup::Init() {
    SVView::Init();
    // The play button has to be set in the popup's asset; the close button may be missing as far
    // as this method goes.
    _playButton->OnClick.Add(this, &ReturnPopup::OnPlayButtonClick);
    if (_closeButton) _closeButton->OnClick.Add(this, &ReturnPopup::OnCloseButtonClick);
}

void ReturnPopup::Await(Callback<bool> answer) {
    // The answer is reset for each opening, so a popup that closes without the play button reports
    // false.
    _userWantToPlay = false;
    onClose = std::move(answer);
}

void ReturnPopup::OnPlayButtonClick() {
    _userWantToPlay = true;
    OnClose();
}

// Without an answer no popup of a shortcut would come again in this run.
void ReturnPopup::OnHide() {
    if (Playing()) std::exchange(onClose, {})(false);
}

void ReturnPopup::ShowCover(const std::string& url, const char* complaint) {
    // A cover can arrive late, after the popup has been set for another song. The address kept
    // here lets the callback drop such a picture, and the default icon stays if loading fails.
    coverUrl = url;
    _rewardIcon->sprite = _defaultIcon;
    assets::SongDataUtilities::LoadCoverImage(
        url,
        {this,
         [this, url](const Asset<Sprite>& cover) {
             if (url == coverUrl) _rewardIcon->sprite = cover;
         }},
        {this, [=](const std::string& error) { app::LogV2::LogError(complaint + url + ": " + error); }});
}

// ---- the gift

void GiftRewardPopup::Describe(TypeBuilder<GiftRewardPopup>& t) {
    t.Base<ReturnPopup>();
    t.Field<&GiftRewardPopup::_titleText>();
}

void GiftRewardPopup::OnSet(const Value& opened) {
    const auto model = opened.Get<GiftRewardPopupModel>().value_or(GiftRewardPopupModel());
    Await(model.onClose);
    _titleText->SetText("<color=#FF93F8><b>" + model.rewardName + "</b></color>\n" +
                        Localization::Get("shortcut.thanks"));
    ShowCover(model.rewardIconUrl, "Failed to load cover imageURL ");
}

// ---- the mission

void MissionPopup::Describe(TypeBuilder<MissionPopup>& t) {
    using M = MissionPopup;
    t.Base<ReturnPopup>();
    t.Fields<&M::_taglineText, &M::_progressText, &M::_progressBar, &M::_totalRect>();
}

void MissionPopup::OnSet(const Value& opened) {
    _model = opened.Get<MissionPopupModel>().value_or(MissionPopupModel());
    Await(_model.onClose);
    // A finished mission closes by itself in Advance, so both buttons are off; setting the flags
    // both ways turns them on again for an unfinished one.
    _playButton->interactable = _closeButton->interactable = !_model.showRewardPopup;
    ShowProgress(float(_model.oldValue));
    _taglineText->SetText(Format(Localization::Get("shortcut.mission"), _model.targetValue));
}

void MissionPopup::OnAfterShow() {
    SVView::OnAfterShow();
    RunRoutine(Advance());
}

Routine MissionPopup::Advance() {
    constexpr float seconds = 0.7f;
    co_await Seconds(0.3);
    // Songs played beyond the target are cut off: 7 played of 5 fills the bar to 5.
    const auto from = float(_model.oldValue), to = float(std::min(_model.newValue, _model.targetValue));
    for (float elapsed = 0; elapsed < seconds; elapsed += Time::Delta()) {
        // Half a cosine wave eases the move at both ends: from 1 to 3, at 0.35 s of 0.7, Cos(90)
        // is 0, the share is 0.5 and the value 2.
        ShowProgress(Lerp(from, to, (1 - Cos(180 * elapsed / seconds)) / 2));
        co_await NextFrame();
    }
    // The loop stops at the first frame past the time, so its last value can fall short; 2.98
    // would still read as 2, because the label rounds down.
    ShowProgress(to);
    if (!_model.showRewardPopup) co_return;
    co_await Seconds(1);
    OnClose();
}

void MissionPopup::ShowProgress(float value) const {
    // With 2 of 5 songs the share is 0.4, which makes 200 of a full width of 500.
    _progressBar->SetWidth(_totalRect * InverseLerp(0, float(_model.targetValue), value));
    _progressText->SetText(Format("{0} / {1}", FloorToInt(value), _model.targetValue));
}

void MissionRewardPopup::Describe(TypeBuilder<MissionRewardPopup>& t) {
    t.Base<ReturnPopup>();
    t.Fields<&MissionRewardPopup::_claimButton, &MissionRewardPopup::_rewardTitle>();
}

void MissionRewardPopup::Init() {
    ReturnPopup::Init();
    // Claiming leaves the answer at false, so the chain goes on and no song starts.
    _claimButton->OnClick.Add(this, &MissionRewardPopup::OnClaimButtonClick);
}

void MissionRewardPopup::OnSet(const Value& opened) {
    const auto model = opened.Get<MissionRewardPopupModel>().value_or(MissionRewardPopupModel());
    Await(model.onClose);
    _rewardTitle->SetText(model.rewardTitle);
    ShowCover(model.rewardIconUrl, "Failed to load cover image URL ");
}

}  // namespace social
