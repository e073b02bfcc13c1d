// A timed event that one JSON file defines whole: its window, a condition on the local database, and the features that
// dress the game meanwhile. PartyManager tells it when to preload, begin and end; it remembers in the settings whether
// it runs, and raises its events.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "events/parties/PartyFeatures.h"

namespace events {

class Party;

struct PartyEventArgs {
    Ref<Party> party;
    bool isNew = false;  // it has neither begun nor ended on this device before
};

class PartyConditionChecker {
public:
    enum class Status : int { None = 0, Pending = 1, Success = 2, Fail = 3 };

    // Has its answer when it returns. A condition is one query that only reads; any other is not met.
    void CheckPartyCondition(const Party& party, DateTime now);

    Status ConditionStatus = Status::None;
};

class Party : public Tracked {
public:
    // None, with a line in the log, when anything in the file is wrong.
    static Shared<Party> ParseFromJSON(const std::string& json);
    Party(std::string id, DateTime startAt, DateTime endAt, std::vector<Shared<BaseFeature>> features,
          std::string condition);

    void Preload();
    void Activate();
    void Deactivate();
    bool IsActivated() const;  // also since an earlier run

    void CheckCondition(DateTime now) { checker.CheckPartyCondition(*this, now); }
    PartyConditionChecker::Status GetConditionStatus() const { return checker.ConditionStatus; }

    // The first of its kind, or none.
    template <class Feature>
    Shared<Feature> First() const {
        for (const auto& feature : Features)
            if (const auto found = feature.As<Feature>()) return found;
        return nullptr;
    }
    const std::string& ToString() const { return Json; }

    const std::string Id;
    const DateTime StartAt, EndAt;  // clock readings, whatever their zone
    const std::vector<Shared<BaseFeature>> Features;
    const std::string ConditionBegin;
    std::string Json;  // the file as it came

    Event<const PartyEventArgs&> OnPreload, OnActivate, OnDeactivate;

private:
    std::string Key() const;
    PartyEventArgs Args();
    PartyEventArgs Store(int isActive);

    PartyConditionChecker checker;
};

}  // namespace events
