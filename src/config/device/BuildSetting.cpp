/*
 * Names the fields of BuildSetting under which its text is read; a new field must join the list,
 * or reading passes it by and it keeps its default.
 */
#include "config/device/BuildSetting.h"

namespace config {

void BuildSetting::Describe(TypeBuilder<BuildSetting>& t) {
    using B = BuildSetting;
    t.Fields<&B::versions, &B::configUrl, &B::gameVersionUrl, &B::cloudProjectId, &B::projectName, &B::organizationId,
             &B::cloudEnabled, &B::linkExport, &B::linkProjectAndroidStudio, &B::assetBundleURL, &B::week, &B::onGM,
             &B::isClearCache, &B::isBuildAssetBundle, &B::isEmbed, &B::isUseAutobuild, &B::isBuildProject,
             &B::isDevMode>();
}

}  // namespace config
