/*
 * Names the fields of a theme's settings to the type builder and registers the type. A field added
 * to the class is described only once it is listed here too.
 */
#include "themes/ThemeConfig.h"

namespace themes {

void ThemeConfig::Describe(TypeBuilder<ThemeConfig>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&ThemeConfig::ScoreIngameOffset, &ThemeConfig::_startBtnSound, &ThemeConfig::_songFinishSound,
             &ThemeConfig::_tapEffectColor, &ThemeConfig::_tapEffectConfig, &ThemeConfig::_excludedTapEffectTypes,
             &ThemeConfig::_tapSFXDict, &ThemeConfig::_tapSFXDictOld, &ThemeConfig::_tapSFXSampleRange,
             &ThemeConfig::_comboEffect>();
}
REGISTER_TYPE(ThemeConfig);

}  // namespace themes
