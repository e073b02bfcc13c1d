// The developers' panel, and the flags that they set in it while they play. Its object lies inactive in the scene
// stack, whose ShowGM wakes it; from then on three quick presses in the upper left corner open the panel.
//
// Stub: of its pages there is only "More", with the entries of DeveloperEntry.h; the flags have the values that play
// needs.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace devtools {

class GMTool : public Component {
public:
    // None until its object has been woken: asking never makes one.
    static Ref<GMTool> Instance() { return *instance; }

    void ShowGM(bool shown);
    bool IsShow() const { return isShow; }
    void Open() { ShowGM(true); }
    void Back() { ShowGM(false); }
    Ref<SceneObject> ShowPage(const std::string& page);
    void OnKeyBack();  // out of a page, else out of the panel
    void ProcessGM();  // one press in the corner

    bool isUseGM = true;  // the three presses open it

    static constexpr float additionSize = 1;  // of hit boxes
    static constexpr float yOffset = 0;
    static inline Static<bool> bCachedSongs{true};  // songs on the device may be used
    static inline Static<bool> isShowDebugLine{false};
    static inline Static<bool> useTouchAssistant{false};
    static inline Static<bool> isUseGreenBG{false};
    static bool IsShowIronSourceTest() { return false; }
    static void ShowTestIngamePopup() {}

    void OnCreate() override { instance = this; }
    static void Describe(TypeBuilder<GMTool>& t);

private:
    static inline Static<Ref<GMTool>> instance;
    Ref<SceneObject> objShowGM;  // made at its first showing
    bool isShow = false;
    int timePress = 0;
    float lastTimePress = 0;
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
