/*
 * Lists a song's files in one dropdown per slot and hands back the ids of the chosen music and
 * chart. OnSet passes the data to Load, which clears the popup and asks the content service; the
 * answer goes to Fill or to the error label. Fill keeps the files of a slot in the order of its
 * options, so a dropdown's value is also the index for GetContentId.
 */
#include "devtools/screens/ApprovalProcessPopup.h"

#include "content/LykHelper.h"
#include "content/client/ApiRecords.h"
#include "content/client/LykDebug.h"
#include "content/client/LykSDK.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"

namespace devtools {

REGISTER_COMPONENT(ApprovalProcessPopup);

void ApprovalProcessPopup::Describe(TypeBuilder<ApprovalProcessPopup>& t) {
    using A = ApprovalProcessPopup;
    t.Base<SVView>();
    t.Fields<&A::songName, &A::artists, &A::contentId, &A::error, &A::loadingText, &A::loadingImage, &A::audio,
             &A::levelDesign, &A::preview, &A::coverImage>();
    t.Operations<&A::OnBtnPlayClicked, &A::OnBtnCancelClicked>();
}

void ApprovalProcessPopup::OnSet(const Value& data) {
    auto song = data.Get<ApprovalProcessData>(ApprovalProcessData());
    song.previewSlotId = song.coverImageSlotId = "";
    Load(song);
}

void ApprovalProcessPopup::Load(const ApprovalProcessData& song) {
    shown = song;
    // If a second song is loaded while the first is still awaited, request is 2 and the answer
    // numbered 1 no longer matches. Otherwise its files would be added to the second song's lists.
    const int number = ++request;
    allContents.clear();
    for (const auto& list : {audio, levelDesign, preview, coverImage}) list->ClearOptions();
    for (const auto& label : {songName, artists, contentId, error}) label->SetText("");
    // The dropdowns for preview and cover image are there only when their slots are given.
    preview->Object()->SetActive(!song.previewSlotId.empty());
    coverImage->Object()->SetActive(!song.coverImageSlotId.empty());
    ShowLoading(true);
    // The number has already gone up, so an earlier answer is dropped even when no new song is
    // asked for.
    if (song.songId.empty()) return;

    const auto onError = [this, number](std::string problem) {
        if (number != request) return;
        content::LykDebug::Log(problem);
        error->SetText(problem);
        ShowLoading(false);
    };
    const auto onSong = [this, number](const content::SingleSongResponse& answer) {
        if (number == request) Fill(answer);
    };
    content::LykHelper::Sdk()->GetSong(song.songId, {this, onError}, {this, onSong});
}

void ApprovalProcessPopup::Fill(const content::SingleSongResponse& song) {
    songName->SetText(song.name);
    artists->SetText(GetArtistName(song.artists));
    contentId->SetText(shown.songId);
    const std::pair<std::string, Ref<Dropdown>> lists[] = {{shown.mp3SlotId, audio},
                                                           {shown.levelDesignSlotId, levelDesign},
                                                           {shown.previewSlotId, preview},
                                                           {shown.coverImageSlotId, coverImage}};
    for (const auto& file : song.contents) {
        // Kept even when no dropdown shows the slot.
        allContents[file.slot_id].push_back(file);
        const auto list = std::ranges::find(lists, file.slot_id, [](const auto& each) { return each.first; });
        // Slots that are not given are empty in lists too, so a file without a slot would match
        // one of them if it were not ruled out here.
        if (file.slot_id.empty() || list == std::end(lists)) continue;
        list->second->AddOption(file.name);
        // Repeated for each file, this leaves the slot's first one chosen until someone picks
        // another.
        list->second->SetQuiet(0);
    }
    ShowLoading(false);
}

// An unknown slot or an index outside its files gives an empty id. With two files, 0 and 1 give
// ids, while -1 and 2 do not.
std::string ApprovalProcessPopup::GetContentId(const std::string& slotId, int index) const {
    const auto slot = allContents.find(slotId);
    return slot != allContents.end() && index >= 0 && index < std::ssize(slot->second) ? slot->second[index].id : "";
}

std::string ApprovalProcessPopup::GetArtistName(const std::vector<content::Artist>& all) {
    std::vector<std::string> names;
    for (const auto& artist : all) names.push_back(artist.name);
    return Join(names, ", ");
}

void ApprovalProcessPopup::OnBtnPlayClicked() {
    // Both ids are read and handed over before the popup closes.
    shown.onBtnPlayClicked(GetContentId(shown.mp3SlotId, audio->Value()),
                           GetContentId(shown.levelDesignSlotId, levelDesign->Value()));
    OnClose();
}

void ApprovalProcessPopup::ShowLoading(bool active) {
    loadingImage->SetActive(active);
    loadingText->Object()->SetActive(active);
}

void ApprovalProcessPopup::OnFrame() {
    // The opacity rises and falls over two seconds of game time: 0 at the start, 1 after one
    // second, 0.5 after one and a half, and 0 again at two.
    loadingText->color = {0, 0, 0, 1 - std::abs(Repeat(float(Time::Game()), 2) - 1)};
}

}  // namespace devtools
