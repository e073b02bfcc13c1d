/*
 * Loads a theme's template and reports through the callbacks of whoever asked. StartLoad sends
 * packaged themes to LoadDefault and others to the LoadRemote of the derived class; both ways end
 * in OnComplete or OnError, which record the outcome, log it and call back last. OnComplete also
 * examines the template and may begin again with the default theme. Loaders of the catalogue share
 * one static table of themes at hand, which outlives them.
 */
#include "themes/core/ThemeLoaders.h"

#include <set>

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "assets/loading/Resources2.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/scene/TreeReader.h"
#include "engine/task/Worker.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"
#include "songs/LoadSongAnalyticsHelper.h"
#include "themes/ThemeShop.h"
#include "themes/core/ThemeController.h"

namespace themes {

using songs::LoadSongAnalyticsHelper;

namespace {

// Those at hand, the oldest first.
Static<Dictionary<std::string, Asset<Template>>> loadedThemes;

// The last part of the path in capitals: "themes/default" becomes "DEFAULT". The catalogue's
// addresses and the packaged game's list are both searched by it.
std::string IdOf(const std::string& themePath) { return Upper(Split(themePath, '/').back()); }

// Those that are files of their own; what lies in an atlas is there with its neighbours.
void FindPictures(const Json& json, std::set<std::string>& found) {
    // Goes down through arrays and objects alike. A text counts as a picture only if a packaged
    // image file has that name, and the set drops repeated names, so a picture used twice is read
    // once.
    for (const auto& item : json.Items()) FindPictures(item, found);
    for (const auto& member : json.Members()) FindPictures(member.value, found);
    if (json.IsText() && !Files::Packaged(json.Text(), {".png", ".jpg", ".jpeg"}).empty()) found.insert(json.Text());
}

}  // namespace

// The path is put in small letters so that the comparisons with Default hold however the caller
// wrote it.
ThemeLoader::ThemeLoader(std::string_view themePath, themes::ThemeType type) : themeId(Lower(themePath)), type(type) {}

bool ThemeLoader::IsPackaged() const {
    return themeId == Default || std::ranges::count(ThemeShop::defaultThemes(), themeId) > 0 ||
           app::Singleton::GameConfigManager()->GameInfo()->CachedThemesInfo().Has(IdOf(themeId));
}

void ThemeLoader::StartLoad() {
    timeBeginLoad = static_cast<float>(Time::Real());
    // Packaged themes are read within this call, so the callbacks must be set before StartLoad or
    // they miss the result.
    if (IsPackaged()) return LoadDefault();
    // A loader in the Error state gets past this check, so it can be started again.
    if (state == LoadingStatus::Loading || state == LoadingStatus::Loaded)
        return app::LogV2::LogWarning("The theme with ID " + themeId +
                                      " is currently being loaded, aborting attempt...");
    state = LoadingStatus::Loading;
    LoadRemote();
}

// Only the default theme stays in memory: the others take their pictures with them when they are taken off.
void ThemeLoader::LoadDefault() {
    const auto found = themeId == Default ? Assets::Load<Template>(themeId) : ReadTemplateAnew(themeId);
    found ? OnComplete(found) : OnError("Load theme default error : " + themeId);
}

// A template without a ThemeController arrives here as null and fails. Empty lists pass, since
// only a null entry counts as a gap.
bool ThemeLoader::CheckIntegrityTheme(const Ref<ThemeController>& theme) {
    return theme && theme->tileStart && !std::ranges::count(theme->tiles, nullptr) &&
           !std::ranges::count(theme->moodChangeBgs, nullptr);
}

// The path is taken by value because the coroutine may still run when the caller's string is gone.
// If the template cannot be read, the result is an empty list.
Task<std::vector<Asset<Sprite>>> ThemeLoader::ReadPicturesAhead(std::string themePath) {
    const auto file = Files::Packaged("templates/" + themePath, {".json"});
    std::set<std::string> names;
    if (const auto json = co_await OnWorker([file] { return ReadTreeFile(file); })) FindPictures(*json, names);
    std::vector<Task<Asset<Sprite>>> reading;
    // The pictures are requested before the first one is awaited, so that their reading can
    // overlap.
    for (const auto& name : names) reading.push_back(Assets::LoadAsync<Sprite>(name));
    std::vector<Asset<Sprite>> pictures;
    for (const auto& picture : reading) pictures.push_back(co_await picture);
    co_return pictures;
}

// The callbacks may let go of this loader, so each of these holds it until it is done.

void ThemeLoader::OnComplete(const Asset<Template>& loaded) {
    // This holds the loader only if a shared_ptr owns it; otherwise lock() gives null.
    const auto self = weak_from_this().lock();
    if (!CheckIntegrityTheme(loaded ? loaded->Root()->GetComponent<ThemeController>() : nullptr)) {
        // Without this check a default theme with gaps would send LoadDefault and OnComplete round
        // in circles. After the fallback below, ThemeId() names the default theme, no longer the
        // one asked for.
        if (themeId == Default) return OnError("Load theme default error : " + themeId);
        app::LogV2::LogWarning("The theme with ID " + themeId + " has gaps, taking the default one");
        themeId = Default;
        return LoadDefault();
    }
    state = LoadingStatus::Loaded;
    LoadSongAnalyticsHelper::LoadAssetSuccess(themeId, isAssetCached, Seconds(), retryLoadThemeCount, 0);
    ReportSuccess(Seconds());
    // The callback receives nothing but the loader, so the state and the template have to be
    // stored before it runs.
    themeObject = loaded;
    onComplete(this);
}

void ThemeLoader::OnError(const std::string& message) {
    const auto self = weak_from_this().lock();
    // Stored before the reports, because the catalogue's ReportFailure reads it back through
    // Error().
    error = message;
    state = LoadingStatus::Error;
    LoadSongAnalyticsHelper::LoadAssetFail(themeId, isAssetCached, Seconds(), retryLoadThemeCount, 0, message);
    ReportFailure(Seconds());
    onError(this);
}

void ThemeLoader::OnProgress(float percent) {
    const auto self = weak_from_this().lock();
    progress = percent;
    onProgress(this);
}

float ThemeLoader::Seconds() const { return static_cast<float>(Time::Real()) - timeBeginLoad; }

// Drops the callbacks and nothing else: a load under way is not cancelled here, and the state
// stays as it is.
void ThemeLoader::Dispose() { onComplete = onError = onProgress = nullptr; }

IThemeLoader& ThemeLoader::SetComplete(Report callback) {
    onComplete = std::move(callback);
    return *this;
}

IThemeLoader& ThemeLoader::SetError(Report callback) {
    onError = std::move(callback);
    return *this;
}

IThemeLoader& ThemeLoader::SetProgress(Report callback) {
    onProgress = std::move(callback);
    return *this;
}

// --- from the catalogue

void AddressablesThemeLoader::LoadRemote() {
    const auto address = IdOf(ThemeId());
    if (const auto known = loadedThemes->Get(address)) return OnComplete(known);
    isAssetCached = false;
    const auto complete = [this, address](const Asset<Template>& theme) {
        // The theme enters the table first, so a callback that starts another load of it finds it
        // at hand.
        Remember(address, theme);
        OnComplete(theme);
    };
    const auto fail = [this] {
        OnError("<b><color=#DB3333>FAILED</color></b> to load <b>REMOTE</b> them with ID: " + ThemeId());
    };
    const Ref<assets::AddressablesLoader> catalogue = app::Singleton::AddressablesLoader;
    if (!catalogue) return fail();
    catalogue->LoadAssetAsync<Template>(address, {this, complete}, {this, fail},
                                        {this, &AddressablesThemeLoader::OnProgress});
}

// Room is made before the new theme goes in, so the table does not outgrow its limit. With a limit
// of 1, a second theme pushes out the first.
void AddressablesThemeLoader::Remember(const std::string& address, const Asset<Template>& theme) {
    while (loadedThemes->Count() >= MAX_CONCURRENT_THEMES_IN_MEMORY) LetGoOfOldest();
    loadedThemes->Set(address, theme);
}

// A copy on the board keeps its pictures.
void AddressablesThemeLoader::LetGoOfOldest() {
    // The entry is copied out, because the theme is still needed for Release after Remove has
    // taken it from the table.
    const auto [address, theme] = loadedThemes->At(0);
    loadedThemes->Remove(address);
    if (const Ref<assets::AddressablesLoader> catalogue = app::Singleton::AddressablesLoader) catalogue->Release(theme);
}

void AddressablesThemeLoader::DisposeStatic() {
    while (!loadedThemes->IsEmpty()) LetGoOfOldest();
}

void AddressablesThemeLoader::ReportSuccess(float seconds) {
    analytics::AnalyticsHelper::LogThemeLoadingSuccess(ThemeId(), seconds, isAssetCached ? "reload" : "first");
}

void AddressablesThemeLoader::ReportFailure(float seconds) {
    analytics::AnalyticsHelper::LogThemeLoadingFail(ThemeId(), seconds, Error(), Progress());
}

// --- from the store

void Resources2ThemeLoader::LoadRemote() {
    // The first call adds 0 and sets the flag, later ones add 1. The count thus runs 0, 1, 2, and
    // the start is logged for the first attempt alone.
    retryLoadThemeCount += std::exchange(wasStartLoad, true);
    if (retryLoadThemeCount == 0) LoadSongAnalyticsHelper::LoadAssetStart(ThemeId(), isAssetCached);
    assets::Resources2::Load_AssetBundle<Template>(ThemeId())
        .Set_OnComplete({this, &Resources2ThemeLoader::OnComplete})
        .Set_OnError({this, &Resources2ThemeLoader::OnError})
        .Set_OnProgress({this, &Resources2ThemeLoader::OnProgress});
}

}  // namespace themes
