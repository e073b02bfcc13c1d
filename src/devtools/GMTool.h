// Flags that developers set while they play. Stub: without their panel they have the values that play needs.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"

namespace devtools {

class GMTool {
public:
    static constexpr float additionSize = 1;  // of hit boxes
    static constexpr float yOffset = 0;
    static inline Static<bool> bCachedSongs{true};  // songs on the device may be used
    static inline Static<bool> isShowDebugLine{false};
    static inline Static<bool> useTouchAssistant{false};
    static inline Static<bool> isUseGreenBG{false};
    static bool IsShowIronSourceTest() { return false; }
    static void ShowTestIngamePopup() {}
};

class GMGameplay {
public:
    static void Setup() {}
    static inline Static<bool> SkipTutorialReviveCheck{false};
};

class TestAssetBundle {
public:
    static std::string GetOverrideTheme() { return ""; }
    static std::string GetAppliedAssetBundleURL() { return ""; }
    static void StoreProductionAssetBundleURL(const std::string&) {}
};

}  // namespace devtools
