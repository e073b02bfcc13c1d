/*
 * Leads the player from browsing to an imported song. FileBrowser holds the folder and the scan,
 * and its events refill listFileItem and switch the page's signs. A clicked file stops the scan,
 * is checked against the songs already added and is confirmed in a message; then
 * GenerateLocalSongData has its notes made and adds it. While that runs, the loading cover is
 * active and the back key does nothing.
 */
#include "ui/songs/own/FileBrowsePopup.h"

#include "analytics/AnalyticsHelper.h"
#include "assets/files/FileUtilities.h"
#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/motion/After.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "songs/own/AudioNoteGenerator.h"
#include "songs/own/LocalSong.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace songcards {

using analytics::AnalyticsHelper;
using navigation::MessagePopup;
using navigation::MessagePopupType;
using songs::FileBrowser;
using songs::LocalSong;

REGISTER_COMPONENT(FileBrowsePopup);

namespace {

void ShowAboutFile(MessagePopup::MessagePopupData message) {
    message.showClose = false;
    message.isPlainText = true;
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::MessagePopup, message);
}

}  // namespace

void FileBrowsePopup::Describe(TypeBuilder<FileBrowsePopup>& t) {
    using F = FileBrowsePopup;
    t.Base<SVView>();
    t.Fields<&F::listFileItem, &F::backBtn, &F::loading, &F::loadingListFile, &F::emptyFolder, &F::popupVS,
             &F::scanBtnVS, &F::scrollRect>();
    t.Operations<&F::OnHomeBtnClicked, &F::BackBtnClick, &F::OnScanBtnClicked>();
}

void FileBrowsePopup::OnEnable() {
    SVView::OnEnable();
    FileBrowser::Api()->OnListFileDataChanged.AddOnce(this, &FileBrowsePopup::OnListFileDataChanged);
    FileBrowser::Api()->OnRefreshDone.AddOnce(this, &FileBrowsePopup::OnRefreshDone);
    listFileItem->OnItemClicked.AddOnce(this, &FileBrowsePopup::OnItemClicked);
    After(this, 0.1, [this] { scrollRect->SetVerticalPosition(1); });
    scanBtnVS->SetState(0);
    // Option 1 of the test gives the second layout, and every other value the first.
    popupVS->SetState(config::AbtestController::Instance()->GetOptionAb(config::ABName::AB_LOCAL_SONG) == 1 ? 1 : 0);
}

void FileBrowsePopup::OnStart() {
    SVView::OnStart();
    loadingListFile->SetActive(false);
    // The root comes first and GoToMusic moves on from it; the other way round the page would open
    // at the root.
    OnHomeBtnClicked();
    FileBrowser::Api()->GoToMusic();
}

void FileBrowsePopup::OnDisable() {
    SVView::OnDisable();
    // The list and the browser may be gone before the page when a scene is torn down, hence both
    // checks. What OnEnable subscribed is taken off here.
    if (listFileItem) listFileItem->OnItemClicked.Remove(this, &FileBrowsePopup::OnItemClicked);
    const auto browser = FileBrowser::Api();
    if (!browser) return;
    browser->OnListFileDataChanged.Remove(this, &FileBrowsePopup::OnListFileDataChanged);
    browser->OnRefreshDone.Remove(this, &FileBrowsePopup::OnRefreshDone);
    browser->StopSearchFiles();
}

// Closed now, it would not hear that the notes are made, and the song would not be added.
void FileBrowsePopup::OnKeyBack() {
    if (!IsLoading()) OnClose();
}

// ---- folders and the scan

void FileBrowsePopup::OnListFileDataChanged(const FileBrowser::FileList& files) {
    const auto browser = FileBrowser::Api();
    // A scan reports its finds through the same event, and must not change the back button or the
    // loading sign. Outside a scan an empty list counts as still loading, until OnRefreshDone
    // decides.
    if (!browser->IsSearching()) {
        loadingListFile->SetActive(files.empty());
        backBtn->SetActive(!browser->IsRoot());
    }
    emptyFolder->SetActive(false);
    listFileItem->Refresh(files);
}

void FileBrowsePopup::OnRefreshDone() {
    loadingListFile->SetActive(false);
    // Only a finished refresh can call a folder empty; before that, OnListFileDataChanged keeps
    // this sign hidden.
    emptyFolder->SetActive(FileBrowser::Api()->ListFileData().empty());
}

void FileBrowsePopup::OnHomeBtnClicked() {
    const auto browser = FileBrowser::Api();
    browser->StopSearchFiles();
    scanBtnVS->SetState(0);
    browser->GoToRoot();
    listFileItem->Refresh(browser->ListFileData());
    emptyFolder->SetActive(browser->ListFileData().empty());  // a device without any storage
}

void FileBrowsePopup::BackBtnClick() {
    if (!FileBrowser::Api()->IsRoot()) return FileBrowser::Api()->OnUpButtonPressed();
    loadingListFile->SetActive(false);
    backBtn->SetActive(false);
}

void FileBrowsePopup::OnScanBtnClicked() {
    backBtn->SetActive(false);
    // The same button starts and stops: a second tap during a scan ends it and keeps what was
    // found.
    if (FileBrowser::Api()->IsSearching()) return StopSearch();
    loadingListFile->SetActive(false);
    scanBtnVS->SetState(1);  // first, for a short scan ends inside the call
    FileBrowser::Api()->StartSearch({this, &FileBrowsePopup::OnSearchDone});
}

void FileBrowsePopup::OnSearchDone() {
    scanBtnVS->SetState(0);
    // Finds stay on the page to be picked from. With none, the page goes back to the root and says
    // so.
    if (!FileBrowser::Api()->ListFileData().empty()) return;
    OnHomeBtnClicked();
    ShowAboutFile({.type = MessagePopupType::Ok,
                   .title = Localization::Get("own.empty"),
                   .content = Localization::Get("own.none_found")});
}

void FileBrowsePopup::StopSearch() {
    // OnItemClicked calls this whether or not a scan runs. Without one the page must stay as it
    // is.
    if (!FileBrowser::Api()->IsSearching()) return;
    FileBrowser::Api()->StopSearchFiles();
    scanBtnVS->SetState(0);
    if (FileBrowser::Api()->ListFileData().empty()) OnHomeBtnClicked();
}

// ---- the import

void FileBrowsePopup::OnItemClicked(Ref<FileItem> item) {
    // A copy, taken before StopSearch, which can go home and refill the rows, this one's data
    // included.
    const auto file = *item->Data();
    StopSearch();
    const std::string scheme = config::GameConst::FILE_PATH;
    // The prefix is put on only where it is missing, so that one file has one spelling in IsExist
    // and AddLocalSong, and GenerateLocalSongData can rely on it.
    const auto path = file.path.starts_with(scheme) ? file.path : scheme + file.path;
    if (LocalSong::IsExist(path)) {
        return ShowAboutFile(
            {.type = MessagePopupType::Ok, .title = Localization::Get("325"), .content = Localization::Get("791")});
    }
    AnalyticsHelper::LogNormalAnalytic("UploadLocalContent_popupimport_show");
    const auto yes = [this, path] {
        AnalyticsHelper::LogNormalAnalytic("UploadLocalContent_popupimport_yes");
        GenerateLocalSongData(path);
    };
    ShowAboutFile({.type = MessagePopupType::Import,
                   .title = Localization::Get("786"),
                   .content = file.name,
                   .OnYes = {this, yes},
                   .OnNo = {this, [] { AnalyticsHelper::LogNormalAnalytic("UploadLocalContent_popupimport_no"); }}});
}

void FileBrowsePopup::GenerateLocalSongData(const std::string& path) {
    const auto add = [this, path] {
        // Added before the count is logged, so the quantity includes the new song.
        LocalSong::AddLocalSong(path);
        AnalyticsHelper::LogNormalAnalytic("UploadLocalContent_import_success", "quantity",
                                           ToText(int(LocalSong::LocalSongPackData()->songDataItems.size())));
        ShowLoading(false);
        OnClose();
    };
    // The cover, if it is up, stays until the message is closed. The page itself stays open, so
    // another file can be picked.
    const auto fail = [this](const std::string& why) {
        AnalyticsHelper::LogNormalAnalytic("UploadLocalContent_import_fail");
        ShowAboutFile({.type = MessagePopupType::Ok,
                       .title = Localization::Get("787"),
                       .content = why,
                       .OnClose = {this, [this] { ShowLoading(false); }}});
    };
    const auto about = [name = songs::AudioNoteGenerator::NameWithoutExtension(path)](const char* text) {
        return Format(Localization::Get(text), name);
    };
    // Files::Info gets the bare path. The cut is by length alone, so a path without the prefix
    // would lose its first characters.
    const auto file = Files::Info(path.substr(std::strlen(config::GameConst::FILE_PATH)));
    if (!file.exists) return fail(about("own.gone"));
    // The shift drops the part of a megabyte: a file of 5.5 MB counts as 5, so 5 free megabytes
    // are refused and 6 will do.
    if (Files::FreeMegabytes() <= file.size >> 20) return fail(Localization::Get("354"));

    // It would be of a song that was added when namesakes still shared their notes.
    assets::FileUtilities::DeleteFile(songs::AudioNoteGenerator::NoteFileOf(path));
    // Success goes to add. A failure drops its own text for a translated one with the song's name,
    // and the last callback raises the cover.
    songs::AudioNoteGenerator::GetNoteData(path, {this, add}, {this, [=](const std::string&) { fail(about("788")); }},
                                           {this, [this] { ShowLoading(true); }});
}

void FileBrowsePopup::ShowLoading(bool show) {
    // A fade still under way would go on changing alpha after it is reset below.
    KillTweens(loading);
    loading->Object()->SetActive(show);
    loading->alpha = 0;
    if (show) FadeTo(loading, 1, 0.25f);
}

// Goes by the active flag and not by alpha, so the back key is blocked from the start of the fade.
bool FileBrowsePopup::IsLoading() const { return loading->Object()->IsActive(); }

}  // namespace songcards
