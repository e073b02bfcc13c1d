/*
 * Sends the request for the addresses of the remote config and keeps the answer. Saved text and
 * fresh text both pass through Take, which alone fills known, so configUrl gives the built-in
 * addresses until one of them could be read. A fresh answer is saved only after it has passed.
 */
#include "config/ConfigUrlHelper.h"

#include "app/Deployment.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace config {

namespace {
constexpr const char* CachedConfigUrl = "remote_config_url_cached";
}

void ConfigUrl::Describe(TypeBuilder<ConfigUrl>& t) { t.Fields<&ConfigUrl::url, &ConfigUrl::meta>(); }

ConfigUrl ConfigUrlHelper::configUrl() {
    return (*known).value_or(
        ConfigUrl{GameConfigModel::ContentFile("RemoteConfig/remote_config_china_android.txt"),
                  GameConfigModel::ContentFile("RemoteConfig/remote_config_china_meta_remote.txt")});
}

void ConfigUrlHelper::Init() { Take(Settings::GetText(CachedConfigUrl)); }

bool ConfigUrlHelper::Take(const std::string& answer) {
    const auto read = ReadRecord<ConfigUrl>(answer);
    // Only url is required; meta may be empty. On failure known keeps what it had.
    if (!read || read->url.empty()) return false;
    known = read;
    return true;
}

std::string ConfigUrlHelper::CreateRequestConfigUrl() {
    return Format("{0}/configUrl?package={1}&platform={2}&version={3}", app::ServiceAddress("config", ""),
                  EscapeUrl(Device().appId), "android", EscapeUrl(Device().appVersion));
}

WebRequest ConfigUrlHelper::CreateRequest() {
    auto request = WebRequest::Get(CreateRequestConfigUrl());
    request.SetHeader("access-key", app::PackagedKey("access_key_config"));
    request.SetTimeLimit(30);
    return request;
}

Task<> ConfigUrlHelper::RequestConfig() {
    if (requested) co_return TriggerComplete(true);
    // Sets the flag and reads its old value at once, before the first wait, so a second call
    // leaves here without an event.
    if (std::exchange(*waitingRequest, true)) co_return;
    const auto request = CreateRequest();
    co_await request;
    // Lowered before listeners are told, so one that tries again after a failure is not turned
    // away.
    waitingRequest = false;
    requested = request.Failure() == WebFailure::None && Take(request.Body());
    if (requested) {
        Settings::SetText(CachedConfigUrl, request.Body());
        Settings::Flush();
    }
    TriggerComplete(*requested);
}

}  // namespace config
