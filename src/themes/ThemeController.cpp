/*
 * Gathers the tiles, icon and loss sprite set on the theme into one tile set and hands that out.
 * The set is built from the fields at the first request and kept, so the fields have to be filled
 * before then. The rest describes the component and holds the base versions of hooks that kinds of
 * themes override.
 */
#include "themes/ThemeController.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/TileStart.h"

namespace themes {

const gameplay::TileSet& ThemeController::GetTileSet() {
    // The optional tells "not built yet" from a set that is merely empty. Later changes to tiles,
    // tileStart, icon or spriteLose do not reach the kept set. The reference points into this
    // component and is valid no longer than it.
    if (!tileSet) tileSet = {.icon = icon, .tiles = tiles, .tileStart = tileStart, .tileLose = spriteLose};
    return *tileSet;
}

// --- still to come

void ThemeController::ChangeMoodColor(int) {}
void ThemeController::SetupMoodChangeColors() {}
bool ThemeController::IsLaneSeparatorsHidden() const { return false; }
void ThemeController::OnReplay(const app::ReplaySignal&) {}
void ThemeController::OnSyncLineChanged(const app::Message&) {}
void ThemeController::OnChangeActionPhase(const app::Message&) {}
void ThemeController::OnMoodChange(const app::Message&) {}
void ThemeController::ChangeBgMainSprite(int) {}
int ThemeController::ValidateMoodIndex(int index) const { return index; }
void ThemeController::ReplacePerfectAreaVisual() {}
void ThemeController::InitThemeVisual() {}
// Waits, then calls the virtual ChangeBgMainSprite, so an override of that is used here as well.
// The index is passed on as given.
Routine ThemeController::DelayChangeBG(float seconds, int index) {
    co_await Seconds(seconds);
    ChangeBgMainSprite(index);
}

void ThemeController::Describe(TypeBuilder<ThemeController>& t) {
    t.Base<Component>();
    // The lists of line objects, scale, the mood colours and the built tile set are left out: they
    // are not part of what is described.
    t.Fields<&ThemeController::isDark, &ThemeController::tiles, &ThemeController::tileStart,
             &ThemeController::spriteLose, &ThemeController::icon, &ThemeController::canSwitchTileSet,
             &ThemeController::isSelectTheme, &ThemeController::chorusId, &ThemeController::usingChorusTile,
             &ThemeController::bgSprite, &ThemeController::moodChangeBgs, &ThemeController::mapIndexForBg,
             &ThemeController::timeChangeBg, &ThemeController::perfectImg, &ThemeController::laneLine,
             &ThemeController::shouldSwitchLine, &ThemeController::customMoodObject, &ThemeController::_themeConfig,
             &ThemeController::fadeOutDuration>();
    // Optional, so the bus can be none and has to be checked before use.
    t.InjectOptional<&ThemeController::_signalBus>();
}
REGISTER_COMPONENT(ThemeController);

}  // namespace themes
