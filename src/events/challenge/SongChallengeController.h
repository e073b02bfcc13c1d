// The song challenge: each day, from a set hour and for a set time, a list of songs whose stars add up. A song of the
// list waits for its milestone, and is the player's for good once the day's stars have reached that.
//
// There is one in the game's root scope while the flag is on. It compares its schedule with the clock at the start of
// the game; from then on it counts real time, also while the game is out of sight.
#pragma once
#include "app/MessageBus.h"
#include "config/flags/EventFlags.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Container.h"
#include "events/ChallengeSongs.h"
#include "events/challenge/SongChallengeModel.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/songs/ISongModel.h"

namespace songcards {
class SongCardUGUI;
}

namespace events {

class SongChallengeAssetConfig : public SettingsAsset {
public:
    Asset<Template> SongCardButton, StarProgressBarUI;
    static void Describe(TypeBuilder<SongChallengeAssetConfig>& t);
};

class SongChallengeController : public Tracked,
                                public IEventChallengeController,
                                public IEventChallengeTimer,
                                public Disposable {
public:
    using Song = ChallengeSongs::Song;
    enum class ButtonState { Locked = 0, Playable = 1, StarLocked = 2 };  // Locked: by the catalogue's own rules
    struct MissionProgress {
        int songs = 0, stars = 0;
    };

    SongChallengeController(Ref<SongChallengeModel> model, Asset<SongChallengeAssetConfig> assetConfig);
    static Ref<SongChallengeController> Of(const Ref<Container>& resolver);  // none without the feature
    static config::SongChallengeConfig Config();
    const Asset<SongChallengeAssetConfig>& AssetConfig() const { return _assetConfig; }

    Task<> InitAsync();  // ends once there is a profile whose tutorial is done
    bool Initialized = false;
    void Dispose() override;

    // ---- the schedule
    void EventStatusCheck();
    void StartEvent() override { Turn(true); }
    void EndEvent() override { Turn(false); }
    bool IsUnlocked() const { return GetTimeStatus() == EventTimeStatus::InProgress; }
    EventChallengeCardState GetEventCardState() const override;
    EventTimeStatus GetTimeStatus() const override { return _model->Data.Status; }
    DateTime GetStartTime() const override;
    DateTime GetEndTime() const override { return _model->Data.EndDate(); }
    Span GetDuration() const override;
    Span GetStartDuration() const override { return GetStartTime() - DateTime::Now(); }

    // ---- songs and stars
    std::vector<Song> GetSongList();  // drawn lazily, once a session
    std::vector<int> GetPlayerMileStoneMarkValues() const;
    int GetPlayerCurrentStar();
    int PreviousStarCount() const { return _cachePreviousStar.value_or(0); }  // before the last count
    void UpdatePlayerCurrentStar();
    void ProcessMilestone();  // counts, and gives the songs that have been reached
    const std::vector<std::string>& GetStarLockedSongIds();
    int GetSongStarUnlockRequirement(const std::string& id) const;
    Shared<songcards::ISongModel> GetSongModel(const std::string& id) const;  // the session's best; zeros without one
    void CacheLastPlaySong(const std::string& id);
    std::string GetLastPlayedSong() const { return _model->Data.CacheLastPlayedSong.value_or(""); }

    // With the stars that a star-locked song asks for.
    std::pair<ButtonState, Value> GetSongButtonState(const Song& song);
    // From now on the card shows the session's lock and stars, and plays for the challenge.
    void SetupSongcardVisual(const Ref<songcards::SongCardUGUI>& card, const Ref<Container>& resolver);

    // ---- missions: they count songs played anywhere, and neither lock nor pay
    static MissionProgress ProgressOf(const config::SongFilter& mission);
    static bool IsMissionLocked();
    // Followed when the player next comes home, unless he chooses another tab before.
    void SetUpNavigateData(navigation::NavigateData navigateData);

private:
    SongChallengeSessionData& Session() const { return _model->Data.SessionData; }
    void Turn(bool starts);
    void BeginSession();
    void EndSession();
    void WaitToTurn(bool starts);
    Task<> EventTimeTick(CancelToken token, Span duration, bool starts);
    std::vector<Song> CreateNewSessionSonglist();
    static std::vector<SongData> GetNewSessionMilestoneSongData(const config::SongChallengeRewardMilestone& milestone);
    void ShowSessionOn(const Ref<songcards::SongCardUGUI>& card);
    app::MessageBus::Listeners Listeners();
    void OnSceneLoaded(const app::Message& message);
    void OnSetSceneType(const app::Message& message);

    Ref<SongChallengeModel> _model;
    Asset<SongChallengeAssetConfig> _assetConfig;
    CancelSource life, _eventTimerTickCancellation;
    std::optional<navigation::NavigateData> _cacheNavigateData;

    // Of the session.
    std::optional<std::vector<Song>> _cacheSongList;
    std::optional<std::vector<std::string>> _cacheStarLockedSongIds;
    std::optional<int> _cacheCurrentStar, _cachePreviousStar;
};

}  // namespace events
