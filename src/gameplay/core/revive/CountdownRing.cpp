/*
 * Draws one moment of a countdown and keeps no time itself.
 */
#include "gameplay/core/revive/CountdownRing.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace gameplay {

void CountdownRing::Show(float seconds, float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    ring->fillAmount = share;
    // The bead starts at the top; a share of 0.25 turns it by -90 degrees.
    bead->SetAnchoredPosition(Rotate(Vector2{0, radius}, -360 * share));
    // Rounded up, so 0.2 seconds still shows 1.
    number->SetText(static_cast<int>(std::ceil(seconds)));
}

void CountdownRing::Describe(TypeBuilder<CountdownRing>& t) {
    t.Base<Component>();
    t.Fields<&CountdownRing::ring, &CountdownRing::bead, &CountdownRing::number, &CountdownRing::radius>();
}
REGISTER_COMPONENT(CountdownRing);

}  // namespace gameplay
