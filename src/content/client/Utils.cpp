/*
 * Helpers shared by the content client for the device, file paths, service addresses, codes and
 * masks, and the fields of requests and replies. They keep no state of their own; most work from
 * their arguments alone, while some ask Device() or the LykSDK instance. Addresses are taken apart
 * in StartOfUrl, and EnvironmentOf uses the resulting host to choose the data set and key that
 * belong to an endpoint. Bad input mostly yields an empty text, zero or false instead of an
 * exception.
 */
#include "content/client/Utils.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "app/Deployment.h"
#include "content/client/LykConstant.h"
#include "content/client/LykDebug.h"
#include "content/client/LykSDK.h"
#include "content/stores/CacheSongParamConfigService.h"
#include "content/stores/CacheSongService.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"

namespace content {

namespace {

// Both parts are in lower case, so they can be compared directly. The port is not kept.
struct UrlStart {
    std::string scheme, host;
};

// None for a blank text, and for one that is no address, which is logged.
std::optional<UrlStart> StartOfUrl(std::string_view url, std::string_view logPrefix) {
    if (IsBlank(url)) return {};
    const auto colon = url.find("://");
    // A text without "://", or one that begins with it, gets an empty host and so ends in the log
    // entry below.
    auto host = colon == url.npos || colon == 0 ? "" : url.substr(colon + 3);
    // Path, query and fragment go first, so that an '@' or ':' inside them cannot be taken for
    // part of the host: "Host:8443/a:b" becomes "Host:8443", and in the end "host".
    host = host.substr(0, host.find_first_of("/?#"));
    // Drops a user name before the host. Without an '@', rfind gives npos, and npos + 1 wraps to
    // 0, which keeps the whole text.
    host = host.substr(host.rfind('@') + 1);
    // An IPv6 host has colons of its own, so it is cut after its bracket: "[::1]:80" gives
    // "[::1]". If the bracket is never closed, the same wrap to 0 leaves nothing and the address
    // is refused.
    host = host.starts_with('[') ? host.substr(0, host.find(']') + 1) : host.substr(0, host.find(':'));
    if (!host.empty()) return UrlStart{Lower(url.substr(0, colon)), Lower(host)};
    LykDebug::Error(Format("{0}This is no address: {1}", logPrefix, url));
    return {};
}

struct ServiceEnvironment {
    const char *endpoint, *dataSet, *key;
};

// The order matters: EnvironmentOf falls back to the last entry, so a new one belongs before it.
constexpr ServiceEnvironment serviceEnvironments[] = {
    {LykConstant::API_BASE_URL, LykHoneycombDataSet::PRODUCTION, LykHoneycombKey::PRODUCTION},
    {LykConstant::API_BASE_URL_STAGING, LykHoneycombDataSet::STAGING, LykHoneycombKey::STAGING},
    {LykConstant::API_BASE_URL_QC, LykHoneycombDataSet::QC, LykHoneycombKey::QC},
    {LykConstant::API_BASE_URL_DEV, LykHoneycombDataSet::DEVELOP, LykHoneycombKey::DEVELOP}};

// Only hosts are compared, so another scheme, port or path still finds its environment. An
// endpoint that matches none gets the develop entry.
const ServiceEnvironment& EnvironmentOf(std::string_view endpoint) {
    const auto host = Utils::GetHost(endpoint);
    for (const auto& environment : serviceEnvironments)
        if (Utils::GetHost(environment.endpoint) == host) return environment;
    return *std::rbegin(serviceEnvironments);
}

}  // namespace

bool Utils::IsIOS() { return Device().platform == "IPhonePlayer" || Device().platform == "iOS"; }
bool Utils::IsAndroid() { return Device().platform == "Android"; }
bool Utils::IsInternetReachable() { return Device().IsOnline(); }
int64_t Utils::NowMs() { return DateTime::UtcNow().UnixMs(); }

// From the interfaces: looking up the device's own name could hold the frame for seconds.
std::string Utils::GetLocalIPAddress() {
    if (!IsIOSorAndroid()) return {};
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) {
        LykDebug::Warning(std::string("Can't get local IP. ") + std::strerror(errno));
        return {};
    }
    // Room for the longest IPv4 text, 15 characters, and its closing zero. It stays empty if no
    // interface fits.
    char text[INET_ADDRSTRLEN] = "";
    // Stops at the first IPv4 address that is not loopback. An interface may have no address at
    // all, hence the test for null.
    for (const auto* one = all; one && !*text; one = one->ifa_next)
        if (one->ifa_addr && one->ifa_addr->sa_family == AF_INET && !(one->ifa_flags & IFF_LOOPBACK))
            inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
    // The list belongs to the caller of getifaddrs. The text is a copy, so it outlives the list.
    freeifaddrs(all);
    return text;
}

// ---- files

std::string Utils::GetDataPath() { return Files::Persistent("content"); }

// An absolute path is kept as it is; all else is placed under the content folder.
std::string Utils::ToSavablePath(std::string_view fileName) {
    return fileName.starts_with('/') ? std::string(fileName) : GetDataPath() + "/" + std::string(fileName);
}

// Without separators or a leading dot, which also rules out "..", a name cannot lead out of its
// folder. The names of the two cache files are refused in any case of letters, so that a download
// cannot replace them.
bool Utils::IsDownloadName(std::string_view name) {
    const auto isOdd = [](char c) { return c == '/' || c == '\\' || uint8_t(c) < ' ' || c == 127; };
    return !name.empty() && !name.starts_with('.') && !name.ends_with('~') && std::ranges::none_of(name, isOdd) &&
           !EqualIgnoringCase(name, CacheSongService::CACHE_FILE_NAME) &&
           !EqualIgnoringCase(name, CacheSongParamConfigService::CACHE_FILE_NAME);
}

// Empty for a name that IsDownloadName refuses, so callers must expect that.
std::string Utils::GetEmbeddedMusicFilePath(std::string_view fileName) {
    if (!IsDownloadName(fileName)) return {};
    return Files::Packaged(Format("{0}/{1}", LykConstant::EMBEDDED_MUSIC_FOLDER_NAME, fileName));
}

// The part after the last dot, without the dot and with its case kept: "song.tar.gz" gives "gz". A
// text whose only dot comes first, such as ".name", has no extension.
std::string Utils::GetFileExtension(std::string_view path) {
    const auto dot = path.rfind('.');
    return dot == path.npos || dot == 0 ? "" : std::string(path.substr(dot + 1));
}

// ---- addresses

std::string Utils::GetHost(std::string_view url) { return StartOfUrl(url, "").value_or(UrlStart()).host; }

std::string Utils::GetCDNInformation(std::string_view url) {
    const auto start = StartOfUrl(url, "Exception: ");
    return start ? start->scheme + "://" + start->host : "";
}

// Unlike EnvironmentOf, this compares the whole text, so a known endpoint with an added slash or
// other capitals is not valid.
bool Utils::IsValidEndpoint(std::string_view endpoint) {
    return std::ranges::any_of(serviceEnvironments, [&](const auto& known) { return endpoint == known.endpoint; });
}

std::string Utils::GetDataSet(std::string_view endpoint) { return EnvironmentOf(endpoint).dataSet; }
std::string Utils::GetHoneycombKey(std::string_view endpoint) { return app::PackagedKey(EnvironmentOf(endpoint).key); }

std::string Utils::GetDownloadMethod() {
    return LykSDK::Instance()->IsUseEngineDownloader() ? "EngineWebRequest" : "WebClient";
}

std::string Utils::Cookie() { return "bundleID=" + Device().appId; }

// ---- texts

// Not from the game's shared source: what a player draws must not depend on how many requests were made.
std::string Utils::RandomCode(int pairs) {
    auto code = RandomBytes(2 * size_t(std::max(pairs, 0)));
    for (size_t i = 0; i < code.size(); ++i) {
        // One pair is a letter and a digit, as in "K7". Otherwise twos of letters and digits
        // alternate: 2 gives "KQ47", 3 gives "KQ47AB".
        const bool isLetter = pairs == 1 ? i == 0 : i / 2 % 2 == 0;
        // The cast keeps the remainder from being negative. A byte of 200 becomes 'S' as a letter
        // (200 % 26 = 18) and '0' as a digit.
        code[i] = char(isLetter ? 'A' + uint8_t(code[i]) % 26 : '0' + uint8_t(code[i]) % 10);
    }
    return code;
}

std::string Utils::MaskingString(std::string_view text, int firstShowedCount, int lastShowedCount) {
    const size_t first = std::max(firstShowedCount, 0), last = std::max(lastShowedCount, 0);
    // The ends are shown only if more than four bytes stay hidden. With 3 and 3, "abcdefghijkl"
    // has 10 < 12 and gives "abc****jkl"; the four stars do not tell the true length.
    if (first + last > 0 && first + last + 4 < text.size())
        return Format("{0}****{1}", text.substr(0, first), text.substr(text.size() - last));
    // Otherwise only a start is shown: four bytes, or one if the text has four or fewer. Up to 10
    // bytes the stars fill the true length, so "abc" gives "a**"; longer texts, and the empty one,
    // get four stars.
    std::string prefix(text.substr(0, text.size() > 4 ? 4 : 1));
    return prefix + std::string(!prefix.empty() && text.size() <= 10 ? text.size() - prefix.size() : 4, '*');
}

// An empty text gives an empty result, not the hash of nothing. Others give 64 capital hex digits.
std::string Utils::GetHashSHA(std::string_view text) { return text.empty() ? "" : Upper(ToHex(Sha256(text))); }

std::string Utils::ArrayToString(const std::vector<std::string>& list, char separator, bool hasBrackets) {
    const auto joined = Join(list, std::string(1, separator));
    return hasBrackets ? "[" + joined + "]" : joined;
}

std::string LykExtensionMethods::AddQuery(std::string url, std::string_view key, std::string_view value) {
    // A parameter without a value is left out altogether, so callers can pass optional ones
    // unchecked.
    if (key.empty() || value.empty()) return url;
    // The first parameter follows '?', later ones '&': adding a=1 and then b=2 ends in "?a=1&b=2".
    return url + (url.find('?') == url.npos ? "?" : "&") + EscapeUrl(key) + "=" + EscapeUrl(value);
}

std::string LykExtensionMethods::AddQuery(std::string url, const Fields& query) {
    for (const auto& [key, value] : query) url = AddQuery(std::move(url), key, value);
    return url;
}

// The first match wins. A missing header and an empty one look the same to the caller.
std::string LykExtensionMethods::Get_StringValue(const Fields& headers, std::string_view name) {
    for (const auto& [some, value] : headers)
        if (EqualIgnoringCase(some, name)) return value;
    return {};
}

// A value that is missing or no number gives 0, just like a real 0.
int LykExtensionMethods::Get_IntValue(const Fields& headers, std::string_view name) {
    return ParseInt(Get_StringValue(headers, name)).value_or(0);
}

bool LykExtensionMethods::Get_BoolValue(const Fields& headers, std::string_view name) {
    return ParseBool(Get_StringValue(headers, name)).value_or(false);
}

std::string StringExtension::ToColor(std::string_view text, Color color) {
    std::string digits;
    // Alpha comes last, so opaque red gives "FF0000FF". Clamping keeps each part within 0 to 255
    // and thus two digits; 1.5 would otherwise need three and shift the rest.
    for (const float part : {color.r, color.g, color.b, color.a})
        digits += Format("{0:X2}", RoundToInt(Clamp01(part) * 255));
    return Format("<color=#{0}>{1}</color>", digits, text);
}

}  // namespace content
