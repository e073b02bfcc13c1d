// The social network's picture of a player or a bot: the avatar that he has in the game.
#include "standin/Bots.h"
#include "standin/profile/Profiles.h"

namespace standin {

class SocialPictures : public Service {
    void Routes(Router& r) override {
        r.Get("/{id}/picture", [this](const Call& call) {
            const auto* bot = FindBot(call.Part("id"));
            const auto avatar = bot ? bot->avatarId : Other<Profiles>().User(call.Part("id"))["avatar"].Text();
            return Answer::File("avatar/" + avatar + ".png");
        });
    }
};
REGISTER_SERVICE("social", SocialPictures);

}  // namespace standin
