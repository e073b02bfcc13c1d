/*
 * Carries one share from the request to the picture on screen. ShareScreenshot posts the data as
 * JSON, RequestURLShare reads the answer, GetImageInServer downloads the picture and OnImage shows
 * it, after which OfferToOthers opens the share sheet. Each step carries the number of its share,
 * and IsCurrent drops answers that come after that share has ended. Failures meet in
 * ShowpopUpResultShare, and Release ends a share whose picture was shown; both go through
 * EndProgress, which lets the next one begin.
 */
#include "social/share/SocialPost.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "assets/download/ResourceLoaderManager.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "engine/device/ShareSheet.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/task/Wait.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"

namespace social {

using app::LogV2;
using assets::ResourceLoaderManager;
using navigation::SceneManager;

REGISTER_COMPONENT(SocialPost);

namespace {

// These are keys for Localization::Get, not status codes of the web request.
constexpr const char *ShareFailedText = "404", *NoNetworkText = "405";
constexpr float ShareSeconds = 40, UploadSeconds = 10;

// By TYPESCENESHARE.
constexpr const char* ShareEvents[] = {
    "Result", "FriendLeaderboard", "GlobalLeaderboard", "FriendsongLeaderboard", "GlobalsongLeaderboard", "Online",
    "RankUp", "Challenge"};

bool IsProfileOpen() { return config::ConfigManager::Instance()->IsOpenUserProfile; }

}  // namespace

void SocialPost::Describe(TypeBuilder<SocialPost>& t) { t.Base<MonoSingleton>(); }

void SocialPost::OnCreate() {
    // A change of scene ends the share; answers still on their way then fail IsCurrent.
    app::MessageBus::Subscribe(app::MessageBusType::OnChangeScene,
                               {this, [this](const app::Message&) { EndProgress(); }});
}

void SocialPost::ShareScreenshot(const ShareDataRepones& request) {
    // A call during a running share is ignored without a message, and before anything is counted
    // or logged.
    if (std::exchange(isBusy, true)) return;
    const int share = ++shareCount;
    // The kind is found by comparing names; a typeScene that matches none logs no event, but the
    // share goes on.
    for (int kind = 0; kind < std::ssize(ShareEvents); ++kind)
        if (ToText(TYPESCENESHARE(kind)) == request.typeScene) EventCallShare(TYPESCENESHARE(kind));

    isWaiting = true;
    SceneManager::Instance()->SetLoadingVisible(true, ShareSeconds, {this, [this, share] {
                                                                         // The check keeps the time limit of an old share
                                                                         // from clearing the flag of a newer one.
                                                                         if (IsCurrent(share)) isWaiting = false;
                                                                         Fail(share, ShareFailedText);
                                                                     }});
    auto json = ParseDatatoJson(request);
    LogV2::Log(json);
    if (json.empty()) return Fail(share, ShareFailedText);
    RunRoutine(RequestURLShare(std::move(json), share));
}

Routine SocialPost::RequestURLShare(std::string json, int share) {
    co_await FrameEnd();
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    auto request = WebRequest::PostForm(remote ? remote->newShareUrl : "", {{"data", json}});
    request.SetTimeLimit(UploadSeconds);
    co_await request;
    const auto response = request.Failure() == WebFailure::None ? DeserializeShare(request.Body()) : std::nullopt;
    request.Dispose();
    if (!response) {
        Fail(share, ShareFailedText);
    } else if (IsCurrent(share)) {
        GetImageInServer(*response, share);
    }
}

void SocialPost::GetImageInServer(const IResultShareRequest& response, int share) {
    currentUrl = response.image;
    const auto onTexture = [this, response, share](const Asset<Texture>& texture) {
        auto whole = response;
        whole.texture = texture;
        OnImage(std::move(whole), share);
    };
    ResourceLoaderManager::Instance()->DownLoadTexture(
        response.image, {this, onTexture}, {this, [this, share] { Fail(share, NoNetworkText); }}, true, 2, 3);
}

void SocialPost::OnImage(IResultShareRequest response, int share) {
    if (!IsCurrent(share)) {
        // Textures are removed by address. A late picture is dropped, unless the current share is
        // waiting for the same address and would lose its texture too.
        if (response.image != currentUrl) ResourceLoaderManager::Instance()->RemoveTexture(response.image);
        return;
    }
    if (!response.texture) return Fail(share, NoNetworkText);
    StopWaiting();
    // Shared, so that no copy in a message or a stack of scenes keeps the picture alive.
    const auto shown = MakeShared<IResultShareRequest>(std::move(response));
    RunRoutine(OfferToOthers(shown));
    // The open profile screen shows the picture in its own panel; otherwise SharePopUp gets the
    // same shared record through the scene.
    if (IsProfileOpen()) return app::MessageBus::Announce({app::MessageBusType::CallUserProfileShareFacebook, shown});
    SceneManager::Instance()->OpenPopup(navigation::Scenes::ShowImageShare, shown);
}

Routine SocialPost::OfferToOthers(Shared<IResultShareRequest> shown) {
    co_await Seconds(0.5);  // the player sees it first
    // Release empties the texture in the shared record, so a picture closed within the half second
    // is not offered.
    if (!shown->texture) co_return;
    const auto file = co_await ShareSheet::Current().Offer(shown->texture->WritePng(), "Lampfall");
    // The sheet's answer has three cases: an empty text ends quietly, a text with content is named
    // in the toast as the place of the file, and no value gives the toast for a picture that was
    // not kept.
    if (file && file->empty()) co_return;
    const auto bus = LifetimeScope::ProjectScope()->GetContainer()->Resolve<app::SignalBus>();
    bus->Fire(app::ToastSignal{
        .Message = file ? Format(Localization::Get("share.kept"), *file) : Localization::Get("share.not_kept"),
        .Duration = 6,
        .Position = app::ToastPosition::Bottom});
}

// ---- the ends of a share

void SocialPost::Fail(int share, const char* textKey) {
    if (IsCurrent(share)) ShowpopUpResultShare(Localization::Get(textKey));
}

void SocialPost::StopWaiting() {
    // The exchange hides the overlay once per share and leaves it alone if this class is not
    // waiting behind it.
    if (std::exchange(isWaiting, false)) SceneManager::Instance()->SetLoadingVisible(false);
}

void SocialPost::EndProgress() {
    StopWaiting();
    currentUrl.clear();
    // From here IsCurrent is false for the ended share. The next share raises shareCount, so the
    // old number stays invalid even when isBusy is true again.
    isBusy = false;
}

void SocialPost::Release(IResultShareRequest& shown) {
    ResourceLoaderManager::Instance()->RemoveTexture(shown.image);
    // The record outlives this call in other hands. Clearing its texture lets go of the picture
    // and tells a waiting OfferToOthers to stop.
    shown.texture = {};
    EndProgress();
}

void SocialPost::ShowpopUpResultShare(const std::string& message, Callback<> onConfirm) {
    const auto scenes = SceneManager::Instance();
    if (!isWaiting && !IsProfileOpen()) scenes->SetLoadingVisible(false);  // the caller's own
    // The share ends before the message opens, so the player can start another from there.
    EndProgress();
    if (IsProfileOpen()) {
        using navigation::MessagePopup;
        scenes->OpenPopup(
            navigation::Scenes::MessagePopup,
            MessagePopup::MessagePopupData{
                .type = navigation::MessagePopupType::Confirm, .content = message, .OnConfirm = onConfirm});
    } else {
        scenes->OpenPopup(navigation::Scenes::MessageInviteFriends,
                          navigation::MessageBoxDataModel{.message = message, .OnYesButtonClicked = onConfirm});
    }
}

bool SocialPost::CheckNetwork() {
    // The message goes through ShowpopUpResultShare, so being offline also ends a share that is
    // still running.
    if (!Device().IsOnline()) ShowpopUpResultShare(Localization::Get(NoNetworkText));
    return Device().IsOnline();
}

// ---- texts

std::string SocialPost::ParseNameUserToShare(std::string_view name) {
    // Names longer than five characters keep five, shorter ones keep one: "Amanda" becomes
    // "Amand...", "Alice" becomes "A...".
    return FirstCharacters(name, CharacterCount(name) > 5 ? 5 : 1) + "...";
}

void SocialPost::EventCallShare(TYPESCENESHARE kind, bool isShared) {
    // The cast turns a negative kind into a huge number, so this one test covers both ends of the
    // table.
    if (size_t(kind) >= std::size(ShareEvents)) return;
    const auto name = ShareEvents[size_t(kind)] + std::string(isShared ? "_share_Shared" : "_share_Click");
    analytics::AnalyticsHelper::LogNormalAnalytic(name);
    LogV2::Log(name);
}

std::string SocialPost::ParseDatatoJson(const ShareDataRepones& request) {
    return assets::FileUtilities::JsonSerialize(request);
}

std::optional<IResultShareRequest> SocialPost::DeserializeShare(const std::string& text) {
    LogV2::Log(Shorten(text, 2000));
    try {
        // A parse that returns false and one that throws both lead to an empty result, which
        // RequestURLShare treats as a failed share.
        if (IResultShareRequest response; assets::FileUtilities::JsonDeserialize(text, response)) return response;
    } catch (const std::exception& error) {
        LogV2::LogError(std::string("DeserializeShare error: ") + error.what());
    }
    return {};
}

}  // namespace social
