// In which country the player is, as two small letters: it decides about songs, offers and rankings.
//
// Asked of a web service once, when its object starts. While that takes, and without a network, it is the last answer;
// where nobody has ever answered, "us". Who must not act on a guess waits for `waitingRequest`.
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

    // What developers have set, the service's answer, that of an earlier run, a guess by the language, else "".
    std::string GetCountryCode() const;
    CountryCodeModel CountryCode() const;  // what developers have set comes first here, too
    bool waitingRequest = false;

    void OnStart() override { Initialize(); }
    void Initialize();
    static void Describe(TypeBuilder<GeoLocationManager>& t);

private:
    Routine Ask();
    void OnCompletedRequest(const std::string& answer);
    void UseLocalLocation();

    CountryCodeModel countryCode;
};

}  // namespace config
