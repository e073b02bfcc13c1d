// In which country the player is, as two small letters: it decides about songs, offers and rankings. Until the request
// to the location service exists, "us".
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

struct CountryCodeModel {
    std::string city, country, countryCode, isp;
    float lat = 0, lon = 0;
    std::string org, query, region, regionName, status, timezone;
    static void Describe(TypeBuilder<CountryCodeModel>& t);
};

class GeoLocationManager : public app::MonoSingleton<GeoLocationManager> {
public:
    static constexpr const char* GEOLOCATION_KEY = "geolocation";
    static constexpr const char* BACKUP_CODE = "backup_country_code";

    std::string GetCountryCode() const;
    const CountryCodeModel& CountryCode() const { return countryCode; }
    bool waitingRequest = false;  // until then the country is provisional

    static void Describe(TypeBuilder<GeoLocationManager>& t);

private:
    CountryCodeModel countryCode{.country = "us", .countryCode = "us"};
};

}  // namespace config
