/*
 * Shifts parts of the display by adding to where they already stand: the score whenever a theme is
 * applied, and a list of other objects once at the start, by one of two amounts depending on the
 * notch.
 */
#include "gameplay/effects/hud/HudOffsets.h"

#include "themes/core/CosmeticController.h"
#include "ui/navigation/widgets/layout/SafeArea.h"

namespace gameplay {

void ScoreIngameOffset::OnCreate() {
    if (_cosmeticController) _cosmeticController->OnThemeApplied.Add(this, &ScoreIngameOffset::OnThemeApplied);
}

void ScoreIngameOffset::OnThemeApplied() {
    const Vector2 offset = _cosmeticController->GetScoreIngameOffset();
    // Takes the former offset back while adding the new one. After an offset of 10, one of 4 moves
    // the score by -6, so offsets do not pile up, even when the same theme is applied again.
    Object()->SetLocalPosition(Object()->LocalPosition().XY() + offset - std::exchange(applied, offset));
}

void ScoreIngameOffset::Describe(TypeBuilder<ScoreIngameOffset>& t) {
    t.Base<Component>();
    t.InjectOptional<&ScoreIngameOffset::_cosmeticController>();
}
REGISTER_COMPONENT(ScoreIngameOffset);

void FixPositionIPX::OnStart() {
    const bool hasNotch = navigation::NotchScreenUtils::IsNotchScreen(navigation::NotchScreenOrientaton::Portrait);
    for (const auto& [target, plain, forNotch] : FixPositonObjects)
        if (target) target->SetLocalPosition(target->LocalPosition() + (hasNotch ? forNotch : plain));
}

void FixPositionIPX::ObjectPositionInfo::Describe(TypeBuilder<ObjectPositionInfo>& t) {
    t.Fields<&ObjectPositionInfo::Target, &ObjectPositionInfo::DeltaChange, &ObjectPositionInfo::DeltaChangeForNotch>();
}

void FixPositionIPX::Describe(TypeBuilder<FixPositionIPX>& t) {
    t.Base<Component>();
    t.Field<&FixPositionIPX::FixPositonObjects>();
}
REGISTER_COMPONENT(FixPositionIPX);

}  // namespace gameplay
