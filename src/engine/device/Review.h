// The system's own sheet on which a player rates the game without leaving it.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

class Review : public PlatformService<Review> {
public:
    // Both answer the name of an error, or "". Whether the player has rated is never told.
    virtual Task<std::string> RequestFlow() = 0;
    virtual Task<std::string> LaunchFlow() = 0;

    static std::shared_ptr<Review> MakeStandIn();
};

// Succeeds, and shows nothing.
class ReviewStandIn : public Review, public StandIn {
public:
    Task<std::string> RequestFlow() override { return Answer("RequestFlow"); }
    Task<std::string> LaunchFlow() override { return Answer("LaunchFlow"); }

private:
    Task<std::string> Answer(std::string call);
};

}  // namespace engine
