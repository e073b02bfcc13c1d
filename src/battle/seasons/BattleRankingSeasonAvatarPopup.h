// Lets the player choose among the avatars that seasons have paid, and his social picture:
//
//     SV_Root::Instance()->LoadPopup(PopupID::BattleRankingSeasonAvatarPopup, record->allAvatar);
//
// A choice holds at once; SetUserAvatar is announced, and the profile saved, when the popup goes.
#pragma once
#include "battle/seasons/BattleRankingSeasonAvatarItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace battle {

class BattleRankingSeasonAvatarPopup : public navigation::SVView {
public:
    Ref<SceneObject> parent;
    Ref<BattleRankingSeasonAvatarItem> itemTemplate;
    Ref<Image> avatar;  // the chosen one, large
    std::vector<Ref<BattleRankingSeasonAvatarItem>> listBattleRankingSeasonAvatarItem;

    void BtnClose_Click();

    void OnSet(const Value& data) override;
    void OnBeforeHide() override;
    static void Describe(TypeBuilder<BattleRankingSeasonAvatarPopup>& t);

private:
    void OfferSocialPicture();
    void HandleSelectedAvatar(const Ref<BattleRankingSeasonAvatarItem>& item);
    void LogEventPopupClosed() const;

    std::vector<std::string> listAvatar;
    Ref<BattleRankingSeasonAvatarItem> previous;  // the chosen one, in this showing
    std::string chosenId;
};

}  // namespace battle
