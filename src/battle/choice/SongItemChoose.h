// The song of a custom room in its lobby: title, artist, cover and preview. The host chooses another in
// OnlineSelectSongPopup; everybody's card follows the server's word.
#pragma once
#include "battle/client/ClientHandler.h"

namespace navigation {
class MoveTextBox;
}
namespace songs {
class ConfigSongDataItem;
}

namespace battle {

class SongCover;

class SongItemChoose : public ClientHandler {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    Ref<navigation::MoveTextBox> titleText, authorText;
    Ref<SongCover> cover;
    Ref<SceneObject> PreviewCtrl;  // its children: play, pause

    void CheckCurrentSong();
    // Where the host found the song in his list, from 1; -1 without a song.
    int CheckPosSong() const { return songModel ? posSong : -1; }
    void OpenSelectOnlineSongPopup();

    void OnBtnChooseSongClick();
    void OnBtnPreviewPlay();
    void OnBtnPreviewPause();

    void OnRoomUpdateSongInfo(const Shared<DataSongInfor>&) override { CheckCurrentSong(); }
    static void Describe(TypeBuilder<SongItemChoose>& t);

private:
    void OnSongSelected(Song song, int position);
    void ShowPreviewPlaying(bool isPlaying);

    Song songModel;
    int posSong = 0;
};

}  // namespace battle
