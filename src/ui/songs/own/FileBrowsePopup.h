// The page on which the player picks a file of music, by folders or by a scan. It asks once, has the notes made, adds
// the song to LocalSong and closes. It is opened by LoadScreen, so that its own questions can lie over it.
#pragma once
#include "ui/navigation/viewstack/SVView.h"
#include "ui/songs/own/ListFileItem.h"

namespace songcards {

class FileBrowsePopup : public navigation::SVView {
public:
    void OnHomeBtnClicked();
    void BackBtnClick();  // one folder up
    void OnScanBtnClicked();
    void StopSearch();
    bool IsLoading() const;

    bool InstantNewWhenGet() const override { return true; }
    void OnKeyBack() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<FileBrowsePopup>& t);

private:
    void OnListFileDataChanged(const songs::FileBrowser::FileList& files);
    void OnRefreshDone();
    void OnSearchDone();
    void OnItemClicked(Ref<FileItem> item);
    void GenerateLocalSongData(const std::string& path);
    void ShowLoading(bool show);

    Ref<ListFileItem> listFileItem;
    Ref<SceneObject> backBtn;
    Ref<CanvasGroup> loading;  // covers the page while the notes are made
    Ref<SceneObject> loadingListFile;
    Ref<SceneObject> emptyFolder;
    Ref<navigation::VisualState> popupVS;    // the second leads with the scan
    Ref<navigation::VisualState> scanBtnVS;  // idle, scanning
    Ref<ScrollView> scrollRect;
};

}  // namespace songcards
