/*
 * Turns a list of granted rewards into rows of a popup and removes them again on closing. Show
 * merges the rewards through GroupStackableItem, makes a view from each reward's template and
 * fills it through the virtual SetData, so the popup itself needs to know nothing about coins or
 * songs. The views stay listed until Close destroys them, and the claim button does no more than
 * call Close.
 */
#include "ui/home/journey/LevelJourneyRewardPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace home {

REGISTER_COMPONENT(CoinRewardItemView);
REGISTER_COMPONENT(SongRewardItemView);
REGISTER_COMPONENT(LevelJourneyRewardPopup);

// ---- the gifts

void RewardItemView::Describe(TypeBuilder<RewardItemView>& t) {
    t.Base<Component>();
    t.Field<&RewardItemView::_itemText>();
}

void CoinRewardItemView::Describe(TypeBuilder<CoinRewardItemView>& t) { t.Base<RewardItemView>(); }

void CoinRewardItemView::SetData(const player::RewardItemData& data, const player::RewardItemIconData&) {
    _itemText->SetText(Format("×{0:N0}", data.Amount));
}

void SongRewardItemView::Describe(TypeBuilder<SongRewardItemView>& t) {
    t.Base<RewardItemView>();
    t.Fields<&SongRewardItemView::_songName, &SongRewardItemView::_icon>();
}

void SongRewardItemView::SetData(const player::RewardItemData& data, const player::RewardItemIconData& iconData) {
    _songName->SetText(data.ItemName);
    _icon->UpdateImageURL(iconData.IconURL);
}

// ---- the popup

void LevelJourneyRewardPopup::Describe(TypeBuilder<LevelJourneyRewardPopup>& t) {
    using P = LevelJourneyRewardPopup;
    t.Base<Component>();
    t.Fields<&P::_claimButton, &P::_rewardItemContainer, &P::_scrollRect, &P::_scrollTriggerAmount, &P::_onOpenSFX>();
    t.Inject<&P::_resolver>();
    t.Operation<&P::Close>();
}

void LevelJourneyRewardPopup::OnCreate() { _claimButton->OnClick.Add(this, &LevelJourneyRewardPopup::Close); }

// Keeps the order of first appearance and leaves out empty items. Stackable items of one type run
// into the first of that type: coins 50, a song and coins 50 become coins 100 and the song. Items
// that don't stack keep a row each, even when their types match.
LevelJourneyRewardPopup::Items LevelJourneyRewardPopup::GroupStackableItem(const Items& items) {
    Items grouped;
    for (const auto& item : items) {
        if (item->IsEmpty()) continue;
        const auto stack = std::ranges::find_if(grouped, [&](const auto& one) { return one->Type() == item->Type(); });
        if (item->Stackable() && stack != grouped.end())
            (*stack)->Data.Amount += item->Data.Amount;
        else
            grouped.push_back(item);
    }
    return grouped;
}

void LevelJourneyRewardPopup::Show(const Items& items) {
    const auto grouped = GroupStackableItem(items);
    if (grouped.empty()) return;
    Object()->SetActive(true);
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(_onOpenSFX);
    for (const auto& item : grouped) {
        // A reward without a template gets no row, so there can be fewer views than grouped items.
        if (!item->GetItemViewTemplate()) continue;
        views.push_back(_resolver->Instantiate(item->GetItemViewTemplate()->Root(), _rewardItemContainer));
        views.back()->GetComponent<RewardItemView>()->SetData(item->Data, item->GetItemIconData());
    }
    // Counts the rows made, not the rewards given: with the default of 3, three rows stay put and
    // four can scroll.
    _scrollRect->SetEnabled(std::ssize(views) > _scrollTriggerAmount);
}

void LevelJourneyRewardPopup::Close() {
    Object()->SetActive(false);
    // The list is emptied as the loop takes it over, so the next Show counts from zero.
    for (const auto& view : std::exchange(views, {})) Destroy(view);
}

}  // namespace home
