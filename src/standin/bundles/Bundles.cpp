// The bundle server: packs and their manifest, as tools/packs has written them. Production and every test folder below
// "Assetbundle/" hold the same ones. The catalogue, /aa/catalog.json, is a plain file.
#include "standin/Service.h"

namespace standin {

class Bundles : public Service {
    void Routes(Router& r) override {
        r.Get("/Assetbundle/{path...}", [](const Call& call) {
            const auto file = call.path.find("/unc/");
            if (file == std::string::npos) return Answer::Text("no such pack", 404);
            return Answer::File("standin/bundles" + call.path.substr(file));
        });
    }
};
REGISTER_SERVICE("bundles", Bundles);

}  // namespace standin
