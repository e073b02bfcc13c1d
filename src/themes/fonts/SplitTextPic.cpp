/*
 * Cuts one text of the table in two and gives the parts to two labels.
 */
#include "themes/fonts/SplitTextPic.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace themes {

void SplitTextPic::UpdateText() const {
    const auto text = Localization::Get("670");
    // With "[icon]" as the mark, "Earn a [icon] to go on" becomes "Earn a " and " to go on";
    // further pieces are dropped.
    const auto pieces = Split(keySplit.empty() ? text : Replace(text, keySplit, "-"), '-');
    if (!pieces.empty()) text1->SetText(pieces[0]);
    if (pieces.size() > 1) text2->SetText(pieces[1]);
}

void SplitTextPic::Describe(TypeBuilder<SplitTextPic>& t) {
    t.Base<Component>();
    t.Fields<&SplitTextPic::text1, &SplitTextPic::text2, &SplitTextPic::keySplit>();
}
REGISTER_COMPONENT(SplitTextPic);

}  // namespace themes
