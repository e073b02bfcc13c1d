/*
 * Turns the addresses that the game uses into the ones that are really asked, and judges which
 * links and files may be used at all. Lead, Secure and IsLoopback cut their address up with
 * AddressParts, so they compare hosts in lower case, without user or port. Lead then takes a
 * service's base from one process-wide set of routes, which Use replaces; Secure needs no routes.
 * MayRead works on paths instead, against the game's folders and a set that AllowFile fills.
 */
#include "engine/data/WebRoutes.h"

#include <cstdlib>
#include <filesystem>
#include <set>

#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/PackagedRoots.h"

namespace engine {
namespace {

struct AddressParts {
    explicit AddressParts(std::string_view address) {
        if (const auto end = address.find("://"); end != address.npos && end < address.find_first_of("/?#")) {
            scheme = Lower(address.substr(0, end));
            address.remove_prefix(end + 3);
        }
        auto authority = address.substr(0, address.find_first_of("/?#"));
        rest = address.substr(authority.size());
        const auto user = authority.rfind('@');
        hasUser = user != authority.npos;
        if (hasUser) authority.remove_prefix(user + 1);
        // A bracketed host keeps its brackets, as the colons within are no port. If the closing
        // one is missing, npos + 1 is 0 and the host stays empty.
        host = Lower(authority.substr(0, authority.starts_with('[') ? authority.find(']') + 1 : authority.find(':')));
    }

    std::string scheme, host, rest;
    bool hasUser = false;
};

Static<std::set<std::string>> allowedFiles;

WebRoutes& RoutesInUse() {
    static WebRoutes routes;
    return routes;
}

// Without a slash at its end; "" when the service has no server.
std::string BaseOf(const std::string& service) {
    const auto& routes = RoutesInUse();
    const auto host = routes.hosts.find(service);
    if (host == routes.hosts.end()) return routes.standIn.empty() ? "" : routes.standIn + "/" + service;
    const auto base = host->second.find("://") == std::string::npos ? "https://" + host->second : host->second;
    return base.substr(0, base.find_last_not_of('/') + 1);
}

}  // namespace

WebRoutes WebRoutes::OfThisInstallation() {
    WebRoutes routes;
    const auto deployment = ReadJson(Files::Read(Files::Packaged("settings/deployment.json")).bytes).value_or(Json());
    for (const auto& [service, host] : deployment["hosts"].Members())
        if (!host.TextView().empty()) routes.hosts[service] = host.Text();
    if (const char* standIn = std::getenv("GAME_STANDIN")) routes.standIn = standIn;
    return routes;
}

const WebRoutes& WebRoutes::Current() { return RoutesInUse(); }
void WebRoutes::Use(WebRoutes routes) { RoutesInUse() = std::move(routes); }

std::string WebRoutes::Lead(std::string_view address) {
    constexpr std::string_view nowhere = ".invalid";
    const AddressParts parts(address);
    if (Current().isOffline || parts.host.empty()) return {};
    if (parts.scheme == "market" && parts.host == "details")
        return Lead("https://store.invalid/store/apps/details" + parts.rest);
    if (!parts.host.ends_with(nowhere)) return std::string(address);
    if (!parts.scheme.starts_with("http") && !parts.scheme.starts_with("ws")) return {};

    auto base = BaseOf(parts.host.substr(0, parts.host.size() - nowhere.size()));
    if (base.empty()) return {};
    if (parts.scheme.starts_with("ws") && base.starts_with("http")) base.replace(0, 4, "ws");
    return base + (parts.rest.starts_with('/') ? "" : "/") + parts.rest;
}

std::string WebRoutes::Secure(std::string_view link) {
    const AddressParts parts(link);
    if (parts.host.empty() || (!parts.scheme.empty() && parts.scheme != "http" && parts.scheme != "https")) return {};
    // Readers of addresses disagree on where a user's name ends, and so on the host.
    const bool staysPlain = parts.scheme == "http" && IsLoopback(link) && !parts.hasUser;
    if (!parts.scheme.empty()) link.remove_prefix(parts.scheme.size() + 3);
    return (staysPlain ? "http://" : "https://") + std::string(link);
}

bool WebRoutes::MayRead(const std::string& path) {
    if (allowedFiles->contains(path)) return true;
    // Folding ".." first keeps "save/../x" from passing as a path under "save", and the slash
    // behind the folder keeps "save2" out.
    const auto plain = [](const std::string& some) { return std::filesystem::path(some).lexically_normal().string(); };
    auto folders = PackagedRoots();
    folders.insert(folders.end(), {Files::Persistent(), Files::Temporary()});
    return std::ranges::any_of(folders,
                               [&](const std::string& folder) { return plain(path).starts_with(plain(folder + "/")); });
}

void WebRoutes::AllowFile(std::string path) { allowedFiles->insert(std::move(path)); }

bool WebRoutes::IsLoopback(std::string_view address) {
    const auto host = AddressParts(address).host;
    return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

}  // namespace engine
