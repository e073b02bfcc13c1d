/*
 * Waits until the target has a size, then sets the width of me from the target's height and the
 * picture's proportions, or from its plain width.
 */
#include "gameplay/core/FitWidthAspect.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace gameplay {

void FitWidthAspect::OnChange() {
    // A wait from an earlier call ends here, so two never set the width.
    fitting.Stop();
    if (target && me) fitting = RunRoutine(FitWhenLaidOut());
}

Routine FitWidthAspect::FitWhenLaidOut() {
    while (target->Width() <= 0 || target->Height() <= 0) {
        if (meGroup) meGroup->alpha = 0;
        co_await Seconds(0.1);
    }
    const float width = target->Width(), height = target->Height();
    const bool isWide = width > height && nativeSizeTarget.y > 0;
    // A 200 by 100 picture in a 500 by 150 target gives 300.
    me->SetSize({isWide ? nativeSizeTarget.x * height / nativeSizeTarget.y : width, me->Height()});
    if (meGroup) meGroup->alpha = 1;
}

void FitWidthAspect::Describe(TypeBuilder<FitWidthAspect>& t) {
    t.Base<Component>();
    t.Fields<&FitWidthAspect::target, &FitWidthAspect::me, &FitWidthAspect::meGroup,
             &FitWidthAspect::nativeSizeTarget>();
}
REGISTER_COMPONENT(FitWidthAspect);

}  // namespace gameplay
