/*
 * Lights a band on a canvas when a tile is pressed and lets it fade back to a resting alpha. A
 * single tile starts the fade at its press, other tiles at their completion, and both go through
 * FadeToRest and one shared tween. Setup fixes the band's size and the tints, from which
 * ChangeSprite messages pick by index. Listen makes and undoes the subscriptions as the component
 * is enabled and disabled.
 */
#include "gameplay/effects/line/PerfectZone.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/PerfectArea.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {
namespace {

// False also for a null tile or one without note data, which is then treated like a held tile.
bool IsSingle(const Ref<TileBase>& tile) {
    return tile && tile->noteData && tile->noteData->type == NoteDataType::Single;
}

}  // namespace

void PerfectZone::Setup(const std::vector<Asset<Sprite>>& moodChangeBgs) {
    _mainCanvas->camera = Camera::Main();
    if (app::Singleton::FeatureConfig()->SnapPerfectZone.IsEnabled()) {
        _rectTransform->SetSizeDelta({0.45f, 2.2f});
    } else if (const auto core = GamePlayCore::Instance()) {
        // Without the flag and without a core, neither size is set and the band keeps the one it
        // has.
        _rectTransform->SetSizeDelta({0.5f, core->tileSizeY / 2});
    }
    _moodChangeColors = PerfectArea::TintsOf(moodChangeBgs, 0.9f);
}

void PerfectZone::OnStart() { _canvasGroup->alpha = _restingAlpha; }

void PerfectZone::Listen(bool on) {
    // One lambda serves both directions, so an event added here cannot be forgotten on removal.
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    const app::MessageBus::Listeners messages = {
        {app::MessageBusType::ChangeSprite, {this, &PerfectZone::OnChangeSprite}}};
    on ? app::MessageBus::Subscribe(messages) : app::MessageBus::Unsubscribe(messages);
    hear(NoteHitPrecisionLogic::OnTileHit_PointerDown, &PerfectZone::OnTilePressed);
    const auto core = GamePlayCore::Instance();
    // Presses and background changes are already hooked up at this point; without a core just its
    // two events are left out.
    if (!core) return;
    hear(core->OnTileHit_Completed, &PerfectZone::OnTileCompleted);
    hear(core->OnGameStart, &PerfectZone::OnGameStart);
}

void PerfectZone::OnChangeSprite(const app::Message& message) {
    const int index = message.data.Get<int>(-1);
    if (index < 0 || index >= std::ssize(_moodChangeColors)) return;
    // The tint replaces the colour but not the alpha, so each visual stays as transparent as it
    // was.
    for (const auto& visual : _moodChangeVisuals) visual->color = _moodChangeColors[index].WithAlpha(visual->color.a);
}

void PerfectZone::OnTilePressed(const OnTileHit_PointerDownArgs& args) {
    // A fade still running would go on lowering the alpha that is set next.
    _fadeTween.Kill();
    // A grade that is not in the table leaves the alpha where it stands.
    if (const auto* alpha = _precisionBasedAlpha.Find(args.Hit)) _canvasGroup->alpha = *alpha;
    if (IsSingle(args.Tile)) FadeToRest();
}

void PerfectZone::OnTileCompleted(const Ref<TileBase>& tile) {
    // The fade of a single tile began at its press; starting it anew here would draw it out.
    if (!IsSingle(tile)) FadeToRest();
}

void PerfectZone::FadeToRest() {
    _fadeTween.Kill();
    _fadeTween = FadeTo(_canvasGroup, _restingAlpha, _fadeDuration).With(Ease::OutSine);
}

void PerfectZone::OnGameStart(int) {
    if (_stillTextImage) _stillTextImage->color.a = _textAlphaOnGameplay;
    Show(_textEffect, false);
}

void PerfectZone::Describe(TypeBuilder<PerfectZone>& t) {
    using P = PerfectZone;
    t.Base<Component>();
    t.Fields<&P::_rectTransform, &P::_mainCanvas, &P::_canvasGroup, &P::_moodChangeVisuals, &P::_stillTextImage,
             &P::_textEffect, &P::_textAlphaOnGameplay, &P::_precisionBasedAlpha, &P::_restingAlpha,
             &P::_fadeDuration>();
}
REGISTER_COMPONENT(PerfectZone);

}  // namespace gameplay
