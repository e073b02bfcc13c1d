// Which A/B tests this player is in, and with which option. The start runs RunAbSystem once: a new player is drawn into
// at most one RUN test and stays in it for good; FOCUS tests hold for all whom they target, with the option that the
// configuration names. Before that, every option is -1.
//
//     if (AbtestController::IsIn(ABName::AB_KID_MODE)) ...
#pragma once
#include "app/Singletons.h"
#include "config/remote/AbTests.h"

namespace config {

class GameConfigFirebase;

class AbtestController : public app::plain::Singleton<AbtestController> {
public:
    using Tests = std::vector<Shared<AbTestModel>>;

    // fetched tells whether remote values are there; a new player without them is never drawn, also not later.
    void RunAbSystem(bool fetched);

    static bool IsIn(ABName name) { return Instance()->GetOptionAb(name) >= 0; }
    // -1 for a player who is not in the test.
    int GetOptionAb(ABName name) const;
    // The option's JSON, or "".
    std::string GetDataOptionAb(ABName name) const;
    Shared<AbTestModel> GetModelAb(ABName name) const;

    // All tests of the configuration as it was when first asked for. It is the record's own list.
    Tests& lAllAbTest();
    Shared<AbTestModel> GetModelAbInAll(ABName name);
    void RemoveAb(ABName name);
    void RemoveABUndefined();

    // Draws the test's option, tells analytics and saves the test as this player's.
    void AbtestOptionChoosed(AbTestModel& model);
    // An index, as likely as its weight; the first weight of exactly 101 always wins.
    static int GetIndexRandom(const std::vector<int>& weights);

    void LogInfo();
    static void DebugInfo(std::string_view message);

    Tests listAllAbtestModel;  // this player's: the RUN test, then those in FOCUS
    Shared<AbTestModel> choosedABTest;
    bool init = false;

private:
    void DrawTest();
    void RestoreTest();
    void JoinFocusTests(bool isFirst);

    Shared<GameConfigFirebase> record;
};

// The data of the player's option in one test, read once.
template <class T>
class ABConfigLoader {
public:
    const Shared<T>& Init(ABName abName, Shared<T> defaultConfig = nullptr) {
        if (current) return current;
        current = defaultConfig ? defaultConfig : MakeShared<T>();
        const auto text = AbtestController::Instance()->GetDataOptionAb(abName);
        if (text.empty() || text == "null") return current;
        if (auto read = ReadRecord<T>(text, {.allOrNothing = true}))
            current = MakeShared<T>(std::move(*read));
        else
            Log::Info("[Editor] Cannot parse json config: " + ToText(abName));
        return current;
    }
    const Shared<T>& CurrentConfig() const { return current; }

private:
    Shared<T> current;
};

}  // namespace config
