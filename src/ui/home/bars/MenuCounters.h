// How the bars of the older menus show that an amount has changed.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"

namespace home {

// For a second, with a sound and what `show` plays. A later change takes the place of one that still counts.
void CountInMenu(const Ref<Label>& label, const Ref<ClipPlayer>& show, int from, int to, float delay);
// "+50" rises from `rest`, which the first call fills in, and is hidden before `then`.
void RaiseGain(const Ref<Label>& label, std::optional<Vector2>& rest, int gain, Callback<> then);
// Hidden when no time is left, and while lives have no end.
void ShowTimeToNextLife(int seconds, const Ref<SceneObject>& countdown, const Ref<Label>& time,
                        const Ref<Label>& lives);

}  // namespace home
