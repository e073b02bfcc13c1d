// The system's own sheet, through which a picture goes to other people.
//
// A computer has none. Its stand-in puts the picture among the player's own, a test's into the save folder.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

class ShareSheet : public PlatformService<ShareSheet> {
public:
    // Answers with the file that the player finds it in, "" where the sheet has shown him all, none when it failed.
    virtual Task<std::optional<std::string>> Offer(std::string png, std::string name) = 0;

    static std::shared_ptr<ShareSheet> OfThisMachine();
    static std::shared_ptr<ShareSheet> MakeStandIn();
};

}  // namespace engine
