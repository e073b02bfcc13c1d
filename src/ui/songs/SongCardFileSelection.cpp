/*
 * Lets a tester choose one of a song's files from a drop-down that is filled on demand. The button
 * asks the content service for the song, and the answer goes to Offer, which keeps the files of
 * one slot and puts the drop-down in the button's place. SongCardUGUI reads the chosen id when it
 * starts the song.
 */
#include "ui/songs/SongCardFileSelection.h"

#include "app/LogV2.h"
#include "content/LykHelper.h"
#include "content/client/LykSDK.h"
#include "engine/base/Color.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"

namespace songcards {

using app::LogV2;
using content::LykHelper;

REGISTER_COMPONENT(SongCardFileSelection);

void SongCardFileSelection::Describe(TypeBuilder<SongCardFileSelection>& t) {
    using S = SongCardFileSelection;
    t.Base<Component>();
    t.Fields<&S::fileType, &S::songCard, &S::btnSelect, &S::dropdown>();
}

void Describe(EnumBuilder<FileType>& e) {
    using enum FileType;
    e.Values<AUDIO, LEVEL_DESIGN, OTHERS>();
}

void SongCardFileSelection::OnCreate() {
    btnSelect->OnClick.Add(this, &SongCardFileSelection::OnBtnSelectClicked);
    dropdown->OnOpened.Add(this, &SongCardFileSelection::OnDropdownOpen);
    if (fileType == FileType::AUDIO) _slotId = LykHelper::BGM_SlotID_Test;
    if (fileType == FileType::LEVEL_DESIGN) _slotId = LykHelper::LEVELDATA_SlotID_Test;
}

void SongCardFileSelection::OnStart() {
    // Half the parent less 20, so two choosers fit side by side: a parent 400 wide gives each 180.
    GetComponent<RectTransform>()->SetWidth(Object()->Parent()->GetComponent<RectTransform>()->Width() / 2 - 20);
}

void SongCardFileSelection::OnEnable() {
    btnSelect->Object()->SetActive(true);
    dropdown->ClearOptions();
    // With no ids left GetContentId answers "", so a card that comes back does not pass on an
    // earlier choice.
    _contents.clear();
}

void SongCardFileSelection::OnBtnSelectClicked() {
    const auto song = songCard ? songCard->ConfigSongModel() : nullptr;
    if (!song || song->lykID.empty()) return;
    // The answer may come after the card has been given another song, so it counts only if the
    // card still holds the song that was asked for.
    const auto take = [this, song](const content::SingleSongResponse& answer) {
        if (songCard && songCard->ConfigSongModel() == song) Offer(answer.contents);  // lists reuse their cards
    };
    LykHelper::Sdk()->GetSong(song->lykID, {this, [](std::string error) { LogV2::LogError(error); }}, {this, take});
}

void SongCardFileSelection::Offer(const std::vector<content::Content>& files) {
    _contents.clear();
    dropdown->ClearOptions();
    for (const auto& file : files) {
        if (file.slot_id != _slotId) continue;
        // Ids and options grow together and skip the same files, which makes the index of an
        // option that of its id.
        _contents.push_back(file.id);
        dropdown->AddOption(file.name);
    }
    dropdown->SetQuiet(0);
    dropdown->Show();
    btnSelect->Object()->SetActive(false);
}

void SongCardFileSelection::OnDropdownOpen() {
    constexpr Color yellow{1, 0.92156863f, 0.015686275f, 1};
    int index = 0;
    for (const auto& row : dropdown->Rows())
        row->Object()->GetInChildren<Label>()->color = index++ == dropdown->Value() ? yellow : Color::White;
}

std::string SongCardFileSelection::GetContentId(int index) const {
    // With two files 0 and 1 give an id, while -1 and 2 give "".
    return index >= 0 && index < std::ssize(_contents) ? _contents[index] : "";
}

FileType SongCardFileSelection::GetFileType(std::string_view name) {
    if (name == "MP3" || name == "WMA") return FileType::AUDIO;
    return name == "ENCRYPTED" || name == "BIN" || name == "CORBP4" ? FileType::LEVEL_DESIGN : FileType::OTHERS;
}

}  // namespace songcards
