// Rounds the corners of a line that is given by its corner points, for the ribbons that are laid along it.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

// On the quadratic curve from a to c that is drawn towards b; t is kept within 0 to 1.
Vector2 BezierPoint(Vector2 a, Vector2 b, Vector2 c, float t);

// Each inner point becomes `segments` + 1 points, which begin and end at most `radius` away from it and take at most
// half of each leg. A corner at which the line folds back onto itself stays as it is.
std::vector<Vector2> ApplyRoundedCorners(const std::vector<Vector2>& points, float radius, int segments);

}  // namespace gameplay
