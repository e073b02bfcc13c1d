/*
 * Runs one fetch of remote config at a time and tells everybody who waits how it ended.
 * FetchConfig starts the coroutine Fetch, which stores the values and always goes on to Complete,
 * where the handlers are called and dropped. After a failure there are no values, so a later
 * FetchConfig tries again; after a success it does nothing.
 */
#include "config/flags/RemoteConfigManager.h"

#include "config/flags/FeatureRemoteConfig.h"
#include "engine/device/RemoteConfiguration.h"

namespace config {

void RemoteConfigManager::OnFetchComplete(const Handler<void(bool)>& onComplete) {
    if (HasCached()) {
        onComplete(true);
        return;
    }
    // A handler that is registered twice is called once, in the place of its latest registration.
    std::erase(_onFetchComplete, onComplete);
    _onFetchComplete.push_back(onComplete);
}

void RemoteConfigManager::FetchConfig() {
    FeatureRemoteConfig::Instance();  // it must hear of the first fetch
    Log::Info(
        Format("[RemoteConfigManager] FetchConfig with _isFetching: {0} HasCached: {1}", _isFetching, HasCached()));
    if (_isFetching || HasCached()) return;
    _values.reset();
    _isCompleted = false;
    _isFetching = true;
    Fetch();
}

Task<> RemoteConfigManager::Fetch() {
    Log::Info("[RemoteConfigManager] Start fetch");
    try {
        auto& service = RemoteConfiguration::Current();
        // The limit is kept in seconds and passed on multiplied by 1000, so 10 becomes 10000.
        co_await service.SetLimits(static_cast<int>(_firstFetchTimeOutInSeconds * 1000), 0);
        co_await service.Fetch(0);
        // Set before the status is looked at, so it is true after a failed fetch as well;
        // HasCached therefore also asks for values.
        _isCompleted = true;
        if (service.LastStatus() == RemoteConfiguration::Status::Success) {
            Log::Info("[RemoteConfigManager] Fetch is successful");
            co_await service.Activate();
            _values = service.AllValues();
            Log::Info("[RemoteConfigManager] Activate completed");
        } else {
            Log::Warning("[RemoteConfigManager] Fetch is canceled or failed");
        }
    } catch (...) {
        LogCaught();
    }
    // Stands after the try block so that an exception leads here too. Otherwise _isFetching would
    // stay true and block each later fetch.
    Complete();
}

void RemoteConfigManager::Complete() {
    // Cleared before the handlers run, so that one of them can start another fetch after a
    // failure.
    _isFetching = false;
    // The list is emptied before the first call, so a handler that registers again joins a fresh
    // list and does not disturb this loop.
    for (const auto& onComplete : std::exchange(_onFetchComplete, {}))
        Guarded([&] { onComplete(_values.has_value()); });
    Log::Info(
        Format("[RemoteConfigManager] Callback completed HasCached: {0}, _isFetching: {1}", HasCached(), _isFetching));
}

}  // namespace config
