/*
 * Shows the bought song's name and leads on to playing it. OnSet takes the song and arms the play
 * button, ClickPlay hands the song to GlobalService and opens the game, and the back key closes
 * like the button does. A popup opened without a song keeps its labels, and a tap on play merely
 * closes it.
 */
#include "ads/shop/SongpurchasedPopup.h"

#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace ads {

using navigation::SceneManager;

DEVELOPER_ENTRY("Shop/Song purchased", From::Home, [] {
    // Any song will do for a trial, so the first in the record is taken; with an empty record
    // nothing opens.
    const auto songs = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord();
    if (!songs.empty()) SceneManager::Instance()->OpenPopup(navigation::Scenes::SongPurchasedPopup, songs.front());
});

void SongpurchasedPopup::Describe(TypeBuilder<SongpurchasedPopup>& t) {
    using S = SongpurchasedPopup;
    t.Base<SSController>();
    t.Fields<&S::lbl1, &S::lbl2, &S::lbl3>();
    t.Operations<&S::ClickPlay, &S::Clocse>();
}
REGISTER_COMPONENT(SongpurchasedPopup);

void SongpurchasedPopup::OnSet(const Value& openedWith) {
    // Armed anew at each opening, as ClickPlay leaves it false.
    ShouldProcessSongItemClick = true;
    model = openedWith.Get<Shared<songs::ConfigSongDataItem>>();
    if (model) {
        // The hyphen in the localized text marks the place of the song's name.
        lbl1->SetText(Replace(Localization::Get("317"), "-", "<b>" + model->songName + "</b>"));
        // One text serves two labels, split at its hyphen. With fewer than two parts both labels
        // stay as they were; parts after the second are dropped.
        if (const auto parts = Split(Localization::Get("318"), '-'); parts.size() >= 2) {
            lbl2->SetText(parts[0]);
            lbl3->SetText(parts[1]);
        }
    }
    Settings::SetInt("TUTORIAL_BUY_PREMIUM_SONG", 0);
    Settings::Flush();
}

void SongpurchasedPopup::ClickPlay() {
    if (!model) return Clocse();
    // The exchange returns the old value and disarms at once: the first tap passes, and a second
    // one before the scene changes stops here.
    if (!std::exchange(ShouldProcessSongItemClick, false)) return;
    // Set before the scene is opened, so the song is in place when the game starts.
    player::GlobalService::Instance()->SetSongToPlay(model, model->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    SceneManager::Instance()->OpenScene(navigation::Scenes::GamePlay);
}

void SongpurchasedPopup::Clocse() { SceneManager::Instance()->CloseScene(); }

void SongpurchasedPopup::OnKeyBack() { Clocse(); }

}  // namespace ads
