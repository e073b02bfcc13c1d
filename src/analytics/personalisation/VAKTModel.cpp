/*
 * Turns a player's counters into JSON and back, and lists the fields of the model's answer. One
 * table of names rules the counters: the name at a position belongs to the number at the same
 * position in values, and constructor, reading, writing and lookup all follow it. A caller of
 * Field gets a pointer and can change the number in place, and the next ToJson writes what stands
 * there.
 */
#include "analytics/personalisation/VAKTModel.h"

#include "engine/data/Json.h"

namespace analytics {

namespace {

// These 74 names are the keys of the JSON, written in this order. Their spelling is part of the
// format, odd as some of it is: after a rename, the number saved under the old name would read as
// 0, and an event of the old name would no longer find its counter. Names must stay unique, since
// Field stops at the first match. The size of values comes from this table, so it grows with it.
constexpr std::string_view ModelMembers[] = {"is_LikeFanpage",
                                             "sum_engagement_time_sec",
                                             "count_coin_spent_2",
                                             "count_ruby_spent_purchasesong_2",
                                             "count_VideoAds_Finish",
                                             "count_Battle_Mode_Win",
                                             "count_Battle_Mode_Lose",
                                             "count_MP_Custom_finish",
                                             "count_MP_Custom_Joinroom",
                                             "count_MP_Onboarding_Showpopup",
                                             "count_MP_Onboarding_Showpopup_Yes",
                                             "count_MP_Play_Click",
                                             "count_MP_Player_Battle",
                                             "count_MP_Player_Leave_Room",
                                             "count_Song_start",
                                             "count_Cecullar_User",
                                             "count_Wifi_User",
                                             "count_Challenge_beginer",
                                             "count_Challenge_skilled",
                                             "count_Challenge_share_Click",
                                             "count_Challenge_share_Shared",
                                             "count_Christmasbox_Click",
                                             "count_Continue_By_RewardVideo",
                                             "count_Continue_UseDiamond",
                                             "count_Continue_Game",
                                             "count_ContinuePopup_show",
                                             "count_DailyAdsPopUp_Show",
                                             "count_DailyAdsPopUp_Click",
                                             "count_Dailyreward_show",
                                             "count_Dailyreward_claim",
                                             "count_EventBox_Click",
                                             "count_FB_Invite_Friend_Click",
                                             "count_FB_Invite_Friend_Click_setting",
                                             "count_Fb_Invite_Success_setting",
                                             "count_Free_open_treasure_hunt",
                                             "count_friendchallenge_sent",
                                             "count_FriendLeaderboard_share_Click",
                                             "count_FriendLeaderboard_share_Shared",
                                             "count_FriendsongLeaderboard_share_Click",
                                             "count_FriendsongLeaderboard_share_Shared",
                                             "count_GACHA_BUY_KEY",
                                             "count_Gacha_Openby_key",
                                             "count_Gacha_watch_video",
                                             "count_GlobalLeaderboard_share_Click",
                                             "count_GlobalLeaderboard_share_Shared",
                                             "count_GlobalsongLeaderboard_share_Click",
                                             "count_GlobalsongLeaderboard_share_Shared",
                                             "count_Leadboard_click",
                                             "count_LevelReward_Claim",
                                             "count_LevelReward_Seen",
                                             "count_notification_dismiss",
                                             "count_notification_foreground",
                                             "count_notification_open",
                                             "count_notification_receive",
                                             "count_User_Deny_PN",
                                             "count_Online_share_Click",
                                             "count_Online_share_Shared",
                                             "count_OnRoomKickout",
                                             "count_Quest_Claimed",
                                             "count_RankUp_share_Click",
                                             "count_RankUp_share_Shared",
                                             "count_RateBtnClick",
                                             "count_Result_share_Click",
                                             "count_Result_share_Shared",
                                             "count_Setting_Click",
                                             "count_Tutorial_Setting",
                                             "count_tutorial_start",
                                             "count_Coin_exchange_Diamond_large",
                                             "count_Coin_exchange_Diamond_medium",
                                             "count_Coin_exchange_Diamond_small",
                                             "count_Coin_exchange_Life_large",
                                             "count_Coin_exchange_Life_medium",
                                             "count_Coin_exchange_Life_small",
                                             "count_Favorite_chose"};

}  // namespace

// One number for each name, all starting at 0, so a new player has a complete model before
// anything is counted.
VAKTModel::VAKTModel() : values(std::size(ModelMembers)) {}

std::optional<VAKTModel> VAKTModel::FromJson(std::string_view text) {
    const auto json = ReadJson(text);
    // An array or a bare number is valid JSON too, hence the second check.
    if (!json || !json->IsObject()) return std::nullopt;
    VAKTModel model;
    // Members are looked up by name, so their order in the text does not matter here. A member
    // that the table does not name is not kept and is gone after the next ToJson.
    for (std::size_t i = 0; i < model.values.size(); ++i) model.values[i] = (*json)[ModelMembers[i]].Int();
    return model;
}

std::string VAKTModel::ToJson() const {
    auto json = Json::Object();
    // Counters at 0 are written too, so the text has 74 members whatever has happened.
    for (std::size_t i = 0; i < values.size(); ++i) json.Set(ModelMembers[i], values[i]);
    return json.Write();
}

// Compares the key with each name, less the prefix where the name has it. "Song_start" finds
// "count_Song_start" at position 14, "is_LikeFanpage" is found by its whole name, and
// "count_Song_start" finds nothing. Upper and lower case differ. The pointer leads into values, so
// it must not be used once this model is gone or another has been assigned to it.
int* VAKTModel::Field(std::string_view key) {
    constexpr std::string_view prefix = "count_";
    for (std::size_t i = 0; i < values.size(); ++i)
        if (key == ModelMembers[i].substr(ModelMembers[i].starts_with(prefix) ? prefix.size() : 0)) return &values[i];
    // Events without a counter end here, so the caller has to test the pointer before writing
    // through it.
    return nullptr;
}

// ---- the answer

void VAKTServerData::Dim::Describe(TypeBuilder<Dim>& t) { t.Field<&Dim::size>(); }
void VAKTServerData::TensorShape::Describe(TypeBuilder<TensorShape>& t) { t.Field<&TensorShape::dim>(); }
// A member that is not listed stays unknown to the builder, so a new field has to go into the
// struct and into this list.
void VAKTServerData::Output::Describe(TypeBuilder<Output>& t) {
    t.Fields<&Output::dtype, &Output::floatVal, &Output::tensorShape>();
}
void VAKTServerData::Outputs::Describe(TypeBuilder<Outputs>& t) { t.Field<&Outputs::output>(); }
void VAKTServerData::ModelSpec::Describe(TypeBuilder<ModelSpec>& t) {
    t.Fields<&ModelSpec::version, &ModelSpec::name, &ModelSpec::signatureName>();
}
// The scores lie at outputs.output.floatVal, so the lists of Outputs and Output must keep their
// part of that path.
void VAKTServerData::Describe(TypeBuilder<VAKTServerData>& t) {
    t.Fields<&VAKTServerData::outputs, &VAKTServerData::modelSpec>();
}

}  // namespace analytics
