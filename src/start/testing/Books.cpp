/*
 * Watches a running game and fails the test when the player's property changes without a cause.
 * Once per frame Look compares a cheap stamp of the profile; when it differs, a full list of
 * things is taken and checked against the one before. Signals, started songs and new claims are
 * noted as causes, for coins as a count by reason and for diamonds as a short span of time. States
 * stay in a queue until a newer one is saved, so that Begin can tell after a restart whether the
 * game came back with a state that really existed.
 */
#include "start/testing/Books.h"

#include <gtest/gtest.h>

#include "ads/platform/RewardedVideos.h"
#include "app/SignalBus.h"
#include "engine/base/Time.h"
#include "gameplay/core/GamePlayCore.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"
#include "player/level/PlayerLevelModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "player/wallet/SongResultCoinReward.h"
#include "start/roots/RootScopes.h"
#include "start/testing/EveryFrame.h"
#include "ui/home/quests/WeeklyReward.h"

namespace app {
namespace {

using player::PlayerDataService;

// These must match the reasons that the game gives with its bookings; a different spelling would
// make a proper payment look like one without a cause.
const std::string ForLevel = "player_level_milestone_reward", ForVideo = "get_more_coins",
                  ForRevive = "revive_with_coin", InPlaceOfSong = "no_song_left";

player::PlayerDataModel& Profile() { return *PlayerDataService::Instance()->GetPlayerData(); }

int64_t Coins(const Ref<Container>& root) {
    return root->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin);
}

// Cheap, and different whenever something has changed.
int64_t StampOf(const Ref<Container>& root) {
    const auto& profile = Profile();
    int64_t stamp = Coins(root);
    // Multiplying before adding makes the order count: 2 coins and 3 diamonds give 2 * 31 + 3 =
    // 65, the reverse gives 95. The detour over unsigned numbers lets large values wrap, where
    // signed overflow would be undefined.
    const auto add = [&](int64_t value) { stamp = int64_t(uint64_t(stamp) * 31 + uint64_t(value)); };
    add(profile.ruby);
    add(root->Resolve<player::PlayerLevelModel>()->GetAccumulatedExp());
    add(profile.song_buy.Count());
    add(profile.songpack_buy.Count());
    for (const auto& [id, record] : profile.new_song_data)
        add(record->score + record->star + 10 * record->crown + 100 * record->unlockMethod + record->isWatchRewarded);
    if (const auto& shop = profile.sync_local_data ? profile.sync_local_data->shopData : nullptr)
        for (const auto& item : shop->shopItemProgress) add(item.progressAmount);
    return stamp;
}

// The prefix of a name carries its rule: what begins with "best " may rise on its own, the two
// kinds of money may rise and fall, and the rest is owned and must not shrink.
std::map<std::string, int64_t> ThingsOf(const Ref<Container>& root) {
    const auto& profile = Profile();
    std::map<std::string, int64_t> things{
        {"coins", Coins(root)},
        {"diamonds", profile.ruby},
        {"best experience", root->Resolve<player::PlayerLevelModel>()->GetAccumulatedExp()}};
    for (const auto& [id, since] : profile.song_buy) things["song " + id] = 1;
    for (const auto& [id, since] : profile.songpack_buy) things["album " + id] = 1;
    for (const auto& [id, record] : profile.new_song_data) {
        // A bought song may also stand here; both ways write the same name, so it counts as one
        // thing.
        if (record->unlockMethod > 0 || record->isWatchRewarded) things["song " + id] = 1;
        // A negative score is taken as 0, which is also what Of gives for a missing record, so a
        // new record without a score is no change.
        things["best score " + id] = std::max(record->score, 0);
        things["best stars " + id] = record->star;
        things["best crowns " + id] = record->crown;
    }
    if (const auto& shop = profile.sync_local_data ? profile.sync_local_data->shopData : nullptr)
        for (const auto& item : shop->shopItemProgress) things["look " + ToText(item.itemId)] = item.progressAmount;
    return things;
}

bool IsBest(const std::string& thing) { return thing.starts_with("best "); }
bool IsMoney(const std::string& thing) { return thing == "coins" || thing == "diamonds"; }
int64_t Of(const std::map<std::string, int64_t>& things, const std::string& name) {
    const auto found = things.find(name);
    return found == things.end() ? 0 : found->second;
}

std::string Difference(const std::map<std::string, int64_t>& before, const std::map<std::string, int64_t>& after) {
    std::string text;
    auto names = before;
    // Inserting keeps the names that are already there, so this gives the union, and things that
    // vanished or are new both show up with 0 on one side.
    names.insert(after.begin(), after.end());
    for (const auto& [name, amount] : names)
        if (Of(before, name) != Of(after, name))
            text += Format("{0}: {1} -> {2}\n", name, Of(before, name), Of(after, name));
    return text;
}

}  // namespace

// Called for each start of the game. The entries of the last run are kept, for Begin to compare
// with what was loaded.
void Books::Open() {
    root = nullptr;
    EveryFrame::Run([this] { Look(); });
}

void Books::Look() {
    if (!root) {
        const auto scope = Scenes::FindFirst<GameRootLifetimeScope>();
        // Tries again in the next frame until the game's container and the loaded profile are both
        // there.
        if (!scope || !scope->GetContainer() || !PlayerDataService::Instance()->IsInit()) return;
        root = scope->GetContainer();
        Begin();
    }
    const Ref<notemode::InGameUIControllerSyncOp3> notes = *notemode::InGameUIControllerSyncOp3::Instance;
    const bool isNewBoard = notes && notes != noteBoard;
    if (const int begun = player::GlobalService::Instance()->CountSongStart(); begun != songsBegun || isNewBoard) {
        songsBegun = begun;
        if (isNewBoard) noteBoard = notes;  // which does not count what it begins
        // Which of the two will pay is not known yet, so both are allowed once. A count in due is
        // a permission and not a debt: one that is never used is no failure.
        for (const char* reason : {player::SongResultCoinReward::ForSong, player::SongResultCoinReward::ForBoard})
            ++entries.back().due[reason];
    }
    // Remembered until the next start, even if there is room on the disk again by then.
    wasDiskFull |= isDiskFull;
    // Must come before Compare, which needs the new causes, and before the new entry, because it
    // measures the diamonds against the last one.
    CollectClaims();
    if (const auto now = StampOf(root); now != stamp) {
        stamp = now;
        // Copies the open permissions and known claims along with the things, so each entry can
        // stand alone after a restart.
        auto next = entries.back();
        next.things = ThingsOf(root);
        next.isSaved = false;
        Compare(entries.back().things, next.things);
        entries.push_back(std::move(next));
    }
    // Coins are matched frame by frame: what was announced since the last look must explain the
    // change seen in this one.
    announced = 0;
    const bool wasWeekOpen = std::exchange(isWeekOpen, !Scenes::FindAll<home::WeeklyReward>(false).empty());
    // Becomes true in the frame in which the weekly reward opens and stays so until a rise in
    // diamonds uses it up or the window closes. While it stays open afterwards, it does not become
    // due again.
    isWeekDue = isWeekOpen && (isWeekDue || !wasWeekOpen);
    for (const auto& [reason, count] : entries.back().due)
        if (count < 0) ADD_FAILURE() << "This has paid without a cause, or twice: " << reason;
    // Back to zero after the report, so that one wrong payment, 0 to -1, is reported once and not
    // in every frame.
    for (auto& [reason, count] : entries.back().due) count = std::max(count, 0);

    const auto core = gameplay::GamePlayCore::Instance();
    // A song that is running again is what the revive was paid for, so the wait is over.
    if (core && !core->isEnded) revivePaidAt = -1;
    if (revivePaidAt >= 0 && Time::Real() > revivePaidAt + 10) {
        ADD_FAILURE() << "A revive was paid, and the song does not go on";
        revivePaidAt = -1;
    }
    // With nothing left to save, the newest entry is on the disk. Older ones are then dropped from
    // the front as soon as the entry after them is saved, since a killed game can no longer come
    // back with them.
    entries.back().isSaved |= !PlayerDataService::Instance()->IsCheckNeedSave();
    while (entries.size() > 1 && entries[1].isSaved) entries.pop_front();
}

// What the game has found on the disk must be what was there together at some moment.
void Books::Begin() {
    const auto things = ThingsOf(root);
    Entry found;
    // A reward that was still open when the game ended may be paid after the next start.
    if (!entries.empty()) found.due = entries.back().due;
    if (wasDiskFull) ++found.due[player::SongResultCoinReward::ForSong];  // one that was not written is booked again
    // After a full disk nobody can say which state was written last, so the comparison is left
    // out.
    if (!entries.empty() && !wasDiskFull) {
        const auto isAsIn = [&](const Entry& entry) {
            auto names = things;
            names.insert(entry.things.begin(), entry.things.end());
            return std::ranges::all_of(names, [&](const auto& each) {
                const auto was = Of(entry.things, each.first), is = Of(things, each.first);
                // A best score of 500 may come back as 800, but 50 coins have to come back as 50.
                return IsBest(each.first) ? is >= was : is == was;  // a result that was left over is booked now
            });
        };
        // A game that ended properly has saved its last state, so only that one is allowed; a
        // killed one may return with any state still in the queue.
        if (!wasKilled) entries = {entries.back()};
        // Searches from the newest, so that the permissions and claims come from the latest state
        // that fits.
        const auto entry = std::find_if(entries.rbegin(), entries.rend(), isAsIn);
        if (entry != entries.rend())
            found = *entry;
        else
            ADD_FAILURE() << (wasKilled ? "A killed" : "The") << " game comes back with something else:\n"
                          << Difference(entries.back().things, things);
    }
    found.things = things;
    found.isSaved = false;
    // Goes on from what was really loaded, also after a failure, so that one loss is not reported
    // again later.
    entries = {found};
    stamp = StampOf(root);
    songsBegun = player::GlobalService::Instance()->CountSongStart();
    wasKilled = wasDiskFull = false;
    revivePaidAt = -1;

    const auto bus = root->Resolve<SignalBus>();
    bus->Subscribe<player::CurrencyBalanceChangedSignal>(
        {bus, [this](const player::CurrencyBalanceChangedSignal& signal) {
             const auto& reason = signal.ModifyContext.ModifyReason;
             announced += signal.ChangedAmount;
             // Income uses up one permission for its reason, while spending does not. Coins in
             // place of a song are free of this count, but they are still part of the announced
             // sum.
             if (signal.ChangedAmount >= 0 && reason != InPlaceOfSong) --entries.back().due[reason];
             if (reason == player::SongResultCoinReward::ForSong) diamondsDueAt = Time::Real();
             if (reason == ForRevive) revivePaidAt = Time::Real();
         }});
    ads::RewardedVideos::Current().OnRewarded.Add(bus, [this](const ads::AdInfo&) {
        ++entries.back().due[ForVideo];
        diamondsDueAt = Time::Real();
    });
}

void Books::CollectClaims() {
    auto& entry = entries.back();
    // The insert succeeds for a claim that was not known yet, so each level allows one payment,
    // however often this runs.
    for (const auto level : root->Resolve<player::PlayerLevelModel>()->GetMilestoneRewardsClaimed())
        if (entry.claims.insert(Format("level {0}", level)).second) ++entry.due[ForLevel];
    if (const auto& day = Profile().DailyRewardNormal();
        day && day->claimed && entry.claims.insert(Format("gift {0}", day->timeOpen)).second)
        diamondsDueAt = Time::Real();
    // The claims below are noted only in a frame in which diamonds have risen. One that is made a
    // little earlier is therefore still new when its diamonds arrive.
    if (Profile().ruby <= Of(entry.things, "diamonds")) return;
    // One opening of the weekly reward explains one rise and is then used up.
    if (std::exchange(isWeekDue, false)) diamondsDueAt = Time::Real();
    for (const int level : Profile().level_reward_claimed)
        if (entry.claims.insert(Format("gift of level {0}", level)).second) diamondsDueAt = Time::Real();
    if (const auto day = player::DailyQuestService::Instance()->GetDailyQuest())
        for (const auto& quest : day->quest_data)
            if (quest.status == player::DailyQuestStatus::Claimed &&
                entry.claims.insert(Format("quest {0} of {1}", quest.id, day->time_start)).second)
                diamondsDueAt = Time::Real();
    for (const auto& season : Profile().BattleModeRanking()->history)
        if (season.claimed && entry.claims.insert(Format("season {0}", season.season)).second)
            diamondsDueAt = Time::Real();
}

void Books::Compare(const Things& before, const Things& after) {
    const auto changes = Difference(before, after);
    const auto coins = Of(after, "coins") - Of(before, "coins");
    const auto diamonds = Of(after, "diamonds") - Of(before, "diamonds");
    // Signals of +30 and -10 in one frame ask for a balance that is 20 higher; a silent change or
    // a signal without a booking fails.
    EXPECT_EQ(coins, announced) << changes;
    if (diamonds > 0) {
        EXPECT_LT(Time::Real(), diamondsDueAt + 3) << "Diamonds come from nowhere, or twice:\n" << changes;
        // Closes the span at once: -10 + 3 lies before any running time, so a second rise needs a
        // cause of its own.
        diamondsDueAt = -10;
    }
    for (const auto& [name, amount] : before)
        if (!IsMoney(name)) EXPECT_GE(Of(after, name), amount) << name << " is lost:\n" << changes;
    // Best results do not count as bought, because playing raises them without a payment.
    const bool isMore = std::ranges::any_of(after, [&](const auto& thing) {
        return !IsMoney(thing.first) && !IsBest(thing.first) && thing.second > Of(before, thing.first);
    });
    // Coins for a revive bring nothing that could be listed here; Look checks instead that the
    // song goes on within ten seconds.
    if ((coins < 0 && revivePaidAt < 0) || diamonds < 0)
        EXPECT_TRUE(isMore) << "Paid, and nothing bought:\n" << changes;
}

}  // namespace app
