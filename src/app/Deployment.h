// Which servers this build talks to, and the keys by which it is known there: "settings/deployment.json".
//
//     const auto address = ServiceAddress("geolocation", "/ip");      // "https://geolocation.invalid/ip"
//
// The address is the same in every installation; WebRoutes leads it to the service's host or to the stand-in. Any
// thread.
#pragma once
#include <string>
#include <string_view>

namespace app {

std::string ServiceAddress(std::string_view service, std::string_view path);
// For tests, before anybody asks: the service is this server, "http://127.0.0.1:8080".
void UseHost(std::string service, std::string host);
// "" when the file has none. Keys never go into the log.
std::string PackagedKey(std::string_view name);

}  // namespace app
