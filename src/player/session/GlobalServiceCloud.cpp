// Stub: login and cloud. Whoever asks is told that it failed.
#include "ads/promotion/CrossPromotionsManager.h"
#include "config/GameConst.h"
#include "config/JsonSaveSystemForAdRewardSong.h"
#include "engine/base/Guard.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"

namespace player {

Static<Callback<>> GlobalService::OnConflictDataWhenLogin;

void GlobalService::Initial() {
    if (std::exchange(isInitial, true)) return;
    crossPM = ads::CrossPromotionsManager::Instance();
    crossPM->Init(ads::CrossPromotionsManager::GetAllData());
    config::JsonSaveSystemForAdRewardSong();
    Guarded([] { PlayerDataService::Instance()->RecallTutorial(); });
    Guarded([] { FinishedPass::BookLeftOver(); });
    cacheIsTutorialDone = PlayerDataService::Instance()->isTutorialDone();

    constexpr auto key = config::GameConst::USER_FIRST_SESSION_TIME_OF_DAY;
    const auto first = DateTime::Parse(Settings::GetText(key));
    if (!first || first->Date() < DateTime::Today()) Settings::SetText(key, ToText(DateTime::Now()));
}

void GlobalService::ReadyForSync(bool) { isReadySync = true; }
void GlobalService::SyncLocalData() {}
void GlobalService::UploadDataToParse() {}
void GlobalService::SyncNewDataToServer(Callback<std::optional<CloudLoginResult>> callback) { callback({}); }
void GlobalService::LoginParseWithFacebook(Callback<std::optional<CloudLoginResult>> callback) { callback({}); }
void GlobalService::ProcessLoginAsFacebookUser(Callback<bool> callback, bool) { callback(false); }
void GlobalService::LoginAsQuest(Callback<bool> callback) { callback(false); }
void GlobalService::ProgressConflictData(const Shared<PlayerDataModel>&, const Shared<PlayerDataModel>&, bool,
                                         Callback<bool> callback) {
    callback(false);
}
bool GlobalService::isDataSame(PlayerDataModel& local, PlayerDataModel& server) const {
    return local.coin == server.coin && local.ruby == server.ruby && local.GetTotalCrown() == server.GetTotalCrown();
}
void GlobalService::ProcessNewUser() {}
void GlobalService::AddOldUserForDoubleExp() {}
void GlobalService::LoadingScreen(bool) {}
void GlobalService::ShowPopupLoginParseFail(std::string) {}

}  // namespace player
