/*
 * Runs the daily challenge as two alternating turns, one that begins a session and one that ends
 * it. InitAsync loads the record, waits until the game is ready, and lets EventStatusCheck compare
 * the record with the clock; from there WaitToTurn, EventTimeTick and Turn call each other in a
 * ring until Dispose. Songs are drawn on the first request in a session and stored with the star
 * count each one needs. ProcessMilestone compares those with the session's total and gives the
 * songs reached. The caches hold for one session, and Turn clears them.
 */
#include "events/challenge/SongChallengeController.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/FeatureRemoteConfig.h"
#include "events/challenge/SongChallengeSongCardButton.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/Scenes.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;
using songcards::SongCardButtonType;
using songcards::SongCardUGUI;

REGISTER_TYPE(SongChallengeAssetConfig);

void SongChallengeAssetConfig::Describe(TypeBuilder<SongChallengeAssetConfig>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&SongChallengeAssetConfig::SongCardButton, &SongChallengeAssetConfig::StarProgressBarUI>();
}

SongChallengeController::SongChallengeController(Ref<SongChallengeModel> model,
                                                 Asset<SongChallengeAssetConfig> assetConfig)
    : _model(std::move(model)), _assetConfig(std::move(assetConfig)) {}

// Gives null both for a null resolver and for a container that has no controller under this key.
Ref<SongChallengeController> SongChallengeController::Of(const Ref<Container>& resolver) {
    return resolver ? resolver->TryResolve<SongChallengeController>(EventChallengeType::SongChallenge) : nullptr;
}

config::SongChallengeConfig SongChallengeController::Config() {
    return app::Singleton::FeatureConfig()->SongChallengeConfig.Config();
}

Task<> SongChallengeController::InitAsync() {
    _model->Load();
    // The wait hangs on the life token, so Dispose can end it before the game is ready.
    co_await Until(
        [] {
            return config::FeatureRemoteConfig::IsCompleted() && player::GlobalService::IsInstanceValid() &&
                   PlayerDataService::IsInstanceValid() && PlayerDataService::Instance()->isTutorialDone() &&
                   !player::FinishedPass::IsKept();  // its stars belong to the session that may end now
        },
        life.Token());
    // Comes after the wait, so no scene message is handled before there is a profile.
    MessageBus::Subscribe(Listeners());
    EventStatusCheck();
    Initialized = true;
}

void SongChallengeController::Dispose() {
    // Also stops the timer, whose token is derived from this one.
    life.Cancel();
    _assetConfig = nullptr;
    MessageBus::Unsubscribe(Listeners());
}

// ---- the schedule

DateTime SongChallengeController::GetStartTime() const {
    // Once a start has been fixed, the stored one counts. Today's hour is worked out only before
    // that, or the start would move on with each midnight.
    if (GetTimeStatus() != EventTimeStatus::NotStarted) return _model->Data.StartDate();
    // The double remainder brings any configured hour into 0 to 23: 25 becomes 1, and -1 becomes
    // 23.
    return DateTime::Today().As(DateTime::Kind::None).AddHours((Config().StartHour % 24 + 24) % 24);
}

Span SongChallengeController::GetDuration() const {
    // Time to the next turn. A running session may give a negative span when its end is overdue,
    // while the wait for a start stops at zero; callers therefore test for zero or less.
    if (IsUnlocked()) return GetEndTime() - DateTime::Now();
    return std::max(_model->Data.StartDate() - DateTime::Now(), Span());
}

EventChallengeCardState SongChallengeController::GetEventCardState() const {
    return IsUnlocked() ? EventChallengeCardState::Unlocked : EventChallengeCardState::TimeLocked;
}

void SongChallengeController::EventStatusCheck() {
    auto& data = _model->Data;
    // Sessions begin and end within a day, for who has travelled within two.
    const auto turn = IsUnlocked() ? GetEndTime() : GetStartTime();
    // A duration of 20 hours allows 48, one of 30 allows 54. A turn that lies ahead but beyond
    // this does not fit the schedule, and the record is dropped rather than waited for.
    const auto longest = Span::Hours(std::max(Config().Duration, 24)) + Span::Days(1);
    if (GetDuration() > Span() && !config::TimeHelper::Lasts(turn, longest)) data = {};
    if (data.Status == EventTimeStatus::InProgress) {
        const bool isOver = GetDuration() <= Span();
        SongChallengeLogger::LogInfo(isOver ? "Challenge time ended, end event"
                                            : "Challenge in progress, start event timer");
        return isOver ? EndEvent() : WaitToTurn(false);
    }
    if (data.Status == EventTimeStatus::NotStarted) {
        // Must be stored before GetDuration is asked, which reads the stored date. With a start
        // hour of 10, a player who comes at 8:00 is locked for two hours, and one who comes at
        // 14:00 starts at once.
        data.SetStartDate(GetStartTime());
        if (GetDuration() <= Span()) {
            SongChallengeLogger::LogInfo("Challenge time ended or haven't started, start time is not locked");
            return StartEvent();
        }
        SongChallengeLogger::LogInfo("Challenge time locked by start time: " + ToText(data.StartDate()));
        // From here on GetStartTime returns the stored date, also after a restart.
        data.Status = EventTimeStatus::Locked;
        _model->Save();
    }
    // Reached only when no session is running, so the next turn is a start.
    GetDuration() > Span() ? WaitToTurn(true) : StartEvent();
}

// After an absence sessions start and end day by day, until the schedule has caught up with the clock.
void SongChallengeController::Turn(bool starts) {
    // Say sessions run from 10:00 for 20 hours, and Monday's is still open when the player returns
    // on Wednesday at 12:00. Monday's ends, Tuesday's starts and ends, and Wednesday's starts with
    // 18 hours left. Only then does the loop stop; the events are raised for each of these turns.
    for (bool isPast = true; isPast; starts = !starts) {
        starts ? BeginSession() : EndSession();
        // Cleared before the event is raised, so listeners do not get the last session's songs or
        // stars.
        _cacheSongList.reset();
        _cacheStarLockedSongIds.reset();
        _cacheCurrentStar = _cachePreviousStar = std::nullopt;
        isPast = GetDuration() <= Span();
        // Only the turn that reaches the present is saved and sets a timer, and both happen before
        // its event.
        if (!isPast) {
            if (starts) SongChallengeLogger::LogInfo("Start Event Challenge!");
            _model->Save();
            WaitToTurn(!starts);
        }
        (starts ? OnEventStart : OnEventEnd).Raise();
    }
}

void SongChallengeController::BeginSession() {
    // Counted from the scheduled start, not from now: with a start at 10:00 and 20 hours, who
    // joins at 14:00 has 16 left.
    _model->Data.SetEndDate(GetStartTime().AddHours(Config().Duration));
    _model->Data.Status = EventTimeStatus::InProgress;
    Session().CreateSession();
}

void SongChallengeController::EndSession() {
    const auto start = GetStartTime();
    // The next start is one day after the last, not after the end. A session of 30 hours from
    // Monday 10:00 ends on Tuesday at 16:00, when Tuesday's start is already past, so Turn begins
    // the next one at once. A start still ahead is kept.
    _model->Data.SetStartDate(start <= DateTime::Now() ? start.AddDays(1) : start);
    _model->Data.Status = EventTimeStatus::Locked;
    Session().ClearSession();
}

void SongChallengeController::WaitToTurn(bool starts) {
    // Leaves one wait at a time; two would turn the session twice.
    _eventTimerTickCancellation.Cancel();
    _eventTimerTickCancellation = CancelSource(life.Token());
    EventTimeTick(_eventTimerTickCancellation.Token(), GetDuration(), starts);
}

// One wait: each of many short ones would end a little late, and that adds up to minutes in a day. In real time, for
// many a midnight passes while the game lies in the background.
Task<> SongChallengeController::EventTimeTick(CancelToken token, Span duration, bool starts) {
    // Rounded up, because Turn does not ask whether its time has come: 59.2 seconds are waited as
    // 60, never as 59.
    co_await RealSeconds(std::ceil(duration.TotalSeconds()), token);
    Turn(starts);
}

// ---- songs

std::vector<SongChallengeController::Song> SongChallengeController::GetSongList() {
    if (_cacheSongList) return *_cacheSongList;
    // No stored ids means that nothing has been drawn yet. An empty result is cached too, so it is
    // not drawn again on each call.
    if (Session().SongIds.empty()) return *(_cacheSongList = CreateNewSessionSonglist());
    _cacheSongList.emplace();
    // Stored songs that the catalogue no longer has are left out of the list, but stay in the
    // session.
    for (const auto& id : Session().SongIds)
        if (const auto song = ChallengeSongs::Find(id)) _cacheSongList->push_back(song);
    return *_cacheSongList;
}

std::vector<SongChallengeController::Song> SongChallengeController::CreateNewSessionSonglist() {
    auto milestones = Config().SongMilestone;
    // Lowest requirement first, since the table keeps the first entry for a song: one named at
    // both 5 and 20 stars waits for 5.
    std::ranges::stable_sort(milestones, {}, &config::SongChallengeRewardMilestone::StarRequirement);
    SongChallengeProgressData::Table table;
    for (const auto& milestone : milestones)
        for (const auto& song : GetNewSessionMilestoneSongData(milestone))
            if (!table.Has(song.Id)) table.Add(song.Id, song);

    auto candidates = ChallengeSongs::All();
    // Milestones can name songs by id, and these are looked up here as well.
    std::ranges::copy(config::ConfigManager::Instance()->listSongsofOtherCountry, std::back_inserter(candidates));
    std::vector<Song> list;
    for (const auto& [id, drawn] : table) {
        const auto found = std::ranges::find(candidates, id, [](const Song& song) { return song->IdToString(); });
        if (found != candidates.end())
            list.push_back(*found);
        else
            SongChallengeLogger::LogWarning("The catalogue has no song " + id);
    }
    // Moves the table away, so it has to follow the loop above.
    Session().SetSongData(std::move(table));
    // May have been built while the session still had no songs, and would then report none as
    // locked.
    _cacheStarLockedSongIds.reset();
    _model->Save();
    return list;
}

std::vector<SongData> SongChallengeController::GetNewSessionMilestoneSongData(
    const config::SongChallengeRewardMilestone& milestone) {
    std::vector<SongData> drawn;
    for (const auto& song : ChallengeSongs::All()) {
        // Songs are taken in catalogue order, not at random. The signed size makes an Amount of
        // zero or less draw none.
        if (std::ssize(drawn) >= milestone.SongFilter.Amount) break;
        if (song->id > 0 && EqualIgnoringCase(song->difficulty, milestone.SongFilter.DifficultyTag) &&
            !SongCardUGUI::CheckSongUnlock(song))
            drawn.push_back({song->IdToString(), milestone.StarRequirement});
    }
    // These come on top of Amount and pass no filter: an Amount of 3 and two ids give up to five
    // songs.
    for (const int id : milestone.SongIds) drawn.push_back({ToText(id), milestone.StarRequirement});
    return drawn;
}

void SongChallengeController::CacheLastPlaySong(const std::string& id) {
    _model->Data.CacheLastPlayedSong = id;
    _model->Save();
}

// ---- stars

std::vector<int> SongChallengeController::GetPlayerMileStoneMarkValues() const {
    std::vector<int> values;
    for (const auto& milestone : Config().SongMilestone) values.push_back(milestone.StarRequirement);
    // The configured order need not be ascending. Equal values are all kept.
    std::ranges::sort(values);
    return values;
}

int SongChallengeController::GetPlayerCurrentStar() {
    if (!_cacheCurrentStar) UpdatePlayerCurrentStar();
    return *_cacheCurrentStar;
}

void SongChallengeController::UpdatePlayerCurrentStar() {
    const int total = Session().ProgressData.GetTotalStars();
    // The first count has nothing before it and takes the total itself, so no gain appears. Totals
    // of 7 and then 10 give 7 as the previous count; counting once more without new stars makes it
    // 10, and the gain is gone.
    _cachePreviousStar = _cacheCurrentStar.value_or(total);
    _cacheCurrentStar = total;
}

void SongChallengeController::ProcessMilestone() {
    // The requirements below are compared with this fresh count.
    UpdatePlayerCurrentStar();
    _cacheStarLockedSongIds.emplace();
    auto& table = Session().ProgressData.SongProgress;
    for (std::size_t place = 0; table && place < table->Count(); ++place) {
        const auto& id = table->At(place).first;
        auto& record = table->ValueAt(place);
        // Keeps a song from being given a second time.
        if (record.Unlocked) continue;
        // Reaching the number is enough: 5 stars open a song that asks for 5.
        record.Unlocked = record.StarRequirement <= *_cacheCurrentStar;
        if (!record.Unlocked)
            _cacheStarLockedSongIds->push_back(id);
        else if (const auto song = ChallengeSongs::Find(id))
            ChallengeSongs::Give(song, player::UNLOCK_METHOD::SONG_CHALLENGE);
    }
}

const std::vector<std::string>& SongChallengeController::GetStarLockedSongIds() {
    // So the first call after a reset is more than a read: it recounts the stars and may give
    // songs. The reference holds only until the cache is next cleared or rebuilt.
    if (!_cacheStarLockedSongIds) ProcessMilestone();
    return *_cacheStarLockedSongIds;
}

int SongChallengeController::GetSongStarUnlockRequirement(const std::string& id) const {
    return Session().TryGetSongProgressData(id).value_or(SongData()).StarRequirement;
}

// ---- cards

namespace {

// Shows a copy of the session's record. Later progress does not reach it, which is why
// ShowSessionOn makes a new one each time.
class SessionSongModel : public songcards::ISongModel {
public:
    explicit SessionSongModel(SongData record) : record(std::move(record)) {}
    int Star() const override { return record.Star; }
    int Crown() const override { return record.Crown; }
    int Score() const override { return record.Score; }

private:
    SongData record;
};

}  // namespace

Shared<songcards::ISongModel> SongChallengeController::GetSongModel(const std::string& id) const {
    return MakeShared<SessionSongModel>(Session().TryGetSongProgressData(id).value_or(SongData()));
}

std::pair<SongChallengeController::ButtonState, Value> SongChallengeController::GetSongButtonState(const Song& song) {
    const auto id = song->IdToString();
    // Not waiting for stars, so the catalogue's own lock decides. This also covers songs outside
    // the challenge.
    if (std::ranges::count(GetStarLockedSongIds(), id) == 0)
        return {SongCardUGUI::CheckSongUnlock(song) ? ButtonState::Playable : ButtonState::Locked, {}};
    const int stars = GetSongStarUnlockRequirement(id);
    return {stars < 1 ? ButtonState::Playable : ButtonState::StarLocked, std::max(stars, 0)};
}

void SongChallengeController::SetupSongcardVisual(const Ref<SongCardUGUI>& card, const Ref<Container>& resolver) {
    // A card may be set up more than once. Without this check it would get a second button and a
    // second refresh handler.
    if (std::ranges::count(card->SongCardButtonKeys(), SongCardButtonType::SongChallenge) == 0) {
        const auto original = _assetConfig->SongCardButton->Root();
        const auto made =
            resolver ? resolver->Instantiate(original, card->Object()) : Instantiate(original, card->Object());
        const auto button = made->GetComponent<SongChallengeSongCardButton>();
        button->OnUnlockedButtonClick.Add(card, &SongCardUGUI::OnBtnUnlockAds);
        card->AddSongCardButon(SongCardButtonType::SongChallenge, button);
        // A refresh of the card would otherwise leave it without the session's state, so that is
        // put back each time.
        card->OnRefreshed.Add(this, [this, card] { ShowSessionOn(card); });
    }
    card->gamePlayMode = player::GAME_PLAY_MODE::SONG_CHALLENGE;
    ShowSessionOn(card);
}

void SongChallengeController::ShowSessionOn(const Ref<SongCardUGUI>& card) {
    const auto song = card->ConfigSongModel();
    if (!song) return;
    const auto [state, stars] = GetSongButtonState(song);
    card->SetSongCardButton(SongCardButtonType::SongChallenge, static_cast<int>(state), stars);
    // Replaced before the played info is updated, which is handed this model.
    card->model = GetSongModel(song->IdToString());
    card->UpdatePlayedInfoUI(state == ButtonState::Playable, card->model);
}

// ---- missions

SongChallengeController::MissionProgress SongChallengeController::ProgressOf(const config::SongFilter& mission) {
    MissionProgress progress;
    for (const auto& record : PlayerDataService::Instance()->GetPlayerData()->PlayerSongs()) {
        const auto song = record->played ? ChallengeSongs::Find(record->id) : nullptr;
        // Songs without a difficulty are skipped first, or a mission with an empty tag would count
        // them all.
        if (!song || song->difficulty.empty() || !EqualIgnoringCase(song->difficulty, mission.DifficultyTag)) continue;
        ++progress.songs;
        progress.stars += record->star;
    }
    return progress;
}

bool SongChallengeController::IsMissionLocked() {
    // Each mission asks for both numbers. With an Amount of 3 and a Star of 6, three songs with 2,
    // 2 and 1 stars make 5 and leave it locked. Without missions nothing is locked.
    return std::ranges::any_of(Config().ChallengeUnlockCondition, [](const config::SongFilter& mission) {
        const auto progress = ProgressOf(mission);
        return progress.songs < mission.Amount || progress.stars < mission.Star;
    });
}

void SongChallengeController::SetUpNavigateData(navigation::NavigateData navigateData) {
    // The caller's own handler is copied before it is replaced, and still runs first. Success then
    // clears the stored data, so the next return home does not navigate again.
    navigateData.onSuccess = {this, [this, own = navigateData.onSuccess] {
                                  own();
                                  _cacheNavigateData.reset();
                              }};
    _cacheNavigateData = std::move(navigateData);
}

MessageBus::Listeners SongChallengeController::Listeners() {
    // Built anew for each call; Subscribe and Unsubscribe both use it, so they name the same
    // handlers.
    return {{MessageBusType::SetSceneType, {this, &SongChallengeController::OnSetSceneType}},
            {MessageBusType::OnSceneLoaded, {this, &SongChallengeController::OnSceneLoaded}}};
}

void SongChallengeController::OnSceneLoaded(const app::Message& message) {
    // The data stays after the announcement. Only success or a change of tab clears it.
    if (_cacheNavigateData && message.data.Get<navigation::Scenes>() == navigation::Scenes::MergeSceneUI_3)
        MessageBus::Announce({MessageBusType::OnMergeSceneNavigate, *_cacheNavigateData});
}

void SongChallengeController::OnSetSceneType(const app::Message& message) {
    const auto tab = message.data.Get<navigation::MergeSceneType>();
    // A message without a tab, or one for BATTLE_MODE, leaves the plan in place.
    if (tab && tab != navigation::MergeSceneType::BATTLE_MODE) _cacheNavigateData.reset();
}

}  // namespace events
