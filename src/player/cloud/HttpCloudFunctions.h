// The game's cloud over HTTP: a function is a POST of its parameters to "functions/NAME" below the remote config's
// `newParseUrl`, and answers {"result": ...}. The session puts it to use when this installation has servers.
#pragma once
#include "engine/device/CloudFunctions.h"
#include "player/Room.h"

namespace player {

class HttpCloudFunctions : public CloudFunctions {
public:
    Task<CloudAnswer> Call(std::string name, Json parameters) override;
};

}  // namespace player
