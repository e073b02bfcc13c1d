/*
 * Sets the WorldText beside it from textKey, looked up anew at each enable, so a change in the
 * table shows only then.
 */
#include "gameplay/effects/streak/LocalizedWorldText.h"

#include "engine/data/Localization.h"
#include "engine/draw/WorldText.h"

namespace gameplay {

void LocalizedWorldText::OnEnable() { GetComponent<WorldText>()->SetText(Localization::Get(textKey)); }

void LocalizedWorldText::Describe(TypeBuilder<LocalizedWorldText>& t) {
    t.Base<Component>();
    t.Field<&LocalizedWorldText::textKey>();
}
REGISTER_COMPONENT(LocalizedWorldText);

}  // namespace gameplay
