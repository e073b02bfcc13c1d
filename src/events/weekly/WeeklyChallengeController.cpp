/*
 * Runs one week's challenge from the first request to the payout. Start asks a server for the
 * time, takes the saved week or creates one, fetches the bots where the record has none, and sets
 * a timer for the end. That timer leads through EndAtHome to a bus message, on which EndEvent pays
 * and forgets the week. Meanwhile UpdateSongDataScore books runs into info, and the board methods
 * work out rank and rows from the same info on each call. It is null until a week has been loaded
 * or created, and changes to it last only once Save has written them.
 */
#include "events/weekly/WeeklyChallengeController.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/MultiplierSystem.h"
#include "config/device/TimeHelper.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "events/EventChallengeHelper.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/charts/TileLessons.h"
#include "songs/unlock/SongGift.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace events {

using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;
using Weekly = WeeklyChallengeController;

namespace {

constexpr double AnswerSeconds = 10;

struct Prize {
    int lastRank, songs, chest;
};
// The texts "weekly.card" and "weekly.rules" tell the last rank.
constexpr Prize Prizes[] = {{1, 30, 4}, {2, 15, 3}, {3, 10, 2}, {10, 5, 1}, {30, 3, 0}};

// The first entry whose lastRank reaches the rank wins, so the table must stay sorted by lastRank:
// rank 7 passes 1, 2 and 3 and gets the entry of 10, five songs and chest 1. Rank 31, and the -1
// of a player without a board, give null.
const Prize* PrizeOf(int rank) {
    for (const auto& prize : Prizes)
        if (rank >= 1 && rank <= prize.lastRank) return &prize;
    return nullptr;
}

}  // namespace

REGISTER_TYPE(WeeklyChallengeAssetsConfig);

void WeeklyChallengeAssetsConfig::Describe(TypeBuilder<WeeklyChallengeAssetsConfig>& t) {
    using C = WeeklyChallengeAssetsConfig;
    t.Base<SettingsAsset>();
    t.Fields<&C::RewardChestSprites, &C::DifficultyBorderSprites>();
}

config::WeeklyChallengeConfig Weekly::Config() { return app::Singleton::FeatureConfig()->WeeklyChallenge.Config(); }

Asset<WeeklyChallengeAssetsConfig> Weekly::AssetsConfig() {
    return Assets::Load<WeeklyChallengeAssetsConfig>("WeeklyChallengeAssetsConfig");
}

bool Weekly::CheckFirstOpen() {
    return Settings::GetInt(FirstTimeOpenCheck) == 0 &&
           PlayerDataService::Instance()->GetPlayerData()->LevelNew() >= Config().LevelUnlockWeeklyChallenge;
}

// ---- the start

void Weekly::Init(Callback<Shared<WeeklyChallengeInfo>> callBack) {
    Load();
    if (!info || !info->HasBots()) Initialized = false;
    starting.Cancel();
    // The earlier Start is cancelled before this one begins, so two of them never fill info side
    // by side. The new token also ends with the controller's life.
    starting = CancelSource(CancelToken::LifeOf(this));
    // Stored before Start runs, since Start calls it at its end; a later TryAgain reports to the
    // same callback.
    onStarted = std::move(callBack);
    start = Start(starting.Token());
    if (CheckFirstOpen()) EventChallengeHelper::ShowTabDot(true);
    MessageBus::Subscribe(Listeners());
}

void Weekly::TryAgain() {
    // A start that is still waiting for its answers is left to finish; only one that has ended
    // without success is repeated.
    if (!Initialized && start.Done()) start = Start(starting.Token());
}

// Each early return leaves Initialized as it was, so a later call can try again from the top. What
// has been saved by then is kept: a week created before the bots failed to arrive is used again,
// with the same songs.
Task<> Weekly::Start(CancelToken token) {
    const auto now = co_await FetchServerTime(token);
    if (!now || (!info && !CreateChallenge(*now))) co_return;
    const auto end = info->CurrentChallengeConfig.End();
    // A saved week that no longer passes this check goes straight to its end and is paid there,
    // without fetching bots first. The span handed in is at least seven days, even for an
    // EventDuration of 3.
    if (!config::TimeHelper::Lasts(end, Span::Days(std::max(Config().EventDuration, 7)), *now))
        co_return co_await EndAtHome(token);
    if (!info->HasBots()) {
        co_await FetchBots(token);
        if (!info->HasBots()) co_return;
        LogV2::Log("[WeeklyChallenge] Finish Initialization!!!");
    }
    // Start may run again for the same week, so the old timer is cancelled first; otherwise the
    // end would be announced twice.
    endTimer.Cancel();
    endTimer = CancelSource(CancelToken::LifeOf(this));
    // Not awaited: the timer runs on by itself while Start goes on to report success.
    EndAfter(end - *now, endTimer.Token());
    Initialized = true;
    onStarted(info);
}

// Gives nothing when the request fails, takes longer than AnswerSeconds or brings no readable
// "datetime"; Start then stops, as the device's own clock is never used in its place.
Task<std::optional<DateTime>> Weekly::FetchServerTime(CancelToken token) {
    auto request = WebRequest::Get(app::ServiceAddress("geolocation", "/ip"));
    request.SetTimeLimit(AnswerSeconds);
    request.Send();
    co_await request.Finished().With(token);
    if (request.Failure() != WebFailure::None) {
        LogV2::LogError((request.Failure() == WebFailure::Status ? "ip: HTTP Error: " : "ip: Error: ") +
                        request.Error());
        co_return std::nullopt;
    }
    const auto answer = ReadJson(request.Body());
    const auto now = answer ? DateTime::Parse((*answer)["datetime"].TextView()) : std::nullopt;
    if (!now) LogV2::LogError("ip: Error: the answer tells no time");
    co_return now;
}

// False late in the week, when a short challenge would be over already: it would end and begin without a pause.
bool Weekly::CreateChallenge(DateTime now) {
    // Counts back to Monday with Sunday as 0: Wednesday is 3, (3 + 6) % 7 = 2 days back, and
    // Sunday goes 6 days back, not one forward.
    const auto monday = now.Date().AddDays(-((static_cast<int>(now.DayOfWeek()) + 6) % 7));
    const auto end = monday.AddDays(Config().EventDuration);
    // With an EventDuration of 3 the end is Thursday at midnight, so from then until the next
    // Monday no challenge is made.
    if (end <= now) return false;
    info = MakeShared<WeeklyChallengeInfo>();
    info->CurrentChallengeConfig = {Random::Guid(), Random::Int(1, 100), ToText(monday), ToText(end), PickSongs()};
    Save();
    return true;
}

std::vector<int> Weekly::PickSongs() {
    auto eligible = ChallengeSongs::All();
    std::erase_if(eligible, [country = Config().SongCountry](const auto& song) {
        return song->id <= 0 || song->country != country || song->autoContentSpeed != 0 || song->difficulty.empty() ||
               song->singerName.empty() || song->songName.empty();
    });
    // A week has only one of the two hardest kinds.
    auto filters = Config().WeeklyChallengeDifficultyFilters;
    const std::string spared = Random::Int(0, 2) == 0 ? "Hell" : "Master";
    if (const auto found = std::ranges::find(filters, spared, &config::SongDifficultyFilter::DifficultyTag);
        found != filters.end())
        filters.erase(found);

    std::vector<int> ids;
    for (const auto& filter : filters) {
        // Shuffled anew for each difficulty, before GentlestFirst has its say on the order; the
        // other way round the shuffle would undo it.
        Random::Shuffle(eligible);
        songs::TileLessons::GentlestFirst(eligible);
        int wanted = filter.Amount;
        for (const auto& song : eligible)
            if (EqualIgnoringCase(song->difficulty, filter.DifficultyTag) && wanted-- > 0) ids.push_back(song->id);
    }
    return ids;
}

// On failure info stays untouched and HasBots() false, which is how Start learns of it. On success
// the board is saved with the week, so later starts need not fetch it.
Task<> Weekly::FetchBots(CancelToken token) {
    const auto address = Config().LeaderBoardDataURL;
    auto request = WebRequest::Get(address);
    request.SetTimeLimit(AnswerSeconds);
    request.Send();
    co_await request.Finished().With(token);
    if (request.Failure() != WebFailure::None) co_return LogV2::LogWarning("Load data error:\n" + address);
    auto bots = co_await WeeklyChallengeLeaderBoardData::Parse(request.Body(), token).With(token);
    // A network's page to sign in has lines, too, but hardly any names, and a short board would make a winner.
    const auto named = std::ranges::count_if(bots, [](const auto& bot) { return bot.Name.has_value(); });
    // More than half of the rows must have a name: of 10 rows, 5 are too few and 6 are enough. An
    // empty board is refused as well, since 0 <= 0.
    if (named * 2 <= std::ssize(bots)) co_return LogV2::LogWarning("Data invalid:\n" + address);
    info->WeeklyChallengeLeaderBoardItems = std::move(bots);
    Save();
    LogV2::Log("[WeeklyChallenge] Parse fake leaderboard item from remote completed!");
}

// Replaces what is in memory with the saved record, or with null where there is none; anything not
// yet saved is lost.
void Weekly::Load() {
    const auto saved = ReadRecord<WeeklyChallengeInfo>(Settings::GetText(WeeklyChallengeDataKey));
    info = saved ? MakeShared<WeeklyChallengeInfo>(*saved) : nullptr;
}

// Needs a challenge: info is dereferenced without a check, so callers make sure of it first.
void Weekly::Save() const {
    Settings::SetText(WeeklyChallengeDataKey, WriteRecord(*info));
    Settings::Flush();
}

// Init and OnDispose both take the list from here, so what is subscribed and what is unsubscribed
// stay the same.
MessageBus::Listeners Weekly::Listeners() {
    return {{MessageBusType::EndWeeklyChallengeEvent, {this, &Weekly::EndEvent}},
            {MessageBusType::WatchRewardAdsToPlayWeeklyChallenge, {this, &Weekly::OnReplayVideoWatched}}};
}

// ---- the end

Task<> Weekly::EndAfter(Span left, CancelToken token) {
    co_await RealSeconds(left.TotalSeconds(), token);
    co_await EndAtHome(token);
}

// The prize waits for the home: its popup must not cover a song or a duel's room, and a run that is under way still
// counts.
Task<> Weekly::EndAtHome(CancelToken token) {
    // Waits without a limit until the current scene is the home; only cancelling the token ends it
    // sooner.
    co_await Until([] { return navigation::IsHome(navigation::SceneManager::Instance()->CurrentScene); }, token);
    LogV2::Log("[WeeklyChallenge] End WeeklyChallenge Event!!! called from timer tick");
    MessageBus::Announce({MessageBusType::EndWeeklyChallengeEvent});
}

// The order matters: rank and songs are worked out from info, so they come before Dispose, and the
// record is deleted before the new start is announced, so that a fresh Load does not find the
// finished week. Without a prize the week is closed just the same, only without a popup.
void Weekly::EndEvent(const app::Message&) {
    if (const int rank = GetPlayerRank().rank; PrizeOf(rank)) {
        WeeklyChallengeRewardData prize{GetRewardItems(), rank};
        if (prize.Songs.empty()) prize.Coins = songs::SongGift::PayCoinsInstead("weekly_challenge");
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::WeeklyChallengeRewardPopup, prize);
    }
    Settings::Delete(WeeklyChallengeDataKey);
    Settings::Flush();
    MessageBus::Announce({MessageBusType::StartWeeklyChallengeEvent});
    Dispose();
}

// Songs that are open already may be among them, but not alone.
std::vector<ChallengeSongs::Song> Weekly::GetRewardItems() const {
    auto songs = ChallengeSongs::All();
    std::erase_if(songs, [](const auto& song) {
        return song->levelUnlock >= 0 || player::GlobalService::Instance()->IsSongOfTheDay("", song->id);
    });
    Random::Shuffle(songs);
    const auto isNew = [](const auto& song) { return !songs::SongUtilities::IsOpenForGood(song); };
    const auto firstNew = std::ranges::find_if(songs, isNew);
    if (firstNew == songs.end()) return {};
    // One song still to be won is moved to the front, so it survives the cut below even for the
    // smallest prize of three.
    std::iter_swap(songs.begin(), firstNew);
    songs.resize(std::min<std::size_t>(songs.size(), PrizeOf(GetPlayerRank().rank)->songs));
    const auto service = PlayerDataService::Instance();
    for (const auto& song : songs)
        service->GetPlayerData()->SetUnlockMethod(song, player::UNLOCK_METHOD::WEEKLY_CHALLENGE_REWARD,
                                                  "weekly_challenge");
    service->ForceSave(true);
    MessageBus::Announce({MessageBusType::OnBuySong});  // cards that show them lose their lock
    return songs;
}

void Weekly::OnDispose() {
    starting.Cancel();
    endTimer.Cancel();
    MessageBus::Unsubscribe(Listeners());
    SingletonBase::OnDispose();
}

// ---- songs

std::vector<WeeklyChallengeSongData> Weekly::GetWeeklyChallengeSongListData() const {
    std::vector<WeeklyChallengeSongData> list;
    // A song the catalogue no longer has stays in the list with an empty SongData, so the
    // positions still match SongIDs.
    if (info)
        for (const int id : info->CurrentChallengeConfig.SongIDs) list.push_back({ChallengeSongs::Find(id)});
    return list;
}

Shared<player::PlayerSongModel> Weekly::GetPlayerSongData(int id) const {
    return info ? info->PlayerInfo.PlayerSongData.Get(ToText(id)) : nullptr;
}

std::pair<int, int> Weekly::GetSongScore(int id) const {
    const auto record = GetPlayerSongData(id);
    return record ? std::pair(record->score, record->scoreMult) : std::pair(-1, -1);
}

bool Weekly::UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded,
                                 const std::string& lykId) {
    if (!info) Load();  // a run that a killed game has left over is booked before the hub opens
    if (!info) {
        LogV2::LogError("[WeeklyChallenge] current weekly challenge data is null!");
        return false;
    }
    const auto multiplier = config::MultiplierSystem::Instance();
    // The score comes in with the multiplier applied: 1200 at a multiplier of 4 gives a base of
    // 300. A multiplier of 0 gives 0 instead of a division by zero.
    const int base = multiplier->TotalMultiplier() != 0 ? score / multiplier->TotalMultiplier() : 0;
    // The index makes an empty entry for a song not yet played, which is filled just below; an
    // empty one left behind would be no record.
    auto& record = info->PlayerInfo.PlayerSongData[ToText(id)];
    bool isChanged = !record;
    if (!record)
        record = MakeShared<player::PlayerSongModel>(player::PlayerSongModel{
            .id = id, .score = base, .scoreMult = score, .lykId = lykId, .isWatchRewarded = isWatchRewarded});

    if ((multiplier->IsUsingMultiplier() ? record->scoreMult : record->score) < score) {
        isChanged = true;
        record->scoreMult = std::max(record->score, score);
        if (record->score <= score) record->score = std::max(record->score, base);
    }
    // Stars and crowns count on their own: a run with a lower score but one more star still
    // changes the record and is saved.
    isChanged |= star > record->star || crown > record->crown;
    record->star = std::max(record->star, star);
    record->crown = std::max(record->crown, crown);
    if (isChanged) Save();
    return isChanged;
}

void Weekly::OnReplayVideoWatched(const app::Message& message) {
    const int id = message.data.Get<int>(0);
    const auto song = ChallengeSongs::Find(id);
    // The order of the tests matters: IsSongPlayed is false without a challenge, so info is only
    // used when there is one. A video that ends after the week has changed starts nothing if the
    // song is not in the new one.
    if (song && IsSongPlayed(id) && std::ranges::count(info->CurrentChallengeConfig.SongIDs, id) > 0)
        ChallengeSongs::Play(song, player::GAME_PLAY_MODE::WEEKLY_CHALLENGE, SOURCE);
}

// ---- the board

Weekly::Rank Weekly::GetPlayerRank() const {
    if (!info || !info->HasBots()) return {};
    const auto& bots = *info->WeeklyChallengeLeaderBoardItems;
    const int total = info->PlayerInfo.PlayerTotalScore();
    // Relies on the bots standing from the highest score to the lowest. With 900, 500 and 300 a
    // total of 500 stops at the second, so a tie goes to the player and his rank is 2. If all bots
    // are ahead, the rank is one more than their number.
    const auto beaten = std::ranges::find_if(bots, [total](const auto& bot) { return bot.Scores <= total; });
    const int rank = static_cast<int>(beaten - bots.begin()) + 1;
    return {rank, Clamp(static_cast<float>(rank) / static_cast<float>(bots.size()), 0.1f, 0.99f)};
}

Asset<Sprite> Weekly::GetRewardChestIcon(int rank) {
    const auto* prize = PrizeOf(rank);
    return prize ? AssetsConfig()->RewardChestSprites.at(prize->chest) : nullptr;
}

static Weekly::Row WeeklyRow(int rank, int score, bool isWeeklyChallenge) {
    Weekly::Row row;
    row.Rank = rank;
    row.Score = score;
    row.LeaderboardSortCriteria = rankings::LeaderboardSortCriteria::HighestScore;
    row.RewardChestData = {Weekly::GetRewardChestIcon(rank), MessageBusType::ShowWeeklyChallengeInfo};
    row.IsWeeklyChallenge = isWeeklyChallenge;
    return row;
}

// Works without a challenge, too: the row then has a score of 0, rank -1 and no chest.
Weekly::Row Weekly::GetSelfLeaderBoardItemViewModel(bool isWeeklyChallenge) const {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    const auto [rank, fraction] = GetPlayerRank();
    auto row = WeeklyRow(rank, info ? info->PlayerInfo.PlayerTotalScore() : 0, isWeeklyChallenge);
    row.Username = profile->username;
    row.AvatarId = profile->avatarId;
    row.CountryCode = profile->country;
    row.Level = profile->LevelNew();
    row.IsSelf = true;
    row.RankPercentage = fraction;
    return row;
}

std::vector<Weekly::Row> Weekly::GetLeaderboardItemViewModels(bool isWeeklyChallenge) const {
    std::vector<Row> rows;
    if (!info || !info->HasBots()) return rows;
    const int own = GetPlayerRank().rank, shown = std::max(Config().NumberOfUserShowOnLeaderBoard, 0);
    int rank = 0;
    for (const auto& bot : *info->WeeklyChallengeLeaderBoardItems) {
        if (std::ssize(rows) == shown) break;
        // Leaves the player's own place free: with rank 3 the bots are numbered 1, 2, 4, 5 and so
        // on.
        if (++rank == own) ++rank;
        auto& row = rows.emplace_back(WeeklyRow(rank, bot.Scores, isWeeklyChallenge));
        row.Username = bot.Name.value_or("");
        row.AvatarId = bot.AvatarId;
        row.CountryCode = bot.CountryCode.value_or("");
        row.Level = bot.Level;
    }
    // With five rows and own rank 3 the bots already fill all five, numbered 1, 2, 4, 5, 6. The
    // own row makes six, sorting by score moves it up, and the cut below drops the last.
    if (own < shown) rows.push_back(GetSelfLeaderBoardItemViewModel(true));
    std::ranges::stable_sort(rows, std::greater(), &Row::Score);
    rows.resize(std::min<std::size_t>(rows.size(), shown));
    return rows;
}

void Weekly::ShowOwnRow(const Ref<rankings::LeaderboardItem>& row, bool isWeeklyChallenge) const {
    const auto own = GetSelfLeaderBoardItemViewModel(isWeeklyChallenge);
    // The same bound decides in GetLeaderboardItemViewModels whether the own row joins the board,
    // so the two must change together.
    row->SetLeaderboardItemViewModel(own, own.Rank >= Config().NumberOfUserShowOnLeaderBoard, isWeeklyChallenge);
}

}  // namespace events
