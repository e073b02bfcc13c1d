/*
 * Runs the small panels that show the player among friends: their rows, the older panel and the
 * newer ones built on it. An owner passes a ranked list to RefeshListUser, which cuts out up to
 * three neighbours and fills the rows through Init and Dress. The end of a ranking sync puts a
 * panel back on its prompt through the virtual SetActive, so that a newer panel resets its retry
 * and waiting parts too. isWaitingParse comes from the owner and drives a repeated reset in
 * OnFrame.
 */
#include "rankings/friends/FriendsPanels.h"

#include "analytics/AnalyticsHelper.h"
#include "assets/download/ResourceLoaderManager.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "rankings/OwnPlayer.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/songs/LevelRankingService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace rankings {

REGISTER_COMPONENT(LeaderBoardHomeItem);
REGISTER_COMPONENT(LeaderBoardHomeItemUGUI);
REGISTER_COMPONENT(LeaderboardProfileItemUGUI);
REGISTER_COMPONENT(LeaderBoardHome);
REGISTER_COMPONENT(LeaderBoardHomeUGUI);
REGISTER_COMPONENT(LeaderboardProfileUGUI);
REGISTER_COMPONENT(ItemLeaderBoard);
REGISTER_COMPONENT(LeaderBoardManager);

// ---- rows

void FriendsPanelItem::Describe(TypeBuilder<FriendsPanelItem>& t) {
    using F = FriendsPanelItem;
    t.Base<Component>();
    t.Fields<&F::avatar, &F::lblTotalCrown, &F::lblTotalStars, &F::lblIndex>();
}

void FriendsPanelItem::Init(const OnePlayerRankingData& data, const std::string& index) {
    DownloadFacebookAvatar(SocialPictureUrl(data.id));
    if (lblTotalCrown) lblTotalCrown->SetText(data.totalCrown);
    if (lblTotalStars) lblTotalStars->SetText(data.totalStar);
    if (lblIndex) lblIndex->SetText(index);
    Dress(data, IsOwnSocialId(data.id));
}

void FriendsPanelItem::DownloadFacebookAvatar(const std::string& link) {
    const auto show = [=, this](const Asset<Sprite>& picture) {
        // link is held by value and compared with the latest wanted, so a picture for a player the
        // row no longer shows is dropped.
        if (picture && avatar && wanted == link) avatar->sprite = picture;
    };
    assets::ResourceLoaderManager::Instance()->DownloadSprite(wanted = link, {this, show});
}

void LeaderBoardHomeItem::Describe(TypeBuilder<LeaderBoardHomeItem>& t) {
    t.Base<FriendsPanelItem>();
    t.Field<&LeaderBoardHomeItem::clDefault>();
}

void LeaderBoardHomeItem::Dress(const OnePlayerRankingData&, bool isOwn) {
    GetComponent<Image>()->color = isOwn ? clDefault : Color::White;
    lblTotalCrown->color = lblTotalStars->color = isOwn ? Color::White : Color::Black;
}

void LeaderboardProfileItemUGUI::Describe(TypeBuilder<LeaderboardProfileItemUGUI>& t) {
    using L = LeaderboardProfileItemUGUI;
    t.Base<FriendsPanelItem>();
    t.Fields<&L::lblName, &L::lblNameMove, &L::ImgBg, &L::FriendBg, &L::OwnerBg>();
}

void LeaderboardProfileItemUGUI::Dress(const OnePlayerRankingData& data, bool isOwn) {
    if (lblName) lblName->SetText(data.name);
    if (lblNameMove) lblNameMove->SetText(data.name);
    if (ImgBg) ImgBg->sprite = isOwn ? OwnerBg : FriendBg;
}

// ---- the older panel

void LeaderBoardHome::Describe(TypeBuilder<LeaderBoardHome>& t) {
    using L = LeaderBoardHome;
    t.Base<Component>();
    t.Fields<&L::login, &L::data, &L::watingAnim, &L::listItem>();
}

// OnEnable and OnDisable both call this, so what is taken off is what was put on; a subclass adds
// its own by overriding.
app::MessageBus::Listeners LeaderBoardHome::Listeners() {
    return {{app::MessageBusType::FinishSyncLevelRanking, {this, &LeaderBoardHome::OnFinishSyncLevelRanking}},
            {app::MessageBusType::FacebookLoginFailed, {this, &LeaderBoardHome::OnFacebookLoginFailed}}};
}

void LeaderBoardHome::SetActive() {
    login->SetActive(true);
    data->SetActive(false);
}

void LeaderBoardHome::OnFinishSyncLevelRanking(const app::Message&) {
    isLogingFB = false;
    watingAnim->SetActive(false);
    SetActive();
}

// data stays as the owner left it, unlike after a finished sync, which hides it.
void LeaderBoardHome::OnFacebookLoginFailed(const app::Message&) {
    isLogingFB = false;
    watingAnim->SetActive(false);
    login->SetActive(true);
}

// Takes the list to be in rank order, since the place is just the position plus 1. When the player
// is missing, myrank and me are left untouched.
LeaderBoardHome::Players LeaderBoardHome::GetListUserAroundMe(const Players& topUser, int& myrank,
                                                              Shared<OnePlayerRankingData>& me) {
    const auto own = std::ranges::find_if(topUser, [](const auto& player) { return IsOwnSocialId(player->id); });
    if (own == topUser.end()) return {};
    me = *own;
    myrank = int(own - topUser.begin()) + 1;
    const int count = std::min(int(topUser.size()), 3);
    // Starts one above the player but keeps the window inside the list. Of ten, place 5 gives
    // start 3 and places 4 to 6; place 1 gives -1, raised to 0; place 10 gives 8, lowered to 7 for
    // places 8 to 10. A list of two starts at 0 and shows both.
    const auto first = topUser.begin() + std::clamp(myrank - 2, 0, int(topUser.size()) - count);
    return {first, first + count};
}

void LeaderBoardHome::ResetListUser() {
    for (const auto& item : listItem) item->Object()->SetActive(false);
}

void LeaderBoardHome::RefeshListUser(const Players& topUser) {
    // Rows beyond the new count would else keep the players of the last call.
    ResetListUser();
    int myrank = 0;
    Shared<OnePlayerRankingData> me;
    const auto rows = GetListUserAroundMe(topUser, myrank, me);
    // The place of the first row, counted back from the player's own: at place 10 of ten he is the
    // third row, so 10 - 2 = 8. With no rows it is 0 and the loop does not run.
    const int firstRank = myrank - int(std::ranges::find(rows, me) - rows.begin());
    for (int i = 0; i < std::min(std::ssize(rows), std::ssize(listItem)); ++i) {
        listItem[i]->Object()->SetActive(true);
        listItem[i]->Init(*rows[i], ToText(firstRank + i));
    }
}

void ItemLeaderBoard::Describe(TypeBuilder<ItemLeaderBoard>& t) {
    t.Base<ItemInSongList>();
    t.Field<&ItemLeaderBoard::ldBoardHome>();
}

// ---- the newer two

void LeaderBoardHomeUGUI::Describe(TypeBuilder<LeaderBoardHomeUGUI>& t) {
    using L = LeaderBoardHomeUGUI;
    t.Base<LeaderBoardHome>();
    t.Fields<&L::retry, &L::effectButtonCtrl, &L::timerRecheck>();
    t.Operations<&L::OnClickRetry, &L::OnClickItem>();
}

app::MessageBus::Listeners LeaderBoardHomeUGUI::Listeners() {
    auto all = LeaderBoardHome::Listeners();
    all.push_back({app::MessageBusType::FailSyncLevelRanking, {this, &LeaderBoardHomeUGUI::OnFailSyncLevelRanking}});
    return all;
}

void LeaderBoardHomeUGUI::OnEnable() {
    isLogingFB = false;
    LeaderBoardHome::OnEnable();
    SetActive();
}

void LeaderBoardHomeUGUI::SetActive() {
    LeaderBoardHome::SetActive();
    watingAnim->SetActive(false);
    retry->SetActive(false);
    if (effectButtonCtrl) effectButtonCtrl->SetEnabled(false);
}

void LeaderBoardHomeUGUI::RefeshListUser(const Players& topUser) {
    watingAnim->SetActive(false);
    LeaderBoardHome::RefeshListUser(topUser);
}

// Ends the owner's wait, so OnFrame stops its resets until the flag is set again.
void LeaderBoardHomeUGUI::OnFailSyncLevelRanking(const app::Message&) {
    isWaitingParse = false;
    SetActive();
}

void LeaderBoardHomeUGUI::OnFrame() {
    // deltaTime grows only while waiting, because the flag is tested first. With 0.5 and frames of
    // 0.2 seconds, the third frame reaches 0.6 and resets the panel; the flag stays set, so this
    // repeats.
    if (!isWaitingParse || (deltaTime += Time::Delta()) <= timerRecheck) return;
    deltaTime = 0;
    SetActive();
}

void LeaderBoardHomeUGUI::OnClickRetry() { LevelRankingService::Instance()->RetryInitFriendData(); }

void LeaderBoardHomeUGUI::OnClickItem() {
    // The message is for a player without a connection; online, the click does nothing here.
    if (Device().IsOnline()) return;
    const navigation::MessagePopup::MessagePopupData offline{.type = navigation::MessagePopupType::Ok,
                                                             .title = Localization::Get("325"),
                                                             .content = Localization::Get("849")};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessagePopup, offline);
    analytics::AnalyticsHelper::LogFBLoginFailed();
}

// Clears the flag and nothing else. LoginSeconds is virtual, so the home panel waits 2 seconds and
// the profile 3.
Routine LeaderBoardHomeUGUI::timeOutLogin() {
    co_await Seconds(LoginSeconds());
    isLogingFB = false;
}

}  // namespace rankings
