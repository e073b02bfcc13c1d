// Finds a font for each of eight scripts among the device's files, by their names, once a run and a few milliseconds a
// frame; the next run reads what it found. A SystemFontAdapter beside a label makes them stand in for what the label's
// font lacks.
#pragma once
#include "app/Singletons.h"
#include "themes/fonts/FontAsset.h"

namespace themes {

class SystemFontGlobalLoader : public app::MonoSingleton<SystemFontGlobalLoader> {
public:
    static constexpr int MAX_EXECUTION_TIME_MS = 5;
    static constexpr const char* CACHE_KEY = "SystemFontCache_Paths";
    static constexpr const char* CACHE_VERSION_KEY = "SystemFontCache_Version";
    static constexpr int CACHE_VERSION = 1;

    std::optional<std::vector<std::string>> devicePaths;  // none: the system is asked

    const std::vector<Asset<FontAsset>>& LoadedSystemFonts() const { return _loadedSystemFonts; }
    // Once for each font, as soon as there is any to add.
    void ApplyFallbacksToFont(const Asset<FontAsset>& fontAsset);
    Routine LoadSystemFontsAsync();
    void SaveToCache() const;
    bool TryLoadFromCache();

    void OnStart() override;
    static void Describe(TypeBuilder<SystemFontGlobalLoader>& t);

private:
    Routine ScanAndSave();
    bool Load(const std::string& path);

    std::vector<Asset<FontAsset>> _loadedSystemFonts;
    std::vector<std::string> loadedPaths;
    std::set<std::uint64_t> _appliedFontAssets;
};

class SystemFontAdapter : public Component {
public:
    void UpdateFontReference();

    void OnStart() override;
    static void Describe(TypeBuilder<SystemFontAdapter>& t);

private:
    bool _isInitialized = false;
};

}  // namespace themes
