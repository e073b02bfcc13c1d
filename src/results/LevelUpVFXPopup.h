// The profile's own level has risen: the avatar's frame turns into that of the new level. Several levels before it
// shows are shown as one. It closes by itself, and at once when the frames cannot be had.
#pragma once
#include "engine/motion/Ease.h"
#include "player/PlayModes.h"
#include "results/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace results {

class LevelUpVFXPopup : public navigation::SVView {
public:
    static inline Static<player::LevelUpVFXData> levelUpVFXData;  // what waits to be shown

    static bool IsInQueue() { return levelUpVFXData->IsInQueue; }
    static void CacheLevelUpData(player::LevelUpVFXData data);
    static void QueueLevelsFor(Component* result);  // those that are reached while it lives
    static void ShowIfQueued();                     // while its feature flag is on

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnEnableFS() override { RunRoutine(PlayEffectDelay()); }
    void OnClose() override;
    static void Describe(TypeBuilder<LevelUpVFXPopup>& t);

private:
    Task<> LoadAvatar();
    Routine PlayEffectDelay();
    void PlayAvatarFrameVFX(const Asset<Sprite>& frame);

    Ref<Component> _particleVFX;  // a ring that opens around the avatar
    Ref<Image> _avatarFrame, _playerAvatarImg;
    Ref<Label> _text;
    Ref<Button> _closeButton;
    Ease _ease = Ease::OutBack, _popupEase = Ease::OutBack;
    float _duration = 0.5f, _popupDuration = 0.35f, _autoCloseAfter = 3;  // seconds
    Vector2 _initalEffectSize{1.5f, 1.5f};
    float _initialAlphaValue = 0;
};

}  // namespace results
