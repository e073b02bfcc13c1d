// Counts where coins and diamonds come from and go, for analytics and the cloud. Whoever grants or spends some says so
// here. The sums go out as events at the start and before each cloud call, and then begin anew.
#pragma once
#include "app/Singletons.h"
#include "player/session/LogActionModel.h"

namespace player {

class LogActionService : public app::plain::Singleton<LogActionService> {
public:
    void Init();
    bool IsInit() const { return isInit; }
    LogActionModel& GetLogAction();  // read from its file at the first use

    // Not counted before Init.
    void logRubyReceive(int amount, RubyReceiveType type);
    void logRubySpent(int amount, RubySpendType type);

    void LogReceiveCoin(int amount) { GetLogAction().LogReceiveCoin(amount); }
    void LogCoinSpent(int amount) { GetLogAction().LogCoinSpent(amount); }
    void LogVideoReward() { GetLogAction().LogVideoReward(); }
    void LogUserClickAdsInstead() { GetLogAction().LogUserClickAdsInstead(); }
    void LogUserShowFullScreenAds() { GetLogAction().LogUserShowFullScreenAds(); }
    void LogUserAddPremiumSong(const std::string& songName) { GetLogAction().AddPremiumSongPurchased(songName); }

    void LogAllActionForCor();
    void Save();  // when something has changed
    void ForceSave();
    bool IsCheckNeedSave() const { return logAction && logAction->is_need_save; }
    void ResetLogModel();  // after the cloud has answered

private:
    std::optional<LogActionModel> logAction;
    bool isInit = false;
};

}  // namespace player
