/*
 * Loops a clip and alters the clouds at the first star, shows an object at the second and
 * recolours the clouds at the third.
 */
#include "themes/variants/ThemeSummer.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"

namespace themes {

void ThemeSummer::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) PlayAtRandom(ballAnm, 8, 20);
    if (star == 2) Show(chim, true);
    for (const auto& cloud : clouds) {
        if (!cloud) continue;
        if (star == 1) {
            cloud->speed = speed_1_star_clouds;
            // Follows the speed: 15 gives a delay of 10.
            cloud->randomDelay = speed_1_star_clouds - 5;
        }
        // Used unchecked, so each listed cloud needs its rend by the third star.
        if (star == 3) cloud->rend->color = colorClouds;
    }
}

void ThemeSummer::Describe(TypeBuilder<ThemeSummer>& t) {
    using T = ThemeSummer;
    t.Base<ThemeWithLoop>();
    t.Fields<&T::ballAnm, &T::clouds, &T::speed_1_star_clouds, &T::chim, &T::colorClouds>();
}
REGISTER_COMPONENT(ThemeSummer);

}  // namespace themes
