/*
 * Saves the outcome of a song before its result is booked, and books it later if the player never
 * reaches that result. KeepCurrent copies session and Counter into one record in the settings.
 * BookLeftOver reads it, lets Resume put the values back where the booking looks for them, runs
 * the booking, and then restores the session's mode and song. Counter is shared with gameplay, so
 * this has to happen before a new song fills it.
 */
#include "player/session/FinishedPass.h"

#include "app/SignalBus.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/wallet/SongResultCoinReward.h"
#include "results/SongBooking.h"
#include "songs/ConfigSongDataItem.h"
#include "start/roots/RootScopes.h"

namespace player {

using gameplay::Counter;

// One key for one pass, so a newer pass overwrites the older.
constexpr auto key = "FINISHED_PASS";

void FinishedPass::Describe(TypeBuilder<FinishedPass>& t) {
    using P = FinishedPass;
    t.Fields<&P::song, &P::lykId, &P::star, &P::crown, &P::score, &P::accuracy, &P::notes, &P::perfect, &P::coins,
             &P::diamonds, &P::isWeekly, &P::isSongChallenge>();
}

void FinishedPass::KeepCurrent() {
    const auto session = GlobalService::Instance();
    const auto song = session->CurrentSongPlay();
    const auto mode = session->PlayMode();
    // Returning here leaves a pass that was kept earlier untouched.
    if (!song || mode == GAME_PLAY_MODE::ONLINE || PlayerDataService::Instance()->IsInForceTutorial()) return;
    PlayerDataService::Instance()->GetPlayerData()->NeedSave();  // it has counted stars for the tournament
    // Counter::star runs on past 3 into crowns: 5 is kept as star 3 and crown 2, and 2 as star 2
    // and crown 0. Resume adds the two up again.
    FinishedPass{.song = song->id,
                 .lykId = song->lykID,
                 .star = std::min<int>(Counter::star, 3),
                 .crown = std::max(Counter::star - 3, 0),
                 .score = Counter::score,
                 .accuracy = Counter::Accuracy(),
                 .notes = Counter::tile_hit,
                 .perfect = Counter::perfect,
                 .coins = SongResultCoinReward::BoardCoins(),
                 .diamonds = Counter::diamond_collected,
                 .isWeekly = mode == GAME_PLAY_MODE::WEEKLY_CHALLENGE,
                 .isSongChallenge = mode == GAME_PLAY_MODE::SONG_CHALLENGE}
        .Keep();
}

void FinishedPass::Keep() const {
    Settings::SetText(key, WriteRecord(*this));
    // Written out at once, because the record has to outlast a game that is killed.
    Settings::Flush();
}

bool FinishedPass::IsKept() { return Settings::Has(key); }

void FinishedPass::Forget() {
    if (!IsKept()) return;
    Settings::Delete(key);
    Settings::Flush();
}

// Session and Counter are what they were at its end.
void FinishedPass::Resume() const {
    const auto session = GlobalService::Instance();
    // An id below 1 identifies no song, so the lykId alone has to find it.
    auto row = song < 1 ? session->GetSongByLykID(lykId) : session->GetSongDataItemFromId(lykId, song);
    if (!row) {  // own music, which has no ranking
        row = MakeShared<songs::ConfigSongDataItem>();
        row->id = song;
        row->lykID = lykId;
        row->types_S = songs::SongTypes::AUTO_GENERATED;
    }
    // This also adds the song to the list of played ones, which BookLeftOver therefore reads
    // before it calls Resume.
    session->SetCurrentSongPlay(row);
    session->playmode = isWeekly          ? GAME_PLAY_MODE::WEEKLY_CHALLENGE
                        : isSongChallenge ? GAME_PLAY_MODE::SONG_CHALLENGE
                                          : GAME_PLAY_MODE::NORMAL;
    // Cleared first, so that counts which the record does not hold cannot come from another play.
    Counter::Clear();
    Counter::bonusTileHit = 0;  // its boxes are among the coins
    Counter::star = star + crown;
    Counter::score = score;
    Counter::tile_hit = notes;
    Counter::perfect = perfect;
    Counter::coin_collected = coins;
    Counter::diamond_collected = diamonds;
}

bool FinishedPass::BookLeftOver() {
    if (!IsKept()) return false;
    const auto pass = ReadRecord<FinishedPass>(Settings::GetText(key));
    // A record that cannot be read, or that names no song by either id, is dropped, or it would be
    // tried again at every call.
    if (!pass || (pass->song < 1 && pass->lykId.empty())) {
        Forget();
        return false;
    }
    const auto session = GlobalService::Instance();
    // Mode and song are read before Resume overwrites them. The test of the list also avoids
    // CurrentSongPlay, which would pick and store a song by itself.
    const auto mode = session->playmode;
    // The one that home lights. After a start it chooses for itself.
    const auto current = session->ListIdSongPlayed().empty() ? nullptr : session->CurrentSongPlay();
    pass->Resume();
    const auto services = app::GameRootLifetimeScope::Services();
    // Accuracy is handed over as an argument, since Resume does not put it back into Counter. The
    // bus is null when no services exist yet.
    results::SongBooking::Run({}, services ? services->TryResolve<app::SignalBus>() : nullptr, pass->accuracy);
    // The booked counts must not run on into the next play.
    Counter::Clear();
    session->playmode = mode;
    session->SetCurrentSongPlay(current);
    // Read afresh, as the copy made in OnCreate would be stale if the booking has changed the
    // state of the tutorial.
    session->cacheIsTutorialDone = PlayerDataService::Instance()->isTutorialDone();
    return true;
}

}  // namespace player
