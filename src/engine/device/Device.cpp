/*
 * Gathers facts about the machine at the first call of Device() and keeps them in one record,
 * which callers change through the reference. What the system tells comes first, a JSON file then
 * overrides it, and the offline setting has the last word. The other functions hand addresses,
 * clipboard text and the wish to stay awake to the system through SDL. The record, the opener and
 * the copied text are Statics, so StaticBase::ResetAll clears them and the next look starts
 * afresh.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/base/Terminal.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/WebRoutes.h"
#include "engine/device/Locale.h"

namespace engine {
namespace {

std::string FirstLine(const std::string& path) {
    const auto text = Files::Read(path).bytes;
    return text.substr(0, text.find('\n'));
}

// Lines like "model name : Some Processor 5".
std::string ProcessorLine(std::string_view name) {
    const auto text = Files::Read("/proc/cpuinfo").bytes;
    const auto start = text.find(name);
    if (start == text.npos) return {};
    // Both searches start at the name, so a colon beyond the line's end belongs to a later line
    // and gives "". A last line without '\n' has its end at npos and is taken whole.
    const auto colon = text.find(": ", start), end = text.find('\n', start);
    return colon < end ? text.substr(colon + 2, end - colon - 2) : std::string();
}

std::string InstallationId() {
    const auto path = Files::Persistent("device-id");
    auto id = FirstLine(path);
    // 16 random bytes make 32 digits, so another length means that no usable id was kept. When
    // saving fails, the new id still serves this run.
    if (id.size() == 32) return id;
    id = ToHex(RandomBytes(16));
    if (const auto saved = Files::Save(path, id + "\n"); !saved)
        Terminal::WarnPlayer("The device's id is not kept: " + saved.message);
    return id;
}

std::string SystemLanguage() {
    const auto locale = Locale::OfSystem();
    // Chinese comes before the table because the region or script decides, not the language code
    // alone: "zh_TW" is traditional, "zh_CN" simplified.
    if (locale.starts_with("zh")) {
        const bool traditional = locale.find("TW") != locale.npos || locale.find("HK") != locale.npos ||
                                 locale.find("MO") != locale.npos || locale.find("Hant") != locale.npos;
        return traditional ? "ChineseTraditional" : "ChineseSimplified";
    }
    constexpr std::pair<std::string_view, const char*> names[] = {
        {"ar", "Arabic"},    {"bg", "Bulgarian"}, {"ca", "Catalan"},   {"cs", "Czech"},      {"da", "Danish"},
        {"de", "German"},    {"el", "Greek"},     {"es", "Spanish"},   {"et", "Estonian"},   {"fi", "Finnish"},
        {"fr", "French"},    {"he", "Hebrew"},    {"hi", "Hindi"},     {"hu", "Hungarian"},  {"id", "Indonesian"},
        {"it", "Italian"},   {"ja", "Japanese"},  {"ko", "Korean"},    {"lt", "Lithuanian"}, {"lv", "Latvian"},
        {"nb", "Norwegian"}, {"nl", "Dutch"},     {"nn", "Norwegian"}, {"pl", "Polish"},     {"pt", "Portuguese"},
        {"ro", "Romanian"},  {"ru", "Russian"},   {"sk", "Slovak"},    {"sl", "Slovenian"},  {"sv", "Swedish"},
        {"th", "Thai"},      {"tr", "Turkish"},   {"uk", "Ukrainian"}, {"vi", "Vietnamese"},
    };
    // "de_DE.UTF-8" becomes "de", and "vi" has nothing to cut off. "C.UTF-8" becomes "C", which is
    // not in the table and so gives English.
    const auto code = std::string_view(locale).substr(0, locale.find_first_of("_.@"));
    for (const auto& [some, name] : names)
        if (some == code) return name;
    return "English";
}

DeviceFacts LookAround() {
    DeviceFacts facts;
    facts.id = InstallationId();
    facts.model = FirstLine("/sys/class/dmi/id/product_name");
    if (facts.model.empty()) facts.model = "Computer";
    utsname system{};
    if (uname(&system) == 0) facts.name = system.nodename;
    facts.language = SystemLanguage();
    facts.processor = ProcessorLine("model name");
    facts.processorCount = std::max(1, int(sysconf(_SC_NPROCESSORS_ONLN)));
    // atoi stops at the point, so "2400.000" gives 2400; without such a line it is 0.
    facts.processorMhz = std::atoi(ProcessorLine("cpu MHz").c_str());
    // Multiplied in 64 bits, as the bytes would overflow an int: 2,097,152 pages of 4096 bytes,
    // shifted by 20, are 8192 megabytes.
    facts.memoryMegabytes = int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGE_SIZE) >> 20);
    if (WebRoutes::Current().HasServers()) facts.reachability = Reachability::Local;

    auto path = Files::Persistent("platform/device.json");
    // The packaged file counts only when the save folder has none; the two are not merged.
    if (!Files::Exists(path)) path = Files::Packaged("platform/device", {".json"});
    std::string problem;
    if (!path.empty() && !ReadRecord(Files::Read(path).bytes, facts, {.source = path, .problem = &problem}))
        Log::Error(path + ": " + problem);
    // Stands after the file, so that a "Local" in it cannot undo the offline setting.
    if (WebRoutes::Current().isOffline) facts.reachability = Reachability::None;
    return facts;
}

Static<std::optional<DeviceFacts>> known;
Static<std::function<bool(const std::string&)>> opener;
Static<std::string> copied;

// "https://..." or "market:...": a scheme, and none that leads to files or programs of this device.
bool MayBeOpened(std::string_view address) {
    const auto end = address.find(':');
    if (end == address.npos || end == 0) return false;
    // In lower case, so that "FILE:" is refused like "file:".
    const auto scheme = Lower(address.substr(0, end));
    for (const char c : scheme)
        if (!std::isalnum(uint8_t(c)) && c != '+' && c != '-' && c != '.') return false;
    // The scheme is not empty here, for a colon at the start was refused above. A letter must come
    // first, which keeps out "-help:x", a text that a program could take for an option.
    if (!std::isalpha(uint8_t(scheme[0]))) return false;
    // The cast matters: where char is signed, bytes of UTF-8 beyond 127 would be negative and pass
    // for control characters.
    if (std::any_of(address.begin(), address.end(), [](char c) { return uint8_t(c) < ' '; })) return false;
    return scheme != "file" && scheme != "javascript" && scheme != "data";
}

}  // namespace

void Describe(EnumBuilder<Reachability>& e) {
    using enum Reachability;
    e.Values<None, Mobile, Local>();
}

// The screen's size and safe area are not listed; SetScreen changes those.
void DeviceFacts::Describe(TypeBuilder<DeviceFacts>& t) {
    t.Field<&DeviceFacts::id>();
    t.Field<&DeviceFacts::platform>();
    t.Field<&DeviceFacts::model>();
    t.Field<&DeviceFacts::name>();
    t.Field<&DeviceFacts::system>();
    t.Field<&DeviceFacts::language>();
    t.Field<&DeviceFacts::appId>();
    t.Field<&DeviceFacts::appVersion>();
    t.Field<&DeviceFacts::debugBuild>();
    t.Field<&DeviceFacts::processor>();
    t.Field<&DeviceFacts::processorCount>();
    t.Field<&DeviceFacts::processorMhz>();
    t.Field<&DeviceFacts::memoryMegabytes>();
    t.Field<&DeviceFacts::dpi>();
    t.Field<&DeviceFacts::smallestWidth>();
    t.Field<&DeviceFacts::reachability>();
}

void DeviceFacts::SetScreen(int width, int height) {
    // Taken from the old size, so it must come before the new one is stored. From 1080x2340 to
    // 540x1170 the growth is 0.5 both ways, and a full safe area ends at 540, 1170. The max avoids
    // dividing by zero.
    const Vector2 growth{static_cast<float>(width) / static_cast<float>(std::max(screenWidth, 1)),
                         static_cast<float>(height) / static_cast<float>(std::max(screenHeight, 1))};
    safeArea = Rect::FromCorners(safeArea.Min() * growth, safeArea.Max() * growth);
    screenWidth = width;
    screenHeight = height;
}

DeviceFacts& Device() {
    if (!*known) *known = LookAround();
    return **known;
}

bool OpenAddress(const std::string& address) {
    // Refused before the route is looked up, so neither the opener nor SDL sees such an address.
    if (!MayBeOpened(address)) {
        Terminal::WarnPlayer("Not opened: \"" + address + "\"");
        return false;
    }
    auto route = WebRoutes::Lead(address);
    if (route.empty()) route = address;  // the system may know where it leads
    if (*opener) return (*opener)(route);
    return SDL_OpenURL(route.c_str()) == 0;
}

void OpenAddressesWith(std::function<bool(const std::string&)> open) { opener = std::move(open); }

// Without a window there is no clipboard of the system, and the game's own does.
void CopyToClipboard(const std::string& text) {
    copied = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

std::string Clipboard() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return *copied;
    // SDL allocates this text, and it must be released with SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void KeepAwake(bool awake) {
    // The screen saver belongs to SDL's video part; before that is started the wish is dropped,
    // not remembered.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (awake)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

}  // namespace engine
