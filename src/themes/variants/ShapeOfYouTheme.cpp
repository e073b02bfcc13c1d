/*
 * Turns stars 1 and 2 into three-second fades; other values leave the picture alone.
 */
#include "themes/variants/ShapeOfYouTheme.h"

namespace themes {

void ShapeOfYouTheme::OnChangeActionPhase(const app::Message& message) {
    if (const int star = message.data.Get<int>(0); star == 1 || star == 2) ShowPhase(star, FADE_DURATION);
}
REGISTER_COMPONENT(ShapeOfYouTheme);

}  // namespace themes
