/*
 * Connects the game to its content client: it picks an access key and matching slot ids, signs in,
 * downloads songs and images, loads audio clips and samples traces. Two saved flags, RVD and
 * approval, select key and slots when the component is created. After sign-in the remote
 * configuration may change the RVD flag, and then the client is moved to another key and the
 * cached content is dropped. The static download calls read the slot ids at the time of the call,
 * so they follow such a switch.
 */
#include "content/LykHelper.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "assets/download/WWW.h"
#include "config/remote/RVDConfig.h"
#include "config/remote/ServiceConfig.h"
#include "content/client/GameService.h"
#include "content/client/LykSDK.h"
#include "content/client/Utils.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace content {

using app::LogV2;
using config::LykObservability;

namespace {
constexpr auto OBSERVE = "Observability", PREF_USE_RVD = "PREF_USE_RVD", approvalSetting = "gm_tool_approval_process";
constexpr auto SERVICE_NAME = "tessaro3";
}  // namespace

REGISTER_COMPONENT(LykHelper);

void LykHelper::Describe(TypeBuilder<LykHelper>& t) { t.Base<Component>(); }

void LykHelper::OnCreate() {
    // Both flags have to be read before ApplySlotId and ChosenKey, which choose by them.
    gmApprovalProcess = Settings::GetInt(approvalSetting) == 1;
    UseRVD = Settings::GetInt(PREF_USE_RVD) == 1;
    ApplySlotId();

    setting = LykSetting::Load();
    setting->debuggable = false;
    setting->accessKey = ChosenKey();
    LykDebug::SetDebuggable(false);  // offline the client is never started, and would keep its log on
    LogV2::Log("[LykSDK] The access key is chosen");

    const auto saved = Settings::GetText(OBSERVE);
    // Saved text that can't be read gives a plain LykObservability, not the defaults of
    // CreateNewObserveData.
    _observability =
        saved.empty() ? CreateNewObserveData()
                      : MakeShared<LykObservability>(ReadRecord<LykObservability>(saved).value_or(LykObservability()));
}

Ref<LykSDK> LykHelper::Sdk() {
    // Called for its effect only: should this create the helper, its setup comes before the client
    // is handed out.
    Instance();
    return LykSDK::Instance();
}

InitState LykHelper::CurrentInitState() { return Sdk()->CurrentInitState; }
std::string LykHelper::GetPreciseLocale() { return Sdk()->Locale(); }

// ---- the start

void LykHelper::SignIn() {
    // Initialize is called only from the Entry state, so a repeated SignIn does not start the
    // client again.
    if (Device().IsOnline() && CurrentInitState() == InitState::Entry) Sdk()->Initialize();
    StartLoadLyk({this, &LykHelper::CheckSwitchingAccessKey}, {});
    // Still Entry means that the device was offline above; the routine then takes over the start.
    if (CurrentInitState() == InitState::Entry) RunRoutine(SignInOnceOnline());
}

Routine LykHelper::SignInOnceOnline() {
    while (!Device().IsOnline()) co_await RealSeconds(1);
    // Asked again because the client may have been started elsewhere during the wait.
    if (CurrentInitState() == InitState::Entry) Sdk()->Initialize();
    // Goes straight to WaitForSignIn, since StartLoadLyk has already run and would return at once.
    RunRoutine(WaitForSignIn({this, &LykHelper::CheckSwitchingAccessKey}, {}));
}

void LykHelper::StartLoadLyk(Callback<> flowSuccess, Callback<> flowFailure) {
    // Only the first call does anything; later ones get neither callback.
    if (std::exchange(callLoadLyk, true)) return;
    // Comes before the connection check, so the search cache is loaded offline as well.
    LoadCacheSearch();
    if (!Device().IsOnline()) return flowFailure();
    RunRoutine(WaitForSignIn(flowSuccess, flowFailure));
}

Routine LykHelper::WaitForSignIn(Callback<> flowSuccess, Callback<> flowFailure) {
    while (CurrentInitState() == InitState::Initializing) co_await RealSeconds(0.1);
    // Whatever is not Successful counts as failure, including a client that is still in Entry
    // because nobody started it.
    CurrentInitState() == InitState::Successful ? flowSuccess() : flowFailure();
}

void LykHelper::RefreshLyk(Callback<> flowSuccess, Callback<> flowFailure) {
    LoadCacheSearch();
    Device().IsOnline() ? flowSuccess() : flowFailure();
}

std::string LykHelper::ChosenKey() const {
    // RVD wins over approval when both are set. ApplySlotId follows the same order, and the two
    // have to agree, or content would be asked for in slots chosen for another key.
    return app::PackagedKey(*UseRVD ? "contentKeyRvd" : gmApprovalProcess ? "contentKeyApproval" : "contentKey");
}

void LykHelper::ApplySlotId() {
    const auto choose = [this](const char* ofRvd, const char* ofApproval, const char* standard) {
        return *UseRVD ? ofRvd : gmApprovalProcess ? ofApproval : standard;
    };
    CurrentBGMSlotId = choose(BGM_SlotID_RVD, BGM_SlotID_Test, BGM_SlotID);
    CurrentLevelDataSlotId = choose(LEVELDATA_SlotID_RVD, LEVELDATA_SlotID_Test, LEVELDATA_SlotID);
    CurrentPreviewSlotId = choose(PREVIEW_BGM_SlotID_RVD, PREVIEW_BGM_SlotID_Test, PREVIEW_BGM_SlotID);
    CurrentSongImgSlotId = choose(SONG_IMG_SlotID_RVD, "", "");
    CurrentArtistImgSlotId = choose(ARTIST_IMG_SlotID_RVD, "", "");
}

// Runs after a successful sign-in. It saves the flags for the next start, then compares the key
// they call for with the one in use and switches if they differ.
void LykHelper::CheckSwitchingAccessKey() {
    UseRVD = config::RVDConfig::GetCurrentConfig()->enable;
    Settings::SetInt(PREF_USE_RVD, *UseRVD);
    if (!*UseRVD) Settings::SetInt(approvalSetting, gmApprovalProcess);

    const auto& accepted = Sdk()->GameService().AcceptedAccessKey();
    // Until the service has accepted a key, the one that the client holds is compared instead.
    if (ChosenKey() == (accepted.empty() ? Sdk()->AccessKey() : accepted)) return;
    LogV2::Log("[LykSDK] switching to another key");
    // Filters, discovery, search results and song mappings were obtained under the old key, so
    // they go before the new one is submitted.
    ClearLykState();
    const auto onError = [](std::string) { LogV2::Log("[LykSDK] error switching new key"); };
    const auto onSuccess = [this] {
        LogV2::Log("[LykSDK] succes switching new key");
        // The slots change only once the new key is accepted; until then downloads keep using the
        // old ones.
        ApplySlotId();
    };
    Sdk()->SubmitSwitching("", ChosenKey(), {this, onError}, {this, onSuccess});
}

void LykHelper::ClearLykState() {
    const auto self = Instance();
    self->FilterFinished = false;
    self->filterTable.Clear();
    self->filterOffline.Clear();
    self->cacheDiscovery.Clear();
    cacheSearchSong->Clear();
    GetCacheSongData().ClearMappingCache();
}

// ---- files

void LykHelper::DownloadMp3(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                            Callback<DownloadInfo> onSuccess) {
    // The client takes onSuccess before onProgress, the reverse of the order here; the same holds
    // for the wrappers below.
    Sdk()->DownloadContent(Instance()->CurrentBGMSlotId, songId, contentId, onError, onSuccess, onProgress);
}

void LykHelper::DownloadPreviewMp3(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                   Callback<DownloadInfo> onSuccess) {
    Sdk()->DownloadContent(Instance()->CurrentPreviewSlotId, songId, contentId, onError, onSuccess, onProgress);
}

void LykHelper::DownloadLevelData(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                  Callback<DownloadInfo> onSuccess) {
    Sdk()->DownloadContent(Instance()->CurrentLevelDataSlotId, songId, contentId, onError, onSuccess, onProgress);
}

void LykHelper::DownloadSongImage(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                  Callback<DownloadInfo> onSuccess) {
    Sdk()->DownloadContent(Instance()->CurrentSongImgSlotId, songId, contentId, onError, onSuccess, onProgress);
}

void LykHelper::DownloadSongCardImage(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                      Callback<DownloadInfo> onSuccess) {
    // This slot is a constant and does not change with the access key.
    Sdk()->DownloadContent(SONG_CARD_BG_SlotID_KX, songId, contentId, onError, onSuccess, onProgress);
}

CacheSongService& LykHelper::GetCacheSongData() { return Sdk()->GetCacheSongData(); }

void LykHelper::GetAudioData(Text localPath, OnError onError, Callback<Asset<AudioClip>, std::string> onSuccess) {
    if (localPath.empty()) return onError("Null Path");
    if (std::ranges::any_of(localPath, [](char c) { return uint8_t(c) < ' '; }))
        return LykDebug::Log("Path is Invalid " + localPath);
    const auto self = Instance();
    self->RunRoutine(self->LoadAudio(localPath, onError, onSuccess));
}

Routine LykHelper::LoadAudio(std::string path, OnError onError, Callback<Asset<AudioClip>, std::string> onSuccess) {
    LykDebug::Log("url: " + path);
    const auto url = (path.find("file://") == path.npos ? "file://" : "") + Replace(path, "\\", "/");
    const auto request = WebRequest::Get(url);
    const assets::WWW file(request, assets::WWWType::AudioClip);
    co_await file;
    if (request.Failure() == WebFailure::None) co_return onSuccess(file.GetAudioClip(), url);

    LykDebug::Log("fail here " + request.Error());
    // Only data that can't be used as a clip leads to deletion, and only if the path is the one
    // where the client would store a file of that name. Files elsewhere, and those that failed for
    // other reasons, are kept.
    const bool isNoSound = request.Failure() == WebFailure::BadData;
    // Else a download that a server has botched would be found in the cache for ever.
    if (isNoSound && path == Utils::ToSavablePath(path.substr(path.rfind('/') + 1))) Files::Delete(path);
    onError("error = " + (isNoSound ? "Clip error" : request.Error()));
}

// ---- tracing

void LykHelper::UpdateObservability(const Shared<LykObservability>& newData) {
    // Null leaves the current settings in force. Otherwise the new ones apply at once and are
    // saved for the next start.
    if (!newData) return;
    Instance()->_observability = newData;
    Settings::SetText(OBSERVE, WriteRecord(*newData));
}

Shared<LykObservability> LykHelper::CreateNewObserveData() {
    return MakeShared<LykObservability>(LykObservability{true, {{"fn_loading_screen", 100}, {"loading_screen", 100}}});
}

ActivityPtr LykHelper::CreateActivity(Text name) const {
    const auto& events = _observability->events;
    const auto event = std::ranges::find(events, name, &config::LykObserveEvent::name);
    // An event that is not listed is never traced, and the test for that has to come before
    // percent is read. With a percent of 30, draws of 0 to 29 pass and 30 or more are refused; a
    // percent of 0 lets none through. Callers have to expect null.
    if (!_observability->enable || event == events.end() || Random::Int(0, 100) >= event->percent) return nullptr;
    auto span = Activity::Start(name);
    span->PresamplingWithValue(1).SetServiceName(SERVICE_NAME);
    return span;
}

ActivityPtr LykHelper::CreateChildActivity(Text name, const ActivityPtr& parent) const {
    // A child makes no draw of its own: it exists only if its parent was sampled, so a trace isn't
    // left with children alone.
    return parent && _observability->enable ? parent->CreateChildWithServiceName(name, SERVICE_NAME) : nullptr;
}

}  // namespace content
