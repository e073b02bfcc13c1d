// Tells a player's country by his address. On the loopback address everybody is in the United States.
#include "standin/Service.h"

namespace standin {

class Geolocation : public Service {
    void Routes(Router& r) override {
        r.Get("/ip", [](const Call&) {
            return Answer::Of(Json::Object({{"status", "success"}, {"country", "us"}, {"countryCode", "us"}}));
        });
    }
};
REGISTER_SERVICE("geolocation", Geolocation);

}  // namespace standin
