// What the older way of play, in which the music runs only while notes are hit, shares between its scenes.
// Stub: it holds what level preparation hands over, and no challenge is ever on.
#pragma once
#include "engine/scene/Asset.h"
#include "engine/sound/AudioClip.h"
#include "notemode/Room.h"
#include "songs/NoteData.h"
#include "songs/SongTypes.h"

namespace notemode {

class ActionPhaseBGMainGameController;

class CantivoGameplayData {
public:
    static inline Static<Ref<ActionPhaseBGMainGameController>> currentThemes;
    static inline Static<songs::Difficulty> difficult{songs::Difficulty::Normal};
    static inline Static<std::vector<Shared<songs::Cantivo::NoteData>>> notesData;
    static inline Static<Asset<AudioClip>> backgroundTrack;

    static bool IsChallengeMode() { return false; }
};

}  // namespace notemode
