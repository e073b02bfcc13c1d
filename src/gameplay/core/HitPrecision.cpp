/*
 * Lists the five hit grades, NONE included, for the enum builder.
 */
#include "gameplay/core/HitPrecision.h"

namespace gameplay {

void Describe(EnumBuilder<HitPrecision>& e) {
    using enum HitPrecision;
    e.Values<NONE, PERFECT, GREAT, GOOD, BAD>();
}

}  // namespace gameplay
