// The content client's settings, "LykSetting". They count only once they have an access key, which LykHelper puts in
// before the client is made.
#pragma once
#include "content/Room.h"
#include "engine/scene/Assets.h"

namespace content {

class LykSetting : public SettingsAsset {
public:
    std::string accessKey;
    bool autoInitialize = true;
    int initTimeout = 0;  // seconds for all tries to sign in; below 1 there is no limit
    bool debuggable = true;
    bool enableFirebaseAnalytics = true;
    bool useHoneycombProxy = true;

    static Asset<LykSetting> Load() { return Assets::Load<LykSetting>("LykSetting"); }
    static void Describe(TypeBuilder<LykSetting>& t);
};

}  // namespace content
