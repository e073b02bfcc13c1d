// The spreadsheets of the developers' tools: the web app that lists and gives sheets, the export of the test song list,
// and the interface for service accounts, which checks the form of an assertion but not its signature.
#include "engine/base/Text.h"
#include "standin/Service.h"
#include "standin/Songs.h"

namespace standin {

class Sheets : public Service {
    static constexpr const char* Token = "stand-in-token";

    void Routes(Router& r) override {
        r.Get("/exec", [](const Call& call) {
            const auto sheet = call.Query("s");
            if (sheet.empty()) return Answer::Of(Json::List({"lake_songdata", "lake_songpack", "lake_localize"}));
            if (sheet == "lake_songdata") return Answer::Text(Songs::FixedTableText());
            if (sheet == "lake_songpack") return Answer::File("albums.tsv");
            if (sheet == "lake_localize") return Answer::File("localization.csv");
            return Answer::Text("There is no such sheet.", 404);
        });
        r.Get("/songs/export", [](const Call&) { return Answer::Text(Songs::FixedTableText()); });

        r.Post("/token", [](const Call& call) {
            const auto parts = Split(call.Form("assertion"), '.');
            const bool isGranted = call.Form("grant_type") == "urn:ietf:params:oauth:grant-type:jwt-bearer" &&
                                   parts.size() == 3 && std::ranges::count(parts, "") == 0;
            return isGranted ? Answer::Of(Json::Object({{"access_token", Token}}))
                             : Answer::Of(Json::Object({{"error", "invalid_grant"}}), 400);
        });
        r.Get("/values/{range...}", [](const Call& call) {
            if (call.Header("Authorization") != std::string("Bearer ") + Token) return Answer::Text("No token.", 401);
            auto rows = Json::List();
            for (const auto id : {"lake0001.skadnetwork", " lamp0002.skadnetwork ", "moon0003.skadnetwork"})
                rows.Add(Json::List({id}));
            return Answer::Of(Json::Object({{"values", rows}}));
        });
    }
};
REGISTER_SERVICE("sheets", Sheets);

}  // namespace standin
