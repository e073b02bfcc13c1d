// What the game asks to learn whether the internet can be reached.
#include "standin/Service.h"

namespace standin {

class Connectivity : public Service {
    void Routes(Router& r) override {
        r.Get("/generate_204", [](const Call&) { return Answer{.status = 204}; });
    }
};
REGISTER_SERVICE("connectivity", Connectivity);

}  // namespace standin
