/*
 * Keeps one saved profile per account and decides, at a login or an update, whether the device's
 * copy or the stored one holds. TakeProfile stores the device's copy for a new account or an
 * update, and otherwise answers with the stored one. MarkForReset sets a mark that TakeProfile
 * checks first.
 */
#include "standin/cloud/Cloud.h"

namespace standin {

REGISTER_SERVICE("cloud", Cloud);

void Cloud::Routes(Router& r) {
    r.Post("/functions/Login", [this](const Call& call) { return TakeProfile(call, true); });
    r.Post("/functions/UpdateUserData", [this](const Call& call) { return TakeProfile(call, false); });
    r.Post("/functions/GetTimeServer", [](const Call&) { return Result(1); });
}

void Cloud::Prepare(Database& db) {
    db.Run("CREATE TABLE IF NOT EXISTS accounts (id TEXT PRIMARY KEY, profile TEXT NOT NULL, reset INTEGER NOT NULL)");
}

Answer Cloud::TakeProfile(const Call& call, bool isLogin) {
    if (call.body.size() > 1'000'000) return Answer::Text("too large", 400);
    // The profile is JSON text inside the JSON body. Text that cannot be read becomes null, has no
    // account and ends in the 400 below.
    auto profile = ReadJson(call.JsonBody()["user_data_raw"].Text()).value_or(Json());
    auto account = profile["facebook_id"].Text();
    if (account.empty()) account = profile["device_id"].Text();
    if (account.empty()) return Answer::Text("no profile", 400);

    const auto row = Db().First("SELECT reset FROM accounts WHERE id = ?", {account});
    // This must come before anything is stored: Store without the mark would replace the row and
    // lose both the mark and the changes. Logins and updates alike get code 100 here.
    if (row["reset"].Int() != 0) return Result(100, ProfileOf(account));
    if (isLogin && !row.IsNull()) return Result(2, ProfileOf(account));
    // The device gets the raised count back in the answer. A first login is stored with the count
    // it came with.
    if (!isLogin) profile.Set("index_update", int64_t(profile["index_update"].Int()) + 1);
    Store(account, profile);
    return Result(1, profile, isLogin);
}

Json Cloud::ProfileOf(const std::string& account) {
    const auto row = Db().First("SELECT profile FROM accounts WHERE id = ?", {account});
    return ReadJson(row["profile"].Text()).value_or(Json());
}

void Cloud::MarkForReset(const std::string& account, const Json& changes) {
    auto profile = ProfileOf(account);
    profile.Merge(changes);
    Store(account, profile, true);
}

void Cloud::Store(const std::string& account, const Json& profile, bool isReset) {
    Db().Run("INSERT OR REPLACE INTO accounts VALUES (?, ?, ?)", {account, profile, isReset});
}

Answer Cloud::Result(int code, const Json& profile, bool isNew) {
    const auto result =
        Json::Object({{"result_code", code}, {"is_new", isNew}, {"server_time", Now().UnixMs()}, {"data", profile}});
    return Answer::Of(Json::Object({{"result", result}}));
}

}  // namespace standin
