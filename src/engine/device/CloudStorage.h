// Whole objects of bytes by path, on a server. Its stand-in is the folder "platform/storage/" of the save folder.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

class CloudStorage : public PlatformService<CloudStorage> {
public:
    virtual Task<bool> SignInAnonymously() = 0;
    // Both throw std::runtime_error when they fail. Put gives the MD5 sum of what was stored, in Base64.
    virtual Task<std::string> Put(std::string path, std::string bytes) = 0;
    virtual Task<std::string> Get(std::string path, std::int64_t mostBytes) = 0;

    static std::shared_ptr<CloudStorage> MakeStandIn();
};

class CloudStorageStandIn : public CloudStorage, public StandIn {
public:
    Task<bool> SignInAnonymously() override;
    Task<std::string> Put(std::string path, std::string bytes) override;
    Task<std::string> Get(std::string path, std::int64_t mostBytes) override;

private:
    Task<std::string> Reach(std::string path);  // gives its file
};

}  // namespace engine
