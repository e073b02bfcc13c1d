/*
 * Shows a tab as chosen or not, through whichever of its two parts are set.
 */
#include "ui/navigation/widgets/buttons/FilterTab.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(FilterTab);

void FilterTab::Describe(TypeBuilder<FilterTab>& t) {
    using F = FilterTab;
    t.Base<Component>();
    t.Fields<&F::_colorTextActive, &F::_colorTextInActive, &F::_bg, &F::_text>();
}

void FilterTab::SetActive(bool active) {
    // Switches the background's own object, so the text must not lie beneath it.
    if (_bg) _bg->Object()->SetActive(active);
    if (_text) _text->color = active ? _colorTextActive : _colorTextInActive;
}

}  // namespace navigation
