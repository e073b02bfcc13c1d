// Tells an app where its remote config lies, if it knows the key.
#include "standin/Router.h"
#include "standin/Service.h"

namespace standin {

class ConfigAddress : public Service {
    void Routes(Router& r) override {
        r.Get("/configUrl", [](const Call& call) {
            const auto deployment = ReadJson(Answer::File("settings/deployment.json").body).value();
            if (call.Header("access-key") != deployment["keys"]["access_key_config"].Text())
                return Answer::Text("wrong access key", 403);
            return Answer::Of(Json::Object({{"url", "https://config.invalid/game-config.json"},
                                            {"meta", "https://config.invalid/game-version.json"}}));
        });
    }
};
REGISTER_SERVICE("config", ConfigAddress);

}  // namespace standin
