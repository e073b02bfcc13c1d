// The collector of sessions and profiles, and the server for funnel events. Each report is a row of the table
// "reports", and nothing is made of it.
#include "standin/Service.h"

namespace standin {

namespace {

class ReportKeeper : public Service {
protected:
    Answer Keep(const Call& call, const Fields& fields) {
        constexpr int Kept = 10'000;
        auto report = Json::Object();
        for (const auto& [name, value] : fields)
            if (name != "app_key") report.Set(name, value);
        Db().Run("INSERT INTO reports (received, path, report) VALUES (?, ?, ?)",
                 {ToText(Now(), "s"), call.path, report});
        Db().Run("DELETE FROM reports WHERE id <= ?", {Db().LastRowId() - Kept});
        return Answer::Of(Json::Object({{"result_code", 1}}));
    }

private:
    void Prepare(Database& db) override {
        db.Run("CREATE TABLE IF NOT EXISTS reports (id INTEGER PRIMARY KEY, received TEXT, path TEXT, report TEXT)");
    }
};

}  // namespace

class Collector : public ReportKeeper {
    void Routes(Router& r) override {
        for (const auto path : {"/i", "/at/{id}"})
            r.Get(path, [this](const Call& call) { return Keep(call, call.query); });
    }
};
REGISTER_SERVICE("collector", Collector);

class Funnel : public ReportKeeper {
    void Routes(Router& r) override {
        r.Post("/analytics/logEventFN", [this](const Call& call) { return Keep(call, call.form); });
    }
};
REGISTER_SERVICE("funnel", Funnel);

}  // namespace standin
