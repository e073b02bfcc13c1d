/*
 * Fills one card of the reward list from a season's reply. InitUI keeps the reply and the kind and
 * shows the card; GetFormatValueReward then picks the look, the title and the value by kind. Coins
 * and diamonds need only text, a frame also fills the frame box, and an avatar starts a picture
 * load that reports through the popup's OnCallBackLoading.
 */
#include "battle/seasons/BattleRankingRewardItem.h"

#include "battle/seasons/BattleRankingRewardPopup.h"
#include "battle/seasons/FrameBox.h"
#include "battle/seasons/SeasonPictures.h"
#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/WebRequest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {

using rankings::APIRankingController;

// Everything is stored before GetFormatValueReward runs, for it reads the members and not these
// arguments. The id is emptied for all kinds but avatar.
void BattleRankingRewardItem::InitUI(const rankings::ResultDataUserSeason& reply, TYPE_REWARD kind,
                                     const std::string& avatarId) {
    resultDataUserSeason = reply;
    type = kind;
    id = kind == TYPE_REWARD::avatar ? avatarId : "";
    Active();
    GetFormatValueReward();
}

void BattleRankingRewardItem::GetFormatValueReward() {
    const auto& band = *resultDataUserSeason.data;
    const int rank = resultDataUserSeason.final_rank;
    state->SetState(ToText(type));
    switch (type) {
        case TYPE_REWARD::coin:
            return Write("946", Format("×{0:N0}", band.coin));
        case TYPE_REWARD::diamond:
            return Write("943", Format("×{0:N0}", band.diamond));
        case TYPE_REWARD::rank_frame:
            Write("944", Localization::Get("881", "RANK") + " " + ToText(rank));
            frameBox->UpdateUI(GetUrlFrame(), GetUrMedal(), rank);
            return fitPosPreserveAspect->Fit();
        case TYPE_REWARD::avatar:
            Write("945", Upper(APIRankingController::GetStorageAvatar(id)));
            urlAvatar = APIRankingController::GetUrlAvatar(id);
            // The popup has counted one picture for this card, so without this raise its count
            // would stay short and stateReward at 0.
            return LoadSeasonPicture(this, icon, urlAvatar,
                                     {this, [] { BattleRankingRewardPopup::OnCallBackLoading->Raise(); }});
    }
}

void BattleRankingRewardItem::Write(const char* titleKey, const std::string& value) {
    titleRewardTxt->SetText(Localization::Get(titleKey));
    rewardTxt->SetText(value);
}

// The band's rank_frame is a list parted by commas, the frame first and the medal second.
// "gold,star" gives "gold" for part 0 and "star" for part 1; "gold" alone gives "" for part 1. The
// name is escaped before it goes into the address.
std::string BattleRankingRewardItem::UrlOfFramePart(std::size_t part) const {
    const auto parts = Split(resultDataUserSeason.data->rank_frame, ',');
    if (part >= parts.size() || parts[part].empty()) return "";
    return Format(config::GameConst::formatRankedFrame(), EscapeUrl(parts[part]));
}

void Describe(EnumBuilder<BattleRankingRewardItem::TYPE_REWARD>& e) {
    using enum BattleRankingRewardItem::TYPE_REWARD;
    e.Values<coin, diamond, rank_frame, avatar>();
}

void BattleRankingRewardItem::Describe(TypeBuilder<BattleRankingRewardItem>& t) {
    using B = BattleRankingRewardItem;
    t.Base<Component>();
    t.Fields<&B::icon, &B::titleRewardTxt, &B::rewardTxt, &B::frameBox, &B::state, &B::fitPosPreserveAspect>();
}
REGISTER_COMPONENT(BattleRankingRewardItem);

}  // namespace battle
