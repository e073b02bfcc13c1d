/*
 * Fetches sheets of songs, song packs or texts from a web service and installs the chosen one in
 * the running game. Check loads the titles into the dropdown, OnDropDownChange downloads and
 * parses the chosen sheet, and AppendToSongList installs the result. Until then the parsed data
 * waits in cf_songData, cf_songPack or LocalizationData. The button's label carries the state
 * between these steps: "close" means that nothing is ready, and another text that a press will
 * install.
 */
#include "devtools/tools/GMProduct.h"

#include "app/Deployment.h"
#include "app/MessageBus.h"
#include "assets/download/AssetDownloader.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/LazyConfigLoader.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/GMTool.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Thrown.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "ui/navigation/cover/SmoothSwichScene.h"

namespace devtools {

namespace {

// The number keeps every cache on the way from answering.
std::string SheetAddress(const char* numberKey, WebFields more = {}) {
    more.emplace(more.begin(), numberKey, ToText(Random::Int(0, 100'000'000)));
    return app::ServiceAddress("sheets", "/exec?" + WebQuery(more));
}

bool IsOfKind(const std::string& title, const char* kind) { return title.find(kind) != title.npos; }

// The loader takes any text with two columns, and would leave the game without words.
bool IsTableOfTexts(const std::string& text) {
    // Only the first line is searched, and one known language in it is enough. A text without a
    // line break is searched whole.
    const auto header = text.substr(0, text.find('\n'));
    const auto isNamed = [&](const std::string& language) { return header.find(language) != header.npos; };
    return IsUtf8(text) && std::ranges::any_of(Localization::Languages(), isNamed);
}

}  // namespace

REGISTER_COMPONENT(GMProduct);

void SheetData::Describe(TypeBuilder<SheetData>& t) { t.Field<&SheetData::data>(); }

void GMProduct::Describe(TypeBuilder<GMProduct>& t) {
    using G = GMProduct;
    t.Base<Component>();
    t.Fields<&G::red, &G::redBold, &G::green, &G::itemSongGM, &G::uiDrop, &G::btnText, &G::toggle_pack, &G::toggle_song,
             &G::toggle_localize>();
    t.Operations<&G::Check, &G::OnDropDownChange, &G::AppendToSongList>();
}

void GMProduct::OnEnable() {
    Log("Click Reset for get Sheet's list");
    ResetUIDropDown();
}

// The template in red must contain the word "here", or the message is not shown.
void GMProduct::Log(const std::string& message) { itemSongGM->SetText(Replace(red, "here", message)); }

void GMProduct::ResetUIDropDown() {
    uiDrop->SetQuiet(0);
    uiDrop->ClearOptions();
    uiDrop->captionText->SetText("");
    // AppendToSongList compares this text, so a new wording has to be changed there as well.
    btnText->SetText("close");
}

// The address and the reader are taken by value, because the routine outlives the call, and
// references to the caller's temporaries would dangle after the wait.
Routine GMProduct::Fetch(std::string url, Reader read, bool isErrorRed) {
    const auto request = WebRequest::Get(url);
    co_await request;
    // The dropdown is released before the reader runs, because the reader for songs may call
    // LoadPacks, which locks it again for the second download.
    uiDrop->interactable = true;
    if (request.Failure() == WebFailure::None) co_return Read(read, request.Body());
    isErrorRed ? Log(request.Error()) : itemSongGM->SetText(request.Error());
}

void GMProduct::Read(const Reader& read, const std::string& text) {
    // A reader that throws on a malformed sheet has its message shown on the screen, and the
    // exception goes no further.
    try {
        read(text);
    } catch (const std::exception& failure) {
        Log(failure.what() + ("\n" + ThrownFrom(std::current_exception()).Text()));
    }
}

// ---- the list of sheets

void GMProduct::Check() {
    StopRoutines();
    // StopRoutines ends the requests made by Fetch, but LoadLocalization hands its download to
    // AssetDownloader. The new number lets that answer see that it is out of date.
    ++listing;
    ResetUIDropDown();
    Log("Waitting for load Sheet....");
    OnLoadAllSheetTitle();
}

void GMProduct::OnLoadAllSheetTitle() {
    const auto read = [this](const std::string& answer) {
        std::string problem;
        // The service answers with a bare list, and ReadRecord fills a SheetData, so ["a","b"] is
        // wrapped as {"data": ["a","b"]}.
        const auto sheets =
            ReadRecord<SheetData>("{\"data\": " + answer + "}", {.allOrNothing = true, .problem = &problem});
        if (!sheets) return Log(problem);
        if (sheets->data.empty()) return Log("sheet list not yet!!");
        AddContentToDropdown(sheets->data);
    };
    RunRoutine(Fetch(SheetAddress("r"), read, false));
}

Dictionary<std::string, std::string> GMProduct::GetDataLink(const std::vector<std::string>& titles) {
    // The part before the first "_" joins a pair: "x_songdata" goes with "x_songpack" but not with
    // "y_songpack". A title without "_" counts as a whole.
    const auto prefix = [](const std::string& title) { return title.substr(0, title.find('_')); };
    Dictionary<std::string, std::string> pairs;
    for (const auto& songs : titles)
        for (const auto& packs : titles)
            if (IsOfKind(songs, "songdata") && IsOfKind(packs, "songpack") && prefix(songs) == prefix(packs))
                pairs.Add(songs, packs);
    return pairs;
}

void GMProduct::AddContentToDropdown(const std::vector<std::string>& titles) {
    // This line takes index 0, which OnDropDownChange treats as no choice.
    std::vector<std::string> options{"-----------select a sheet------------"};
    Log("select one sheet u want");
    // Packs go before songs, and songs before texts, when several toggles are on; with none on,
    // the list has just its first line.
    if (toggle_pack->IsOn()) {
        for (const auto& [songs, packs] : GetDataLink(titles)) options.push_back(songs + "+" + packs);
    } else if (toggle_song->IsOn() || toggle_localize->IsOn()) {
        for (const auto& title : titles)
            if (IsOfKind(title, toggle_song->IsOn() ? "songdata" : "localize")) options.push_back(title);
    }
    uiDrop->SetOptions(options);
}

// ---- one sheet

void GMProduct::OnDropDownChange(int option) {
    uiDrop->interactable = false;
    btnText->SetText("close");
    if (option == 0) return Log("Choose a sheet you want!");
    Log("Wait....");
    toggle_localize->IsOn() ? LoadLocalization(uiDrop->Chosen()) : LoadSongs(uiDrop->Chosen());
}

void GMProduct::LoadLocalization(const std::string& title) {
    const auto url = SheetAddress("v", {{"s", title}});
    const auto read = [this, url](const std::string& text) {
        if (!IsTableOfTexts(text)) return Log("This sheet names none of the game's languages.");
        LocalizationData = text;
        itemSongGM->SetText(Format(green, "Localize : url : " + url, ": OK") + "\n .......");
        btnText->SetText("Add to main Localize");
    };
    const auto end = [this, asked = listing](const std::function<void()>& show) {
        // After another Check the answer is dropped entirely, so it neither unlocks the dropdown
        // nor writes over the newer messages.
        if (asked != listing) return;
        uiDrop->interactable = true;
        show();
    };
    const auto fail = [=, this](const std::string& why) { end([&] { Log(why); }); };
    const auto take = [=, this](const assets::WWW& answer) { end([&] { Read(read, answer.bytes()); }); };
    assets::AssetDownloader::Instance()->DownloadAsset<assets::SharedBytes>(url, {}, {this, fail}, {this, take}, 15);
}

void GMProduct::LoadSongs(const std::string& option) {
    // An option made from a pair, such as "x_songdata+x_songpack", gives two titles; a songs sheet
    // alone gives one, and no pack is loaded.
    const auto titles = Split(option, '+');
    if (titles[0].empty()) return Log("Null URL... Are you kidding me??");
    const auto url = SheetAddress("v", {{"s", titles[0]}});
    // The text is kept again only after it has been parsed, so a failed sheet leaves nothing for
    // SaveToLocal to write.
    songDataText.clear();
    engine::Log::Error(url);
    cf_songData = MakeShared<songs::ConfigSongData>();
    RunRoutine(Fetch(url, [this, url, packs = titles.size() > 1 ? titles[1] : ""](const std::string& text) {
        if (!cf_songData->ManualParseFromString(text) || cf_songData->IsEmpty())
            return itemSongGM->SetText(Replace(redBold, "here", "Parse config song data FAIL : \n"));
        itemSongGM->SetText(Format(green, "song data : url : " + url, ": OK") + "\n .......");
        songDataText = text;
        // Without a pack the songs are ready now. With one, the label stays at "close" until
        // LoadPacks has succeeded, so songs whose pack failed cannot be installed by the button.
        if (packs.empty()) return btnText->SetText("Append to Song list");
        AddStatus("\n loading pack...");
        LoadPacks(packs);
    }));
}

void GMProduct::LoadPacks(const std::string& title) {
    const auto url = SheetAddress("v", {{"s", title}});
    uiDrop->interactable = false;
    cf_songPack = MakeShared<songs::ConfigSongPack>();
    RunRoutine(Fetch(url, [this, url](const std::string& text) {
        const auto problem = cf_songPack->AppendConfigFromDataForCheck(text);
        // An empty problem means that the text was accepted, but a sheet without packs is still
        // refused, with a message of its own.
        if (!problem.empty() || cf_songPack->IsEmpty()) {
            return AddStatus(Replace(redBold, "here", "Parse config song pack FAIL : \n") +
                             Replace(red, "here", problem.empty() ? "null content in Sheet" : problem));
        }
        AddStatus(Format(green, "song pack url: " + url, "ok") + "\n .......");
        btnText->SetText("Append to Song list");
    }));
}

// ---- installing

void GMProduct::AppendToSongList() {
    if (!GMTool::Instance()) return;  // a downloaded template's copy
    if (Lower(btnText->Text()) == "close") return Object()->SetActive(false);
    if (toggle_localize->IsOn()) {
        // When the texts are refused the screen stays open with the message, and no change is
        // announced.
        if (!LocalizationData.empty() && !Localization::Load(LocalizationData))
            return Log("This sheet is no table of texts.");
    } else if (!InstallSongs()) {
        return;
    }
    app::MessageBus::Announce(app::MessageBusType::SongListChanged);
    navigation::SmoothSwichScene::Instance()->ResetSongList();
    Object()->SetActive(false);
}

bool GMProduct::InstallSongs() {
    if (!cf_songData || cf_songData->IsEmpty()) return false;
    const auto holder = config::ConfigManager::Instance();
    holder->SetConfigSongData(cf_songData);
    SaveToLocal(songDataText);
    // Songs alone are complete here; the pack and AlbumChanged follow only with toggle_pack on.
    if (!toggle_pack->IsOn()) return true;
    if (!cf_songPack || cf_songPack->IsEmpty()) return false;
    holder->configSongPack = cf_songPack;
    app::MessageBus::Announce(app::MessageBusType::AlbumChanged);
    return true;
}

// Where LazyConfigLoader looks for its copy of the list in use.
void GMProduct::SaveToLocal(const std::string& text) {
    if (text.empty()) return;
    const auto url = Settings::GetText("GM_SONG_CONFIG");
    engine::Log::Info("----> songUrl: " + url);
    // Without a stored address there is no file name to derive, so the new songs are not written
    // to disk.
    if (url.empty()) return;
    const int version = config::ConfigManager::Instance()->versionsData->ConfigSongData_Version;
    // The name depends on both the address and the version in use, so a copy saved under other
    // values would not be found. The ".txt" is taken out of it before saving.
    const auto name = Replace(config::LazyConfigLoader::GetLocalFileName(url, version), ".txt", "");
    if (!assets::FileUtilities::SaveFile(assets::FileUtilities::EncodeData(text), "downloads/" + name).empty())
        engine::Log::Info("----> Saved to local: " + name);
}

}  // namespace devtools
