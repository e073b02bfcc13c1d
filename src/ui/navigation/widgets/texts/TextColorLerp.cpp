/*
 * Each change of a colour or, while enabled, of the progress works the blend out anew, so the
 * order of calls does not matter. Colours assigned by code win over the described ones until they
 * are reset.
 */
#include "ui/navigation/widgets/texts/TextColorLerp.h"

#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(TextColorLerp);

void TextColorLerp::Describe(TypeBuilder<TextColorLerp>& t) {
    t.Base<Component>();
    t.Fields<&TextColorLerp::from, &TextColorLerp::to>();
    t.Property<&TextColorLerp::Progress, &TextColorLerp::SetProgress>("progress");
}

void TextColorLerp::SetColorFrom(Color color) {
    assignedFrom = color;
    Show();
}

void TextColorLerp::SetColorTo(Color color) {
    assignedTo = color;
    Show();
}

void TextColorLerp::ResetColors() {
    assignedFrom = assignedTo = std::nullopt;
    Show();
}

void TextColorLerp::SetProgress(float share) {
    progress = share;
    // While disabled only the number is kept; OnEnable shows it.
    if (IsActiveAndEnabled()) Show();
}

void TextColorLerp::Show() {
    GetComponent<Label>()->color = Lerp(assignedFrom.value_or(from), assignedTo.value_or(to), progress);
}

}  // namespace navigation
