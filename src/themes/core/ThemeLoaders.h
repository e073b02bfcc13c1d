// The loaders of the game's themes. A theme that the game is packaged with comes from there, also when it can be
// downloaded. What is loaded is looked through before it is handed out: a template with gaps gives way to the default
// theme, once.
#pragma once
#include "engine/draw/Sprite.h"
#include "themes/core/IThemeLoader.h"

namespace themes {

class ThemeController;

class ThemeLoader : public IThemeLoader, public std::enable_shared_from_this<ThemeLoader> {
public:
    static constexpr const char* Default = "themes/default";

    explicit ThemeLoader(std::string_view themePath, themes::ThemeType type = themes::ThemeType::Background);

    const std::string& ThemeId() const override { return themeId; }
    themes::ThemeType ThemeType() const override { return type; }
    LoadingStatus State() const override { return state; }
    const Asset<Template>& ThemeObject() const override { return themeObject; }
    bool IsAssetCached() const override { return isAssetCached; }
    const std::string& Error() const override { return error; }
    float Progress() const override { return progress; }
    void StartLoad() override;
    void Dispose() override;
    IThemeLoader& SetComplete(Report callback) override;
    IThemeLoader& SetError(Report callback) override;
    IThemeLoader& SetProgress(Report callback) override;

    static bool CheckIntegrityTheme(const Ref<ThemeController>& theme);
    // The backgrounds of a packaged theme, decoded beside the running game. Whoever holds them while it is loaded
    // spares the player a frame that takes too long.
    static Task<std::vector<Asset<Sprite>>> ReadPicturesAhead(std::string themePath);

protected:
    virtual void LoadRemote() = 0;
    // For those who count.
    virtual void ReportSuccess(float) {}
    virtual void ReportFailure(float) {}

    void OnComplete(const Asset<Template>& loaded);
    void OnProgress(float percent);
    void OnError(const std::string& message);

    float timeBeginLoad = 0;  // seconds since the program began
    bool isAssetCached = false;
    int retryLoadThemeCount = 0;

private:
    bool IsPackaged() const;
    void LoadDefault();
    float Seconds() const;

    std::string themeId;
    themes::ThemeType type;
    LoadingStatus state = LoadingStatus::Idle;
    Asset<Template> themeObject;
    std::string error;
    float progress = 0;
    Report onComplete, onError, onProgress;
};

// Downloads themes from the asset catalogue, by their id in capitals, and keeps the last one at hand.
class AddressablesThemeLoader : public ThemeLoader {
public:
    static constexpr std::size_t MAX_CONCURRENT_THEMES_IN_MEMORY = 1;

    using ThemeLoader::ThemeLoader;
    static void DisposeStatic();  // lets go of those at hand

private:
    void LoadRemote() override;
    void ReportSuccess(float seconds) override;
    void ReportFailure(float seconds) override;
    static void Remember(const std::string& address, const Asset<Template>& theme);
    static void LetGoOfOldest();
};

// From the game's own store of assets. Nothing uses it yet.
class Resources2ThemeLoader : public ThemeLoader {
public:
    using ThemeLoader::ThemeLoader;

private:
    void LoadRemote() override;
    bool wasStartLoad = false;
};

}  // namespace themes
