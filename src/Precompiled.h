// Compiled once for the game: the engine's interfaces that nearly every class uses. Never a header of the game, for
// each change to it would compile everything again.
#pragma once
#include "engine/Precompiled.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Record.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/After.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Element.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
