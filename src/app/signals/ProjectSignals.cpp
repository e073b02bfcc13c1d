/*
 * Lists the values of two enums for the engine; a value added in the header must be added here
 * too.
 */
#include "app/signals/ProjectSignals.h"

namespace app {

void Describe(EnumBuilder<ToastPosition>& e) {
    using enum ToastPosition;
    e.Values<Center, Top, Bottom, Custom>();
}

void Describe(EnumBuilder<VfxId>& e) {
    using enum VfxId;
    e.Values<TextScoreVFX, MoodEffect, BGEffect, SoundWavePerfectLine, GlowPerfectLine, TapEffect, GreatHitEffect>();
}

}  // namespace app
