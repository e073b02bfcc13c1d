/*
 * Fills a list of avatar cards and applies a choice as soon as a card is tapped. OnSet takes the
 * ids, adds the social picture, listens to the event that all cards share, and fills cards that
 * are kept from one showing to the next. HandleSelectedAvatar moves the mark and sets the avatar.
 * The card remembered in `previous` also tells OnBeforeHide whether there is a choice to announce
 * and save.
 */
#include "battle/seasons/BattleRankingSeasonAvatarPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "battle/seasons/SeasonPictures.h"
#include "config/GameConst.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"

namespace battle {

using player::PlayerDataService;
using rankings::APIRankingController;

namespace {

// Social ids are made in OfferSocialPicture by adding this marker to the account's id, so finding
// it in an id is enough to tell them.
bool IsSocialAvatar(const std::string& id) { return id.find(config::GameConst::AVARTAR_FACEBOOK) != id.npos; }

}  // namespace

void BattleRankingSeasonAvatarPopup::OnSet(const Value& data) {
    const auto ids = data.Get<std::vector<std::string>>();
    if (!ids) return;
    listAvatar = *ids;
    // Cards are reused, so the one chosen last time would be taken for a repeat and stay without
    // its mark.
    previous = nullptr;
    OfferSocialPicture();
    BattleRankingSeasonAvatarItem::OnSelectedAvatar->AddOnce(this,
                                                             &BattleRankingSeasonAvatarPopup::HandleSelectedAvatar);

    const auto worn = APIRankingController::Instance()->Avatar();
    auto& items = listBattleRankingSeasonAvatarItem;
    for (std::size_t i = 0; i < listAvatar.size(); ++i) {
        // Cards are made only when the kept ones run out: with 5 cards and 7 ids, two are added.
        if (i == items.size()) items.push_back(Instantiate(itemTemplate, parent));
        items[i]->InitUI(listAvatar[i]);
    }
    // A joined account may have fewer than were shown before.
    for (std::size_t i = listAvatar.size(); i < items.size(); ++i) items[i]->Object()->SetActive(false);
    // After all are filled, for a choice makes every one count as seen.
    const auto own = std::ranges::find(listAvatar, worn);
    // This counts as a choice too, so OnBeforeHide announces and saves even if the player taps
    // nothing.
    if (!worn.empty() && own != listAvatar.end()) HandleSelectedAvatar(items[own - listAvatar.begin()]);
}

// Puts the social picture first in the list on show and in the player's record, which are separate
// copies. The count keeps it from being added again at the next showing. Without an account
// nothing changes.
void BattleRankingSeasonAvatarPopup::OfferSocialPicture() {
    const auto& socialId = PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    if (socialId.empty()) return;
    const auto id = socialId + config::GameConst::AVARTAR_FACEBOOK;
    const auto record = APIRankingController::Instance()->RankingData();
    if (record->curAvatarType.empty()) record->curAvatarType = id;
    for (auto* list : {&listAvatar, &record->allAvatar})
        if (std::ranges::count(*list, id) == 0) list->insert(list->begin(), id);
}

void BattleRankingSeasonAvatarPopup::HandleSelectedAvatar(const Ref<BattleRankingSeasonAvatarItem>& item) {
    if (!item || item == previous) return;
    if (previous) previous->StateSelected(false);
    previous = item;
    item->StateSelected(true);
    chosenId = item->id;
    // The social picture is set as an empty id, while chosenId keeps the full one to load the
    // large picture.
    APIRankingController::Instance()->SetAvatar(IsSocialAvatar(chosenId) ? "" : chosenId);
    LoadSeasonAvatar(this, avatar, chosenId);
}

void BattleRankingSeasonAvatarPopup::BtnClose_Click() {
    LogEventPopupClosed();
    OnClose();
}

// An empty id means the social picture if there is an account, logged as "fb", and otherwise
// "default". Other ids are logged in lower case, unless they hold the social marker.
void BattleRankingSeasonAvatarPopup::LogEventPopupClosed() const {
    const auto worn = APIRankingController::Instance()->Avatar();
    const bool hasAccount = !PlayerDataService::Instance()->GetPlayerData()->facebook_id.empty();
    const bool isSocial = worn.empty() ? hasAccount : IsSocialAvatar(worn);
    analytics::AnalyticsHelper::LogAvatarChangeClosed(int(listAvatar.size()),
                                                      isSocial ? "fb" : (worn.empty() ? "default" : Lower(worn)));
}

void BattleRankingSeasonAvatarPopup::OnBeforeHide() {
    SVView::OnBeforeHide();
    BattleRankingSeasonAvatarItem::OnSelectedAvatar->Remove(this,
                                                            &BattleRankingSeasonAvatarPopup::HandleSelectedAvatar);
    if (!previous) return;
    app::MessageBus::Announce({app::MessageBusType::SetUserAvatar});
    PlayerDataService::Instance()->ForceSave(true);
}

void BattleRankingSeasonAvatarPopup::Describe(TypeBuilder<BattleRankingSeasonAvatarPopup>& t) {
    using B = BattleRankingSeasonAvatarPopup;
    t.Base<SVView>();
    t.Fields<&B::parent, &B::itemTemplate, &B::avatar>();
    t.Operation<&B::BtnClose_Click>();
}
REGISTER_COMPONENT(BattleRankingSeasonAvatarPopup);

}  // namespace battle
