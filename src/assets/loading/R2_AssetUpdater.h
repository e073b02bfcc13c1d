// Leads one started request of Resources2 through its locations: which is tried first, which next when that fails, and
// whose result or error is the request's. Each step is the work of one R2_Loader, whose routine Resources2 runs.
#pragma once
#include "assets/loading/R2_Loader.h"

namespace assets {

// Bits 0 to 2 say with which step the plan began, or how the request has ended. Each step has two more: 0 stands for
// begun, 1 for succeeded, 2 for failed or skipped.
struct R2_UpdateState {
    // clang-format off
    enum : int {
        Idle = 0, Local = 1, Remote = 2, AssetBundle = 3, Complete = 4, Error = 5, M = 7,
        E0 = 16, E1 = 32, E2 = 48, EM = 48,         // packaged
        BL0 = 64, BL1 = 128, BL2 = 192, LM = 192,   // the local file
        BR0 = 256, BR1 = 512, BR2 = 768, RM = 768,  // the web

        L1 = Local | BL1, L2 = Local | BL2,
        L2_E1 = L2 | E1, L2_E1_R1 = L2_E1 | BR1, L2_E1_R2 = L2_E1 | BR2,
        L2_E2 = L2 | E2, L2_E2_R1 = L2_E2 | BR1, L2_E2_R2 = L2_E2 | BR2,
        R1 = Remote | BR1, R2 = Remote | BR2,
        R2_L1 = R2 | BL1, R2_L2 = R2 | BL2, R2_L2_E1 = R2_L2 | E1, R2_L2_E2 = R2_L2 | E2,
    };
    // clang-format on
};

class R2_AssetUpdater : public std::enable_shared_from_this<R2_AssetUpdater> {
public:
    static inline Static<int> COUNT;
    static inline Static<R2_URLConfig> config;

    explicit R2_AssetUpdater(std::shared_ptr<R2_Asset> asset);

    void StartLoad();
    std::string GetBasePath(R2_AssetLocation location) const;

    const int updaterId;
    bool ended = false;          // no loader works for the request any more
    bool loaderChanged = false;  // a new one waits to be run
    std::shared_ptr<R2_Loader> loader;
    const std::shared_ptr<R2_Asset> asset;
    int status = R2_UpdateState::Idle;

private:
    // What the end of a step means for the request.
    struct Decides {
        bool success, failure;
    };
    // The bits of a step in the status.
    struct StepBits {
        int begun, succeeded, failed;
    };

    void LoadLocal(Decides decides);
    void LoadRemote(Decides decides);
    void LoadEmbed(Decides decides);
    void Begin(std::shared_ptr<R2_Loader> next, R2_AssetLocation location, StepBits bits, Decides decides);
    void EndStep(StepBits bits, bool succeeded);
    void UpdateState();
    void End();
    bool IsPackaged() const { return asset->check_Resources() || asset->check_StreamingAssets(); }
};

}  // namespace assets
