/*
 * Chooses, loads and places what the board looks like. One decision, _loadCosmetic, splits the
 * work: either the song's own theme goes through _themeLoader, or a background chosen elsewhere
 * goes through _bgTheme. Both first read pictures ahead, then report progress, completion or
 * failure through the same events, and fall back to a simpler theme on failure. Applying comes
 * after loading: PutOn replaces the copy on the board, and mood, chorus and tile queries then work
 * from dataTheme.
 */
#include "themes/core/CosmeticController.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "devtools/TestAssetBundle.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/motion/After.h"
#include "engine/scene/Container.h"
#include "engine/scene/TreeReader.h"
#include "events/PartyListener.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/combo/ComboVisualHandler.h"
#include "gameplay/effects/SliceAnim.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "themes/ThemeShop.h"
#include "themes/core/ASLoader.h"
#include "themes/core/KnownThemes.h"
#include "themes/core/ThemeController.h"
#include "themes/core/ThemeLoaders.h"
#include "themes/moods/MoodChangeController.h"
#include "themes/shop/ThemeSelectionLoader.h"
#include "themes/templates/TemplateThemeManager.h"

namespace themes {

using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using gameplay::GamePlayCore;
using player::GlobalService;

namespace {

constexpr float WaitSeconds = 30;
constexpr int Reloads = 3;
constexpr const char* NotLoaded = "647";  // the text for the player

std::string DefaultId() { return app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme(); }
// PathOf("Neon") is "themes/neon". Loaders are later recognised by comparing their ThemeId with
// such paths, so both sides have to be built here.
std::string PathOf(std::string_view themeId) { return "themes/" + Lower(themeId); }
std::string InCapitals(std::string_view name) { return Upper(Trim(name)); }

bool IsPackSong(songs::ConfigSongDataItem& song) {
    using enum songs::SongTypes;
    const auto type = song.Types_S();
    return type == PACK || type == PACK_POPULAR || type == PACK_POPULAR_NOR;
}

// Whoever starts a loader holds it, for it may be replaced by what it reports.
void Start(const Shared<IThemeLoader> loader) { loader->StartLoad(); }

}  // namespace

void CosmeticController::OnCreate() {
    if (_chorusDefault) {
        _chorusDefault->Object()->SetActive(false);
        _chorusLoaded.Set(gameplay::ChorusVFXId::Default, _chorusDefault);
    }
    MessageBus::Subscribe(MessageBusType::GameplayEndlessStart, {this, &CosmeticController::OnGameplayEndlessStart});
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Add(this, &CosmeticController::SetUpTile);
}

void CosmeticController::OnEnable() {
    MessageBus::Subscribe(MessageBusType::MoodChange, {this, &CosmeticController::OnMoodChange});
    if (config::GameSettingInitial::Instance()->bDevMode)
        MessageBus::Subscribe(MessageBusType::CreativeThemeChange, {this, &CosmeticController::OnCreativeThemeChange});
}

void CosmeticController::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::MoodChange, {this, &CosmeticController::OnMoodChange});
    MessageBus::Unsubscribe(MessageBusType::CreativeThemeChange, {this, &CosmeticController::OnCreativeThemeChange});
    // Left true, it would make LoadTheme return at its check after the next enabling, and no
    // loader would be made.
    isLoaderOnItsWay = false;  // its routine has ended
    AddressablesThemeLoader::DisposeStatic();
}

void CosmeticController::OnDestroy() {
    if (dataTheme) Destroy(dataTheme->Object());
    if (_dataMoodChange) Destroy(_dataMoodChange);
    if (_dataSliceAnim) Destroy(_dataSliceAnim->Object());
}

// --- which theme

bool CosmeticController::IsThemeValid(std::string_view name) const {
    const auto id = InCapitals(name);
    // Names are compared trimmed and in capitals. A prefix is enough for one family, so " kesh12"
    // counts as valid without being listed.
    return std::ranges::count(KnownThemes, id) > 0 || id.starts_with("KESH") ||
           (_templateThemeManager && _templateThemeManager->IsTemplateTheme(id));
}

bool CosmeticController::IsSupportSliceAnim(std::string_view name) { return InCapitals(name).starts_with("DEFAULT"); }

// Once a background has been chosen it stays so, whatever is tried again.
void CosmeticController::EvaluateLoadCosmetic() {
    if (_loadCosmetic) return;
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    // A pack song that carries the default theme as its own is not overruled by shop or party. It
    // still takes the background's way if the session's theme is not valid.
    const bool hasThemeOfPack = song && IsPackSong(*song) && song->ActionPhase == DefaultId();
    const bool isReplaced =
        config::ABTestManager::Instance()->EnableCosmeticShop() || events::PartyListener::CurrentAPFeature();
    _loadCosmetic = (isReplaced && !hasThemeOfPack) || !IsThemeValid(GlobalService::Instance()->actionPhaseThemes);
}

void CosmeticController::StartLoadCosmetic() {
    EvaluateLoadCosmetic();
    if (_loadCosmetic) return LoadCosmetic();
    RunRoutine(LoadTheme());
}

// Meant to be asked repeatedly: it answers whether loading is done and, on the song's way, also
// starts it when no loader has begun. A loader that failed answers false and is not started again
// from here.
bool CosmeticController::IsThemesReady() {
    if (_loadCosmetic) return _bgTheme && _bgTheme->State() == LoadingStatus::Loaded;
    using Tests = config::ConfigABThemeSelection;
    // While one of these tests runs, the choice of theme waits for the selection loader.
    if (!themeSelectionLoader && (Tests::RunSelectionThemeTiles() || Tests::RunSelectionTheme())) return false;
    if (_themeLoader && _themeLoader->State() != LoadingStatus::Idle)
        return _themeLoader->State() == LoadingStatus::Loaded;
    RunRoutine(LoadTheme());
    return false;
}

Task<> CosmeticController::ReadEquippedTiles() {
    const auto& shop = config::ConfigManager::Instance()->CosmeticsShop;
    // Read once and then kept; a second load of the theme leaves the result alone.
    if (themeOfEquippedTiles || !shop || !config::ABTestManager::Instance()->EnableCosmeticShop()) co_return;
    const int equipped = player::PlayerDataService::Instance()->GetPlayerData()->ShopData()->currentTileId;
    const auto row = shop->GetTileById(equipped);
    // The tile that a fresh ShopData names is the standard one, which means that the theme keeps
    // its own tiles.
    if (!row || equipped == player::ShopData().currentTileId) co_return;
    // Held in a local to the end of the coroutine, so whatever it keeps is still there when the
    // template is read.
    const auto pictures = co_await ThemeLoader::ReadPicturesAhead(PathOf(row->urlData)).With(LifeToken());
    const auto theme = ReadTemplateAnew(PathOf(row->urlData));
    // A theme that fails the check is dropped, and GetTileSet goes on with the tiles of the theme
    // on the board.
    if (theme && ThemeLoader::CheckIntegrityTheme(theme->Root()->GetComponent<ThemeController>()))
        themeOfEquippedTiles = theme;
}

// --- the song's way

Task<CosmeticController::Loader> CosmeticController::GetThemeLoader(std::string themeId) {
    co_await NextFrame();
    if (_templateThemeManager && _templateThemeManager->IsTemplateTheme(themeId))
        co_return co_await _templateThemeManager->GetThemeLoader(themeId);
    co_return MakeShared<AddressablesThemeLoader>(PathOf(themeId));
}

Routine CosmeticController::LoadTheme() {
    // A loader that exists is started again rather than replaced, so its callbacks stay in place.
    if (_themeLoader) {
        Start(_themeLoader);
        co_return;
    }
    // The loader appears only after several waits; without this flag a second call in between,
    // such as from IsThemesReady, would make another.
    if (isLoaderOnItsWay) co_return;
    isLoaderOnItsWay = true;
    // Taken once, so that pictures and loader belong to the same theme even if the session moves
    // on during the waits.
    const auto themeId = GlobalService::Instance()->actionPhaseThemes;
    const auto pictures = co_await ThemeLoader::ReadPicturesAhead(PathOf(themeId));
    co_await ReadEquippedTiles();
    const auto loader = co_await GetThemeLoader(themeId);
    isLoaderOnItsWay = false;
    if (loader) {
        LoadThemeWith(loader);
    } else {
        LoadThemeDefault(true);
    }
}

// After an error the theme is THEME_LOCAL; otherwise it is the configured default under its path.
void CosmeticController::LoadThemeDefault(bool isFromError) {
    LoadThemeWith(MakeShared<AddressablesThemeLoader>(isFromError ? THEME_LOCAL : PathOf(DefaultId())));
}

void CosmeticController::LoadThemeWith(Shared<IThemeLoader> loader) {
    _themeLoader = std::move(loader);
    _themeLoader->SetComplete({this, &CosmeticController::LoadTheme_OnComplete})
        .SetError({this, &CosmeticController::LoadTheme_OnError})
        .SetProgress({this, &CosmeticController::LoadTheme_OnProgress});
    // Started only when the callbacks are set and the member holds it, since a loader may report
    // before StartLoad returns.
    Start(_themeLoader);
}

void CosmeticController::LoadTheme_OnComplete(const Ref<IThemeLoader>&) {
    themeProgress = 1;  // a packaged theme has reported nothing on its way
    OnFinish.Raise();
}

void CosmeticController::LoadTheme_OnError(const Ref<IThemeLoader>& loader) {
    // Any other theme gets one more chance as the local one. The local one is not tried again,
    // which ends the chain.
    if (loader->ThemeId() != THEME_LOCAL) return LoadThemeDefault(true);
    OnError.Raise(Localization::Get(NotLoaded));
}

void CosmeticController::LoadTheme_OnProgress(const Ref<IThemeLoader>& loader) {
    themeProgress = loader->Progress();
    OnProgress.Raise();
}

// --- the background's way

void CosmeticController::LoadCosmetic() {
    // The first that names a theme wins: the developer's override, the running party, the shop's
    // choice, then the session's theme.
    if (const auto chosen = devtools::TestAssetBundle::GetOverrideTheme(); !Trim(chosen).empty())
        return LoadBgTheme(chosen);
    if (const auto party = events::PartyListener::CurrentAPFeature()) return LoadBgTheme(party->themeBundleName);
    if (!LoadCosmeticShop()) LoadBgTheme(GlobalService::Instance()->actionPhaseThemes);
}

bool CosmeticController::LoadCosmeticShop() {
    const auto& shop = config::ConfigManager::Instance()->CosmeticsShop;
    const auto& chosen = player::PlayerDataService::Instance()->GetPlayerData()->ShopData();
    const auto theme = shop && chosen ? shop->GetThemeById(chosen->currentThemeId) : nullptr;
    if (!theme || theme->urlData.empty()) return false;  // the row that leaves each song its own
    LoadBgTheme(theme->urlData);
    return true;
}

void CosmeticController::LoadBgTheme(const std::string& themeId) {
    const auto session = GlobalService::Instance();
    session->themeForAnalytic = themeId;
    // Empty means not known yet. Completion of a theme other than the default sets true; falling
    // back sets false.
    session->themeLoadStatus.reset();
    // Replacing the member also cancels an earlier request that is still reading pictures:
    // StartWithPictures compares loaders before it starts one.
    _bgTheme = MakeShared<AddressablesThemeLoader>(PathOf(themeId), ThemeType::Background);
    _bgTheme->SetComplete({this, &CosmeticController::LoadCosmetic_OnComplete})
        .SetError({this, &CosmeticController::LoadCosmetic_OnError})
        .SetProgress({this, &CosmeticController::LoadCosmetic_OnProgress});
    RunRoutine(StartWithPictures(_bgTheme));
}

Routine CosmeticController::StartWithPictures(Loader background) {
    const auto pictures = co_await ThemeLoader::ReadPicturesAhead(background->ThemeId());
    co_await ReadEquippedTiles();
    // Another background may have been chosen during the waits; only the latest one is started.
    if (background.IsSameAs(_bgTheme)) Start(background);
}

void CosmeticController::LoadCosmetic_OnComplete(const Ref<IThemeLoader>& loader) {
    timer = 0;
    themeProgress = 1;
    // The default leaves the status alone, so the false set by a fallback survives the fallback's
    // own success.
    if (loader->ThemeId() != PathOf(DefaultId())) GlobalService::Instance()->themeLoadStatus = true;
    // "themes/neon" becomes "NEON".
    ThemeShop::themeSelected = Upper(Split(loader->ThemeId(), '/').back());
    OnFinish.Raise();
    // Emptied before the call, so the shop hears of one outcome only, and a callback that asks for
    // another theme does not have its new reports wiped.
    std::exchange(shopReports, {}).onComplete(loader);
}

void CosmeticController::LoadCosmetic_OnError(const Ref<IThemeLoader>& loader) {
    // The shop's reports stay stored here, so it hears how the fallback ends and not of this first
    // failure.
    if (loader->ThemeId() != PathOf(DefaultId()) && loader->ThemeId() != THEME_LOCAL) {
        LoadBgTheme("default");
        // Must follow LoadBgTheme, which clears the status.
        GlobalService::Instance()->themeLoadStatus = false;
        return;
    }
    OnError.Raise(Localization::Get(NotLoaded));
    std::exchange(shopReports, {}).onError(loader);
}

void CosmeticController::LoadCosmetic_OnProgress(const Ref<IThemeLoader>& loader) {
    themeProgress = loader->Progress();
    OnProgress.Raise();
    shopReports.onProgress(loader);
}

// Each round waits 30 s, then treats a background that is still not loaded as failed. The count is
// raised before it is compared: starting from 0, rounds follow at 1, 2 and 3 and stop at 4, so
// there are four waits. The timer is a member because a completed load sets it back.
Routine CosmeticController::WaitForTimeOut() {
    do {
        for (timer = 0; timer <= WaitSeconds; timer += Time::Delta()) co_await FrameEnd();
        LogV2::LogError("LOAD COSMETIC timer out !!!!!");
        if (_bgTheme && _bgTheme->State() != LoadingStatus::Loaded) LoadCosmetic_OnError(Ref(_bgTheme.Get()));
    } while (++counterReload <= Reloads);
}

// --- for the shop

void CosmeticController::StartLoadThemeFromShop(const std::string& themeId, LoaderCallback onComplete,
                                                LoaderCallback onError, LoaderCallback onProgress) {
    RunRoutine(LoadForShop(themeId, {std::move(onComplete), std::move(onError), std::move(onProgress)}));
}

Routine CosmeticController::LoadForShop(std::string themeId, ShopReports reports) {
    // Decided anew for the shop's theme, over whatever EvaluateLoadCosmetic had settled, so that
    // applying later picks the matching loader.
    _loadCosmetic = !IsThemeValid(themeId);
    if (_loadCosmetic) {
        // Backgrounds report through the fixed handlers, which pass the news on from this member.
        shopReports = std::move(reports);
        LoadBgTheme(themeId);
        co_return;
    }
    const auto pictures = co_await ThemeLoader::ReadPicturesAhead(PathOf(themeId));
    const auto loader = co_await GetThemeLoader(themeId);
    if (!loader) {
        reports.onError(nullptr);
        co_return;
    }
    // The callbacks receive only a Ref, so this list is what owns the loader until it reports.
    shopLoaders.push_back(loader);
    // Ownership moves to _themeLoader before the shop is told, so that it can apply the theme from
    // within its callback.
    const auto complete = [this, reports](const Ref<IThemeLoader>& loaded) {
        _themeLoader = TakeFromShop(loaded);
        reports.onComplete(loaded);
    };
    const auto fail = [this, reports](const Ref<IThemeLoader>& failed) {
        // Keeps the failed loader alive until the shop has been told; it is then let go.
        const auto held = TakeFromShop(failed);
        reports.onError(failed);
    };
    loader->SetComplete({this, complete}).SetError({this, fail}).SetProgress(reports.onProgress);
    Start(loader);
}

CosmeticController::Loader CosmeticController::TakeFromShop(const Ref<IThemeLoader>& loader) {
    const auto found = std::ranges::find(shopLoaders, loader.Get(), &Loader::Get);
    // On a repeated report the loader has already left the list; returning the current one makes
    // the assignment in the caller change nothing.
    if (found == shopLoaders.end()) return _themeLoader;
    const auto taken = *found;
    shopLoaders.erase(found);
    return taken;
}

// --- onto the board

Ref<SceneObject> CosmeticController::Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) const {
    return app::ExtendedGameObject::InstantiateWith(_resolver, original, parent);
}

// In place of the one that is there, whose tiles stay where the new one has none.
void CosmeticController::PutOn(const Asset<Template>& theme) {
    const auto former = dataTheme;
    const auto object = Copy(theme->Root(), themesParent);
    dataTheme = object->GetComponent<ThemeController>();
    // A template without a ThemeController cannot serve. Its copy is removed, the former theme is
    // put back, and the default is tried instead. The comparison with the theme at hand stops the
    // recursion when the default itself is the faulty one.
    if (!dataTheme) {
        Destroy(object);
        dataTheme = former;
        const auto standard = Assets::Load<Template>(PathOf(DefaultId()));
        if (standard && standard != theme) PutOn(standard);
        return;
    }
    // Has to happen before the former object is destroyed below.
    if (former && dataTheme->tiles.empty()) {
        dataTheme->tiles = former->tiles;
        dataTheme->tileStart = former->tileStart;
    }
    if (former) {
        Destroy(former->Object());
        After(this, 0.1, [] { Assets::Trim(); });  // its pictures, once it has gone
    }
    appliedTheme = theme;
}

void CosmeticController::ApplyThemes() {
    const auto loader = _loadCosmetic ? _bgTheme : _themeLoader;
    if (!loader || !loader->ThemeObject()) return;
    PutOn(loader->ThemeObject());
    // Order matters: the mood and the chorus come after PutOn, and LoadChorus is given the
    // dataTheme that PutOn has just set.
    if (!_loadCosmetic) LoadMoodChangeForTheme(GlobalService::Instance()->actionPhaseThemes);
    LoadChorus(dataTheme);
    OnThemeApplied.Raise();
}

void CosmeticController::ApplyThemesByThemeLoader(const Ref<IThemeLoader>& loader, const std::string& themeId) {
    const Ref<IThemeLoader> chosen = _loadCosmetic && _bgTheme ? Ref<IThemeLoader>(_bgTheme.Get()) : loader;
    if (!chosen || !chosen->ThemeObject()) return;
    if (_dataSliceAnim) Destroy(_dataSliceAnim->Object());
    // The theme tried here is to show its own tiles, so the equipped ones no longer go in front in
    // GetTileSet.
    themeOfEquippedTiles = nullptr;
    PutOn(chosen->ThemeObject());
    if (!_loadCosmetic && IsSupportSliceAnim(themeId)) LoadSliceAnim(themeId);
    LoadChorus(dataTheme);
    OnThemeApplied.Raise();
}

void CosmeticController::LoadMoodChangeForTheme(const std::string& themeId) {
    // Removed even when no successor follows, so a mood of the previous theme does not stay on the
    // board.
    if (_dataMoodChange) Destroy(_dataMoodChange);
    if (_loadCosmetic || !GlobalService::Instance()->IsMoodChangeAvailable()) return;
    const std::string failed = "[CosmeticController] Load mood change error! ";
    const auto original = _themeMoodProvider ? _themeMoodProvider->GetThemeMoodObject() : nullptr;
    if (!original) return LogV2::LogError(failed + "Prefab not found for theme: " + themeId);
    if (!themesParent) return LogV2::LogError(failed + "themesParent is null.");
    _dataMoodChange = Copy(original, themesParent);
    _dataMoodChange->SetLocalPosition(Vector3::Zero);
    // A template cannot name the scene's background of the chorus, before which its effects step aside.
    const auto moods = _dataMoodChange->GetComponent<MoodChangeController>();
    if (moods && !moods->moodFever) moods->moodFever = _moodFever;
}

// --- the background that changes in a wave

void CosmeticController::OnParsedMidiCompleted() {
    EvaluateLoadCosmetic();
    // The empty name stands for the default theme, whatever variant the session names.
    if (!_loadCosmetic && IsSupportSliceAnim(GlobalService::Instance()->actionPhaseThemes)) LoadSliceAnim("");
}

void CosmeticController::LoadSliceAnim(std::string themeId) {
    if (themeId.empty()) themeId = DefaultId();
    // The wave and the mood change exclude each other: where moods are available, none is loaded.
    if (!tranSliceAnim || !IsSupportSliceAnim(themeId) || GlobalService::Instance()->IsMoodChangeAvailable()) return;
    if (themeId == DefaultId()) {
        const auto packaged = Assets::Load<Template>("themes/SliceAnim");
        return packaged ? ShowSliceAnim(packaged) : LogV2::LogError("Load SliceAnim default error!");
    }
    // Variants come from the store under a suffix: for "Default2" the link ends in "_default2".
    // Only the exact default id is packaged.
    assets::Resources2::Load_AssetBundle<Template>(linkSliceAnim + ("_" + Lower(themeId)))
        .Set_OnComplete({this, &CosmeticController::ShowSliceAnim});
}

void CosmeticController::ShowSliceAnim(const Asset<Template>& loaded) {
    // A load from the store may end later, when the parent is no longer there.
    if (!tranSliceAnim) return;
    if (_dataSliceAnim) Destroy(_dataSliceAnim->Object());  // the song has been loaded a second time
    const auto object = Copy(loaded->Root(), tranSliceAnim);
    object->SetLocalPosition(Vector3::Zero);
    _dataSliceAnim = object->GetComponent<gameplay::SliceAnim>();
    OnLoadedSliceAnim.Raise(_dataSliceAnim);
}

// --- about the theme on the board

gameplay::TileSet CosmeticController::GetTileSet() const {
    if (!dataTheme) return {};
    auto tileSet = dataTheme->GetTileSet();
    if (!themeOfEquippedTiles) return tileSet;
    const auto equipped = themeOfEquippedTiles->Root()->GetComponent<ThemeController>();
    // Equipped tiles go in front and the theme's own stay behind them: two equipped and three own
    // make five, the equipped at 0 and 1. The start tile is replaced outright.
    tileSet.tiles.insert(tileSet.tiles.begin(), equipped->tiles.begin(), equipped->tiles.end());
    tileSet.tileStart = equipped->tileStart;
    return tileSet;
}

// Not every theme offers tap effects; the getters below then answer white, null or an empty list.
Ref<IThemeTapEffectProvider> CosmeticController::TapEffects() const { return dataTheme.As<IThemeTapEffectProvider>(); }

Color CosmeticController::GetTapEffectColor(int type) const {
    const auto theme = TapEffects();
    return theme ? theme->GetTapEffectColor(type) : Color::White;
}

Asset<gameplay::GameplayTapEffectConfig> CosmeticController::GetTapEffectConfig() const {
    const auto theme = TapEffects();
    return theme ? theme->GetTapEffectConfig() : nullptr;
}

std::vector<gameplay::TapEffectType> CosmeticController::GetExcludedTapEffectTypes() const {
    const auto theme = TapEffects();
    return theme ? theme->GetExcludedTapEffectTypes() : std::vector<gameplay::TapEffectType>();
}

// Null without a theme, so each getter that uses it tests the result and falls back to null or a
// zero offset.
Asset<ThemeConfig> CosmeticController::Config() const { return dataTheme ? dataTheme->ThemeConfig() : nullptr; }

Ref<SceneObject> CosmeticController::GetEffectGameplayController() const {
    const auto config = Config();
    return config ? config->_comboEffect : nullptr;
}

Ref<gameplay::ComboVisualHandler> CosmeticController::GetComboVisualHandler() const {
    const auto config = Config();
    return config ? config->_comboVisualHandler : nullptr;
}

Vector2 CosmeticController::GetScoreIngameOffset() const {
    const auto config = Config();
    return config ? config->ScoreIngameOffset : Vector2::Zero;
}

void CosmeticController::Describe(TypeBuilder<CosmeticController>& t) {
    using C = CosmeticController;
    t.Base<Component>();
    t.Fields<&C::themesParent, &C::tranSliceAnim, &C::_chorusDefault, &C::_moodFever, &C::themeSelectionLoader>();
    // Optional injections may be absent, which is why the template manager and the mood provider
    // are tested before each use.
    t.InjectOptional<&C::_resolver>();
    t.InjectOptional<&C::_templateThemeManager>();
    t.InjectOptional<&C::_themeManager>();
    t.InjectOptional<&C::_themeMoodProvider>();
}
REGISTER_COMPONENT(CosmeticController);

}  // namespace themes
