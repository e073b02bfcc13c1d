#include "config/device/GeoLocationManager.h"

#include "engine/base/Text.h"
#include "engine/data/Settings.h"

namespace config {

void CountryCodeModel::Describe(TypeBuilder<CountryCodeModel>& t) {
    using C = CountryCodeModel;
    t.Fields<&C::city, &C::country, &C::countryCode, &C::isp, &C::lat, &C::lon, &C::org, &C::query, &C::region,
             &C::regionName, &C::status, &C::timezone>();
}

std::string GeoLocationManager::GetCountryCode() const {
    const auto forced = Settings::GetText("gm_tool_force_country");
    return Lower(forced.empty() ? countryCode.countryCode : forced);
}

void GeoLocationManager::Describe(TypeBuilder<GeoLocationManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(GeoLocationManager);

}  // namespace config
