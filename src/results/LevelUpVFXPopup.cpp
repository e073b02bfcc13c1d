/*
 * Merges level rises in one static record and shows them as an avatar frame that changes from the
 * old level's to the new level's. QueueLevelsFor and OnSet feed CacheLevelUpData, which asks for
 * both frames ahead of time. ShowIfQueued opens the popup, whose PlayEffectDelay waits briefly for
 * the frames to reach the cache. The record leaves the queue only when the effect starts.
 */
#include "results/LevelUpVFXPopup.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "assets/pictures/ResourcesManager.h"
#include "config/flags/FeatureConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace results {

using assets::ResourcesManager;

REGISTER_COMPONENT(LevelUpVFXPopup);

DEVELOPER_ENTRY("Rewards/Level up", From::Home, [] {
    // The flag goes on first: with it off, no frames would be requested and ShowIfQueued would
    // open nothing.
    app::Singleton::FeatureConfig()->LevelUpUI.Set(true);
    LevelUpVFXPopup::CacheLevelUpData({.OldLevel = 9, .NewLevel = 10});
    LevelUpVFXPopup::ShowIfQueued();
});

void LevelUpVFXPopup::Describe(TypeBuilder<LevelUpVFXPopup>& t) {
    using P = LevelUpVFXPopup;
    t.Base<SVView>();
    t.Fields<&P::_particleVFX, &P::_avatarFrame, &P::_playerAvatarImg, &P::_text, &P::_closeButton, &P::_ease,
             &P::_popupEase, &P::_duration, &P::_popupDuration, &P::_autoCloseAfter, &P::_initalEffectSize,
             &P::_initialAlphaValue>();
}

void LevelUpVFXPopup::CacheLevelUpData(player::LevelUpVFXData data) {
    auto& queued = *levelUpVFXData;
    // The old level is taken only when nothing was waiting, the new one each time: 9 to 10
    // followed by 10 to 11 waits as 9 to 11.
    if (!std::exchange(queued.IsInQueue, true)) queued.OldLevel = data.OldLevel;
    queued.NewLevel = data.NewLevel;
    if (!app::Singleton::FeatureConfig()->LevelUpUI.IsEnabled()) return;
    for (const int level : {queued.NewLevel, queued.OldLevel}) ResourcesManager::LoadAvatarFrame(level);
}

void LevelUpVFXPopup::QueueLevelsFor(Component* result) {
    app::MessageBus::Subscribe(app::MessageBusType::UserLevelChanged,
                               {result, [](const app::Message& message) {
                                    if (const auto levels = message.data.Get<player::LevelUpVFXData>())
                                        CacheLevelUpData(*levels);
                                }});
}

void LevelUpVFXPopup::ShowIfQueued() {
    if (IsInQueue() && app::Singleton::FeatureConfig()->LevelUpUI.IsEnabled())
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::LevelUpVFXPopup, *levelUpVFXData, true, 80);
}

void LevelUpVFXPopup::OnCreate() {
    Object()->SetLocalScale(0);
    _closeButton->OnClick.Add(this, &LevelUpVFXPopup::OnClose);
}

void LevelUpVFXPopup::OnSet(const Value& data) {
    // What ShowIfQueued passes is queued already, so this keeps its old level; levels from another
    // opener enter the queue here.
    if (const auto levels = data.Get<player::LevelUpVFXData>()) CacheLevelUpData(*levels);
    LoadAvatar();
}

Task<> LevelUpVFXPopup::LoadAvatar() {
    const auto id = player::PlayerDataService::Instance()->GetPlayerData()->avatarId;
    if (const auto avatar = co_await assets::AddressableAssetsDatabase::GetAvatar(id); avatar && _playerAvatarImg)
        _playerAvatarImg->sprite = avatar;
}

void LevelUpVFXPopup::OnClose() {
    SVView::OnClose();
    // Closing can fall into the opening; a scale tween left running would make the hidden popup
    // grow again.
    KillTweens(Object());
    Object()->SetLocalScale(0);
}

Routine LevelUpVFXPopup::PlayEffectDelay() {
    Object()->SetLocalScale(0);
    // A copy, so that frames and text stay with the same two levels if others are queued during
    // the wait.
    const auto levels = *levelUpVFXData;
    // Online the frames get up to one second. Offline the end is now, so the loop runs for one
    // frame and the popup then closes, even with both frames cached.
    const double end = Time::Game() + (Device().IsOnline() ? 1 : 0);
    Asset<Sprite> before, after;
    do {
        co_await NextFrame();
        before = ResourcesManager::GetCachedAvatarFrame(levels.OldLevel);
        after = ResourcesManager::GetCachedAvatarFrame(levels.NewLevel);
    } while (!(before && after) && Time::Game() < end);

    if (before && after && Device().IsOnline()) {
        _avatarFrame->sprite = before;
        ScaleTo(Object(), 1, _popupDuration).With(_popupEase).OnComplete(this, [this, after] {
            PlayAvatarFrameVFX(after);
        });
        _text->SetText(Format(Localization::Get("level.reached"), levels.NewLevel));
        // Cleared only on success, so levels whose frames did not come in time stay queued for a
        // later call.
        levelUpVFXData->IsInQueue = false;
        // Counted from the start of the opening, so with the default 3 seconds the 0.35 of the
        // opening and the 0.5 of the frame's effect are included.
        co_await Seconds(_autoCloseAfter);
    }
    OnClose();
}

void LevelUpVFXPopup::PlayAvatarFrameVFX(const Asset<Sprite>& frame) {
    navigation::Land(_playerAvatarImg->Object()->Parent(), _particleVFX);
    songs::AudioEffectManager::Instance()->PlayLevelPopup();
    _avatarFrame->sprite = frame;
    for (const auto& image : {_avatarFrame, _playerAvatarImg})
        ScaleTo(image->Object(), 1, _duration).With(_ease).From(WithZ(_initalEffectSize, 1));
    FadeTo(_avatarFrame, 1, _duration).With(Ease::Linear).From(_initialAlphaValue);
}

}  // namespace results
