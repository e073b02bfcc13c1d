// What single A/B tests mean for this player, as typed answers.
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
    // The scene that is shown in place of this one.
    template <class Scene>
    Scene ABScene(Scene scene) const {
        return scene;
    }

    // Older experiments that draw an option of their own and save it. The start runs none of them.
    void ABThemes();
    void ABtestmultibtnHome();
    void CheckABtestOnBoardingSonglist();
    void ABShop_Sep_1();
    void CheckABtestConfigSep1();
    // The first weight above 100 wins; `changed` then tells whether these weights are new under that key.
    static int GetIndexRandom(const std::vector<int>& weights, std::string_view keyVersion, bool& changed);
    // None for the share of a hundred that the list leaves over.
    static std::optional<int> DrawByPercent(const std::vector<int>& shares);
    int currThemes = -1;
    int currShopOption = -1;

    // For developers.
    void GMSetShop(int op);
    void GMsetThemes(int op);

private:
    Shared<RVDConfig> rvdConfig;
    std::optional<AbTestNextEvolution> result;
    std::optional<ABCosmeticShop> _cosmeticShop;
};

}  // namespace config
