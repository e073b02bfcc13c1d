// Forwards to its new place, for rooms that still ask here.
#pragma once
#include "gameplay/core/scene/GamePlaySceneController.h"
