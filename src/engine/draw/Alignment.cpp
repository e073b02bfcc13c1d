/*
 * Gives the nine alignments to the enum's description, row by row from the upper left.
 */
#include "engine/draw/Alignment.h"

namespace engine {

void Describe(EnumBuilder<Alignment>& e) {
    using enum Alignment;
    e.Values<UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter,
             LowerRight>();
}

}  // namespace engine
