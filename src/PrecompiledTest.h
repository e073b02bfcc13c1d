// Compiled once for the game's tests.
#pragma once
#include "Precompiled.h"
#include "engine/PrecompiledTest.h"
#include "engine/testing/TestApp.h"
