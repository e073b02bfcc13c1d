// The table of the developers' creative themes, and its pictures.
#include "standin/Service.h"

namespace standin {

class CreativeThemes : public Service {
    void Routes(Router& r) override {
        r.Get("/creative/{file}",
              [](const Call& call) { return Answer::File("standin/media/creative/" + call.Part("file")); });
    }
};
REGISTER_SERVICE("media", CreativeThemes);

}  // namespace standin
