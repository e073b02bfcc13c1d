// The players' public profiles: name, avatar and region by user id. No two hold the same name.
#pragma once
#include "standin/Service.h"

namespace standin {

class Profiles : public Service {
public:
    // With the members that the client has sent; null for an id that is not known.
    Json User(const std::string& id);

private:
    void Routes(Router& r) override;
    void Prepare(Database& db) override;
    Answer Put(const Call& call, bool isNew);
};

}  // namespace standin
