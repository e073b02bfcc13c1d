/*
 * Opens a service's database at its first use, and passes time, timers and requests for other
 * services on to the server.
 */
#include "standin/Service.h"

#include "engine/data/Files.h"
#include "standin/Server.h"

namespace standin {

Database& Service::Db() {
    if (database) return *database;
    const auto& options = server->GetOptions();
    Files::MakeFolder(options.home);
    auto opened = std::make_unique<Database>(options.home + "/" + serviceName + ".db");
    opened->Run(options.isLasting ? "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL"
                                  : "PRAGMA journal_mode = MEMORY; PRAGMA synchronous = OFF");
    // Set before Prepare, which may itself call Db. If Prepare throws, it is taken back, so the
    // next call opens and prepares it again.
    database = std::move(opened);
    try {
        Prepare(*database);
    } catch (...) {
        database.reset();
        throw;
    }
    return *database;
}

double Service::Seconds() const { return server->Seconds(); }
void Service::After(double seconds, std::function<void()> action) { server->After(seconds, std::move(action)); }
Service& Service::Other(std::type_index type) { return server->Get(type); }

std::vector<ServiceEntry>& ServiceEntry::Registered() {
    // Made at the first call, so services can register while other statics are still being set up.
    static std::vector<ServiceEntry> entries;
    return entries;
}

}  // namespace standin
