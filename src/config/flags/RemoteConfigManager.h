// Fetches the values that remote config changes without a new release: once a run, as soon as a fetch works.
//
//     RemoteConfigManager::Instance()->OnFetchComplete({this, &Splash::OnValues});
//     RemoteConfigManager::Instance()->FetchConfig();
//
// IsCompleted turns true before there are values; who needs those asks HasCached, or waits to be called.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"
#include "engine/base/Dictionary.h"

namespace config {

class RemoteConfigManager : public app::plain::Singleton<RemoteConfigManager> {
public:
    using Texts = Dictionary<std::string, std::string>;

    bool IsCompleted() const { return _isCompleted; }               // a fetch has ended, well or not
    const std::optional<Texts>& Values() const { return _values; }  // none until one has worked
    bool HasCached() const { return _isCompleted && _values; }

    // With true when there are values. At once when they are there already, else at the end of this or the next fetch.
    void OnFetchComplete(const Handler<void(bool)>& onComplete);
    void FetchConfig();

private:
    Task<> Fetch();
    void Complete();

    float _firstFetchTimeOutInSeconds = 10;
    std::vector<Handler<void(bool)>> _onFetchComplete;
    bool _isFetching = false;
    bool _isCompleted = false;
    std::optional<Texts> _values;
};

}  // namespace config
