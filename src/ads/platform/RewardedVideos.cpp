/*
 * Imitates the mediation service with a card in place of a video. Calls are noted and answered
 * through Later, so events arrive after the call has returned. Load sets isLoaded, Show reserves
 * the screen through isShowing, and Open and Close carry the video through to its reward.
 */
#include "ads/platform/RewardedVideos.h"

#include "ads/platform/StandInVideoCard.h"
#include "engine/base/Text.h"
#include "engine/motion/After.h"
#include "engine/scene/Scenes.h"

namespace ads {

namespace {

AdInfo StandInNetwork() { return {"stand-in"}; }

}  // namespace

std::shared_ptr<RewardedVideos> RewardedVideos::MakeStandIn() { return std::make_shared<RewardedVideosStandIn>(); }

RewardedVideosStandIn::RewardedVideosStandIn() {
    const auto data = Data("videos");
    // The default is passed as the fallback, so a file without a length keeps 5 seconds.
    script.length = data["length"].Number(script.length);
    script.loadFailures = data["loadFailures"].Int();
    script.none = data["none"].Bool();
    script.showFailure = data["showFailure"].Bool();
    script.rewardAfterClosing = data["rewardAfterClosing"].Bool();
}

void RewardedVideosStandIn::Later(std::function<void()> answer) { AfterReal(this, delay, std::move(answer)); }

void RewardedVideosStandIn::Initialize(const std::string&, const std::vector<std::string>& formats) {
    Note("Initialize " + Join(formats, ","));
    // Reads failing when the answer is due, not when Initialize is called.
    Later([this] { OnInitialized.Raise(!failing); });
}

// Videos and interstitials share one countdown: with loadFailures at 3, the next three loads of
// either kind fail, then none decides.
bool RewardedVideosStandIn::NextLoadFails() {
    if (script.loadFailures <= 0) return script.none;
    --script.loadFailures;
    return true;
}

void RewardedVideosStandIn::Load() {
    Note("Load");
    Later([this] {
        isLoaded = !NextLoadFails();
        if (!isLoaded) return OnLoadFailed.Raise({1, "told to have no ad"});
        OnReady.Raise(StandInNetwork());
        OnAvailable.Raise(StandInNetwork());
    });
}

void RewardedVideosStandIn::LoadInterstitial() {
    Note("LoadInterstitial");
    Later([this] {
        isInterstitialLoaded = !NextLoadFails();
        if (!isInterstitialLoaded) return OnInterstitialLoadFailed.Raise({1, "told to have no ad"});
        OnInterstitialLoaded.Raise(StandInNetwork());
    });
}

void RewardedVideosStandIn::Show(const std::string& placement) {
    Note("Show " + placement);
    if (isShowing) return;
    // Set before the delay, so a second Show during the wait is ignored.
    isShowing = true;
    Later([this] { Open(); });
}

void RewardedVideosStandIn::Open() {
    // Read before isLoaded is cleared; the loaded video is used up even when it cannot be shown.
    const bool canShow = IsAvailable() && !script.showFailure;
    isLoaded = false;
    const auto card = canShow ? Instantiate("ads/stand_in_video") : nullptr;
    if (!card) {
        isShowing = false;
        return OnShowFailed.Raise({2, "the video cannot be shown"}, StandInNetwork());
    }
    Scenes::KeepAcrossScenes(card);
    card->GetComponent<StandInVideoCard>()->Play(script.length, {this, &RewardedVideosStandIn::Close});
    OnOpened.Raise(StandInNetwork());
    OnImpression.Raise({Rewarded, StandInNetwork().adNetwork, "card", "0", 0.0});
}

void RewardedVideosStandIn::Close(bool isWatched) {
    // Cleared before the events, so a listener may call Show again from within them.
    isShowing = false;
    if (isWatched && !script.rewardAfterClosing) OnRewarded.Raise(StandInNetwork());
    OnClosed.Raise(StandInNetwork());
    // The late reward comes one delay after OnClosed; an unwatched video gives none either way.
    if (isWatched && script.rewardAfterClosing) Later([this] { OnRewarded.Raise(StandInNetwork()); });
}

}  // namespace ads
