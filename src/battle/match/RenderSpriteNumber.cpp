/*
 * Splits a number into decimal digits and gives each one a sprite, from the left, in a row of
 * renderers. RenderNumber fills numSplit and ShowArc draws from it, centring the row if asked.
 */
#include "battle/match/RenderSpriteNumber.h"

#include "engine/draw/SpriteRenderer.h"

namespace battle {

void RenderSpriteNumber::RenderNumber(int value) {
    if (value < 0 || value > maxVal) return;
    numSplit.clear();
    // The test comes last so that 0 still yields one digit. 305 is stored as 5, 0, 3.
    do numSplit.push_back(value % 10);
    while (value /= 10);
    ShowArc();
}

void RenderSpriteNumber::ShowArc() {
    float width = 0;
    for (std::size_t place = 0; place < mainRendr.size(); ++place) {
        const bool isUsed = place < numSplit.size();
        // Reads the digits backwards, so for 305 place 0 gets 3. Unused places are emptied, or
        // digits of a longer number would remain.
        mainRendr[place]->sprite = isUsed ? phase_1.at(numSplit[numSplit.size() - 1 - place]) : nullptr;
        if (isUsed) width += characterSize * mainRendr[place]->Object()->Scale().x;
    }
    if (!alignCenter) return;
    auto position = Object()->LocalPosition();
    // One digit at scale 1 gives 0; three give (0.32 - 0.96) / 2 = -0.32, a shift left by one
    // digit.
    position.x = (characterSize - width) / 2;
    Object()->SetLocalPosition(position);
}

void RenderSpriteNumber::Describe(TypeBuilder<RenderSpriteNumber>& t) {
    using R = RenderSpriteNumber;
    t.Base<Component>();
    t.Fields<&R::phase_1, &R::mainRendr, &R::maxVal, &R::alignCenter, &R::characterSize>();
    t.Operation<&R::RenderNumber>();
}
REGISTER_COMPONENT(RenderSpriteNumber);

}  // namespace battle
