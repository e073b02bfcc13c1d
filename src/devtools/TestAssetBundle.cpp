/*
 * Keeps a tester's choices of bundle address, theme and song list in Settings, and fills and reads
 * the input fields through which they are edited. The Fill, Clear and Copy operations touch just a
 * field, the clipboard and the message; a choice counts once its Apply operation has run. The
 * bundle address is stored and the game quits, the theme is stored and read back by whoever asks,
 * and a song list is stored only after it has loaded. The static getters read the same keys, so
 * they need no open screen.
 */
#include "devtools/TestAssetBundle.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/GMTool.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongListManager.h"

namespace devtools {

namespace {

// While the key exists, a second call with another value changes nothing, even in a later run,
// since the first value is flushed.
void StoreOnce(const char* key, const std::string& value) {
    if (Settings::Has(key)) return;
    Settings::SetText(key, value);
    Settings::Flush();
}

// Whether there is an override now.
bool StoreOverride(const char* key, const std::string& value) {
    // Blank text removes the key instead of being stored, so a field that holds just spaces ends
    // an override as an empty one does.
    IsBlank(value) ? Settings::Delete(key) : Settings::SetText(key, value);
    Settings::Flush();
    return !IsBlank(value);
}

// The folder ends the address with no slash after it: "QC_Android" gives the path
// /Assetbundle/QC_Android.
std::string BundleBase(const char* folder) {
    return "https://" + app::Singleton::GameConfigManager()->GameInfo()->AssetBundleDomainName() + "/Assetbundle/" +
           folder;
}

std::string SonglistInUse() { return Settings::GetText("GM_SONG_CONFIG"); }

}  // namespace

REGISTER_COMPONENT(TestAssetBundle);

void TestAssetBundle::Describe(TypeBuilder<TestAssetBundle>& t) {
    using T = TestAssetBundle;
    t.Base<Component>();
    // OnEnable and the operations use these four without a null check, so a template of this
    // screen has to bind them.
    t.Fields<&T::assetBundleUrl, &T::theme, &T::songlist, &T::message>();
    t.Operations<&T::CopyAssetBundleUrl, &T::ClearAssetBundleUrl, &T::FillDevelopment, &T::FillQC, &T::FillProduction,
                 &T::ApplyAssetBundleUrl, &T::CopyTheme, &T::ClearTheme, &T::ApplyTheme>();
    t.Operations<&T::CopySonglistUrl, &T::ClearSonglistUrl, &T::FillProductionSonglist, &T::FillDefaultSonglist,
                 &T::ApplySonglist, &T::Close>();
}

std::string TestAssetBundle::GetAppliedAssetBundleURL() { return Settings::GetText(PREF_TEST_ASSETBUNDLE_URL); }
std::string TestAssetBundle::GetOverrideTheme() { return Settings::GetText(PREF_OVERRIDE_THEME); }
std::string TestAssetBundle::GetTestSonglistUrl() { return Settings::GetText(PREF_TEST_SONGLIST_URL); }

void TestAssetBundle::StoreProductionAssetBundleURL(const std::string& url) {
    StoreOnce(PREF_PRODUCTION_ASSETBUNDLE_URL, url);
}

void TestAssetBundle::StoreProductionSonglistUrl(const std::string& url) {
    StoreOnce(PREF_PRODUCTION_SONGLIST_URL, url);
}

void TestAssetBundle::OnEnable() {
    const auto loader = Scenes::FindFirst<assets::Resources2>();
    message->SetText("");
    // This is the address the loader really uses, which may be the production one; the other two
    // fields show the stored overrides.
    assetBundleUrl->SetText(loader ? loader->config.urlConfig.assetBundleFullURL : "");
    theme->SetText(GetOverrideTheme());
    songlist->SetText(GetTestSonglistUrl());
}

void TestAssetBundle::Fill(const Ref<InputField>& field, const std::string& text, const char* told) {
    field->SetText(text);
    message->SetText(told);
}

void TestAssetBundle::Copy(const Ref<InputField>& field, const char* told) {
    CopyToClipboard(field->Text());
    message->SetText(told);
}

// ---- the bundle server

void TestAssetBundle::CopyAssetBundleUrl() { Copy(assetBundleUrl, "Copied assetbundle url to clipboard"); }
void TestAssetBundle::ClearAssetBundleUrl() { Fill(assetBundleUrl, "", "Cleared asset bundle url"); }
void TestAssetBundle::FillQC() { Fill(assetBundleUrl, BundleBase("QC_Android"), "Fill QC assetbundle url"); }

void TestAssetBundle::FillDevelopment() {
    Fill(assetBundleUrl, BundleBase("Development_Android"), "Fill development assetbundle url");
}

void TestAssetBundle::FillProduction() {
    // The address comes from the first StoreProductionAssetBundleURL, not from the loader, which
    // may be running on an override.
    Fill(assetBundleUrl, Settings::GetText(PREF_PRODUCTION_ASSETBUNDLE_URL), "Fill production assetbundle url");
}

// This and the next two do nothing before somebody has been let into the panel: any template can name them.
void TestAssetBundle::ApplyAssetBundleUrl() {
    if (!GMTool::Instance()) return;
    // Stored and flushed before the quit, as the next start is what takes the address up.
    const bool isTest = StoreOverride(PREF_TEST_ASSETBUNDLE_URL, assetBundleUrl->Text());
    message->SetText(isTest ? "Apply test AssetBundle url" : "Apply production AssetBundle url");
    App::Quit();
}

// ---- the theme

void TestAssetBundle::CopyTheme() { Copy(theme, "Copied theme to clipboard"); }
void TestAssetBundle::ClearTheme() { Fill(theme, "", "Cleared theme"); }

void TestAssetBundle::ApplyTheme() {
    if (!GMTool::Instance()) return;
    // No restart is needed here: GetOverrideTheme reads the setting at each call, so the next
    // caller gets the new theme.
    message->SetText(StoreOverride(PREF_OVERRIDE_THEME, theme->Text()) ? "Apply overrided theme"
                                                                       : "Apply default theme");
}

// ---- the song list

void TestAssetBundle::CopySonglistUrl() { Copy(songlist, "Copied songlist url to clipboard"); }
void TestAssetBundle::ClearSonglistUrl() { Fill(songlist, "", "Cleared songlist url"); }
void TestAssetBundle::FillProductionSonglist() { Fill(songlist, SonglistInUse(), "Fill production songlist url"); }
void TestAssetBundle::FillDefaultSonglist() { Fill(songlist, DEFAULT_TEST_SONGLIST_URL, "Fill default songlist url"); }

void TestAssetBundle::ApplySonglist() {
    if (!GMTool::Instance()) return;
    // An earlier sheet may still be loading; its late answer would otherwise replace the list that
    // is chosen now.
    StopRoutines();
    message->SetText("Start applying songlist...");
    auto url = songlist->Text();
    if (IsBlank(url)) {
        // The old override goes before the load begins, so it is gone even if the load fails. The
        // address in use then leads into the branch for the production list.
        StoreOverride(PREF_TEST_SONGLIST_URL, "");
        url = SonglistInUse();
    }
    // The production list only names songs; read as a catalogue, it would give songs without files.
    if (url == SonglistInUse()) {
        return songs::SongListManager::LoadMainSongList({this, [this, url] { OnSonglistLoaded(url); }}, this,
                                                        {this, [this](std::string why) { message->SetText(why); }});
    }
    // The export address gives the sheet as tab-separated text instead of a page for people.
    // Cutting the 16 characters of this ending turns "songs/edit?usp=sharing" into
    // "songs/export?format=tsv". An address with another ending is loaded as it stands.
    constexpr std::string_view sharing = "edit?usp=sharing";
    if (url.ends_with(sharing)) url = url.substr(0, url.size() - sharing.size()) + "export?format=tsv";
    RunRoutine(LoadSheet(url));
}

// Takes the address by value, since the routine goes on after ApplySonglist has returned. A failed
// request or a sheet without songs ends in the message and leaves the catalogue in use as it was.
Routine TestAssetBundle::LoadSheet(std::string url) {
    const auto request = WebRequest::Get(url);
    co_await request;
    if (request.Failure() != WebFailure::None) co_return message->SetText(request.Error());
    try {
        // Parsed into a fresh catalogue, so a sheet that fails halfway does not mix with the songs
        // in use.
        const auto catalogue = MakeShared<songs::ConfigSongData>();
        if (!catalogue->ManualParseFromString(request.Body()) || catalogue->IsEmpty())
            co_return message->SetText("Parsed songlist fail");
        config::ConfigManager::Instance()->SetConfigSongData(catalogue);
        // Announced after the catalogue is set, so that listeners who read it again find the new
        // songs.
        app::MessageBus::Announce(app::MessageBusType::SongListChanged);
        // This is the converted address, so a later Apply of the stored text needs no second
        // conversion.
        OnSonglistLoaded(url);
    } catch (const std::exception& failure) {
        LogCaught();
        message->SetText(failure.what());
    }
}

// Both ways of loading end here, and only after success, so an address that failed is not stored.
void TestAssetBundle::OnSonglistLoaded(const std::string& url) {
    StoreOverride(PREF_TEST_SONGLIST_URL, url);
    message->SetText("Load songlist done");
}

}  // namespace devtools
