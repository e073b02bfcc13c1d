/*
 * Applies a theme's sky and shore to the lake once, on creation, and keeps the template's look for
 * whatever is not given.
 */
#include "notemode/themes/NoteLake.h"

#include "app/kit/CorHelpers.h"
#include "themes/core/Lake.h"

namespace notemode {

REGISTER_COMPONENT(NoteLake);

void NoteLake::Describe(TypeBuilder<NoteLake>& t) {
    using N = NoteLake;
    t.Base<Component>();
    t.Fields<&N::sky, &N::shore, &N::skyPicture, &N::water, &N::dusk, &N::shorePictures>();
}

void NoteLake::OnCreate() {
    if (sky) skyPicture->sprite = sky;
    if (const auto colors = themes::Lake::ColorsOf(sky)) {
        dusk->color = colors->dusk;
        // Only the hue comes from the sky; the water keeps the template's transparency.
        water->color = colors->water.WithAlpha(water->color.a);
    }
    if (!shore) return;
    for (const auto& picture : shorePictures) {
        picture->sprite = shore;
        // Keeps the width and fits the height to the sprite: width 20 with a 10 by 4 sprite gives
        // 8. At scale 1 the centre then sits at 4, with the lower edge on the origin; a scale of
        // -1 mirrors it to -4.
        picture->size.y = picture->size.x * shore->Size().y / shore->Size().x;
        app::CorHelpers::SetLocalY(picture->Object(), picture->size.y * picture->Object()->LocalScale().y / 2);
    }
}

}  // namespace notemode
