// The frame around an avatar at any level: one of three, by tens.
#include "engine/base/Number.h"
#include "standin/Service.h"

namespace standin {

class AvatarFrames : public Service {
    void Routes(Router& r) override {
        r.Get("/Sprites/avatar_frame/{file}", [](const Call& call) {
            const std::string file = call.Part("file");
            const bool isFrame = file.starts_with("lv") && file.ends_with(".png");
            const int level = isFrame ? ParseInt(file.substr(2, file.size() - 6)).value_or(-1) : -1;
            if (level < 0) return Answer::Text("There is no such frame.", 404);
            return Answer::File(Format("standin/frames/{0}.png", std::min(level / 10, 2)));
        });
    }
};
REGISTER_SERVICE("media", AvatarFrames);

}  // namespace standin
