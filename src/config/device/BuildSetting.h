// The packaged text "buildsetting": where this build finds its configuration files, and whether it is one for
// developers.
#pragma once
#include "config/Room.h"

namespace config {

struct BuildSetting {
    std::string versions, configUrl, gameVersionUrl, cloudProjectId, projectName, organizationId;
    int cloudEnabled = 0;
    std::string linkExport, linkProjectAndroidStudio, assetBundleURL;
    std::string week = "Mar1";
    bool onGM = false, isClearCache = false, isBuildAssetBundle = false, isEmbed = false;
    bool isUseAutobuild = false, isBuildProject = false, isDevMode = false;
    static void Describe(TypeBuilder<BuildSetting>& t);
};

}  // namespace config
