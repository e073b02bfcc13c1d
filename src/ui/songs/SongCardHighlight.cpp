/*
 * Switches itself off at creation unless the feature flag is on, and otherwise sets the look anew
 * in each frame.
 */
#include "ui/songs/SongCardHighlight.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace songcards {

REGISTER_COMPONENT(SongCardHighlight);

void SongCardHighlight::Describe(TypeBuilder<SongCardHighlight>& t) {
    t.Base<Component>();
    t.Fields<&SongCardHighlight::card, &SongCardHighlight::look>();
}

void SongCardHighlight::OnCreate() { SetEnabled(app::Singleton::FeatureConfig()->SongCardEffect.IsEnabled()); }

void SongCardHighlight::OnFrame() {
    const auto& heard = player::GlobalService::Instance()->CurrentHighlightSong;
    const auto& shown = card->ConfigSongModel();
    // Ids are compared, not objects, so a second object for the same song lights up too. Without a
    // heard or shown song the look is "Rest".
    look->SetState(heard && shown && heard->GetCorrectSongId() == shown->GetCorrectSongId() ? "Lit" : "Rest");
}

}  // namespace songcards
