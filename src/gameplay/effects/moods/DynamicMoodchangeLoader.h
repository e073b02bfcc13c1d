// Loads the sounds of tiles at which the song's mood changes, beside the start of the game. Nobody waits for it.
#pragma once
#include "app/kit/ILoadingOperation.h"
#include "gameplay/Room.h"

namespace gameplay {

class DynamicMoodchangeLoader : public app::ILoadingOperation {
public:
    std::string Id() const override { return "DynamicMoodchangeLoader"; }
    float TimeoutSeconds() const override { return 10; }
    int MaxRetryCount() const override { return 3; }
    Task<> LoadAsync(CancelToken cancellation) override;
    bool IsReadyToComplete() const override { return isReadyToComplete; }
    void OnError(const std::exception& error) override;

private:
    bool isReadyToComplete = false;
};

}  // namespace gameplay
