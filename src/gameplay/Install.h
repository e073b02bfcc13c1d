// What the scope of the gameplay scene offers to everything in that scene: the board, its rules, and what follows a
// loss. The scope is told its parts by the scene's file; one that is none is left out.
#pragma once
#include "engine/scene/ContainerBuilder.h"
#include "gameplay/Room.h"

namespace gameplay {

class ComboManager;
class GamePlayCore;
class GamePlaySceneController;
class NoteHitPrecisionLogic;

struct PlayParts {
    Ref<GamePlaySceneController> controller;
    Ref<GamePlayCore> core;
    Ref<NoteHitPrecisionLogic> grades;
    Ref<ComboManager> combo;
    Ref<Component> progressBar;
};

void InstallPlay(ContainerBuilder& builder, const PlayParts& parts);

// `above`: the container in which the player's profile is found, as it is when the scene is built.
void InstallLoseProcesses(ContainerBuilder& builder, const Ref<Container>& above);

}  // namespace gameplay
