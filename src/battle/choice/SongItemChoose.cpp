/*
 * Keeps the lobby's song card in line with the room and lets the owner pick another song.
 * CheckCurrentSong rebuilds the whole card from the room's songData whenever the room reports a
 * song. A choice in the popup comes back through OnSongSelected, which changes only the texts and
 * passes the song to ChooseSong; the cover follows with the room's next report.
 */
#include "battle/choice/SongItemChoose.h"

#include "battle/choice/OnlineSelectSongPopup.h"
#include "battle/choice/SongCover.h"
#include "battle/client/RoomBoxes.h"
#include "battle/client/RoomSong.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "engine/data/Localization.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace battle {
namespace {

SongItemChoose::Song KnownSong(const DataSongInfor& song) {
    // Id 0 with a lykId gets its row from the room's own data. Id 12 is looked up in the
    // catalogue, even if a lykId is set.
    if (song.songId <= 0 && !song.lykId.empty()) return RowOfRoomSong(song);
    const auto holder = config::ConfigManager::Instance();
    // The same switch picks the popup's list, so ids are looked up in the catalogue they were
    // chosen from.
    const bool isMain = config::ABTestManager::Instance()->ABTestNextEvolution().isUsingCustomMatch;
    const auto catalogue = isMain ? holder->configSongData() : holder->ConfigOnlineSong();
    return catalogue ? catalogue->GetSongDataItemById(song.songId) : nullptr;
}

}  // namespace

void SongItemChoose::CheckCurrentSong() {
    const auto song = Room() ? Room()->songData : nullptr;
    songModel = song ? KnownSong(*song) : nullptr;
    // The texts come from the room's data, but only if the song was found here; otherwise the card
    // looks as if no song were chosen.
    titleText->SetText(songModel ? song->songName : Localization::Get("1072"));
    authorText->SetText(songModel ? song->author : "");
    cover->LoadCoverIMG(songModel);
    // Without a song there is nothing to preview, so both buttons are hidden.
    PreviewCtrl->SetActive(bool(songModel));
}

void SongItemChoose::OnBtnChooseSongClick() {
    IsOwner() ? OpenSelectOnlineSongPopup() : ShowRoomBox(Localization::Get("506"));
}

void SongItemChoose::OpenSelectOnlineSongPopup() {
    // Stops the lobby's preview and puts its button back to play before the popup, whose rows
    // start previews of their own, covers it.
    OnBtnPreviewPause();
    OnlineSelectSongPopup::PopupData request{.OnSongSelected = {this, &SongItemChoose::OnSongSelected}};
    // Filled only inside a room; left empty, it makes the popup skip its check of songs against
    // the players.
    if (const auto room = Room()) request.listPlayer = room->list_player_view;
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::OnlineSelectSongPopup, request);
}

void SongItemChoose::OnSongSelected(Song song, int position) {
    songModel = song;
    // Kept for CheckPosSong; later room updates do not change it.
    posSong = position;
    titleText->SetText(song->songName);
    authorText->SetText(song->singerName);
    ChooseSong(RoomSongOfRow(*song));
}

void SongItemChoose::OnBtnPreviewPlay() {
    songs::PlaySongPreviewManager::Instance()->PlayPreview(songModel);
    ShowPreviewPlaying(true);
}

void SongItemChoose::OnBtnPreviewPause() {
    songs::PlaySongPreviewManager::Instance()->StopPreview();
    ShowPreviewPlaying(false);
}

void SongItemChoose::ShowPreviewPlaying(bool isPlaying) {
    // Relies on the order of the children: the first is shown while nothing plays, the second
    // while a preview does.
    PreviewCtrl->Children()[0]->SetActive(!isPlaying);
    PreviewCtrl->Children()[1]->SetActive(isPlaying);
}

void SongItemChoose::Describe(TypeBuilder<SongItemChoose>& t) {
    using S = SongItemChoose;
    t.Base<ClientHandler>();
    t.Fields<&S::titleText, &S::authorText, &S::cover, &S::PreviewCtrl>();
    t.Operations<&S::OnBtnChooseSongClick, &S::OnBtnPreviewPlay, &S::OnBtnPreviewPause>();
}
REGISTER_COMPONENT(SongItemChoose);

}  // namespace battle
