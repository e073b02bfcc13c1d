/*
 * Builds the address of a service from the packaged host list, which is read once, at the first
 * call.
 */
#include "app/ServiceHosts.h"

#include "app/Room.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"

namespace app {

namespace {
Json ReadHosts() {
    const auto file = Files::Read(Files::Packaged("settings/hosts.json"));
    // A file that cannot be parsed counts as an empty list, so each service gets its ".invalid"
    // host.
    return ReadJson(file.bytes).value_or(Json::Object());
}
}  // namespace

std::string ServiceAddress(std::string_view service, std::string_view path) {
    static const Json hosts = ReadHosts();
    const auto host = hosts[service].Text(std::string(service) + ".invalid");
    // A host that brings its own scheme keeps it.
    return (host.find("://") == host.npos ? "https://" : "") + host + std::string(path);
}

}  // namespace app
