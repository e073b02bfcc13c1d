/*
 * Decides whether the tile a player lost on earns a free revive, and carries that revive out. A
 * note's type is turned into a tutorial kind, which must still be in _tutorials and be allowed by
 * its feature flag. CheckShowTutorial only answers; ShowTutorial strikes the kind off and hands
 * over to TutorialAction, which continues the board, logs it and calls back. InitializeTutorials
 * has to fill the set first, for an empty one refuses every tile.
 */
#include "gameplay/core/GameplayTutorialManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "player/session/GlobalService.h"

namespace gameplay {

namespace {

// Both flick types share one kind, so a revive spent on a Single_Flick is gone for a
// Dual_Single_Flick too. Types that aren't in the map give None.
MusicTut TutorialOf(NoteDataType type) {
    using enum NoteDataType;
    using enum MusicTut;
    static const std::map<NoteDataType, MusicTut> tutorials = {
        {Slide, SlideTile_Tutorial},
        {Single_Flick, FlickTile_Tutorial},
        {Dual_Single_Flick, FlickTile_Tutorial},
        {Wavy, WavyTile_Tutorial},
        {Trace_Tile, TraceNote_Tutorial},
        {Spam, SpamTile_Tutorial},
        {All_Lane_Flick, AllLaneFlickTile_Tutorial},
    };
    const auto found = tutorials.find(type);
    return found == tutorials.end() ? None : found->second;
}

struct TutorialRevive {
    bool isAllowed = false;
    const char* name = "";  // for analytics
};

TutorialRevive ReviveOf(MusicTut kind) {
    const auto& flags = *app::Singleton::FeatureConfig();
    switch (kind) {
        using enum MusicTut;
        case SlideTile_Tutorial:
            return {flags.SlideTile.Config().SlideTileTutSessionRevive, "slide_tile_tutorial"};
        case FlickTile_Tutorial:
            return {flags.WavyAndFlickNote.Config().FlickNoteTutSessionRevive, "flick_note_tutorial"};
        case WavyTile_Tutorial:
            return {flags.WavyAndFlickNote.Config().WavyNoteTutSessionRevive, "wavy_note_tutorial"};
        case TraceNote_Tutorial:
            return {flags.TraceNote.Config().TraceNoteTutSessionRevive, "trace_note_tutorial"};
        case SpamTile_Tutorial:
            return {flags.SpamNote.Config().SpamNoteTutSessionRevive, "spam_tile_tutorial"};
        case AllLaneFlickTile_Tutorial:
            return {flags.AllLaneFlickNote.Config().AllLaneFlickNoteTutSessionRevive, "all_lane_flick_tile_tutorial"};
        // None and the kinds without a case come back with isAllowed false, so they don't revive
        // even if they stand in _tutorials.
        default:
            return {};
    }
}

}  // namespace

void Describe(EnumBuilder<MusicTut>& e) {
    using enum MusicTut;
    e.Values<None, SlideTile_Tutorial, CompanionTile_Tutorial, BigTile_Tutorial, FlickTile_Tutorial, WavyTile_Tutorial,
             TraceNote_Tutorial, SpamTile_Tutorial, SpamTile_ZOD_Tutorial, AllLaneFlickTile_Tutorial>();
}

void GameplayTutorialManager::InitializeTutorials(const std::vector<MusicTut>& tutorials) {
    // Replaces what was left of an earlier list; a kind listed twice still gives one revive.
    _tutorials = {tutorials.begin(), tutorials.end()};
}

bool GameplayTutorialManager::CheckShowTutorial(const Ref<Tracked>& target, MusicTut& kind) const {
    kind = MusicTut::None;
    const auto tile = target.As<TileBase>();
    return tile && CheckTileForTutorial(*tile, kind);
}

bool GameplayTutorialManager::CheckTileForTutorial(const TileBase& tile, MusicTut& kind) const {
    kind = tile.noteData ? TutorialOf(tile.noteData->type) : MusicTut::None;
    return _tutorials.contains(kind) && ReviveOf(kind).isAllowed;
}

void GameplayTutorialManager::ShowTutorial(MusicTut tutorialType, const Callback<>& callBack) {
    // Struck off before the action, so a check made during Continue or the callback finds the kind
    // used up.
    _tutorials.erase(tutorialType);
    TutorialAction(tutorialType, callBack);
}

void GameplayTutorialManager::TutorialAction(MusicTut tutorialType, const Callback<>& callBack) {
    const auto revive = ReviveOf(tutorialType);
    if (const auto core = GamePlayCore::Instance(); core && revive.isAllowed) {
        core->Continue();
        analytics::AnalyticsHelper::LogEventSongRevive(player::GlobalService::Instance()->CurrentSongPlay(),
                                                       Counter::continue_count, "normal", revive.name);
    }
    // Runs whether or not there was a revive, so the caller also hears back without a board or
    // with the flag off.
    callBack();
}

}  // namespace gameplay
