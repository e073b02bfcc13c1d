// Where the servers live that the game talks to: "settings/hosts.json" has a host for each service.
//
//     const auto address = ServiceAddress("geolocation", "/ip");      // "https://geolocation.invalid/ip"
//
// A service without a host of its own gets one that ends in ".invalid", and requests there fail at once. Any thread.
#pragma once
#include <string>
#include <string_view>

namespace app {

std::string ServiceAddress(std::string_view service, std::string_view path);

}  // namespace app
