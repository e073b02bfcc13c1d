/*
 * Keeps one row per user id and answers a write with the row as it then reads. POST creates and
 * PUT replaces, both through one method whose flag picks the check made before the write. User
 * does the lookup for the check on POST and for the answer, and the rankings call it for names.
 */
#include "standin/profile/Profiles.h"

namespace standin {

namespace {

Answer Refusal(int status, const char* error, const char* message) {
    return Answer::Of(Json::Object({{"error", error}, {"message", message}, {"statusCode", status}}), status);
}

}  // namespace

REGISTER_SERVICE("profile", Profiles);

void Profiles::Routes(Router& r) {
    r.Post("/spin-off/users", [this](const Call& call) { return Put(call, true); });
    r.Put("/spin-off/users", [this](const Call& call) { return Put(call, false); });
}

void Profiles::Prepare(Database& db) {
    db.Run("CREATE TABLE IF NOT EXISTS users (firebaseId TEXT PRIMARY KEY, bundleId, name, avatar, region)");
}

Json Profiles::User(const std::string& id) { return Db().First("SELECT * FROM users WHERE firebaseId = ?", {id}); }

Answer Profiles::Put(const Call& call, bool isNew) {
    const auto user = call.body.size() > 1'000'000 ? Json() : call.JsonBody();
    const auto id = user["firebaseId"].Text(), name = user["name"].Text();
    if (id.empty() || name.empty()) return Refusal(400, "Bad Request", "an id and a name are needed");
    if (isNew && !User(id).IsNull()) return Refusal(409, "Conflict", "the user exists");
    // His own row is left out, so that a PUT with an unchanged name goes through.
    if (!isNew && !Db().First("SELECT 1 FROM users WHERE name = ? AND firebaseId != ?", {name, id}).IsNull())
        return Refusal(409, "Conflict", "duplicate key: name");
    // The values go in by position, in the order of Prepare's columns. The row is replaced whole,
    // so a PUT without an avatar loses the old one.
    Db().Run("INSERT OR REPLACE INTO users VALUES (?, ?, ?, ?, ?)",
             {id, user["bundleId"].Text(), name, user["avatar"].Text(), user["region"].Text()});
    return Answer::Of(Json::Object({{"body", User(id)}}), isNew ? 201 : 200);
}

}  // namespace standin
