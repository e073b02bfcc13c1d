// The sites that the game opens in a browser. Each is one page that says what would be there.
#include "standin/Service.h"

namespace standin {

// Every path under a site leads to Show. A packaged file for the request goes first, and only
// without one is a page made from the site's title and description.
class WebPages : public Service {
    void Routes(Router& r) override { r.Get("/{path...}", Show); }

    static Answer Show(const Call& call) {
        if (auto file = Answer::File("standin/" + call.Where()); file.status == 200) return file;
        static const std::map<std::string, std::pair<const char*, const char*>> sites = {
            {"store", {"App store", "the game's page in the app store, where it is rated and updated"}},
            {"social", {"Social network", "the game's page in a social network"}},
            {"music", {"Music service", "the service where a song can be heard in full"}},
            {"documents", {"Documents", "the terms of use and the privacy policy"}},
        };
        // Throws for a service that isn't in the map, so each name registered below with this
        // class needs an entry in sites.
        const auto& [title, what] = sites.at(call.service);
        return Answer::Page(title, {std::string("This page stands in for ") + what + ".", "Asked for: " + call.path});
    }
};
REGISTER_SERVICE("store", WebPages);
REGISTER_SERVICE("social", WebPages);
REGISTER_SERVICE("music", WebPages);
REGISTER_SERVICE("documents", WebPages);

}  // namespace standin
