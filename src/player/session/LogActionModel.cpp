/*
 * Adds up the rubies and coins a player receives and spends, and reports them to analytics. The
 * Log methods ignore amounts below 1, raise the total and, for rubies, pass the amount on to the
 * counter for its reason, which is found in one of two tables. LogDataForCorAnalytic later sends
 * the sums that are above 0 and then resets the record. HasUpdateData walks the same tables, so a
 * new reason with an entry there is counted, summed up and noticed without further code.
 */
#include "player/session/LogActionModel.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {

using analytics::AnalyticsHelper;

namespace {

// Ties a reason to its counter through a member pointer, so that one loop can add to, send or sum
// up counters that are separate fields.
template <class Kind>
struct ActionCounter {
    Kind kind;
    int LogActionModel::* count;
    std::string_view name;
    std::string_view event;  // for each single amount; may be none
};

using Actions = LogActionModel;

// In the order of their summary; the last also counts what is not named.
constexpr ActionCounter<RubyReceiveType> Receipts[] = {
    {RubyReceiveType::From_IAP, &Actions::ruby_from_iap, "ruby_from_iap", "ruby_receive_iap_2"},
    {RubyReceiveType::From_LevelUp, &Actions::ruby_from_levelup, "ruby_from_levelup", ""},
    {RubyReceiveType::From_Daily_Reward, &Actions::ruby_from_daily, "ruby_from_daily", "ruby_receive_firsttime_2"},
    {RubyReceiveType::From_Login_Facebook, &Actions::ruby_from_login_facebook, "ruby_from_login_facebook",
     "ruby_receive_login_2"},
    {RubyReceiveType::From_First_Time, &Actions::ruby_from_first_time, "ruby_from_first_time",
     "ruby_receive_firsttime_2"},
    {RubyReceiveType::From_Quest, &Actions::ruby_from_quest, "ruby_from_quest", "ruby_receive_quest_2"},
    {RubyReceiveType::From_Challenge, &Actions::ruby_from_challenge, "ruby_from_challenge", "ruby_receive_challenge_2"},
    {RubyReceiveType::From_Online, &Actions::ruby_from_online, "ruby_from_online", "ruby_receive_online_2"},
    {RubyReceiveType::From_Video_Rewarded, &Actions::ruby_from_video_rewarded, "ruby_from_video_rewarded",
     "ruby_receive_video_2"},
    {RubyReceiveType::From_Other, &Actions::ruby_from_other, "ruby_from_other", ""}};

// To_Other has to stay last here as well, because CountAction falls back on the last entry.
constexpr ActionCounter<RubySpendType> Spends[] = {
    {RubySpendType::To_Purchase_Song, &Actions::spent_for_song, "spent_for_song", "ruby_spent_purchasesong_2"},
    {RubySpendType::To_Continue_Game, &Actions::spent_for_continue, "spent_for_continue", "ruby_spent_continue_2"},
    {RubySpendType::To_Add_Life, &Actions::spent_for_life, "spent_for_life", "ruby_spent_life_2"},
    {RubySpendType::To_Other, &Actions::spent_for_other, "spent_for_other", ""}};

void LogAmount(const std::string& event, int amount) {
    // Reasons without an event of their own are still counted, but their single amounts are not
    // sent.
    if (event.empty()) return;
    const int level = PlayerDataService::Instance()->GetPlayerData()->Level();
    // The amount goes under the event's own name, next to the player's level at that moment.
    AnalyticsHelper::LogIntAnalyticDic(event, {{event, amount}, {"level", level}});
}

template <class Kind, std::size_t Size>
void CountAction(Actions& actions, const ActionCounter<Kind> (&counters)[Size], Kind kind, int amount) {
    // The search stops before the last entry. When nothing matches, find returns that end, which
    // is the catch-all and can be read. From_Rewarded has no entry, for example, and so is added
    // to ruby_from_other.
    const auto& counter = *std::ranges::find(counters, counters + Size - 1, kind, &ActionCounter<Kind>::kind);
    // Sends this single amount, not the sum; sums go out in LogDataForCorAnalytic.
    LogAmount(std::string(counter.event), amount);
    actions.*counter.count += amount;
    actions.NeedSave();
}

void LogAttribution(const std::string& event, const std::string& what, int count) {
    // The quantity is turned into text, since both values of this event are passed as strings.
    AnalyticsHelper::LogAFAnalyticDic(event, {{"af_content_type", what}, {"af_quantity", ToText(count)}});
}

}  // namespace

// Holds From_Rewarded too, which has no counter of its own in Receipts.
void Describe(EnumBuilder<RubyReceiveType>& e) {
    using enum RubyReceiveType;
    e.Values<From_IAP, From_LevelUp, From_Rewarded, From_Quest, From_Online, From_Login_Facebook, From_First_Time,
             From_Daily_Reward, From_Video_Rewarded, From_Challenge, From_Other>();
}

void Describe(EnumBuilder<RubySpendType>& e) {
    using enum RubySpendType;
    e.Values<To_Purchase_Song, To_Add_Life, To_Continue_Game, To_Other>();
}

void LogActionModel::Describe(TypeBuilder<LogActionModel>& t) {
    using M = LogActionModel;
    // The totals are listed beside the counters for each reason, and the two flags for saving and
    // syncing are part of the record as well.
    t.Fields<&M::ruby_receive, &M::ruby_from_iap, &M::ruby_from_levelup, &M::ruby_from_login_facebook,
             &M::ruby_from_first_time, &M::ruby_from_daily, &M::ruby_from_quest, &M::ruby_from_video_rewarded,
             &M::ruby_from_online, &M::ruby_from_challenge, &M::ruby_from_other, &M::coin_receive, &M::coin_spent,
             &M::count_song_purchase, &M::list_iap_spend_today, &M::list_iap_spend, &M::list_song_name_purchased_today,
             &M::list_song_name_purchased, &M::song_play, &M::song_download_time, &M::spent, &M::spent_for_song,
             &M::spent_for_continue, &M::spent_for_life, &M::spent_for_other, &M::item_spend_ruby, &M::click_ads,
             &M::video_ads, &M::fullScreen_ads, &M::play_time, &M::total_star, &M::count_invite, &M::is_need_save,
             &M::is_need_sync>();
}

void LogActionModel::LogReceiveRuby(int amount, RubyReceiveType type) {
    // The service is checked before anything is added, because LogAmount reads the level from its
    // profile.
    if (amount < 1 || !PlayerDataService::Instance()) return;
    ruby_receive += amount;
    CountAction(*this, Receipts, type, amount);
    // Comes on top of the event that the table already names for videos.
    if (type == RubyReceiveType::From_Video_Rewarded) AnalyticsHelper::LogEventPer2Times("ruby_receive_video_2_2");
}

void LogActionModel::LogSpentRuby(int amount, RubySpendType type) {
    if (amount < 1) return;
    // The total and the counter for the reason go up by the same amount, so the counters in Spends
    // add up to spent as long as changes pass through here.
    spent += amount;
    CountAction(*this, Spends, type, amount);
}

// Coins received are counted without an event, unlike coins spent.
void LogActionModel::LogReceiveCoin(int amount) {
    if (amount < 1) return;
    coin_receive += amount;
    NeedSave();
}

void LogActionModel::LogCoinSpent(int amount) {
    if (amount < 1) return;
    coin_spent += amount;
    // Single amounts go under "coin_spent_2"; the plain "coin_spent" is the sum sent by
    // LogDataForCorAnalytic.
    LogAmount("coin_spent_2", amount);
    NeedSave();
}

void LogActionModel::AddPremiumSongPurchased(const std::string& songName) {
    // A name is listed once, however often the song is reported.
    if (!std::ranges::count(list_song_name_purchased_today, songName))
        list_song_name_purchased_today.push_back(songName);
    NeedSave();
}

void LogActionModel::SetPremiumSongPurchased() {
    // The list is built anew from the profile's purchases, so repeated calls do not double it.
    list_song_name_purchased.clear();
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    // Purchases the catalogue does not know are left out, and without a catalogue the list ends up
    // empty.
    for (const auto& [id, since] : PlayerDataService::Instance()->GetPlayerData()->song_buy)
        if (const auto song = catalogue ? catalogue->GetSongDataItemById(id) : nullptr)
            list_song_name_purchased.push_back(song->songName);
    NeedSave();
}

void LogActionModel::LogDataForCorAnalytic() {
    // The parameter is generic because the entries of the two tables are of different types.
    const auto logSum = [this](const auto& counter, const std::string& attribution) {
        const int count = this->*counter.count;
        if (count <= 0) return;
        const std::string name(counter.name);
        // With 12 rubies from purchases this sends "ruby_from_iap_new" with 12, the name serving
        // as both event and parameter.
        AnalyticsHelper::LogNormalAnalyticParamInt(name + "_new", name + "_new", count);
        // Comparing member pointers picks out the video counter; no entry of Spends points to it.
        if (counter.count == &Actions::ruby_from_video_rewarded) AnalyticsHelper::LogEventPer2Times(name + "_new_2");
        LogAttribution(attribution, name, count);
    };
    if (ruby_receive > 0) LogAttribution("af_ruby_receive", "ruby_receive", ruby_receive);
    for (const auto& counter : Receipts) logSum(counter, "af_ruby_receive");
    for (const auto& counter : Spends) logSum(counter, "af_ruby_spent");
    if (coin_spent > 0) LogAmount("coin_spent", coin_spent);
    // Has to come last: the loops above read the counters, and without the reset the same sums
    // would be sent again next time.
    Reset();
}

Dictionary<std::string, std::string> LogActionModel::makeSegmentationData() const {
    const auto service = PlayerDataService::Instance();
    // Without the service the level is an empty text, but the key is still there.
    return {{"level", service ? ToText(service->GetPlayerData()->Level()) : ""},
            {"country", config::GeoLocationManager::Instance()->CountryCode().country}};
}

bool LogActionModel::HasUpdateData() const {
    // A 64-bit sum, because two counters of 2,000,000,000 would already overflow an int.
    int64_t sum = 0;
    for (const auto& counter : Receipts) sum += this->*counter.count;
    for (const auto& counter : Spends) sum += this->*counter.count;
    // Rubies enter the sum twice, as totals and by reason. That does no harm, as the sum is just
    // compared with 0.
    for (const int count : {ruby_receive, coin_receive, coin_spent, count_song_purchase, spent, click_ads, video_ads,
                            fullScreen_ads, play_time, total_star, count_invite})
        sum += count;
    return sum > 0 || !song_play.IsEmpty() || !song_download_time.IsEmpty() || !item_spend_ruby.IsEmpty();
}

}  // namespace player
