// Where diamonds and coins came from and went since the last exchange with the cloud, and a few counts of videos. It
// travels with each login and upload, and turns itself into analytics events. LogActionService owns the one that
// counts. Fields have the names that the cloud knows; whoever changes one calls NeedSave.
#pragma once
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

struct LogActionModel {
    int ruby_receive = 0;
    int ruby_from_iap = 0, ruby_from_levelup = 0, ruby_from_login_facebook = 0, ruby_from_first_time = 0,
        ruby_from_daily = 0, ruby_from_quest = 0, ruby_from_video_rewarded = 0, ruby_from_online = 0,
        ruby_from_challenge = 0, ruby_from_other = 0;
    int coin_receive = 0, coin_spent = 0;
    int count_song_purchase = 0;
    std::vector<std::string> list_iap_spend_today, list_iap_spend;
    std::vector<std::string> list_song_name_purchased_today, list_song_name_purchased;
    Dictionary<std::string, int> song_play;
    Dictionary<std::string, float> song_download_time;
    int spent = 0;  // diamonds
    int spent_for_song = 0, spent_for_continue = 0, spent_for_life = 0, spent_for_other = 0;
    Dictionary<std::string, int> item_spend_ruby;
    int click_ads = 0, video_ads = 0, fullScreen_ads = 0;
    int play_time = 0, total_star = 0, count_invite = 0;
    bool is_need_save = false, is_need_sync = false;

    // Amounts below 1 are not counted.
    void LogReceiveRuby(int amount, RubyReceiveType type);
    void LogSpentRuby(int amount, RubySpendType type);
    void LogReceiveCoin(int amount);
    void LogCoinSpent(int amount);

    void LogVideoReward() { ++video_ads, NeedSave(); }
    void LogUserClickAdsInstead() { ++click_ads, NeedSave(); }
    void LogUserShowFullScreenAds() { ++fullScreen_ads, NeedSave(); }
    void AddPremiumSongPurchased(const std::string& songName);
    void SetPremiumSongPurchased();  // all that the profile owns
    void AddSongPlay(const std::string& key) { ++song_play[key], NeedSave(); }
    void AddSongDownloadTime(const std::string& key, float time) { song_download_time[key] = time, NeedSave(); }
    void AddItemSpendRuby(const std::string& key) { ++item_spend_ruby[key], NeedSave(); }

    void NeedSave() { is_need_save = is_need_sync = true; }
    void Reset() { *this = {}; }
    void LogDataForCorAnalytic();  // an event for each sum, then Reset
    Dictionary<std::string, std::string> makeSegmentationData() const;
    bool HasUpdateData() const;

    static void Describe(TypeBuilder<LogActionModel>& t);
};

}  // namespace player
