/*
 * Stage themes answer play: ThemeStageNew, ThemeStage and ThemeRock hook handlers onto
 * GamePlayCore when enabled and drop them when disabled, and without a core they skip this. A
 * background change reaches them through ChangeBgMainSprite, where the base class acts first and a
 * matching picture or colour is then picked by index. Timed effects are bound to the theme or its
 * light through After and tweens, and the audience of ThemeRock keeps itself going by starting its
 * next fade from the end of the last.
 */
#include "themes/variants/StageThemes.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "themes/core/Indexed.h"
#include "themes/decor/SpectrumController.h"

namespace themes {

using gameplay::GamePlayCore;

namespace {

// Maps the mood to a background entry first, then swaps the picture only if both lists have that
// entry. With two pictures and entry 2, the renderer keeps the picture it had.
void ShowPaired(const ThemeController& theme, int mood, const Ref<SpriteRenderer>& renderer,
                const std::vector<Asset<Sprite>>& pictures) {
    const int index = NearestEntry(theme.mapIndexForBg, mood);
    if (renderer && HasIndex(theme.moodChangeBgs, index) && HasIndex(pictures, index))
        renderer->sprite = EntryAt(pictures, index);
}

}  // namespace

// --- a flash

void ThemeStageNew::OnEnable() {
    ThemeNormal::OnEnable();
    // Has to start hidden, because Flash ignores presses while the light is active.
    Show(backgroundLightVFX, false);
    if (const auto core = GamePlayCore::Instance()) core->OnTileHit_PointerDown.Add(this, &ThemeStageNew::Flash);
}

void ThemeStageNew::OnDisable() {
    ThemeNormal::OnDisable();
    if (const auto core = GamePlayCore::Instance()) core->OnTileHit_PointerDown.Remove(this, &ThemeStageNew::Flash);
}

void ThemeStageNew::Flash(const Ref<gameplay::TileBase>&, Vector3) {
    // The light's own active state is the lock: a press 0.1 s into a flash is dropped, and the
    // light still goes out at 0.2 s.
    if (!backgroundLightVFX || backgroundLightVFX->IsActive()) return;
    backgroundLightVFX->SetActive(true);
    After(this, 0.2, [this] { Show(backgroundLightVFX, false); });
}

void ThemeStageNew::Describe(TypeBuilder<ThemeStageNew>& t) {
    t.Base<ThemeNormal>();
    t.Field<&ThemeStageNew::backgroundLightVFX>();
}
REGISTER_COMPONENT(ThemeStageNew);

void ThemeWithFigure::ChangeBgMainSprite(int index) {
    ThemeStageNew::ChangeBgMainSprite(index);
    ShowPaired(*this, index, girlSprite, modeChangeGirls);
}

void ThemeWithFigure::Describe(TypeBuilder<ThemeWithFigure>& t) {
    t.Base<ThemeStageNew>();
    t.Fields<&ThemeWithFigure::modeChangeGirls, &ThemeWithFigure::girlSprite>();
}
// ThemeWithFigure itself is not registered here, only its two empty subclasses.
REGISTER_COMPONENT(ThemeCircular);
REGISTER_COMPONENT(ThemeGirl);

// --- a light that swells

void ThemeStage::OnEnable() {
    ThemeNormal::OnEnable();
    if (const auto core = GamePlayCore::Instance()) core->OnTileHit_PointerDown.Add(this, &ThemeStage::Blink);
}

void ThemeStage::OnDisable() {
    ThemeNormal::OnDisable();
    if (const auto core = GamePlayCore::Instance()) core->OnTileHit_PointerDown.Remove(this, &ThemeStage::Blink);
}

void ThemeStage::Blink(const Ref<gameplay::TileBase>&, Vector3) {
    if (!stageLight) return;
    // Otherwise a fade left from an earlier press would pull the alpha against the new rise.
    KillTweens(stageLight);
    FadeTo(stageLight, 1, 0.3f);
    // Up by 0.3 s, down by 0.6 s: the light settles at half alpha, whatever it had before the
    // first press.
    After(stageLight, 0.3, [light = stageLight] { FadeTo(light, 0.5f, 0.3f); });
}

void ThemeStage::ChangeBgMainSprite(int index) {
    ThemeNormal::ChangeBgMainSprite(index);
    ShowPaired(*this, index, stageLight, modeChangeStageLights);
}

void ThemeStage::Describe(TypeBuilder<ThemeStage>& t) {
    t.Base<ThemeNormal>();
    t.Fields<&ThemeStage::stageLight, &ThemeStage::modeChangeStageLights>();
}
REGISTER_COMPONENT(ThemeStage);

// --- an audience

void ThemeRock::OnEnable() {
    ThemeController::OnEnable();
    // Cycle fades its entries unchecked, so empty slots must go first.
    std::erase(effects, nullptr);
    // Enabling again must not leave an older cycle running beside the new one.
    tween.Kill();
    Cycle(0);
    const auto core = GamePlayCore::Instance();
    // The pictures cycle even without a core or bars; only the bars go without input.
    if (!core || !spectrum) return;
    using Tile = const Ref<gameplay::TileBase>&;
    heard.Add(core->OnTileHit_PointerDown.Add(spectrum, [this](Tile, Vector3) { spectrum->NoteTouch(true, false); }));
    heard.Add(core->OnTileHit_PointerUp.Add(spectrum, [this](Tile, Vector3) { spectrum->NoteTouch(true, true); }));
    heard.Add(core->OnGameEndRound.Add(spectrum, [this](int) { spectrum->NoteTouch(false, false); }));
}

void ThemeRock::OnDisable() {
    ThemeController::OnDisable();
    heard.End();
}

// Fades one picture in for 2 s, then its predecessor out for 2 s. Adding the size before taking 1
// keeps the unsigned index from wrapping: with three pictures, step 0 fades out picture 2.
void ThemeRock::Cycle(std::size_t step) {
    if (effects.empty()) return;
    step %= effects.size();
    tween = Sequence(this);
    tween.Append(FadeTo(effects[step], 1, 2))
        .Append(FadeTo(effects[(step + effects.size() - 1) % effects.size()], 0, 2))
        .OnComplete(this, [this, step] { Cycle(step + 1); });
}

void ThemeRock::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) Show(fireUp, true);
    if (star == 3)
        for (const auto& notes : {musicNote1, musicNote2}) Show(notes, true);
}

void ThemeRock::ChangeBgMainSprite(int index) {
    // Below, the index is used as it comes, without the mapping of ShowPaired; a mood beyond the
    // list keeps the colour.
    ThemeController::ChangeBgMainSprite(index);
    for (const auto& audience : effects)
        if (audience && HasIndex(effectColors, index)) audience->color = EntryAt(effectColors, index);
}

void ThemeRock::Describe(TypeBuilder<ThemeRock>& t) {
    using T = ThemeRock;
    t.Base<ThemeController>();
    t.Fields<&T::fireUp, &T::musicNote1, &T::musicNote2, &T::spectrum, &T::effects, &T::effectColors>();
}
REGISTER_COMPONENT(ThemeRock);

}  // namespace themes
