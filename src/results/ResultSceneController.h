// The screen after every run, on the root of the scene ResultUI. It reads from Counter what the run has brought, has it
// booked, once, and shows it: score, stars and crowns. From here the player goes home or plays the song again.
//
// By the time anything can be seen the result is saved.
#pragma once
#include "app/SongResult.h"
#include "engine/base/Static.h"
#include "results/ResultSheet.h"
#include "ui/navigation/SSController.h"

namespace app {
class LoadingProcessBuilder;
class SignalBus;
struct Message;
}  // namespace app
namespace engine {
class Image;
}
namespace navigation {
class VisualState;
}
namespace songcards {
class StarGroupUI;
}

namespace results {

class ISongResultProcessor;
class ResultEarnings;
class ResultSongContainer;

class ResultSceneController : public navigation::SSController {
public:
    static Ref<ResultSceneController> Instance();  // the open one, or none

    static inline Static<Event<>> OnReplayingSong;

    bool expUping = false;  // while the numbers count up

    // Places for what events add: beside the wallet, and above the suggested songs, where it is inactive until used.
    Ref<RectTransform> TopContentRoot, SongResultCardContentRoot;
    // Promotions that this result shows; CheckAndSentEvent tells analytics when one of them is taken up.
    std::set<std::string> shownPromotions;

    const Ref<ResultSheet>& Sheet() const { return sheet; }
    bool HasCounted() const { return hasCounted; }  // the score stands
    // All that the run has brought has been seen. Popups that nobody asked for wait for it.
    bool HasPresented() const { return hasPresented; }
    void CheckAndSentEvent(const std::string& id) const;

    void OnClickHome();
    void OnClickReplay();
    void OnClickShare();
    void OnClickRanking();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<ResultSceneController>& t);

private:
    void BuildAndRunLoadingProcessSequence();
    void InitWeeklyChallengeResult();
    Routine Present();
    Routine LoadResultPopup();
    void OnStarAppear(int star);
    void OnCrownAppear(int crown);
    void OnAdvertEnded(const app::Message& message);
    void GoHome();
    void Replay();

    Ref<ResultSheet> sheet;
    Ref<songcards::StarGroupUI> stars;
    std::vector<Ref<Image>> lights;  // around the stars
    Ref<SceneObject> shareButton, rankingButton;
    Ref<SceneObject> rankCard;          // optional; in its room, inactive until the numbers have been seen
    Ref<navigation::VisualState> ways;  // "HomeOnly" after a song that is locked again
    Ref<ResultEarnings> earnings;
    Ref<ResultSongContainer> suggestions;

    Ref<ISongResultProcessor> _songResultProcessor;
    Ref<app::SignalBus> _signalBus;
    Ref<app::LoadingProcessBuilder> _loadingProcessBuilder;

    Shared<songs::ConfigSongDataItem> song;
    app::SongResultContext run;
    app::SongResultProcessedData booked;
    bool isBooked = false, hasCounted = false, hasPresented = false;
    bool canLeave = false;  // not while fingers from the board still tap, and only once
};

}  // namespace results
