// Dark skies have fewer colours than rows of texels, and show stripes. Here each stripe dissolves into the next, in a
// grain too fine to be seen. For pictures without clear parts.
#pragma once
#include "Drawing.h"

namespace pictures {

void AddGrain(Pixels& pixels);

}  // namespace pictures
