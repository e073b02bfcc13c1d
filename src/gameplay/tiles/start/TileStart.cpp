/*
 * Puts a start tile in a lane with its picture centred on the hit line and turns a tap into a game
 * start, or into a callback while the tile is a theme preview. ShowAtLane activates, fits and
 * places the tile, and listens to the core for the game start and for new lane sizes.
 * OnPointerClick asks the core to start; OnGameStart then hides the tile. The flag _isVisible is
 * static, so all start tiles share it: Reset opens it for taps, OnGameStart closes it, and
 * ToggleInteractableState can open it again.
 */
#include "gameplay/tiles/start/TileStart.h"

#include "ads/AdHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/kit/CorHelpers.h"
#include "app/kit/ExtendedGameObject.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/effects/StartNoteIdleFX.h"
#include "gameplay/tiles/TileBase.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "themes/IThemeManager.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"

namespace gameplay {

using app::CorHelpers;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigABThemeSelection;

namespace {

constexpr float FadeSeconds = 0.3f;

}  // namespace

// --- it waits for its tap

void TileStart::OnEnable() {
    if (sprite) {
        // A fade begun by ToggleInteractableState may still run and would overwrite the full
        // alpha.
        KillTweens(sprite);
        sprite->SetAlpha(1);
    }
    Object()->GetOrAddComponent<navigation::EffectButtonCtrl>();
    if (ConfigABThemeSelection::RunSelectionThemeV2())
        MessageBus::Subscribe(MessageBusType::UnlockSelectionThemeV2, {this, &TileStart::UnlockSelectionThemeV2});
    if (config::GameSettingInitial::Instance()->bDevMode)
        MessageBus::Subscribe(MessageBusType::CreativeThemeChange, {this, &TileStart::OnCreativeThemeChange});
    if (!textStart && UI) {
        textStart = UI->Object()->GetInChildren<Label>(true);
        if (textStart && !textUnlock) {
            // The unlock text is a copy of the start text. Once textStart is found, later enables
            // skip this block and make no second copy.
            textUnlock = app::ExtendedGameObject::Instantiate(textStart, UI->Object());
            textUnlock->Object()->SetName("lbUnlock");
            textUnlock->SetTextKey("596");
            textUnlock->Object()->SetActive(false);
        }
        SwitchStateTile(bIsTileForPreviewUnlock);
    }
    HideStartText();
}

void TileStart::OnDisable() {
    // Both are withdrawn without asking the switches that OnEnable asked, so a switch turned off
    // in between leaves no subscription behind.
    MessageBus::Unsubscribe(MessageBusType::UnlockSelectionThemeV2, {this, &TileStart::UnlockSelectionThemeV2});
    MessageBus::Unsubscribe(MessageBusType::CreativeThemeChange, {this, &TileStart::OnCreativeThemeChange});
    if (SprStart) KillAllTweens(SprStart);
}

void TileStart::OnStart() {
    SwitchStateTile(bIsTileForPreviewUnlock);
    LoadAdIcon();
}

void TileStart::HideStartText() {
    if (textStart) textStart->Object()->SetActive(false);
}

void TileStart::InitIdleFx(const Ref<StartNoteIdleFX>& idleFx) {
    // ToggleInteractableState fades this group; before InitIdleFx has run it is null and only the
    // sprite fades.
    _canvasGroup = Object()->GetOrAddComponent<CanvasGroup>();
    HideStartText();
    _idleFx = idleFx;
    _idleFx->Object()->SetParent(Object());
    _idleFx->Object()->SetLocalPosition(Vector2{0, 2.5f});
    Show(bottomDot, false);
}

void TileStart::Reset() {
    // ShowAtLane alone doesn't open the tile for taps: after a game start it would show the tile,
    // but a tap would be refused.
    _isVisible = true;
    ShowAtLane(2);
    if (_idleFx) _idleFx->Play();
}

void TileStart::ShowRandomLane() {
    app::LogV2::Log("ShowRandomLane: " + Object()->Name());
    ShowAtLane(Random::Int(0, GamePlayCore::MAX_LANE));
}

void TileStart::ShowAtLane(int newLane) {
    Object()->SetActive(true);
    if (const auto core = GamePlayCore::Instance()) {
        core->OnGameStart.AddOnce(this, &TileStart::OnGameStart);
        core->OnLaneSizeCalculated.AddOnce(this, &TileStart::FollowLanes);
        // The size comes before the place, because PlaceInLane reads the height of the fitted
        // picture.
        FitInLane(*core);
    }
    if (tileGlossIceRenderer && sprite) tileGlossIceRenderer->Object()->SetLocalScale(sprite->Object()->LocalScale());
    SetLane(newLane);
}

void TileStart::FitInLane(const GamePlayCore& core) {
    if (sprite) CorHelpers::SetSize(sprite, TileBase::PictureWidth(core.tileSizeX, core.tileSizeY), core.tileSizeY);
}

void TileStart::FollowLanes() {
    // ShowAtLane activates the tile, so a hidden one must be left out, or new lane sizes would
    // bring it back.
    if (Object()->IsActive()) ShowAtLane(lane);
}

void TileStart::SetLane(int newLane) {
    const bool isHigher = _themeManager && _themeManager->GetCurrentThemeID() == "HALLOWEEN";
    PlaceInLane(newLane, isHigher ? 0.5f : 0);
}

void TileStart::PlaceInLane(int newLane, float raise) {
    // Kept even when the core has no lanes or hit line yet, so that FollowLanes can place the tile
    // in this lane later.
    lane = newLane;
    const auto core = GamePlayCore::Instance();
    if (!core || !core->left || !core->perfectLine) return;
    const float height = sprite ? sprite->Bounds().height : core->tileSizeY;
    // The tile's origin is at the foot of its picture, so half the height is taken off: with the
    // line at -3 and a height of 4.8 the origin goes to -5.4, and a raise of 0.5 makes it -4.9.
    Object()->SetPosition(Vector3{core->GetXByLane(lane), core->perfectLine->Position().y - height / 2 + raise, 0});
}

void TileStart::OnPointerClick(const PointerEvent&) {
    if (bIsTileForPreviewUnlock) return OnTapUnlockTheme();
    const auto core = GamePlayCore::Instance();
    // StartGame is asked last, since it acts as well as answers. A refused start is neither
    // counted nor heard.
    if (!CheckConditionToStart() || !core || !core->StartGame()) return;
    const auto session = player::GlobalService::Instance();
    session->SetCountSongStart(session->CountSongStart() + 1);
    HapticFeedbackController::Instance()->TileHaptic();
    PlayAfterClickFX();
}

void TileStart::PlayAfterClickFX() {
    const auto theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    const auto sounds = theme.As<themes::IThemeSFXProvider>();
    const auto sound = sounds ? sounds->GetStartBtnSound() : nullptr;
    songs::AudioEffectManager::Instance()->PlayStartBtnSound(sound, sound ? 1 : 0.8f);
}

void TileStart::OnGameStart(int) {
    // Listeners of onStartNormal run inside Hide, so they still see _isVisible as true.
    Hide();
    _isVisible = false;
}

void TileStart::Hide() {
    // A tile hidden by other means would otherwise answer the next game start and raise
    // onStartNormal a second time.
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Remove(this, &TileStart::OnGameStart);
    Object()->SetActive(false);
    onStartNormal.Raise();
}

void TileStart::ToggleInteractableState(bool state) {
    if (_isVisible) return;
    _isVisible = state;
    const float alpha = state ? 1 : 0;
    if (sprite) {
        KillTweens(sprite);
        FadeTo(sprite, alpha, FadeSeconds);
    }
    if (!_canvasGroup) return;
    KillTweens(_canvasGroup);
    // Runs in real time, so it also ends while game time stands still. The group takes or refuses
    // input only when the fade is complete, while _isVisible has changed at once.
    FadeTo(_canvasGroup, alpha, FadeSeconds).InRealTime().OnComplete(this, [this, state] {
        _canvasGroup->interactable = _canvasGroup->blocksRaycasts = state;
    });
}

void TileStart::SetCam(const Ref<Camera>& camera) {
    if (UI) UI->camera = camera;
}

void TileStart::SetTextColor(Color color) {
    if (!textStart) return;
    textStart->color = color;
    // The outline is the complement of the text colour: {1, 0.75, 0} gets {0, 0.25, 1}.
    textStart->outlineColor = {1 - color.r, 1 - color.g, 1 - color.b};
}

void TileStart::OnCreativeThemeChange(const app::Message& message) {
    const auto drawings = message.data.Get<app::CreativeThemeChangeEventData>();
    const auto core = GamePlayCore::Instance();
    if (!drawings || !drawings->tileShortSprite || !sprite || !core) return;
    sprite->sprite = drawings->tileShortSprite;
    FitInLane(*core);
}

// --- it stands for a theme

void TileStart::InitForUnlockTheme(Callback<> onClick, const Ref<SceneObject>& videoIcon) {
    OnTapUnlockTheme = std::move(onClick);
    // The icon is copied once, while the callback above is replaced at each call.
    if (UI && !adsGo && videoIcon) {
        adsGo = app::ExtendedGameObject::Instantiate(videoIcon, UI->Object());
        adsGo->SetLocalPosition(Vector2{0, 1.4f});
        adsGo->SetLocalScale(1);
    }
    SwitchStateTile(true);
}

void TileStart::SwitchStateTile(bool isPreview) {
    // The flag changes even when the icon or the text is missing, because OnPointerClick depends
    // on it alone to choose between unlocking and starting.
    bIsTileForPreviewUnlock = isPreview;
    if (!isPreview && _isVisible && _idleFx) _idleFx->Play();
    if (!adsGo || !textUnlock) return;
    adsGo->SetActive(isPreview);
    textUnlock->Object()->SetActive(isPreview);
}

void TileStart::HideAdsStateUnlock() { SwitchStateTile(false); }

void TileStart::LoadAdIcon() {
    if (!UI || !config::ConfigManager::Instance()->configsFrb->IconPlayAdsWithoutAdsLabel) return;
    const auto icon = Assets::Load<Sprite>("new_ad_icon");
    const auto image = UI->Object()->GetInChildren<Image>(true);
    if (icon && image) image->sprite = icon;
}

void TileStart::UnlockSelectionThemeV2(const app::Message& message) {
    if (selectionThemeV2Data.Unlock(message.data.Get<std::string>(""))) UpdateUIThemeSelectionV2();
}

void TileStart::WatchAdsSelectionThemeV2() {
    const auto theme = Lower(selectionThemeV2Data.name);
    ads::AdHelper::WatchAdsSelectionThemeV2(theme, "theme", theme);
}

void TileStart::UpdateUIThemeSelectionV2() {
    if (stateTypeSelectionTheme && ConfigABThemeSelection::RunSelectionThemeV2())
        stateTypeSelectionTheme->SetState(selectionThemeV2Data.type == TypeSelectionThemeV2Data::REWARDED ? 1 : 0);
}

void TileStart::Describe(TypeBuilder<TileStart>& t) {
    t.Base<Component>();
    t.Fields<&TileStart::UI, &TileStart::sprite, &TileStart::tileGlossIceRenderer, &TileStart::SprStart,
             &TileStart::bottomDot, &TileStart::selectionThemeV2Data, &TileStart::stateTypeSelectionTheme>();
    t.Operation<&TileStart::WatchAdsSelectionThemeV2>();
    // Both may stay null, so the code that uses them checks first.
    t.InjectOptional<&TileStart::_cosmeticController>();
    t.InjectOptional<&TileStart::_themeManager>();
}
REGISTER_COMPONENT(TileStart);

}  // namespace gameplay
