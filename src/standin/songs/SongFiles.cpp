// Charts, music and covers by their bare names: those of the stand-in's own songs, and the packaged ones.
#include "standin/Service.h"
#include "standin/Songs.h"

namespace standin {

class SongFiles : public Service {
    void Routes(Router& r) override {
        r.Get("/{file}", [](const Call& call) { return Songs::File(call.Part("file")); });
    }
};
REGISTER_SERVICE("songs", SongFiles);

}  // namespace standin
