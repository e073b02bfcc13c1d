// Tells a player's country by his address, and the time. On the loopback address everybody is in the United States.
#include "standin/Service.h"

namespace standin {

class Geolocation : public Service {
    void Routes(Router& r) override {
        r.Get("/ip", [](const Call&) {
            return Answer::Of(Json::Object({{"status", "success"},
                                            {"country", "us"},
                                            {"countryCode", "us"},
                                            {"datetime", ToText(Now().ToLocal(), "s")},
                                            {"utcDateTime", ToText(Now(), "s") + "Z"}}));
        });
    }
};
REGISTER_SERVICE("geolocation", Geolocation);

}  // namespace standin
