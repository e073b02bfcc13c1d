// The two files that "buildsetting" names: the game's settings and the versions of its tables, as they are packaged.
#include "standin/Service.h"

namespace standin {

class GameConfigFiles : public Service {
    void Routes(Router& r) override {
        r.Get("/game-config.json", [](const Call&) { return Packaged("GameCachedData/34658328956.json"); });
        r.Get("/game-version.json", [](const Call&) { return Packaged("GameCachedData/54320958.json"); });
    }

    // Without the comments, which JSON on the wire does not have.
    static Answer Packaged(const std::string& name) { return Answer::Of(ReadJson(Answer::File(name).body).value()); }
};
REGISTER_SERVICE("config", GameConfigFiles);

}  // namespace standin
