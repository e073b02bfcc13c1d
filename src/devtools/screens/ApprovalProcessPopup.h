// For those who review songs: lists the files that the content service has for one, and hands the chosen music and
// chart to the song card, which then plays exactly those. A card opens it while the approval mode is on.
#pragma once
#include "content/SongData.h"
#include "devtools/Room.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "ui/navigation/viewstack/SVView.h"

namespace content {
struct SingleSongResponse;
}

namespace devtools {

struct ApprovalProcessData {
    std::string songId;  // at the content service
    std::string mp3SlotId, levelDesignSlotId;
    Callback<std::string, std::string> onBtnPlayClicked;  // with the ids of music and chart; "" where there is none
    std::string previewSlotId, coverImageSlotId;          // a card leaves them empty
};

class ApprovalProcessPopup : public navigation::SVView {
public:
    Ref<Label> songName, artists, contentId, error, loadingText;
    Ref<SceneObject> loadingImage;
    Ref<Dropdown> audio, levelDesign, preview, coverImage;

    void Load(const ApprovalProcessData& song);
    std::string GetContentId(const std::string& slotId, int index) const;
    static std::string GetArtistName(const std::vector<content::Artist>& all);

    void OnBtnPlayClicked();
    void OnBtnCancelClicked() { OnClose(); }

    void OnSet(const Value& data) override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ApprovalProcessPopup>& t);

private:
    void Fill(const content::SingleSongResponse& song);
    void ShowLoading(bool active);

    ApprovalProcessData shown;
    std::map<std::string, std::vector<content::Content>> allContents;  // by slot, in the service's order
    int request = 0;                                                   // the answer to an earlier one is dropped
};

}  // namespace devtools
