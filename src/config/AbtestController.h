// Which tests of variants this player is in, and with which option. Until the draw of RunAbSystem exists, in none.
//
//     if (AbtestController::IsIn(ABName::AB_KID_MODE)) ...
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"
#include "config/remote/AbTests.h"

namespace config {

class AbtestController : public app::plain::Singleton<AbtestController> {
public:
    // Once at start. fetched tells whether remote values are there; without them a new player is drawn into nothing.
    void RunAbSystem(bool fetched);

    static bool IsIn(ABName name) { return Instance()->GetOptionAb(name) >= 0; }
    // -1 for a player who is not in the test.
    int GetOptionAb(ABName name) const;
    // The option's JSON, or "".
    std::string GetDataOptionAb(ABName name) const;
    Shared<AbTestModel> GetModelAb(ABName name) const;
    Shared<AbTestModel> GetModelAbInAll(ABName name) const;
    void RemoveAb(ABName name);

    std::vector<Shared<AbTestModel>> listAllAbtestModel;  // this player's
    std::vector<Shared<AbTestModel>> lAllAbTest;          // all of the configuration
    bool init = false;
};

}  // namespace config
