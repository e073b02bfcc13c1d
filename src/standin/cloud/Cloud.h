// The cloud's functions for saved profiles and for the time. An account is known by the profile's social id, else by
// its device id; nobody's right to it is checked.
#pragma once
#include "standin/Service.h"

namespace standin {

class Cloud : public Service {
public:
    Json ProfileOf(const std::string& account);  // null for one that is not known
    // From now on that account's devices are told to take over the stored profile, with these changes.
    void MarkForReset(const std::string& account, const Json& changes);

private:
    void Routes(Router& r) override;
    void Prepare(Database& db) override;
    Answer TakeProfile(const Call& call, bool isLogin);
    void Store(const std::string& account, const Json& profile, bool isReset = false);
    static Answer Result(int code, const Json& profile = {}, bool isNew = false);
};

}  // namespace standin
