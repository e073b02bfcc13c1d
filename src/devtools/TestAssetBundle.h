// Lets testers take packs from another bundle server, from the next start on.
// Stub: the screen where they choose it.
#pragma once
#include "engine/data/Settings.h"

namespace devtools {

class TestAssetBundle {
public:
    // The first one is kept, as the way back.
    static void StoreProductionAssetBundleURL(const std::string& url) {
        if (engine::Settings::Has("PREF_PRODUCTION_ASSETBUNDLE_URL")) return;
        engine::Settings::SetText("PREF_PRODUCTION_ASSETBUNDLE_URL", url);
        engine::Settings::Flush();
    }
    static std::string GetOverrideTheme() { return ""; }
    static std::string GetAppliedAssetBundleURL() { return engine::Settings::GetText("PREF_TEST_ASSETBUNDLE_URL"); }
};

}  // namespace devtools
