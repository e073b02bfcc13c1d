/*
 * Turns progress through a song into stars 1 to 3 and crowns 4 to 6. OnGameSetUp decides which
 * notes carry a mark, taking those of the song or placing its own, and works out the points for
 * each star. Hits then come in through OnTileHit, which finds marks and passes them to PassMark;
 * that counts them in indexTrack, and at certain counts raises currentStar and calls Award. Award
 * tells listeners, quests, tournament and analytics. Checkpoints and UpdateStar enter from outside
 * and must set indexTrack along with the star, or later marks would be counted from the wrong
 * place.
 */
#include "gameplay/effects/StarCrownManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/device/TimeHelper.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"
#include "gameplay/tiles/wide/TileSpam.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentRules.h"
#include "songs/ConfigSongDataItem.h"

namespace gameplay {

using player::GlobalService;
using player::QuestType;
using rankings::APIRankingController;

namespace {

constexpr int Stars = 3;
constexpr int Highest = 6;

// Only positive even events are marks, so the -1 that PlaceMarks writes clears a note.
bool IsMarked(const NoteData& note) { return note.noteEvent > 0 && note.noteEvent % 2 == 0; }

// A song that was played before has got such times from its length, and they say nothing about its notes.
bool HasSections(songs::ConfigSongDataItem& song) {
    const auto& starts = song.SongTrackClip();
    // Equal neighbours among the first three starts mean that the sections are not told apart. The
    // size is checked before they are read.
    return !song.IsAutoSongTrackClip() && starts.size() >= Stars && starts[0] != starts[1] && starts[1] != starts[2];
}

// How many marks have been passed when a run stands at this star.
int MarksBefore(int star) { return star <= Stars ? star : star < Highest ? star + 1 : 9; }

void Count(QuestType quest) { player::QuestManager::Instance()->CountQuest(quest, 1, true); }

}  // namespace

void StarCrownManager::OnEnable() {
    TileStart::onStartInCheckPoint.AddOnce(this, &StarCrownManager::OnStartFromCheckPoint);
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &StarCrownManager::OnReplay});
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // A tap, a completed shield and a red tile that left the screen all count as a hit. Each
    // listener added here needs its counterpart in OnDisable.
    core->OnTileHit_PointerDown.AddOnce(this, &StarCrownManager::OnTileHit);
    core->OnShieldHit_Completed.AddOnce(this, &StarCrownManager::OnTileHit);
    core->OnRedTile_OutScreen.AddOnce(this, &StarCrownManager::OnTileHit);
    core->OnRemoveTileForSync.AddOnce(this, &StarCrownManager::OnTileRemovedForSync);
}

void StarCrownManager::OnDisable() {
    TileStart::onStartInCheckPoint.Remove(this, &StarCrownManager::OnStartFromCheckPoint);
    if (_signalBus) _signalBus->Unsubscribe<app::ReplaySignal>({this, &StarCrownManager::OnReplay});
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnTileHit_PointerDown.Remove(this, &StarCrownManager::OnTileHit);
    core->OnShieldHit_Completed.Remove(this, &StarCrownManager::OnTileHit);
    core->OnRedTile_OutScreen.Remove(this, &StarCrownManager::OnTileHit);
    core->OnRemoveTileForSync.Remove(this, &StarCrownManager::OnTileRemovedForSync);
}

// --- where stars are earned

void StarCrownManager::OnGameSetUp(const NoteList& noteDatas, const Shared<songs::ConfigSongDataItem>& songItem,
                                   float duration) {
    BeginAnew();
    // Set before the marks are read or placed, as both go by this count.
    totalNote = static_cast<int>(noteDatas.size());
    changeStartIndex.clear();
    const auto current = GlobalService::Instance()->CurrentSongPlay();
    const auto song = current ? current : songItem;
    isAuto = !song || !HasSections(*song);
    if (isAuto && song) song->UpdateSongTrackClip(duration);

    auto marks = isAuto ? Marks() : ReadMarks(noteDatas);
    // Too few marks, or one on the very first note, make the song's own unusable. The size is
    // tested first, because an empty list has no minimum. PlaceMarks returns three, so PlacePoints
    // can rely on them.
    if (marks.size() < Stars || std::ranges::min(marks) < 1) marks = PlaceMarks(noteDatas);
    PlacePoints(marks);
}

void StarCrownManager::BeginAnew() {
    currentStar = indexTrack = cacheIndextileRemove = 0;
    tileBefore = -1;
}

StarCrownManager::Marks StarCrownManager::ReadMarks(const NoteList& notes) const {
    Marks marks;
    for (int i = 0; i < totalNote && marks.size() < Stars; ++i)
        if (IsMarked(*notes[static_cast<std::size_t>(i)])) marks.push_back(i);
    return marks;
}

// Marks that the song has are taken away: with more than three of them a crown would come in the first pass.
StarCrownManager::Marks StarCrownManager::PlaceMarks(const NoteList& notes) {
    const auto count = static_cast<float>(totalNote);
    // 100 notes give places 30, 60 and 99. An empty song gives three zeros, and the loop below
    // then writes nothing.
    changeStartIndex = {static_cast<int>(count * 0.3f), static_cast<int>(count * 0.6f), std::max(totalNote - 1, 0)};
    // The notes are changed in place, so OnTileHit finds the new marks on the tiles' own note
    // data.
    for (const auto& note : notes) note->noteEvent = -1;
    for (int i = 0; i < Stars && totalNote > 0; ++i)
        notes[static_cast<std::size_t>(changeStartIndex[static_cast<std::size_t>(i)])]->noteEvent = 2 * (i + 1);
    return changeStartIndex;
}

// Stars by places in the song, crowns by tiles since the start of the run.
void StarCrownManager::PlacePoints(const Marks& marks) {
    const int first = marks[0], second = marks[1], last = marks[2];
    const bool hasCrowns = HasMorePasses();
    // Every further pass starts last + 1 tiles later. Marks at 30, 60 and 99 give crowns at 130,
    // the first mark of the second pass, at 199, its end, and at 299, the end of the third.
    pointToNextStar = hasCrowns ? std::array{0, first, second, last, first + last + 1, 2 * last + 1, 3 * last + 2}
                                : std::array{0, first, second, last, last, 0, 0};
}

// --- how they are earned

void StarCrownManager::OnTileHit(const Ref<TileBase>& tile, Vector3) {
    if (const auto rapid = tile.As<TileSpam>(); rapid && !rapid->ShouldBeCountedForProgress()) return;
    // Raised before the check for the highest star, so listeners go on hearing of tiles when
    // nothing more can be earned.
    onTileRemoved.Raise();
    if (currentStar == Highest) return;
    // A marked tile that was removed for sync can't be hit, so the next hit behind it passes the
    // mark instead. 0 means that none is waiting.
    if (cacheIndextileRemove > 0 && tile->globalIndex > cacheIndextileRemove) {
        cacheIndextileRemove = 0;
        return PassMark();
    }
    if (!tile->noteData || !IsMarked(*tile->noteData)) return;
    // The place is stored even when the mark is too close to count. In a run of close marks only
    // the first one counts, as each is measured from the one just before it.
    const bool isApart = tile->globalIndex - std::exchange(tileBefore, tile->globalIndex) > MIN_NOTE_CHANGE_STAR;
    if (isApart) PassMark();
}

void StarCrownManager::OnTileRemovedForSync(const Ref<TileBase>& tile) {
    onTileRemovedForSync.Raise();
    if (tile->noteData && IsMarked(*tile->noteData)) cacheIndextileRemove = tile->globalIndex;
}

void StarCrownManager::PassMark() {
    ++indexTrack;
    // Marks 1 to 4 bring one star each, the sixth brings star 5 and the ninth star 6. With three
    // marks a pass, the first crown comes at the start of the second pass and the others at the
    // ends of the second and third. Marks 5, 7 and 8 award nothing.
    if (indexTrack <= 4) {
        ++currentStar;
    } else if (indexTrack == 6) {
        currentStar = 5;
    } else if (indexTrack == 9) {
        currentStar = Highest;
    } else {
        return;
    }
    Award();
}

void StarCrownManager::Award() {
    // Those of a watched run are shown, and earn nothing.
    const auto core = GamePlayCore::Instance();
    // Without a core the run counts as the player's own.
    const bool isOwn = !core || !core->isInSpectatorMode;
    if (isOwn) {
        CountForQuests();
        CountForTournament();
        // Set before onStarChange, so that listeners who look at the counter find the new star.
        Counter::star = currentStar;
    }
    onStarChange.Raise(currentStar, true);
    app::MessageBus::Announce({app::MessageBusType::ActionPhaseBG, currentStar});
    if (!isOwn) return;
    if (currentStar == Stars) {
        const auto song = GlobalService::Instance()->CurrentSongPlay();
        analytics::AnalyticsHelper::LogSongEndUnique3Starts(song, "normal");
        analytics::AnalyticsHelper::LogSongEnd3Stars(song, "normal");
        Count(QuestType::ReachAny3Stars);
    }
    if (currentStar == Highest) Count(QuestType::ReachAny3Crowns);
}

void StarCrownManager::CountForQuests() const {
    // Star 4 counts both as a song played to a crown and as a crown, 5 and 6 only as crowns. Stars
    // 1 to 3 count as stars, and the first also counts the song as played.
    if (currentStar > Stars) {
        if (currentStar == Stars + 1) Count(QuestType::PlaySongCrown);
        return Count(QuestType::CollectCrown);
    }
    Count(QuestType::CollectStar);
    if (currentStar != 1) return;
    Count(QuestType::PlaySong);
    if (GlobalService::Instance()->isPlayingANewSong) Count(QuestType::PlayNewSong);
}

void StarCrownManager::CountForTournament() const {
    // The player's own music could be as easy as he likes.
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (song && song->Types_S() == songs::SongTypes::AUTO_GENERATED) return;
    const auto begin = rankings::SavedTournamentTime(APIRankingController::TOUR_START_TIME);
    const auto end = rankings::SavedTournamentTime(APIRankingController::TOUR_END_TIME);
    const auto now = rankings::TournamentNow();
    auto& profile = *player::PlayerDataService::Instance()->GetPlayerData();
    // A new player joins when he first comes home, and brings the stars of his first day along, as he does its points.
    const bool isNew = rankings::TournamentId().empty() && config::TimeHelper::IsToday(profile.UserFirstPlayDate());
    // Both ends of the tournament belong to it. Each call adds one, for a star as for a crown.
    // Before the start, or with no saved times, nothing is counted unless the player is new.
    if (isNew || (begin && end && now >= *begin && now <= *end)) {
        ++profile.crownsTournament;
    } else if (end && now > *end) {  // he joins the next one once he has seen how this one ended
        rankings::KeepStarForLater(now);
    }
}

// --- from outside

void StarCrownManager::OnStartFromCheckPoint(int star, int) {
    // A star that is already held is not awarded a second time.
    if (star != currentStar) RunRoutine(AwardUpTo(star));
}

Routine StarCrownManager::AwardUpTo(int star) {
    // Set at once and not after the wait, so that a mark passed in the meantime counts on from the
    // checkpoint.
    indexTrack = MarksBefore(star);
    co_await NextFrame();
    for (int each = 1; each <= star; ++each) {
        // Award works from currentStar, so it climbs step by step: a start at star 3 awards 1, 2
        // and 3, a tenth of a second apart, with their quests and tournament counts.
        currentStar = each;
        Award();
        co_await Seconds(0.1);
    }
}

// Sets the star in one step and tells the listeners, but leaves out quests, tournament and
// analytics, which only Award serves. `manual` is just handed on.
void StarCrownManager::UpdateStar(int star, bool manual) {
    indexTrack = MarksBefore(star);
    currentStar = star;
    Counter::star = star;
    onStarChange.Raise(star, manual);
    app::MessageBus::Announce({app::MessageBusType::ActionPhaseBG, star});
}

void StarCrownManager::Describe(TypeBuilder<StarCrownManager>& t) {
    t.Base<Component>();
    // Optional, so OnEnable and OnDisable check for the bus before they use it.
    t.InjectOptional<&StarCrownManager::_signalBus>();
}
REGISTER_COMPONENT(StarCrownManager);

}  // namespace gameplay
