/*
 * Makes addresses from hosts set by UseHost, or from the service's name, and looks up keys in a
 * settings file read at first use.
 */
#include "app/Deployment.h"

#include "app/Room.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"

namespace app {

namespace {

Json Read() {
    std::string problem;
    const auto file = Files::Read(Files::Packaged("settings/deployment.json"));
    auto settings = ReadJson(file.bytes, &problem);
    if (!settings) Log::Error("settings/deployment.json: " + file.message + problem);
    // After a failed read an empty object stands in, so later lookups find nothing instead of
    // failing.
    return settings.value_or(Json::Object());
}

Static<std::map<std::string, std::string, std::less<>>> chosenHosts;

const Json& Settings() {
    static const Json settings = Read();
    return settings;
}

}  // namespace

std::string ServiceAddress(std::string_view service, std::string_view path) {
    const auto chosen = chosenHosts->find(service);
    const auto host = chosen != chosenHosts->end() ? chosen->second : std::string(service) + ".invalid";
    // A host with a scheme of its own keeps it, so a test server can speak plain http.
    return (host.find("://") == host.npos ? "https://" : "") + host + std::string(path);
}

void UseHost(std::string service, std::string host) { (*chosenHosts)[std::move(service)] = std::move(host); }

std::string PackagedKey(std::string_view name) { return Settings()["keys"][name].Text(); }

}  // namespace app
