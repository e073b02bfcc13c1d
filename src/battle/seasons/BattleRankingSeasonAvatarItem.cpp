/*
 * Shows one avatar with its rarity and a mark for the chosen one. A click only raises
 * OnSelectedAvatar with this card; the mark changes when the listener calls StateSelected.
 */
#include "battle/seasons/BattleRankingSeasonAvatarItem.h"

#include "battle/seasons/AvatarNotification.h"
#include "battle/seasons/SeasonPictures.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {

// May be called again on a card already in use: it is shown again, takes the new id and loses its
// mark.
void BattleRankingSeasonAvatarItem::InitUI(std::string avatarId) {
    id = std::move(avatarId);
    Object()->SetActive(true);
    LoadSeasonAvatar(this, avatar, id);
    const auto rarity = rankings::APIRankingController::GetStorageAvatar(id);
    stateType->SetState(rarity);
    typeTxt->SetText(Localization::Get("season.rarity." + rarity, rarity));
    StateSelected(false);
    if (!avatarNotification) return;
    // The notification needs the new id before Refresh, or it would refresh for the avatar that
    // the card showed before.
    avatarNotification->id = id;
    avatarNotification->Refresh();
}

void BattleRankingSeasonAvatarItem::StateSelected(bool isSelected) {
    selected->SetActive(isSelected);
    boardWhite->SetActive(!isSelected);
}

void BattleRankingSeasonAvatarItem::Describe(TypeBuilder<BattleRankingSeasonAvatarItem>& t) {
    using B = BattleRankingSeasonAvatarItem;
    t.Base<Component>();
    t.Fields<&B::avatar, &B::stateType, &B::typeTxt, &B::avatarNotification, &B::boardWhite, &B::selected>();
    t.Operation<&B::OnAvatar_Click>();
}
REGISTER_COMPONENT(BattleRankingSeasonAvatarItem);

}  // namespace battle
