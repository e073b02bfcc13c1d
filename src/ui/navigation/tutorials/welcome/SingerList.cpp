/*
 * Fills the cards with artists from a data asset and lets each be marked by a click. Whether a
 * card is picked is kept only in its itemVS, so NumberOfPickedItem counts the cards afresh. A
 * click flips that state and raises the card's event, which the list passes on as its own.
 */
#include "ui/navigation/tutorials/welcome/SingerList.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

REGISTER_TYPE(SingerItemDataAsset);
REGISTER_COMPONENT(SingerItem);
REGISTER_COMPONENT(SingerList);

void SingerItemData::Describe(TypeBuilder<SingerItemData>& t) {
    t.Fields<&SingerItemData::name, &SingerItemData::avatar>();
}

void SingerItemDataAsset::Describe(TypeBuilder<SingerItemDataAsset>& t) {
    t.Base<SettingsAsset>();
    t.Field<&SingerItemDataAsset::Value>();
}

void SingerItem::Describe(TypeBuilder<SingerItem>& t) {
    t.Base<Component>();
    t.Fields<&SingerItem::singerImage, &SingerItem::singerName, &SingerItem::itemVS>();
    t.Operation<&SingerItem::OnItemClicked>();
}

void SingerItem::Init(const SingerItemData& data) {
    itemData = data;
    singerImage->sprite = data.avatar;
    singerName->SetText(data.name);
    // An earlier pick ends here, as Refresh runs whenever the list is enabled.
    itemVS->SetStateWithoutTransition(0);
}

bool SingerItem::IsPicked() const { return itemVS && itemVS->state() == 1; }

void SingerItem::OnItemClicked() {
    using analytics::AnalyticsHelper;
    itemVS->SetState(IsPicked() ? 0 : 1);
    // Reads the state just set, so marking is logged and unmarking is not; both raise the event
    // below.
    if (itemData && IsPicked())
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::INTRO_04_SINGERPICK, "singername", itemData->name);
    OnItemSelected.Raise(this);
}

void SingerList::Describe(TypeBuilder<SingerList>& t) {
    t.Base<Component>();
    t.Fields<&SingerList::items, &SingerList::dataAsset>();
}

void SingerList::Refresh() {
    // Stops at the shorter of the two: eight cards and five artists fill five cards and leave
    // three as they were.
    for (std::size_t i = 0; i < std::min(items.size(), dataAsset->Value.size()); ++i) {
        items[i]->Init(dataAsset->Value[i]);
        items[i]->OnItemSelected.AddOnce(this, &SingerList::Forward);
    }
}

int SingerList::NumberOfPickedItem() const {
    return static_cast<int>(std::ranges::count_if(items, [](const auto& item) { return item->IsPicked(); }));
}

}  // namespace navigation
