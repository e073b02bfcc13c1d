/*
 * Shows a part and lets it shrink from 1.3 to its full size, while a copy of the ring grows and
 * fades over it.
 */
#include "ui/navigation/widgets/pictures/Landing.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"

namespace navigation {

void Land(const Ref<SceneObject>& part, const Ref<Component>& ring) {
    part->SetActive(true);
    ScaleTo(part, 1, 0.18f).From(1.3f);
    if (!ring) return;
    // A copy below the part, so that the given ring can serve again; it is destroyed once its 0.4
    // seconds are over.
    const auto opening = Instantiate(ring->Object(), part);
    opening->SetActive(true);
    FadeTo(opening->GetComponent<Image>(), 0, 0.4f);
    ScaleTo(opening, 1, 0.4f).With(Ease::OutCubic).From(0.4f).OnComplete(opening, [opening] { Destroy(opening); });
}

}  // namespace navigation
