/*
 * Finds fonts on the device for scripts that the game's fonts may lack and lends them as
 * fallbacks. On start the loader takes the paths remembered in the settings; failing that, it
 * scans the font files over several frames, chooses by file name and remembers the result. An
 * adapter beside a label then asks the loader to add the loaded fonts to that label's font.
 */
#include "themes/fonts/SystemFontGlobalLoader.h"

#include <filesystem>

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/draw/FontSet.h"
#include "engine/ui/Label.h"

namespace themes {

namespace {

// Each script is one bit, so a set of them fits in one number.
enum Script : unsigned {
    Arabic = 1,
    Thai = 2,
    Chinese = 4,
    Japanese = 8,
    Korean = 16,
    Latin = 32,
    Cyrillic = 64,
    Hindi = 128
};
// The sum of all bits above; a new script must be added here too, or the scan may stop before
// finding it.
constexpr unsigned AllScripts = 255;

// These are tested before the script words, so a name like ChamThai is not taken for Thai.
constexpr std::string_view ExcludedKeywords[] = {
    "Adlam", "Ahom",     "Anatolian", "Armenian", "Avestan",  "Balinese", "Bamum",    "Bassa",
    "Batak", "Bengali",  "Bhaiksuki", "Brahmi",   "Buginese", "Buhid",    "Canadian", "Carian",
    "Cham",  "Cherokee", "Ethiopic",  "Georgian", "Gujarati", "Gurmukhi", "Carrois"};

// In the order in which they are tried.
constexpr std::pair<std::string_view, Script> ScriptWords[] = {
    {"Arabic", Arabic},    {"Geeza", Arabic},         {"Thai", Thai},
    {"Thonburi", Thai},    {"SC", Chinese},           {"TC", Chinese},
    {"PingFang", Chinese}, {"JP", Japanese},          {"Hiragino", Japanese},
    {"KR", Korean},        {"AppleSDGothic", Korean}, {"Cyrillic", Cyrillic},
    {"Russian", Cyrillic}, {"Hindi", Hindi},          {"Devanagari", Hindi},
    {"Nirmala", Hindi},    {"Kohinoor", Hindi},       {"Mangal", Hindi}};

std::string StemOf(const std::string& path) { return std::filesystem::path(path).stem(); }

// For which scripts a file of this name is taken; 0: it is not.
unsigned ScriptsOf(const std::string& name, unsigned covered) {
    // Words match anywhere and in any case, so "SC" is also found in "MiscFont".
    const auto has = [&](std::string_view word) { return ContainsIgnoringCase(name, word); };
    // A file is wanted while at least one of its scripts is open, and then counts for all of them:
    // with only Chinese covered, the CJK file still yields 4 + 8 + 16 = 28.
    const auto wanted = [&](unsigned scripts) { return (covered & scripts) == scripts ? 0 : scripts; };
    if (std::ranges::any_of(ExcludedKeywords, has)) return 0;
    // This must precede the word list, where the "sC" in "NotoSansCJK" would make it a font for
    // Chinese alone.
    if (has("NotoSansCJK")) return wanted(Chinese | Japanese | Korean);
    for (const auto& [word, script] : ScriptWords)
        if (wanted(script) && has(word)) return script;
    // Here the whole name must match, which leaves out Roboto-Bold.
    return EqualIgnoringCase(name, "Roboto-Regular") || EqualIgnoringCase(name, "Arial") ? wanted(Latin | Cyrillic) : 0;
}

}  // namespace

void SystemFontGlobalLoader::OnStart() {
    if (!_loadedSystemFonts.empty()) return;
    _appliedFontAssets.clear();
    // The scan runs only when the cache gives no font at all.
    if (!TryLoadFromCache()) RunRoutine(ScanAndSave());
}

Routine SystemFontGlobalLoader::ScanAndSave() {
    co_await LoadSystemFontsAsync();
    SaveToCache();
}

Routine SystemFontGlobalLoader::LoadSystemFontsAsync() {
    const auto paths = devicePaths ? *devicePaths : FontSet::SystemFiles();
    unsigned covered = 0;
    double begun = Time::Real();
    for (const auto& path : paths) {
        if (covered == AllScripts) break;
        // The scan hands the frame back once its time is used up, and the clock starts anew in the
        // next one.
        if (FloorToInt((Time::Real() - begun) * 1000) > MAX_EXECUTION_TIME_MS) {
            co_await NextFrame();
            begun = Time::Real();
        }
        const unsigned scripts = ScriptsOf(StemOf(path), covered);
        // A file that fails to load leaves its scripts open for a later one.
        if (scripts == 0 || !Load(path)) continue;
        covered |= scripts;
        // Loading is the costly part, so at most one font is loaded in a frame.
        co_await NextFrame();
        begun = Time::Real();
    }
}

bool SystemFontGlobalLoader::Load(const std::string& path) {
    const auto font = FontAsset::FromFile(path, StemOf(path) + "_SystemFallback");
    if (!font) return false;
    _loadedSystemFonts.push_back(font);
    loadedPaths.push_back(path);
    return true;
}

void SystemFontGlobalLoader::SaveToCache() const {
    // With nothing found nothing is remembered, and the next start scans again.
    if (loadedPaths.empty()) return;
    Settings::SetText(CACHE_KEY, Join(loadedPaths, "|"));
    Settings::SetInt(CACHE_VERSION_KEY, CACHE_VERSION);
    Settings::Flush();
}

bool SystemFontGlobalLoader::TryLoadFromCache() {
    const auto paths = Settings::GetText(CACHE_KEY);
    if (Settings::GetInt(CACHE_VERSION_KEY) != CACHE_VERSION || paths.empty()) return false;
    // Files that have gone since are skipped; a single font that loads is enough to do without a
    // scan.
    for (const auto& path : Split(paths, '|'))
        if (!path.empty() && Files::Exists(path)) Load(path);
    return !_loadedSystemFonts.empty();
}

void SystemFontGlobalLoader::ApplyFallbacksToFont(const Asset<FontAsset>& fontAsset) {
    // The insertion stands last on purpose: a call made before any font is loaded must not mark
    // this font as done.
    if (!fontAsset || _loadedSystemFonts.empty() || !_appliedFontAssets.insert(fontAsset.Number()).second) return;
    auto& fallbacks = fontAsset->fallbackFontAssetTable;
    std::erase(fallbacks, nullptr);
    std::erase(_loadedSystemFonts, nullptr);
    const auto before = fallbacks.size();
    for (const auto& font : _loadedSystemFonts)
        if (std::ranges::count(fallbacks, font) == 0) fallbacks.push_back(font);
    // All texts are laid out anew by this, so it is done only when a fallback was really added.
    if (fallbacks.size() > before) fontAsset->ReadFontAssetDefinition();
}

void SystemFontGlobalLoader::Describe(TypeBuilder<SystemFontGlobalLoader>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(SystemFontGlobalLoader);

void SystemFontAdapter::OnStart() {
    if (!_isInitialized) UpdateFontReference();
}

void SystemFontAdapter::UpdateFontReference() {
    const auto label = GetComponent<Label>();
    const auto loader = SystemFontGlobalLoader::Instance();
    // Returning here leaves _isInitialized unset, so a call that comes before the label or the
    // loader exists doesn't count.
    if (!label || !loader) return;
    loader->ApplyFallbacksToFont(FontAsset::Named(label->font));
    _isInitialized = true;
}

void SystemFontAdapter::Describe(TypeBuilder<SystemFontAdapter>& t) {
    t.Base<Component>();
    t.Operation<&SystemFontAdapter::UpdateFontReference>();
}
REGISTER_COMPONENT(SystemFontAdapter);

}  // namespace themes
