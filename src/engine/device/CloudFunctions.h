// Named functions of the game's own cloud: the server's time, the saved profile, rankings.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

struct CloudAnswer {
    std::string error;  // "" when an answer arrived
    Json result;
};

class CloudFunctions : public PlatformService<CloudFunctions> {
public:
    // Never fails as a task: what went wrong is in the answer.
    virtual Task<CloudAnswer> Call(std::string name, Json parameters) = 0;

    static std::shared_ptr<CloudFunctions> MakeStandIn();
};

// Answers by name: what a test has set, else what "platform/cloud_functions.json" has under that name.
// All other functions are out of reach.
class CloudFunctionsStandIn : public CloudFunctions, public StandIn {
public:
    Task<CloudAnswer> Call(std::string name, Json parameters) override;
    // `answer` runs on a worker, as a server's answer would be made elsewhere.
    void Answer(const std::string& name, std::function<Json(const Json& parameters)> answer);

private:
    std::map<std::string, std::function<Json(const Json&)>> answers;
};

}  // namespace engine
