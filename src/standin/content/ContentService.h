// The content service, in all four of its environments: it signs games in and tells them of the songs of Songs.h.
// A token holds an hour, a refresh token for good. The files themselves are served by "songs".
#pragma once
#include <set>

#include "standin/Service.h"

namespace standin {

class ContentService : public Service {
public:
    // For tests.
    void ExpireTokens() { Db().Run("DELETE FROM tokens"); }
    std::set<std::string> withdrawn;  // content ids whose rights have ended: no answer has them
    // Laid over the record of a song, by its content id.
    std::map<std::string, Json> changes;

private:
    void Routes(Router& r) override;
    void Prepare(Database& db) override;

    Answer Init(const Call& call);
    Answer Refresh(const Call& call);
    Json Tokens(const std::string& refreshToken);
    bool IsSignedIn(const Call& call);

    std::vector<Json> Offered(const std::function<bool(const Json&)>& fits) const;
    Answer Search(const Call& call);
    Answer OneSong(const Call& call);
    Answer Artists(const Call& call);
    Answer License(const Call& call);
};

}  // namespace standin
