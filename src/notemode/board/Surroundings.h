// What nearly every source of the note board asks for, under short names.
#pragma once
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace notemode {

inline InGameUIControllerSyncOp3& Board() { return **InGameUIControllerSyncOp3::Instance; }
inline CantivoGameplayData& GameData() { return *CantivoGameplayData::Instance(); }
inline player::GlobalService& Session() { return *player::GlobalService::Instance(); }
inline songs::ConfigSongDataItem& Song() { return *Session().CurrentSongPlay(); }
inline const config::GameConfigModel& Config() { return *config::ConfigManager::Instance()->configs; }
inline bool IsBattle() { return Session().playmode == player::GAME_PLAY_MODE::ONLINE; }
// The board's own notes are used, and not the theme's.
inline bool HasPlainNotes() { return Session().actionPhaseThemes == "DEFAULT" || !Session().GetStylesTiles(); }

inline void SetScaleY(const Ref<SceneObject>& object, float y) {
    const auto scale = object->LocalScale();
    object->SetLocalScale({scale.x, y, scale.z});
}

}  // namespace notemode
