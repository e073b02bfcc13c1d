/*
 * Marks the current page either by colouring one dot among copies of a template or by filling a
 * line. The number of pages must be set before OnStart, which makes the dots just once;
 * ShowIndicator then reveals and colours them. The line needs no copies and reads the number at
 * each call.
 */
#include "ui/navigation/widgets/lists/PagingManager.h"

#include "engine/data/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"

namespace navigation {

REGISTER_COMPONENT(PagingIndicator);
REGISTER_COMPONENT(PagingManager);

void Describe(EnumBuilder<PagingType>& e) { e.Values<PagingType::ThreeDot, PagingType::Line>(); }

void PagingIndicator::Describe(TypeBuilder<PagingIndicator>& t) {
    t.Base<Component>();
    t.Fields<&PagingIndicator::image, &PagingIndicator::normalColor, &PagingIndicator::selectedColor>();
}

void PagingIndicator::SetSelected(bool isSelected) {
    if (image) image->color = isSelected ? selectedColor : normalColor;
}

void PagingManager::Describe(TypeBuilder<PagingManager>& t) {
    using P = PagingManager;
    t.Base<Component>();
    t.Fields<&P::pagingType, &P::dot, &P::pivot, &P::imgProgress, &P::groupLineProgress, &P::numPage>();
    t.Operations<&P::SetUp, &P::ShowIndicator>();
}

void PagingManager::OnStart() {
    // Without copies the list stays empty, and ShowIndicator has no dots to show.
    if (Settings::GetInt("HAS_COMPLETED_SURVEY") == 1 || pagingType == PagingType::Line) return;
    for (int i = 0; i < numPage; ++i) listIndicator.emplace_back(Instantiate(dot, pivot))->Object()->SetActive(false);
}

void PagingManager::ShowIndicator(int index) {
    if (pagingType == PagingType::Line) {
        // Page index 1 of 4 fills half. At -1 or at numPage, just outside the pages, the line is
        // hidden.
        imgProgress->fillAmount = static_cast<float>(index + 1) / static_cast<float>(std::max(numPage, 1));
        groupLineProgress->SetActive(index != numPage && index != -1);
        return;
    }
    for (int i = 0; i < std::ssize(listIndicator); ++i) {
        listIndicator[i]->Object()->SetActive(true);
        listIndicator[i]->SetSelected(i == index);
    }
}

}  // namespace navigation
