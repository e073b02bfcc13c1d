// A cache in front of a source that answers through callbacks. It fetches what it does not have, and everything once it
// has been marked dirty; when a fetch fails, the old result serves. Results are handed out as copies. Main thread only.
#pragma once
#include "engine/base/Event.h"
#include "engine/task/Routine.h"
#include "rankings/Room.h"

namespace rankings {

using OnFetchError = Callback<std::string>;

template <class T, class R>
class Fetcher : public Tracked {
public:
    // Calls exactly one of the two, unless the routine is stopped before.
    virtual Routine Fetch(T param, Callback<R> onSuccess, OnFetchError onError) = 0;
};

// T has a ToText(), which is its key in the cache.
template <class T, class R>
class Repository : public Tracked {
public:
    explicit Repository(Ref<Fetcher<T, R>> fetcher) : _fetcher(std::move(fetcher)) {}

    bool IsCacheDirty() const { return _isCacheDirty; }
    void SetIsCacheDirty(bool isDirty) { _isCacheDirty = isDirty, marks += isDirty; }

    Routine Get(T param, Callback<R> onSuccess, OnFetchError onError) {
        const std::string key = param.ToText();
        if (_cache.contains(key) && !_isCacheDirty) co_return onSuccess(_cache.at(key));

        const Callback<R> keep(this, [=, this, begun = marks](const R& result) {
            // What was asked for before the last mark is stale itself: it neither clears it nor replaces a newer
            // result.
            const bool isFresh = begun == marks;
            if (isFresh || _isCacheDirty || !_cache.contains(key)) _cache.insert_or_assign(key, result);
            if (isFresh) _isCacheDirty = false;
            onSuccess(result);
        });
        const OnFetchError fallBack(this, [=, this](const std::string& error) {
            _cache.contains(key) ? onSuccess(_cache.at(key)) : onError(error);
        });
        co_await _fetcher->Fetch(std::move(param), keep, fallBack);
    }

private:
    Ref<Fetcher<T, R>> _fetcher;
    std::map<std::string, R> _cache;
    bool _isCacheDirty = false;
    int marks = 0;  // how often it has been marked dirty
};

}  // namespace rankings
