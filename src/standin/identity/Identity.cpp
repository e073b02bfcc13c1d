// Hands out player ids: one for each device, and one for each token of a social account. And tells where a device is.
#include "standin/Service.h"

namespace standin {

// Both paths share IdFor, so a logout whose body has no social token is answered with the device's
// own id.
class Identity : public Service {
    void Routes(Router& r) override {
        for (const auto* path : {"/api/v2/passport/get-cor-id", "/api/v2/passport/logout"})
            r.Post(path, [this](const Call& call) { return IdFor(call); });
    }
    void Prepare(Database& db) override { db.Run("CREATE TABLE IF NOT EXISTS ids (owner TEXT PRIMARY KEY, id TEXT)"); }

    Answer IdFor(const Call& call) {
        // A body of more than 1,000,000 bytes isn't parsed; it counts as empty and ends in the 400
        // below.
        const auto body = call.body.size() > 1'000'000 ? Json() : call.JsonBody();
        if (!body["ids"].IsObject()) return Answer::Text("no ids", 400);
        const auto device = body["ids"]["corDeviceId"].Text(), token = body["social"]["socialToken"].Text();
        // A social token outranks the device, so an account keeps its id on another device. The
        // prefixes keep equal texts of the two kinds apart.
        const auto owner = token.empty() ? "device " + device : "social " + token;
        // For a known owner the new id is dropped, and the query finds the first one.
        Db().Run("INSERT OR IGNORE INTO ids VALUES (?, ?)", {owner, Random().Guid()});
        const auto row = Db().First("SELECT id FROM ids WHERE owner = ?", {owner});
        return Answer::Of(Json::Object({{"data", Json::Object({{"corId", row["id"]}, {"corDeviceId", device}})}}));
    }
};
REGISTER_SERVICE("identity", Identity);

class GeoIp : public Service {
    void Routes(Router& r) override {
        r.Get("/json", [](const Call&) {
            return Answer::Of(Json::Object(
                {{"country", "us"}, {"countryCode", "us"}, {"lat", "0"}, {"lon", "0"}, {"query", "127.0.0.1"}}));
        });
    }
};
REGISTER_SERVICE("geoip", GeoIp);

}  // namespace standin
