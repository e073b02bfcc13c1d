/*
 * Names the fields of app.json's settings object for the type system and registers the type.
 */
#include "engine/app/AppInfo.h"

namespace engine {

void AppInfo::Describe(TypeBuilder<AppInfo>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&AppInfo::title, &AppInfo::scenes, &AppInfo::projectScope, &AppInfo::preload, &AppInfo::sortingLayers,
             &AppInfo::texts>();
}
REGISTER_TYPE(AppInfo);

}  // namespace engine
