#include "rankings/seasons/RankingBattleUserNewUI.h"

#include "app/MessageBus.h"
#include "assets/download/ResourceLoaderManager.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/RectTransform.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(RankingBattleUserNewUI);

void RankingBattleUserNewUI::Describe(TypeBuilder<RankingBattleUserNewUI>& t) {
    using R = RankingBattleUserNewUI;
    t.Base<Component>();
    t.Fields<&R::defaultAvatar, &R::medals, &R::chests, &R::playerName, &R::playerRank, &R::playerLvl, &R::playerPoint,
             &R::playerAvatar, &R::playerFlag, &R::badge, &R::chestImg, &R::chestImgPopup, &R::popup, &R::rankChestTxt,
             &R::rewardChestTxt, &R::rankChestRect, &R::look>();
    t.Operation<&R::ChestClicked>();
}

void RankingBattleUserNewUI::OnCreate() {
    MessageBus::Subscribe(MessageBusType::ChestRankingTap, {this, &RankingBattleUserNewUI::OnChestRankingTap});
}

void RankingBattleUserNewUI::SetDataNewUI(Shared<RankingBattleModeModel> row) {
    SetData(std::move(row));
    AddNewUI();
}

void RankingBattleUserNewUI::SetData(Shared<RankingBattleModeModel> row) {
    if (row != _data) HideRewardPopup();
    _data = std::move(row);
    playerAvatar->sprite = defaultAvatar;
    const bool showsLevels = !config::ConfigManager::Instance()->SongSuggestionOption().isRemoveLevel();
    playerLvl->SetText(showsLevels ? LVL + ToText(_data->level) : "");
    const bool isRanked = _data->battlePoints != 0 && _data->rank != 0;
    playerRank->SetText(isRanked ? ToText(_data->rank) : NO_DATA);
    playerPoint->SetText(isRanked ? ToText(_data->battlePoints) : NO_DATA);
    // A row that is used again must not lend the last player's name to one who has none.
    if (!_data->name.empty() || !_data->id.empty()) playerName->SetText(_data->name);
    if (!_data->id.empty()) LoadPicture();

    playerFlag->Object()->Parent()->SetActive(!_data->country.empty());
    playerFlag->sprite = PackagedFlag(_data->country);
    playerFlag->Object()->SetActive(bool(playerFlag->sprite));
    const auto& ownId = player::PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    if (look) look->SetStateWithoutTransition(!ownId.empty() && _data->id == ownId ? 1 : 0);
}

void RankingBattleUserNewUI::LoadPicture() {
    const auto show = [this, id = _data->id, avatar = _data->avatar](const Asset<Sprite>& picture) {
        if (picture && _data->id == id && _data->avatar == avatar) playerAvatar->sprite = picture;
    };
    // The address of a social picture holds a key, so it stays out of the web cache and its file names.
    if (_data->avatar.empty())
        return assets::ResourceLoaderManager::Instance()->DownloadSprite(SocialPictureUrl(_data->id), {this, show});

    using navigation::ImageFactory;
    const auto url = APIRankingController::GetUrlAvatar(_data->avatar);
    if (ImageFactory::Contains(url)) return show(ImageFactory::GetWithoutCheck(url));
    const auto make = [=](const Asset<Texture>& texture) {
        if (texture) show(ImageFactory::TryGetSprite(url, texture));
    };
    assets::Resources2::Load_WebCache<Texture>(url).Set_GlobalId(url).Set_OnComplete({this, make});
}

void RankingBattleUserNewUI::AddNewUI() {
    const int rank = _data->rank;
    if (badge) {
        if (rank >= 1 && rank <= std::min(3, int(medals.size()))) badge->sprite = medals[rank - 1];
        badge->Object()->SetActive(rank < 4);
    }
    playerRank->Object()->SetActive(!badge || rank >= 4);

    const auto& band = _data->promotionData;
    chestImg->Object()->SetActive(band.rank != -1);
    if (band.rank == -1) return;
    if (band.rewardIdx >= std::ssize(chests)) Log::Error("reward idx is too large: " + ToText(band.rewardIdx));
    chestImg->sprite = chestImgPopup->sprite = chests.at(std::min<size_t>(band.rewardIdx, chests.size() - 1));
    rankChestTxt->SetText(band.title);
    rewardChestTxt->SetText(band.content);
}

void RankingBattleUserNewUI::ChestClicked() {
    rankChestRect->LayoutNow();
    popup->SetHeight(PADDING_TOP + rankChestRect->Height());
    Object()->SetAsLastSibling();  // the bubble lies over the other rows
    seq.Kill();
    seq = Sequence(this).Append(ScaleYTo(popup->Object(), 1, 0.1f)).Wait(5).Append(ScaleYTo(popup->Object(), 0, 0.1f));
    MessageBus::Announce({MessageBusType::ChestRankingTap, _data});
}

void RankingBattleUserNewUI::HideRewardPopup() {
    seq.Kill();
    popup->Object()->SetLocalScale({1, 0, 1});
}

void RankingBattleUserNewUI::OnChestRankingTap(const app::Message& message) {
    const auto tapped = message.data.Get<Shared<RankingBattleModeModel>>();
    if (IsActiveAndEnabled() && (!tapped || tapped != _data)) HideRewardPopup();
}

}  // namespace rankings
