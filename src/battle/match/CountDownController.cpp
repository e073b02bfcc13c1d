/*
 * Shows the count before a match and tells the caller when it is over. StartCountDown keeps the
 * callback, fills the labels and plays the clip; AnimationComplete then runs the callback. The
 * song comes from the session, so it must be chosen there beforehand.
 */
#include "battle/match/CountDownController.h"

#include "config/AbtestController.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace battle {

void CountDownController::StartCountDown(Callback<> completed, bool showSongNameAndAuthor) {
    Object()->SetActive(true);
    countDownCompleted = std::move(completed);
    // Emptied first, since ShowSong may be skipped or return without a song, and the last match's
    // words would stay.
    for (const auto& label : {lbSong, lbAuthor, lbDifficulty}) label->SetText("");
    if (showSongNameAndAuthor) ShowSong();
    animation->Play();
}

void CountDownController::ShowSong() {
    lbDifficulty->Object()->SetActive(config::AbtestController::IsIn(config::ABName::AB_SHOW_DIFFICULTY));
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    if (!song) return;
    // The text has a slot for the name: one like "Now: [song]" would turn "Abc" into "Now: Abc".
    // Without such a text the name stands alone, as "ABC".
    lbSong->SetText(Localization::Has("657") ? Replace(Localization::Get("657"), "[song]", song->songName)
                                             : Upper(song->songName));
    if (!song->singerName.empty())
        lbAuthor->SetText(Replace(Localization::Get("658", "Author: [author]"), "[author]", song->singerName));
    // The word of the lists; own music and the like have none, and go by their speed.
    lbDifficulty->SetText(Localization::Get("957") + " " +
                          (song->difficulty.empty() ? song->GetDifficultText() : Localization::Get(song->difficulty)));
}

void CountDownController::Describe(TypeBuilder<CountDownController>& t) {
    using C = CountDownController;
    t.Base<Component>();
    t.Fields<&C::animation, &C::lbSong, &C::lbAuthor, &C::lbDifficulty>();
    t.Operation<&C::AnimationComplete>();
}
REGISTER_COMPONENT(CountDownController);

}  // namespace battle
