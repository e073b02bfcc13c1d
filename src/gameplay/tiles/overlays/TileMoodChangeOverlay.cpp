/*
 * Covers a tile with the mark of a mood change and sounds the change when the tile is pressed.
 * SetUp runs for a new tile, and again for the same one shortly after the overlay is enabled or a
 * MoodChange message arrives, so that the copies follow the tile's present look; whatever is added
 * to it must bear being repeated. A press goes through OnTap, which takes the mood from the note's
 * data, plays its sound and finishes the overlay.
 */
#include "gameplay/tiles/overlays/TileMoodChangeOverlay.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/task/Wait.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/moods/DynamicMoodchangeDataManager.h"
#include "gameplay/tiles/InnerSpriteOutline.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/themed/TileLongCustom.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/AudioEffectManager.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/widgets/layout/SpriteAspect.h"

namespace gameplay {

using app::LogV2;

namespace {
// These have no room for the mark, and get the sound alone.
bool IsLeftUnmarked(NoteDataType type) {
    using enum NoteDataType;
    constexpr NoteDataType _ignoreOverlayVisualTypes[] = {Single_Flick, Dual_Single_Flick, Wavy, Trace_Tile,
                                                          Spam,         All_Lane_Flick};
    return std::ranges::count(_ignoreOverlayVisualTypes, type) > 0;
}
}  // namespace

void TileMoodChangeOverlay::OnEnable() {
    TileMarkOverlay::OnEnable();
    // The subscription lasts only while the overlay is enabled; OnDisable has to name the same
    // object and method to end it.
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {this, &TileMoodChangeOverlay::OnMooChange});
    RunRoutine(OnMoodChangeDelay(0));
}

void TileMoodChangeOverlay::OnDisable() {
    TileMarkOverlay::OnDisable();
    app::MessageBus::Unsubscribe(app::MessageBusType::MoodChange, {this, &TileMoodChangeOverlay::OnMooChange});
}

// Tiles of some themes take a few frames to put on the look of a new mood.
void TileMoodChangeOverlay::OnMooChange(const app::Message&) { RunRoutine(OnMoodChangeDelay(2)); }

Routine TileMoodChangeOverlay::OnMoodChangeDelay(int frameDelay) {
    // Waits at least one frame: a delay of 0 gives 1, the 2 of a mood change gives 3. The tile is
    // read after the wait, so it is the one the overlay holds by then, and without one nothing
    // happens.
    co_await Frames(frameDelay + 1);
    if (const auto tile = _cacheTileBase) SetUp(tile);
}

// --- the mark

void TileMoodChangeOverlay::SetUp(const Ref<TileBase>& tile) {
    TileMarkOverlay::SetUp(tile);
    SetSize(tile->tileSizeX, tile->tileSizeY);
    RunRoutine(PlayEffect());
    // The order of these steps matters: SetupCenterSprite reads the place and scale of the copy,
    // CoverLine starts the line at the height of the sign, and the orders of line and sign are
    // counted from that of the copy.
    Cover(PictureOf(tile));
    SetupCenterSprite();
    CoverLine(tile);
    _centerSprite->sortingOrder = _sprite->sortingOrder + 2;
    if (_centerDecorSpriteAspect) _centerDecorSpriteAspect->UpdateTransform();
    if (const auto outline = _sprite->GetComponent<InnerSpriteOutline>()) outline->AddTexturePadding();
    tile->OnTileHit_PointerDown.AddOnce(this, &TileMoodChangeOverlay::OnTap);
    // Hides only the visuals below this root. The press handler is already added, which is how
    // unmarked kinds still get their sound.
    _rootVisualGameObject->SetActive(!IsLeftUnmarked(tile->noteData->type));
}

void TileMoodChangeOverlay::CoverLine(const Ref<TileBase>& tile) {
    if (!_spriteLine) return;
    // Stays null for tiles that are neither of the two kinds below. The copy is then switched off,
    // since it may still be on from an earlier tile.
    Ref<SpriteRenderer> line;
    if (const auto held = tile.As<TileLongDefault>()) line = held->spriteLine;
    if (const auto held = tile.As<TileLongCustom>()) line = held->spriteLine;
    _spriteLine->Object()->SetActive(static_cast<bool>(line));
    if (!line) return;
    app::SpriteRendererExtensions::CopyProperties(_spriteLine, line);
    MoveBottomUp(_spriteLine, _centerSprite->Object()->LocalPosition().y);
    _spriteLine->sortingOrder = _sprite->sortingOrder + 1;
    _spriteLine->maskInteraction = MaskInteraction::VisibleOutsideMask;
}

// Its upper edge stays.
void TileMoodChangeOverlay::MoveBottomUp(const Ref<SpriteRenderer>& renderer, float localY) {
    // Takes the local position as the lower edge, so the new height is old bottom plus old height
    // minus new bottom. A line at y 10 that is 100 high and moves to 60 gets 10 + 100 - 60 = 50
    // and still ends at 110. A new bottom above the old top would make the height negative, hence
    // the limit at 0.
    const auto drawn = renderer->DrawnSize();
    renderer->size = {drawn.x, std::max(renderer->Object()->LocalPosition().y + drawn.y - localY, 0.0f)};
    app::CorHelpers::SetLocalY(renderer->Object(), localY);
}

Routine TileMoodChangeOverlay::PlayEffect() {
    co_await Seconds(0.1);
    if (!_appearParticleEffect) co_return;
    // Leave switches this object off, so it has to be on again before it plays.
    _appearParticleEffect->Object()->SetActive(true);
    _appearParticleEffect->Play();
}

Vector2 TileMoodChangeOverlay::GetSizeRender() const {
    const auto bounds = _sprite->Bounds();
    return {bounds.width, bounds.height};
}

void TileMoodChangeOverlay::OnTap(const Ref<TileBase>& tile, Vector3) {
    // A note without this entry sounds as mood 0.
    const auto* mood = tile->noteData->dataDic.Find("moodChangeCode");
    PlaySFX(mood ? mood->Get<int>(0) : 0);
    Finish();
}

void TileMoodChangeOverlay::Leave(TileBase& tile) {
    // The tile may live on after the overlay has left it, and must not call OnTap for a mark that
    // is gone.
    tile.OnTileHit_PointerDown.Remove(this, &TileMoodChangeOverlay::OnTap);
    if (_appearParticleEffect) _appearParticleEffect->Object()->SetActive(false);
}

// --- the sound

void TileMoodChangeOverlay::PlaySFX(int moodChangeValue) {
    const auto* ofTheme = SoundsOfTheme();
    const auto& sounds = ofTheme ? *ofTheme : GetMoodChangeSFXDict();
    const auto core = GamePlayCore::Instance();
    if (sounds.IsEmpty() || !core) return;
    // A mood without a sound of its own takes the first entry. At(0) is evaluated even when the
    // mood is found, so an empty dictionary has to be turned away before this line.
    auto sound = sounds.Get(moodChangeValue, sounds.At(0).second);
    if (!sound.Clip) return;
    // The level aimed at is the song's current average plus the sound's own offset: -14 dB and an
    // offset of 3 ask for -11 dB.
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(
        sound.Clip, sound.VolumeFor(core->GetBGMCurrentAvgdB() + sound.bsOffset), 1, songs::FadeAudioData{0.5f, 0});
}

// Null sends PlaySFX on to GetMoodChangeSFXDict. No controller, no theme, a theme that provides no
// sounds and an empty dictionary all end that way.
const TileMoodChangeOverlay::Sounds* TileMoodChangeOverlay::SoundsOfTheme() const {
    const auto theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    if (!theme) return nullptr;
    LogV2::Log("[TileMoodChange] Retrieved ThemeController: " + theme->Object()->Name());
    const auto provider = theme.As<themes::IThemeSFXProvider>();
    const auto* sounds = provider ? provider->GetMoodChangeSFX() : nullptr;
    return sounds && !sounds->IsEmpty() ? sounds : nullptr;
}

const TileMoodChangeOverlay::Sounds& TileMoodChangeOverlay::GetMoodChangeSFXDict() const {
    const auto& flags = *app::Singleton::FeatureConfig();
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    // The song's own name counts only while there is a current song and the flag is on; otherwise
    // the table is looked up under the fallback name.
    const std::string name = song && flags.DynamicMoodchangeSound.IsEnabled()
                                 ? song->moodchangeSound
                                 : DynamicMoodchangeDataManager::FallbackName;
    LogV2::Log("Moodchange Config Name: " + name);
    const auto table = DynamicMoodchangeDataManager::Instance()->GetDataByName(name);
    // UseOldSFX passes over a table that was found. A missing table leads to the same old
    // dictionary, but with a warning in the log.
    if (table) return flags.MoodChangeVFX.Config().UseOldSFX ? _tapSFXDictOld : table->SoundStage;
    LogV2::LogWarning("[TileMoodChange] MoodchangeSoundSO '" + name +
                      "' not found or has null SoundStage. Falling back to old SFX.");
    return _tapSFXDictOld;
}

void TileMoodChangeOverlay::Describe(TypeBuilder<TileMoodChangeOverlay>& t) {
    using T = TileMoodChangeOverlay;
    t.Base<TileMarkOverlay>();
    t.Fields<&T::_rootVisualGameObject, &T::_spriteLine, &T::_appearParticleEffect, &T::_centerDecorSpriteAspect,
             &T::_tapSFXDictOld>();
    // May stay null, which SoundsOfTheme allows for.
    t.InjectOptional<&T::_cosmeticController>();
}
REGISTER_COMPONENT(TileMoodChangeOverlay);

}  // namespace gameplay
