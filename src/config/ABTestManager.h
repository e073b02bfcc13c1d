// What single tests mean for this player, as typed answers. The older experiments that draw an option of their own, for
// themes, shop and smoothness, are not here: nothing asks for them yet.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"
#include "config/remote/AbTestRecords.h"

namespace config {

struct RVDConfig;

class ABTestManager : public app::plain::Singleton<ABTestManager> {
public:
    Shared<RVDConfig> ABTestRVD();  // never none
    const AbTestNextEvolution& ABTestNextEvolution();
    const ABCosmeticShop& CosmeticShop();
    bool EnableCosmeticShop() { return CosmeticShop().enable; }
    ABPerfectLineOptimization abPerfectLineOptimization() const;

    std::string ABTutorialSongConfigUrl() const;
    int ABPerfectLineOptimization3() const;
    bool IsABPerfectLineOptimization() const;
    int ABATTConsentPopupOption() const;
    int AbLYKRecommend() const;
    int ABTestNoISNumMeStart() const;
    bool IsOnboardingEnabled() const;
    bool IsABISAdsRewardSong4Enabled() const;

    int GetABGamePlaySmooth() const;
    int ABTestingOnboardingVideo() const;
    int ABTestLife_July3() const { return 15; }
    bool CheckOffTutorial() const { return false; }
    int OptionABShop() const { return 0; }

    // For developers.
    void GMSetShop(int op);
    void GMsetThemes(int op);

private:
    Shared<RVDConfig> rvdConfig;
    std::optional<AbTestNextEvolution> result;
    std::optional<ABCosmeticShop> _cosmeticShop;
};

}  // namespace config
