/*
 * Hands a tap on the button of the same object, if it has one, to OnClickButtonCard, and passes
 * requests to unfold to the list under the view's data index.
 */
#include "ui/navigation/widgets/lists/CellView.h"

#include "engine/ui/Button.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace navigation {

REGISTER_COMPONENT(CellView);

void CellView::Describe(TypeBuilder<CellView>& t) {
    t.Base<Component>();
    t.Field<&CellView::sizeDifference>();
}

void CellView::OnCreate() {
    if (const auto button = GetComponent<Button>()) button->OnClick.Add(this, &CellView::OnClickButtonCard);
}

void CellView::SetExpanded(bool on) {
    if (list) list->SetExpanded(dataIndex, on);
}

}  // namespace navigation
