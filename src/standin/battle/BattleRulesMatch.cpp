// What rooms do as time passes: gathering, the start, play and the end.
#include "engine/base/Number.h"
#include "standin/Songs.h"
#include "standin/battle/BattleRules.h"

namespace standin {
namespace {

constexpr double AloneSeconds = 5;     // until a practice player joins a host
constexpr double ArrivalSeconds = 2;   // that a lobby needs to open; before, it would not hear of the start
constexpr double LoadingSeconds = 35;  // to get ready
constexpr double CountdownSeconds = 3;
// Just under two steps of 0.1, so that a rounding error in the clock cannot put the push off to a
// third Advance.
constexpr double ScorePushSeconds = 0.19;  // every second Advance
constexpr double SilentSeconds = 20;       // without a score
constexpr float LastFallSeconds = 14.5f;   // that a fallen player has to watch practice players

bool IsRunning(const BattleSeat& seat) { return seat.status == BattleSeat::Running; }

// Nobody runs, or only one, and he is ahead.
bool IsDecided(const BattleRoom& room) {
    // Ahead means strictly more: against a fallen player's 50 a lone runner with 50 plays on, and
    // 51 decides it. A second runner makes the test fail whatever the scores are.
    const auto runner = std::ranges::find_if(room.seats, IsRunning);
    return runner == room.seats.end() || std::ranges::all_of(room.seats, [&](const BattleSeat& other) {
               return &other == &*runner || (!IsRunning(other) && other.score < runner->score);
           });
}

std::vector<Shared<BattlePlayer>> PlayersWhere(const BattleRoom& room, const auto& test) {
    // Shared pointers rather than seats, so that the list stays good while Kick erases seats or
    // ends the room.
    std::vector<Shared<BattlePlayer>> found;
    for (const auto& seat : room.seats)
        if (seat.Listens() && test(seat)) found.push_back(seat.player);
    return found;
}

}  // namespace

void BattleRules::Advance(double seconds) {
    now = seconds;
    // The iterator moves on before the room is handled, because the room may be erased meanwhile.
    // Erasing from a map, or adding a new practice room, leaves the other iterators valid.
    for (auto next = rooms.begin(); next != rooms.end();) {
        auto& room = next++->second;
        switch (room.status) {
            case BattleRoom::Open:
                AdvanceOpen(room);
                break;
            case BattleRoom::WaitSync:
                AdvanceWaiting(room);
                break;
            case BattleRoom::Running:
                AdvanceRunning(room);
                break;
            case BattleRoom::Finished:
                break;
        }
    }
}

// Quick matches and rooms hosted by a practice player start by the clock in dueAt; a person who
// hosts an ordinary room alone only gets a practice player for company.
void BattleRules::AdvanceOpen(BattleRoom& room) {
    if (room.isQuickMatch || room.seats[0].IsPractice()) {
        if (room.PeopleCount() == 0 || now < room.dueAt) return;
        return room.isGathering ? FillUp(room) : Start(room);
    }
    if (room.seats.size() > 1 || !room.password.empty() || room.isPracticeUnwanted ||
        now < room.changedAt + AloneSeconds)
        return;
    SeatPracticePlayer(room, random.Int(0, 3));
    SendRoom(room, Tell::RoomInfo);
}

void BattleRules::FillUp(BattleRoom& room) {
    room.isGathering = false;
    room.dueAt = now + 1;
    for (int skill = 0; room.seats.size() < BattleRoom::Seats; ++skill) SeatPracticePlayer(room, skill);
    SendRoom(room, Tell::RoomInfo);
}

void BattleRules::Start(BattleRoom& room) {
    room.status = BattleRoom::WaitSync;
    room.isAnnounced = false;
    // If the newest guest came ten seconds ago, cameAt + 2 is already past and the announcement
    // goes out at once, as it does for a quick match.
    room.dueAt = room.isQuickMatch ? now : room.cameAt + ArrivalSeconds;
    if (room.song.IsNull()) room.song = DrawSong(room);
    for (const auto& player : std::exchange(room.absent, {})) player->roomId.clear();
    // KeepPracticeRoom does nothing while an id is set, so it has to be cleared first.
    if (room.id == practiceRoomId) practiceRoomId.clear();
    KeepPracticeRoom();
    // This first call finds isAnnounced false and either waits or announces, so it cannot end the
    // room.
    AdvanceWaiting(room);
}

// dueAt has two meanings here: first when to announce, then, 35 seconds after that, when loading
// must be over.
void BattleRules::AdvanceWaiting(BattleRoom& room) {
    if (!room.isAnnounced) {
        if (now < room.dueAt) return;
        room.isAnnounced = true;
        room.dueAt = now + LoadingSeconds;
        for (auto& seat : room.seats) seat.readyAt = now + random.Float(1, 2);
        return SendRoom(room, Tell::MoveToGameplay);
    }
    for (auto& seat : room.seats)
        if (seat.IsPractice() && !IsRunning(seat) && now >= seat.readyAt) SetReady(room, seat);
    if (now >= room.dueAt) {
        // Kick may end the room and leave `room` dangling, hence a copy of the id and a new lookup
        // before the room is touched again.
        const auto id = room.id;
        for (const auto& late : PlayersWhere(room, std::not_fn(IsRunning))) Kick(late, Reason::NotReady);
        if (!FindRoom(id)) return;
        if (room.seats.size() > 1) SendRoom(room, Tell::SyncStatus);
    }
    // Also who is left alone is told only when he is ready: between lobby and board he would not hear it.
    if (!std::ranges::all_of(room.seats, IsRunning)) return;
    if (room.seats.size() > 1) return Play(room);
    SendAll(room, Tell::ErrorToPlay);
    EndRoom(room);
}

// Only the ready hear of it, for it opens their waiting panel.
void BattleRules::SetReady(BattleRoom& room, BattleSeat& seat) {
    // Set before the list is made, so that the player himself gets the push as well.
    seat.status = BattleSeat::Running;
    std::vector<std::string> ready;
    for (const auto& player : PlayersWhere(room, IsRunning)) ready.push_back(player->sid);
    Send(std::move(ready), Tell::SyncStatus, room.ToJson());
}

void BattleRules::Play(BattleRoom& room) {
    room.status = BattleRoom::Running;
    // The start lies 3 seconds ahead, so the time played is negative during the countdown.
    room.startedAt = now + CountdownSeconds;
    room.dueAt = now;
    room.hasNewScores = false;
    for (auto& seat : room.seats) {
        // Silence counts from here, countdown included: who never sends a score is kicked 20
        // seconds from now, 17 after the start.
        seat.lastScoreAt = now;
        if (seat.IsPractice()) seat.run = PracticeRun(room.song["songId"].Int(), *seat.player->practiceSkill, random);
    }
    SendAll(room, Tell::ReadyToPlay);
}

void BattleRules::TakeScore(BattleRoom& room, BattleSeat& seat, int score, bool hasFallen) {
    // Compared before the score is raised. A lower or equal score changes nothing but still renews
    // lastScoreAt: 50 followed by a fall at 20 stays 50.
    room.hasNewScores |= score > seat.score;
    seat.score = std::max(seat.score, score);
    seat.lastScoreAt = now;
    if (!hasFallen) return;
    seat.status = BattleSeat::Fallen;
    room.hasNewScores = false;
    SendRoom(room, Tell::Scores);
}

void BattleRules::AdvanceRunning(BattleRoom& room) {
    const auto id = room.id;
    const auto isSilent = [&](const BattleSeat& seat) {
        return IsRunning(seat) && now - seat.lastScoreAt >= SilentSeconds;
    };
    // Whoever is kicked from a running match keeps his seat and score as OutOfRoom, unless the
    // room ends with his leaving.
    for (const auto& silent : PlayersWhere(room, isSilent)) Kick(silent, Reason::NoScores);
    if (!FindRoom(id)) return;

    const double played = now - room.startedAt;
    const bool doesAPersonRun = !PlayersWhere(room, IsRunning).empty();
    for (auto& seat : room.seats) {
        if (!seat.IsPractice() || !IsRunning(seat)) continue;
        // Brings the fall to between 7.25 and 14.5 seconds from now. After that the condition no
        // longer holds, so the moment is drawn once.
        if (!doesAPersonRun && seat.run.fallsAt > played + LastFallSeconds)
            seat.run.fallsAt = played + random.Float(LastFallSeconds / 2, LastFallSeconds);
        TakeScore(room, seat, seat.run.ScoreAt(played), played >= seat.run.fallsAt);
    }

    // Checked before the score push, so a score that decides the match goes out with Finish and
    // not as Scores too.
    if (IsDecided(room)) {
        room.status = BattleRoom::Finished;
        SendRoom(room, Tell::Finish);
        // A host who left while the room was waiting has no seat any more; one who left during
        // play still has his, marked hasLeft.
        const auto* host = room.SeatOf(room.owner);
        if (!room.isQuickMatch && (!host || host->hasLeft)) EndRoom(room);
    } else if (room.hasNewScores && now >= room.dueAt) {
        room.hasNewScores = false;
        room.dueAt = now + ScorePushSeconds;
        SendRoom(room, Tell::Scores);
    }
}

Json BattleRules::DrawSong(const BattleRoom& room) {
    // `below` is excluded. Levels 1 and 2 together get easy songs, 1 and 3 those with levelUnlock
    // 0, 5 and 9 any song at all.
    const auto isAnyOf = [&](int from, int below) {
        const auto is = [=](const BattleSeat& seat) {
            const int level = seat.player->record["level"].Int();
            return level >= from && level < below;
        };
        return !PlayersWhere(room, is).empty();
    };
    // A song that ends at the first miss would be a beginner's whole duel.
    const bool onlyOpenSongs = isAnyOf(0, 5), onlyEasySongs = onlyOpenSongs && !isAnyOf(3, INT_MAX);
    std::vector<const Song*> songs;
    for (const auto& song : Songs::Listed())
        if ((!onlyOpenSongs || song["levelUnlock"] == "0") && (!onlyEasySongs || song["Difficulty"] == "Easy"))
            songs.push_back(&song);
    // lastSongId is shared by all rooms, so a song is not drawn twice in a row unless it is the
    // only choice.
    if (songs.size() > 1) std::erase_if(songs, [&](const Song* song) { return song->Id() == lastSongId; });
    if (songs.empty()) return WholeSong({});

    const auto& song = *random.Pick(songs);
    lastSongId = song.Id();
    // What the table lacks is as the game has it for such a row.
    return WholeSong(Json::Object({{"songId", song.Id()},
                                   {"lykId", song["lyk_id_v3"]},
                                   {"songName", song["SongName"]},
                                   {"author", song["ArtistName"]},
                                   {"midFile", song["Midi"]},
                                   {"mp3File", song["Mp3File"]},
                                   {"previewFile", song["MP3Preview"]},
                                   {"speedBegin", 1},
                                   {"speedIncreaseAfterOneLoop", 0.25},
                                   {"songTrackClip", "0;0;0"},
                                   {"songTrackSpeed", "1;1;1"},
                                   {"beginDistanceBySecond", ParseFloat(song["beginDistanceBySecond"]).value_or(1500)},
                                   {"actionPhase", song["ActionPhase"]},
                                   {"noteVal", ParseFloat(song["NoteTimeUnit"]).value_or(0)}}));
}

Json BattleRules::WholeSong(const Json& data) {
    Json song;
    for (const char* key : {"songId", "forceUseS3", "isChangePitch"}) song.Set(key, data[key].Int());
    for (const char* key : {"speedBegin", "speedIncreaseAfterOneLoop", "beginDistanceBySecond", "noteVal"})
        song.Set(key, data[key].Number());
    for (const char* key : {"lykId", "songName", "author", "actionPhase", "songTrackClip", "songTrackSpeed"})
        song.Set(key, BoundedText(data[key], 200));
    // A link that is cut would lead elsewhere.
    for (const char* key : {"midFile", "mp3File", "previewFile", "musicMidi"})
        song.Set(key, data[key].TextView().size() <= 1000 ? data[key].TextView() : "");
    return song;
}

}  // namespace standin
