/*
 * Changes the sky of a theme in three ways: by a wipe whose mask follows the sync line, by a
 * material chosen through a message, or by stepping through the backgrounds in their order. The
 * first replaces the base's way of setting the sprite, while the last keeps its delayed routine
 * and chooses the index itself.
 */
#include "themes/variants/SkyThemes.h"

#include "app/LogV2.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/ISceneController.h"
#include "themes/core/Indexed.h"
#include "themes/moods/ScrollTransitionSprite.h"

namespace themes {

// --- wiped in

void ThemeNewDefault::OnStart() {
    ThemeNormal::OnStart();
    // The wipe takes its own time, so the delay is dropped, after the base's OnStart so that this
    // value stands.
    timeChangeBg = 0;
}

void ThemeNewDefault::ChangeBgMainSprite(int mood) {
    if (!bgSprite || moodChangeBgs.empty()) return app::LogV2::Log("No Background in this theme");
    const int index = ValidateMoodIndex(mood);
    const auto sky = EntryAt(moodChangeBgs, index);
    if (bgSprite->sprite && _scrollTransitionSprite) {
        _scrollTransitionSprite->ChangeSprite(sky, _transitionDuration);
    } else {
        bgSprite->sprite = sky;  // the first one has nothing to wipe away
    }
    // The tint takes as long as the wipe, so the two end together.
    if (_blurDecor && HasIndex(_blurDecorColors, index))
        ColorTo(_blurDecor, EntryAt(_blurDecorColors, index), _transitionDuration);
    // The base method is not called, so the change is announced here, with the validated index.
    AnnounceBackground(index);
}

void ThemeNewDefault::OnSyncLineChanged(const app::Message& message) {
    ThemeNormal::OnSyncLineChanged(message);
    const auto camera = _sceneController ? _sceneController->GetCamera() : nullptr;
    if (!camera || !perfectImg || !_scrollTransitionSprite) return;
    // Turns a viewport height of 0 to 1 into an offset of 1 to -1: a line at 0.25 gives 0.5, one
    // in the middle 0. The clamp holds a line outside the view at the edge.
    _scrollTransitionSprite->SetMaskOffset({0, 1 - 2 * Clamp01(camera->WorldToViewport(perfectImg->Position()).y)});
}

void ThemeNewDefault::Describe(TypeBuilder<ThemeNewDefault>& t) {
    using T = ThemeNewDefault;
    t.Base<ThemeNormal>();
    t.Fields<&T::_scrollTransitionSprite, &T::_transitionDuration, &T::_blurDecor, &T::_blurDecorColors>();
    t.InjectOptional<&T::_sceneController>();
}
REGISTER_COMPONENT(ThemeNewDefault);

// --- with materials

void ThemeHalloween::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ChangeSprite, {this, &ThemeHalloween::OnChangeSprite});
}

void ThemeHalloween::OnDisable() {
    // Names the same type and handler as OnEnable, so that this subscription is the one removed.
    app::MessageBus::Unsubscribe(app::MessageBusType::ChangeSprite, {this, &ThemeHalloween::OnChangeSprite});
}

void ThemeHalloween::OnChangeSprite(const app::Message& message) {
    if (const auto index = message.data.Get<int>()) SetHalloweenVisual(*index);
}

void ThemeHalloween::SetHalloweenVisual(int index) {
    if (bgSprite && !_halloweenMaterials.empty())
        bgSprite->material = EntryAt(_halloweenMaterials, HasIndex(_halloweenMaterials, index) ? index : 0);
}

void ThemeHalloween::Describe(TypeBuilder<ThemeHalloween>& t) {
    t.Base<ThemeNormal>();
    t.Field<&ThemeHalloween::_halloweenMaterials>();
}
REGISTER_COMPONENT(ThemeHalloween);

// --- in their order

void SequentialMoodChangeThemeController::OnCreate() {
    ThemeController::OnCreate();
    ResetMoodIndex();
}

void SequentialMoodChangeThemeController::OnMoodChange(const app::Message& message) {
    if (message.data.IsNone()) return;
    // The mood in the message is not used; its arrival alone moves the order on. With three
    // backgrounds, index 2 is shown and the next is 0 when _wrapAround is set, else 2 again.
    const int shown = _currentMoodIndex++;
    const int count = static_cast<int>(moodChangeBgs.size());
    if (_currentMoodIndex >= count) _currentMoodIndex = _wrapAround ? 0 : count - 1;
    // Takes the index from before the step, so messages that come during the delay do not alter
    // it.
    RunRoutine(DelayChangeBG(timeChangeBg, shown));
}

void SequentialMoodChangeThemeController::SetMoodIndex(int index) {
    if (!HasIndex(moodChangeBgs, index))
        return app::LogV2::LogWarning(
            Format("[SequentialMoodChangeThemeController] Invalid mood index: {0}. Valid range: 0-{1}", index,
                   static_cast<int>(moodChangeBgs.size()) - 1));
    // Changes nothing on screen yet; the next mood message shows this background.
    _currentMoodIndex = index;
}

void SequentialMoodChangeThemeController::Describe(TypeBuilder<SequentialMoodChangeThemeController>& t) {
    using T = SequentialMoodChangeThemeController;
    t.Base<ThemeController>();
    t.Fields<&T::_wrapAround, &T::_startMoodIndex>();
}
REGISTER_COMPONENT(SequentialMoodChangeThemeController);

}  // namespace themes
