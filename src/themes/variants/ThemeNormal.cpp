/*
 * Answers questions about tap effects and sounds from the theme's configuration, with white, null
 * or an empty list when there is none. ThemeNormal dresses the star bar in InitThemeVisual, and
 * picks its visual states and the look of the hit line at each enabling. Its star handler changes
 * no background itself but announces a MoodChange on the message bus.
 */
#include "themes/variants/ThemeNormal.h"

#include "app/kit/CorHelpers.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/AudioClip.h"
#include "events/PartyListener.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {

using player::GlobalService;

Color ConfiguredTapEffects::GetTapEffectColor(int) const { return Config() ? Config()->_tapEffectColor : Color::White; }

Asset<gameplay::GameplayTapEffectConfig> ConfiguredTapEffects::GetTapEffectConfig() const {
    return Config() ? Config()->_tapEffectConfig : nullptr;
}

std::vector<gameplay::TapEffectType> ConfiguredTapEffects::GetExcludedTapEffectTypes() const {
    return Config() ? Config()->_excludedTapEffectTypes : std::vector<gameplay::TapEffectType>();
}

const IThemeSFXProvider::MoodSounds* ConfiguredSounds::GetMoodChangeSFX() const {
    // Hands out the address of the dictionary itself, not a copy, so callers must not keep it
    // longer than the configuration.
    return Config() ? &Config()->GetActiveSFXDictionary() : nullptr;
}

Asset<AudioClip> ConfiguredSounds::GetStartBtnSound() const { return Config() ? Config()->_startBtnSound : nullptr; }

Asset<AudioClip> ConfiguredSounds::GetSongFinishSound() const {
    return Config() ? Config()->_songFinishSound : nullptr;
}

void ThemeNormal::InitThemeVisual() {
    ThemeController::InitThemeVisual();
    // The bar is an optional injection, so a theme may run without one.
    if (!_starCrownBar) return;
    useCustomProgressBar ? _starCrownBar->SetCustomSprites(customProgressBarAssets)
                         : _starCrownBar->SetDefaultSprites();
}

void ThemeNormal::OnEnable() {
    ThemeController::OnEnable();
    if (stateBg) stateBg->SetState(config::AbtestController::IsIn(config::ABName::AB_BG_ACTION_PHASE) ? 1 : 0);
    if (stateEffect) stateEffect->SetState(GlobalService::Instance()->IsMoodChangeAvailable() ? 1 : 0);
    SetUpPerfectLine();
}

void ThemeNormal::SetUpPerfectLine() {
    if (!perfectLineAnim && perfectImg) perfectLineAnim = perfectImg->GetInChildren<ClipPlayer>(true);
    const auto tests = config::ABTestManager::Instance();
    // Variant 0 counts as being in the test; only a negative number means outside it.
    const bool isInTest = tests->ABPerfectLineOptimization3() >= 0 || tests->IsABPerfectLineOptimization();
    // Scale and animation are set in both cases, so enabling again after a change of test brings
    // the right look back.
    if (perfectImg) app::CorHelpers::SetLocalScaleY(perfectImg, isInTest ? 85 : 214.33f);
    if (perfectLineAnim) perfectLineAnim->SetEnabled(!isInTest);
    Show(perfectLineInArea, isInTest);
    if (!isInTest) return;
    if (const auto line = perfectLineInArea ? perfectLineInArea->GetComponent<SpriteRenderer>() : nullptr) {
        // An alpha of 35 out of 255 leaves the area about 14 % opaque.
        line->color = Color::FromBytes(255, 255, 255, 35);
        line->material = perfectAreaMat;
    }
    if (GlobalService::Instance()->IsFixedPerfectLine()) gameplay::ChangeSyncLineBaseOnTouch::SetPerfectAreaPosition();
}

void ThemeNormal::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    // Crowns stop here, and so do songs with mood changes of their own, which would otherwise get
    // a second source of them.
    if (star < 1 || star > 3 || GlobalService::Instance()->IsMoodChangeAvailable()) return;
    // Stars 1, 2 and 3 announce moods 2, 3 and 4, and only with the cosmetic shop or a party
    // feature on.
    if (config::ABTestManager::Instance()->EnableCosmeticShop() || events::PartyListener::CurrentAPFeature())
        app::MessageBus::Announce({app::MessageBusType::MoodChange, star + 1});
}

void ThemeNormal::Describe(TypeBuilder<ThemeNormal>& t) {
    using T = ThemeNormal;
    t.Base<ThemeController>();
    t.Fields<&T::stateBg, &T::perfectLineAnim, &T::perfectLineInArea, &T::perfectAreaMat, &T::useCustomProgressBar,
             &T::customProgressBarAssets>();
    t.InjectOptional<&T::_starCrownBar>();
}
REGISTER_COMPONENT(ThemeNormal);

}  // namespace themes
