// Takes a device's push token, and never sends anything to it.
#include "standin/Service.h"

namespace standin {

class PushRegistrations : public Service {
    void Routes(Router& r) override {
        r.Post("/user", [](const Call&) { return Answer::Of(Json::Object()); });
    }
};
REGISTER_SERVICE("push", PushRegistrations);

}  // namespace standin
