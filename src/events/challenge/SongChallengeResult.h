// The result screen after a song of the song challenge. The run is booked in the day's session, and not in the profile;
// below the result stand the bar of the session's stars, which fills, and the challenge's songs.
#pragma once
#include "app/SignalBus.h"
#include "events/challenge/SongChallengeController.h"
#include "events/challenge/SongChallengeProgressUI.h"
#include "results/IResultSongListController.h"
#include "results/ISongResultProcessor.h"

namespace events {

// Tells listeners that a run is booked. Score already has the multiplier applied, and Star and
// Crown are those of the run itself, not the session's best.
struct SongChallengeSongResultComplete {
    std::string SongId;
    int Score = 0;
    float ScoreMultiplier = 0;
    int Star = 0, Crown = 0;
};

// Works on the session data inside the model and saves it through the model. Process uses the
// controller and the model without a check, so both must be set; the bus may be null.
class SongChallengeSongResultProcessor : public Tracked, public results::ISongResultProcessor {
public:
    SongChallengeSongResultProcessor(Ref<SongChallengeController> controller, Ref<SongChallengeModel> model,
                                     Ref<app::SignalBus> signalBus)
        : _controller(std::move(controller)), _model(std::move(model)), _signalBus(std::move(signalBus)) {}

    app::SongResultProcessedData Process(const app::SongResultContext& context) override;
    // A multiplier of 0 or less counts as 1, so that it cannot wipe out or negate a score: 0 gives
    // 1, while 0.5 and 2 stay as they are.
    static float ValidateScoreMultiplier(float multiplier) { return multiplier > 0 ? multiplier : 1; }

private:
    Ref<SongChallengeController> _controller;
    Ref<SongChallengeModel> _model;
    Ref<app::SignalBus> _signalBus;
};

// Supplies the challenge's songs to the result screen and owns the star bar. The screen drives it
// through the overrides, while the bar's numbers come in separately over the signal bus.
class SongChallengeResultSongListController : public Tracked,
                                              public results::IResultSongListController,
                                              public Disposable {
public:
    SongChallengeResultSongListController(Ref<Container> resolver, Ref<SongChallengeController> controller,
                                          const Ref<app::SignalBus>& signalBus);

    bool CanGetSongList() override;
    std::vector<Shared<songs::ConfigSongDataItem>> GetSongList() override;
    player::GAME_PLAY_MODE GetGamePlayMode() override { return player::GAME_PLAY_MODE::SONG_CHALLENGE; }
    Shared<songcards::ISongModel> GetSongModel(const std::string& id) override;
    void SetResultSongContainer(const Ref<results::IResultSongContainer>& container) override;
    void UpdateSongCardVisual(SongCard& card) override;
    Task<> PlaySongListAnimation() override;
    void Dispose() override;

private:
    void OnResultComplete(const SongChallengeSongResultComplete&);
    // Started without being awaited, so the screen goes on while this waits for the run's data.
    Task<> MakeProgressBar(Ref<SceneObject> parent);

    Ref<Container> _resolver;
    Ref<SongChallengeController> _controller;
    // Null until MakeProgressBar has run to its end, so users check it first.
    Ref<SongChallengeProgressUI> _progressBar;
    std::optional<SongChallengeProgressUI::ProgressBarData> _progressBarData;  // once the run is booked
    // Cancelled in Dispose, to end a wait for data that may not come any more.
    CancelSource _canellationTokenSource;
};

}  // namespace events
