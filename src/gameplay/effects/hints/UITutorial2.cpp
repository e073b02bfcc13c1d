/*
 * Guides a new player through a warm-up on the board. OnFrame waits for the board's first tutorial
 * step, then frames the tile on the perfect line with a mask and a text; the first hit fades them
 * while the phase itself goes on. The end of the round praises the player, resets the score and
 * hides the mask. Whether the mask is active tells the other methods if the phase is running.
 * Skipping ends it at once, and continuing after a loss shows a hint in either case.
 */
#include "gameplay/effects/hints/UITutorial2.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "themes/core/ThemeController.h"

namespace gameplay {

using analytics::AnalyticsHelper;

namespace {

constexpr float QuickFade = 0.175f;

Tween Say(const Ref<Label>& label, const char* key, float seconds) {
    label->SetText(Localization::Get(key));
    // A fade still running from an earlier text would go on changing the alpha, so it is ended
    // before the new one starts from 0. The returned tween lets a caller wait until the words are
    // readable.
    KillTweens(label);
    label->color.a = 0;
    return FadeTo(label, 1, seconds);
}

const char* HintFor(const Ref<TileBase>& tile) {
    // No tile, or one without note data, gets the general hint.
    if (!tile || !tile->noteData) return "first_song.continue";
    switch (tile->noteData->type) {
        case NoteDataType::Multi:
            return "first_song.hold";
        case NoteDataType::Dual_Single:
            return "first_song.both";
        case NoteDataType::Dual_Multi:
            return "first_song.hold_both";
        default:
            return "first_song.continue";
    }
}

void LogRealSongStart() {
    if (!player::GlobalService::Instance()->IsNewUser()) return;
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_12_SONG_START_TUTORIAL, "From", "Origin");
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_14_SONG_START_ALL, "From", "Tutorial");
}

}  // namespace

void UITutorial2::OnCreate() {
    const auto core = GamePlayCore::Instance();
    core->OnGameFirstStart.Add(this, &UITutorial2::DisableSkipButton);
    core->OnContinueGame.Add(this, &UITutorial2::TapWhenDie);
    core->OnGameEndRound.Add(this, &UITutorial2::OnGameEndRound);
}

void UITutorial2::OnStart() {
    const auto profile = player::PlayerDataService::Instance();
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    // Any one of these is enough to leave the tutorial out: it is done, it is not configured, or
    // its last step has been reached.
    if (profile->isTutorialDone() || !flow || !flow->phases || profile->Tutorial2Step() == TUTORIAL_FINISH_STEP)
        return Object()->SetActive(false);
    if (flow->skipTutorial)
        Show(uiSongTitle, false);
    else
        DisableSkipButton();
}

// The board stands still until the first lamp is touched.
void UITutorial2::OnFrame() {
    const auto core = GamePlayCore::Instance();
    if (phase1Shown || !core || !core->IsTutorial2_Step1()) return;
    // ShowPhase writes the starting text itself, so ShowTapNow has to come after it to have the
    // last word.
    ShowPhase(core->perfectLine->Position(), core->tileSizeY);
    ShowTapNow();
    core->OnFirstTileHit.AddOnce(this, [this](const Ref<TileBase>&) { FadeHint(); });
}

void UITutorial2::OnDisable() {
    const auto core = GamePlayCore::Instance();
    // The board may already be gone, and its events with it.
    if (!core) return;
    core->OnGameFirstStart.Remove(this, &UITutorial2::DisableSkipButton);
    core->OnContinueGame.Remove(this, &UITutorial2::TapWhenDie);
    core->OnGameEndRound.Remove(this, &UITutorial2::OnGameEndRound);
}

bool UITutorial2::IsInStepPhase() const { return mask->Object()->IsActiveInScene(); }
void UITutorial2::DisableSkipButton() { buttonSkip->Object()->SetActive(false); }

void UITutorial2::StopHearingPresses() {
    GamePlayCore::Instance()->OnTileHit_PointerDown.Remove(this, &UITutorial2::OnTileHit);
}

void UITutorial2::SkipButton_OnClick() {
    DisableSkipButton();
    // The mask goes before the board is told: if skipping sets off the end of a round,
    // OnGameEndRound finds the phase over, and the song's start is not logged twice.
    mask->Object()->SetActive(false);
    GamePlayCore::Instance()->SkipTutorial();
    StopHearingPresses();
    AnalyticsHelper::LogNormalAnalytic("skip_tutorial_click");
    LogRealSongStart();
}

void UITutorial2::TapWhenDie() {
    const auto core = GamePlayCore::Instance();
    // During the phase the hint goes into the masked text. Later it goes into the separate label
    // and depends on the kind of tile the player lost on.
    const auto line = IsInStepPhase() ? text : textSafetyNet;
    Say(line, IsInStepPhase() ? "first_song.continue" : HintFor(core->lastDieTile), QuickFade);
    bgTxt->Object()->SetActive(true);  // lamps may lie behind the words
    KillTweens(bgTxt);
    bgTxt->color.a = 0;
    FadeTo(bgTxt, 0.65f, QuickFade);
    // Once it has been followed, the hint would only lie over the tiles.
    RunRoutine([](Ref<GamePlayCore> core, Ref<Label> line, Ref<Image> backdrop) -> Routine {
        // The board and labels are passed as parameters, which the routine keeps for itself;
        // captures would vanish with the temporary lambda. The wait also ends if the board goes
        // away.
        co_await Until([core] { return !core || core->isPlaying; });
        FadeTo(line, 0, QuickFade);
        FadeTo(backdrop, 0, QuickFade);
    }(core, line, bgTxt));
}

void UITutorial2::OnGameEndRound(int) {
    // Later rounds, outside the warm-up, change nothing here.
    if (!IsInStepPhase()) return;
    // The praise takes a second to appear and stands for another before the phase is hidden.
    Say(text, "first_song.excellent", 1).OnComplete(this, [this] {
        LogRealSongStart();
        After(this, 1, &UITutorial2::HidePhase);
    });
    StopHearingPresses();
    if (!score) score = Scenes::FindFirst<IncreaseScoreInGame>();
    // Points from the warm-up must not carry over into the song.
    if (score) score->ResetScore();
}

// --- pointing out a tile

void UITutorial2::ShowPhase(Vector3 center, float tileHeight) {
    // The phase is set up once; phase1Shown also stops OnFrame from asking again.
    if (std::exchange(phase1Shown, true)) return;
    // Turns a height above the tile's middle into a height in the canvas, by way of screen pixels.
    // Where that cannot be done it gives 0.
    const auto heightOf = [&](float above) {
        const auto pixels = gameCamera->WorldToScreen(center + Vector3{0, above, 0});
        return rectTransform->ScreenToLocal(pixels.XY(), gameCamera).value_or(Vector2()).y;
    };
    mask->Object()->SetActive(true);
    mask->SetAnchoredPosition({0, heightOf(0)});
    // The mask is a fifth taller than the tile: one that measures 100 here gets 120.
    mask->SetSizeDelta({0, (heightOf(tileHeight / 2) - heightOf(-tileHeight / 2)) * 1.2f});
    image->Object()->SetParent(mask->Object(), Keep::Local);
    image->Object()->SetActive(true);
    GamePlayCore::Instance()->OnTileHit_PointerDown.Add(this, &UITutorial2::OnTileHit);
    text->SetText(Localization::Get("first_song.start"));
    FindThemeLine();
    // The line's own animation pauses while presses tint the line; HidePhase turns it on again.
    if (themeAnimation) themeAnimation->SetEnabled(false);
}

void UITutorial2::FindThemeLine() {
    if (!themeController) themeController = Scenes::FindFirst<themes::ThemeController>();
    // Returns early once the sprite is known. Until then each call tries again, so a theme that
    // arrives after ShowPhase is still found at a press.
    if (themeSprite || !themeController || !themeController->perfectImg) return;
    themeSprite = themeController->perfectImg->GetComponent<SpriteRenderer>();
    themeAnimation = themeController->perfectImg->GetComponent<ClipPlayer>();
}

void UITutorial2::OnTileHit(const Ref<TileBase>&, Vector3) {
    FindThemeLine();
    if (!themeSprite) return;
    // A press turns the line green in 0.15 seconds, holds it for 0.5 and takes it to white in 0.3.
    Sequence(themeSprite)
        .Append(ColorTo(themeSprite, {0, 1, 0, 0.8f}, 0.15f))
        .Wait(0.5f)
        .Append(ColorTo(themeSprite, {1, 1, 1, 0.8f}, 0.3f));
}

void UITutorial2::ShowTapNow() { Say(text, "first_song.now", QuickFade); }

void UITutorial2::ShowCount(float time) {
    // Counts from 2 down to just past the moment itself. A time of 1.4 is rounded up to 2 and 0.5
    // to 1; from 0.2 to -0.2 the text says now, and outside the range words and backdrop are gone.
    if (time > 2 || time < -0.2f) {
        bgTxt->Object()->SetActive(false);
        return text->SetText("");
    }
    text->SetText(time > 0.2f ? Format(Localization::Get("first_song.in"), static_cast<int>(std::ceil(time)))
                              : Localization::Get("first_song.now"));
}

// The phase goes on unseen until the warm-up ends.
Tween UITutorial2::FadeHint() {
    FadeTo(text, 0, 1);
    FadeTo(image->GetComponent<Image>(), 0, 1);
    // All three fades last a second, so the one returned stands for them all. The mask turns clear
    // but stays active, which keeps IsInStepPhase true.
    return ColorTo(mask->GetComponent<Image>(), {0, 0, 0, 0}, 1);
}

void UITutorial2::HidePhase() {
    // Switching the mask off is what ends the phase, and it waits for the fade so that nothing
    // vanishes abruptly.
    FadeHint().OnComplete(this, [this] { mask->Object()->SetActive(false); });
    if (themeAnimation) themeAnimation->SetEnabled(true);
    // Ends a tint still in progress, so it does not run on beside the line's own animation.
    if (themeSprite) KillTweens(themeSprite);
}

void UITutorial2::TextReady() {
    text->SetText("");
    // The words and the larger scale are set between the fades, while the text is invisible. It
    // then appears in 0.1 seconds and shrinks from 1.5 to its normal size in 0.35.
    Sequence(this)
        .Append(FadeTo(text, 0, 0.2f))
        .Call(this,
              [this] {
                  text->Object()->SetLocalScale(1.5f);
                  text->SetText(Localization::Get("first_song.ready"));
              })
        .Append(FadeTo(text, 1, 0.1f))
        .Append(ScaleTo(text->Object(), 1, 0.35f));
}

void UITutorial2::Describe(TypeBuilder<UITutorial2>& t) {
    using T = UITutorial2;
    t.Base<Component>();
    t.Fields<&T::gameCamera, &T::rectTransform, &T::mask, &T::image, &T::buttonSkip, &T::text, &T::textSafetyNet,
             &T::bgTxt, &T::uiSongTitle, &T::score>();
    t.Operations<&T::SkipButton_OnClick>();
}
REGISTER_COMPONENT(UITutorial2);

}  // namespace gameplay
