// Counts where coins and diamonds come from and go, for analytics and the server. Stub: it counts nothing.
#pragma once
#include "app/Singletons.h"
#include "player/Room.h"

namespace player {

enum class RubyReceiveType : int {
    From_IAP = 0,
    From_LevelUp = 1,
    From_Rewarded = 2,
    From_Quest = 3,
    From_Online = 4,
    From_Login_Facebook = 5,
    From_First_Time = 6,
    From_Daily_Reward = 7,
    From_Video_Rewarded = 8,
    From_Challenge = 9,
    From_Other = 10,
};
void Describe(EnumBuilder<RubyReceiveType>& e);

enum class RubySpendType : int { To_Purchase_Song = 0, To_Add_Life = 1, To_Continue_Game = 2, To_Other = 3 };
void Describe(EnumBuilder<RubySpendType>& e);

class LogActionService : public app::plain::Singleton<LogActionService> {
public:
    void Init() {}
    void logRubyReceive(int, RubyReceiveType) {}
    void logRubySpent(int, RubySpendType) {}
    void LogReceiveCoin(int) {}
    void LogCoinSpent(int) {}
    void LogVideoReward() {}
    void LogUserClickAdsInstead() {}
    void LogUserShowFullScreenAds() {}
    void LogUserAddPremiumSong(std::string_view) {}
    void LogAllActionForCor() {}
    void Save() {}
    void ForceSave() {}
    bool IsCheckNeedSave() const { return false; }
    void ResetLogModel() {}
};

}  // namespace player
