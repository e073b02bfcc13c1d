// What the theme shows while the chorus is played.
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/scene/Container.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileOverridedData.h"
#include "themes/core/ASLoader.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "themes/moods/ProgressiveMoodVFXHandler.h"

namespace themes {

using gameplay::ChorusVFX;
using gameplay::ChorusVFXId;
using gameplay::GamePlayCore;

namespace {

// OnMoodChange compares the incoming mood with this index and SetUpTile asks the core for its
// ranges, so the chorus objects and the chorus tiles go by the same mood.
constexpr int ChorusMood = 4;

}  // namespace

void CosmeticController::OnMoodChange(const app::Message& message) {
    if (const auto mood = message.data.Get<int>()) ChorusProgress(*mood);
}

// Only an explicit "off" acts here. Allowing the change again does not bring the cleared chorus
// back; that takes another LoadChorus.
void CosmeticController::OnCreativeThemeChange(const app::Message& message) {
    const auto drawings = message.data.Get<app::CreativeThemeChangeEventData>();
    if (drawings && !drawings->enableChorusMoodChange) ClearCurrentChorus();
}

void CosmeticController::OnGameplayEndlessStart(const app::Message&) {
    if (_moodFever) _moodFever->SetActive(false);
}

// Fever has a background of its own, or else effects and tiles.
bool CosmeticController::IsChorusWanted(bool asBackground) const {
    const auto& fever = app::Singleton::FeatureConfig()->FeverMode;
    if (!fever.IsEnabled()) return false;
    const auto config = fever.Config();
    // The flag picks one of the two kinds: with IsEnableBackground true, only IsChorusWanted(true)
    // can hold, so _moodFever may show and LoadChorus loads nothing; with false it is the reverse.
    // An excluded theme gets neither.
    return config.IsEnableBackground == asBackground &&
           !(_themeManager && config.IsThemeExcluded(_themeManager->GetCurrentThemeID()));
}

void CosmeticController::ChorusProgress(int moodIndex) {
    const bool isChorus = moodIndex == ChorusMood;
    // Stores the new state and goes on only when it differs from the old one. From false, the
    // moods 2, 4, 4, 1 act twice: the first 4 shows, the 1 hides.
    if (std::exchange(_status, isChorus) == isChorus) return;
    if (_currentChorus) _currentChorus->Object()->SetActive(_status);
    if (_moodFever && IsChorusWanted(true)) _moodFever->SetActive(_status);
}

void CosmeticController::LoadChorus(const Ref<ThemeController>& theme) {
    ClearCurrentChorus();
    if (theme && theme->IsFullBackground()) LoadChorus(theme->chorusId);
}

// Runs twice for a chorus that is not loaded yet. The first pass finds no entry and starts the
// loader; OnLoadChorusComplete then stores the copy and calls again, and this time the loop finds
// it and SetUpTile adds its tiles. The loop stands before the test for None, so that the other
// choruses are hidden in that case too.
void CosmeticController::LoadChorus(ChorusVFXId chorusId) {
    ClearCurrentChorus();
    if (!IsChorusWanted(false) || ProgressiveMoodVFXHandler::IsInForce()) return;
    for (const auto& [id, chorus] : _chorusLoaded) {
        if (!chorus) continue;
        // _status counts here because ChorusProgress acts only on a change: a chorus that arrives
        // while mood 4 is already on would otherwise stay hidden until the next one.
        chorus->Object()->SetActive(id == chorusId && _status);
        if (id != chorusId) continue;
        _currentChorus = chorus;
        if (const auto core = GamePlayCore::Instance()) chorus->SetPerfectLineRoot(core->bottom);
    }
    if (chorusId == ChorusVFXId::None) return;
    if (_currentChorus) return SetUpTile(0);
    chorusLoader = MakeShared<ChorusASLoader>();
    chorusLoader->OnError({this, [this, chorusId](const std::string& error) { OnLoadChorusError(chorusId, error); }})
        .OnLoaded({this, [this, chorusId](const Asset<Template>& loaded) { OnLoadChorusComplete(chorusId, loaded); }})
        .StartLoad(Lower(ToText(chorusId)));
}

void CosmeticController::OnLoadChorusError(ChorusVFXId chorusId, const std::string& error) {
    app::LogV2::Log(Format("Chorus {0} load error : {1} => using default", chorusId, error));
    if (!_chorusDefault) return;
    // The default is stored under the id that failed, so later requests for that id find it and
    // load nothing. It also ends the recursion: if Default itself fails, the next call finds this
    // entry instead of starting another load.
    _chorusLoaded.Set(chorusId, _chorusDefault);
    LoadChorus(ChorusVFXId::Default);
}

void CosmeticController::OnLoadChorusComplete(ChorusVFXId chorusId, const Asset<Template>& loaded) {
    const auto object = Copy(loaded->Root(), themesParent);
    // Hidden at once, so that the copy is not seen before LoadChorus has decided by _status
    // whether it should be.
    object->SetActive(false);
    const auto chorus = object->GetComponent<ChorusVFX>();
    if (!chorus) {
        Destroy(object);
        return OnLoadChorusError(chorusId, "no chorus component founded");
    }
    _chorusLoaded.Set(chorusId, chorus);
    LoadChorus(chorusId);
}

// In each pass, for the tiles of the chorus.
void CosmeticController::SetUpTile(int) {
    const auto core = GamePlayCore::Instance();
    if (!_currentChorus || !dataTheme || !dataTheme->usingChorusTile || !core || !core->TileProvider) return;
    const auto ranges = core->FindMoodRange(ChorusMood);
    if (ranges.empty()) return;
    // An override that is already with the tile provider only gets new ranges. Adding one in each
    // pass would pile them up, while ClearCurrentChorus removes just the one kept in the field.
    if (tileOverrideAdded) return tileOverrideAdded->SetRanges(ranges);
    tileOverrideAdded = MakeShared<gameplay::TileOverridedData>(ranges, _currentChorus->GetTiles(), _resolver);
    core->TileProvider->AddTileOverride(tileOverrideAdded);
}

void CosmeticController::ClearCurrentChorus() {
    if (_currentChorus) _currentChorus->Object()->SetActive(false);
    _currentChorus = nullptr;
    const auto core = GamePlayCore::Instance();
    // The field is emptied together with the removal. If it kept the old override, SetUpTile would
    // set ranges on something the provider no longer has and never add the tiles of the next
    // chorus. The chorus objects stay in _chorusLoaded for reuse.
    const auto tiles = std::exchange(tileOverrideAdded, nullptr);
    if (tiles && core && core->TileProvider) core->TileProvider->RemoveOverride(tiles);
}

}  // namespace themes
