/*
 * Shows an album's name on its cell and opens the Discovery scene on a click.
 */
#include "ui/songs/legacy/SongPack.h"

#include "songs/catalogue/ConfigSongPack.h"
#include "ui/navigation/SceneManager.h"

namespace songcards {

REGISTER_COMPONENT(SongPack);

void SongPack::Describe(TypeBuilder<SongPack>& t) {
    t.Base<ItemInSongList>();
    t.Fields<&SongPack::_size, &SongPack::lbName>();
}

// The pack itself is not kept, so OnClickPlay opens the same scene whichever album is shown.
void SongPack::SetUp(const songs::ConfigSongPackItem& pack) { lbName->SetText(pack.albumName); }

void SongPack::OnClickPlay() {
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3,
                                                    navigation::MergeSceneType::DISCOVERY);
}

}  // namespace songcards
