// Which notes become tiles, when, and in which lane.
//
// Most notes take a lane that is chosen here, so that hands alternate: lanes 0 and 1 are the left half, 2 and 3 the
// right one. Some keep the lane that is written in the chart; what lies close before them then goes back to its own,
// for the two were written together. In a companion passage two voices play side by side, each in its half.
#include "gameplay/core/GamePlayCore.h"

#include "app/LogV2.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "songs/ChartState.h"

namespace gameplay {

namespace {

using Note = GamePlayCore::Note;
using enum NoteDataType;

// What a lane becomes in another half or beside itself; any other lane gives 0.
using LaneMap = std::array<int, GamePlayCore::MAX_LANE>;
constexpr LaneMap Opposite = {2, 3, 0, 1};
constexpr LaneMap Pairmate = {1, 0, 3, 2};
// After a pair, this and RightHalf choose a lane that is odd where the pair was even, and the
// reverse. A pair in 0 and 2 leads to 1 here, one in 1 and 3 leads to 2.
constexpr LaneMap Inner = {1, 2, 1, 2};
// The same change between odd and even, but kept to the right half: 0 and 2 lead to 3, 1 and 3
// lead to 2.
constexpr LaneMap RightHalf = {3, 2, 3, 2};
int MapLane(const LaneMap& map, int lane) { return lane >= 0 && lane < GamePlayCore::MAX_LANE ? map[lane] : 0; }

int ClampLane(int lane) { return std::clamp(lane, 0, GamePlayCore::MAX_LANE - 1); }

bool IsDual(const NoteData& note) { return songs::Cantivo::IsDual(note.type); }

bool IsSupportVoice(const NoteData& note) { return note.nodeID < 96; }

// Then a star may hang on it.
bool EndsSection(const NoteData& note) { return note.noteEvent % 2 == 0; }

// Too little time between them to change sides.
bool AreClose(const NoteData& note, const NoteData& next) {
    // Measured from the end of the first note, so it is negative when the two overlap, and they
    // then count as close.
    const int gap = next.midiTimeOn - (note.midiTimeOn + note.midiDuration);
    return static_cast<float>(gap) < 0.75f * songs::tickPerTile;
}

// Two notes at a time take the same lane of each half, so there only odd and even differ.
bool Collide(int lane, int next, bool isPair) { return isPair ? lane % 2 == next % 2 : lane == next; }

// A slide is left in the lane where it ends, and that is the one a following tile can collide
// with.
int LeavingLane(const TileBase& tile) {
    return tile.noteData->type == Slide || tile.noteData->type == Dual_Slide ? tile.endSliderLane : tile.lane;
}

void LaySegments(const Ref<TileBase>& tile, std::vector<int> lanes) {
    if (const auto slide = tile.As<SlideTile>()) slide->intSegLane = std::move(lanes);
}

}  // namespace

// --- putting notes on the board

void GamePlayCore::SpawnNewTiles() {
    // Counted once, before the loop. A note that is dropped uses up a step too, and a pair uses
    // one step for its two tiles.
    int room = countMaxActiveTiles - static_cast<int>(activeTiles.size());
    for (; room > 0 && !IsLastNoteOfSong(); --room) {
        // The index already points past the note when SpawnTile runs; the twin and the next note
        // are looked up there on that understanding.
        const Note note = curListNote[indexCurrentNote++];
        SpawnTile(note);
    }
}

void GamePlayCore::SpawnTile(const Note& note) {
    const double due = DueTime(*note);
    // Has to come before startY, which is measured from this clock. With the first note due at 0.1
    // and the clock at 0, the clock goes back to -0.1; with the note due at 2 it stays.
    if (note == curListNote.front()) elapsedTime = std::min(elapsedTime, due - 0.2);  // nobody could hit it at once
    const float startY =
        syncLine->Position().y - tileSizeY / 2 + modSizeY + static_cast<float>(ScrolledBetween(elapsedTime, due));
    // The second note of a pair is the next one in the list. Otherwise twin is the note itself,
    // and comparing the two tells below whether a second note has to be skipped.
    const Note twin = IsDual(*note) && !IsLastNoteOfSong() ? curListNote[indexCurrentNote] : note;
    if (!EndsSection(*note) && !EndsSection(*twin) && IsOverlapped(*note, startY)) {
        // Without this the second half of a dropped pair would be taken for the first half of a
        // new one.
        if (twin != note) ++indexCurrentNote;
        return;
    }

    int count = 0;
    const auto made = GetTile(note, count);
    if (made.empty()) {
        if (twin != note) ++indexCurrentNote;
        // The set remembers each type, so it is logged once and not for each of its notes.
        if (unknownTypes.insert(note->type).second)
            app::LogV2::LogError("no tile for notes of type " + ToText(static_cast<int>(note->type)));
        return;
    }
    const auto& tile = made.front();
    tile->noteData = note;
    const auto [sizeY, offsetY] = HitBoxFor(*note);
    // The count that came from the provider decides here, not the type of the note. SpawnPair
    // takes the second note from the list itself.
    count == 2 ? SpawnPair(tile, startY, sizeY, offsetY) : SpawnSingle(tile, startY, sizeY, offsetY);
}

bool GamePlayCore::IsOverlapped(const NoteData& note, float startY) const {
    if (!checkOverlapped || activeTiles.empty() || note.inCompanionPhase) return false;
    const auto& newest = activeTiles.back();
    // Compares with the lane in the chart, as the final one is not chosen yet. An overlap of up to
    // 1 / 2.5 of a tile is let through: with tiles 5 high, the start may lie 2 below the highest
    // top.
    return newest && newest->lane == note.laneIndex && startY < GetMaxYTop(note.laneIndex) - tileSizeY / 2.5f;
}

void GamePlayCore::SpawnSingle(const Tile& tile, float startY, float sizeY, float offsetY) {
    const Note note = tile->noteData;
    const Tile previous = activeTiles.empty() ? nullptr : activeTiles.back();
    // Set before the lane is chosen, because GetLaneForTile may replace it for a slide in a
    // companion passage.
    tile->endSliderLane = ClampLane(note->laneSlider);
    int lane = ClampLane(note->laneIndex);
    if (!note->forceLanePos) {
        lane = GetLaneForTile(tile, previous, IsLastNoteOfSong() ? nullptr : curListNote[indexCurrentNote]);
        // A result of MAX_LANE or more carries a lane and a request: 6 means lane 2, and that the
        // tiles before must be moved back. The lane has to be stored before the remapping, which
        // compares against it. The tile itself is not yet in activeTiles, so it is not compared
        // with itself.
        tile->lane = lane % MAX_LANE;
        if (lane >= MAX_LANE) RemapLaneBeforeThisTile(tile);
    } else {
        tile->lane = lane;
        // Within a passage the voice only remembers its lane. Outside one both voices are
        // forgotten, with -1 for none, and the tiles before are looked at only if the last lane
        // was the same.
        if (note->inCompanionPhase) {
            (IsSupportVoice(*note) ? prevCompLaneSupport : prevCompLaneMain) = lane;
        } else {
            prevCompLaneMain = prevCompLaneSupport = -1;
            if (lane == previousLanes) RemapLaneBeforeThisTile(tile);
        }
        previousLanes = lane;
    }
    SetupTile(tile, note, lane % MAX_LANE, startY, nullptr, sizeY, offsetY);
    activeTiles.push_back(tile);
}

void GamePlayCore::SpawnPair(const Tile& tile, float startY, float sizeY, float offsetY) {
    const Note note = tile->noteData;
    const Tile previous = activeTiles.empty() ? nullptr : activeTiles.back();
    // Moves the index on, so that the lane choice below sees the note after the pair. A pair that
    // begins with the last note of the song uses that note twice.
    const Note twinNote = IsLastNoteOfSong() ? note : curListNote[indexCurrentNote++];
    int count = 0;
    const auto made = GetTile(twinNote, count);
    const Tile twin = made.empty() ? nullptr : made.front();

    int lane = ClampLane(note->laneIndex);
    int twinLane = ClampLane(twinNote->laneIndex);
    tile->endSliderLane = ClampLane(note->laneSlider);
    if (twin) {
        twin->noteData = twinNote;
        twin->endSliderLane = ClampLane(twinNote->laneSlider);
    }
    // In written lanes both tiles keep what the chart says, and the twin is not mirrored.
    if (note->forceLanePos) {
        tile->lane = lane;
        if (lane == previousLanes) RemapLaneBeforeThisTile(tile);
        previousLanes = lane;
        prevCompLaneMain = prevCompLaneSupport = -1;
    } else {
        const int chosen = GetLaneForTile(tile, previous, IsLastNoteOfSong() ? nullptr : curListNote[indexCurrentNote]);
        lane = tile->lane = chosen % MAX_LANE;
        if (chosen >= MAX_LANE) RemapLaneBeforeThisTile(tile);
        // The twin takes the same place in the other half: lane 1 gives 3. Free slides then both
        // end beside their start, here in 0 and 2.
        twinLane = GetDualLane(lane);
        if (note->type == Dual_Slide) {
            tile->endSliderLane = MapLane(Pairmate, lane);
            if (twin) twin->endSliderLane = MapLane(Pairmate, twinLane);
        }
    }
    SetupTile(tile, note, lane, startY, twin, sizeY, offsetY);
    // The twins must stand next to each other in activeTiles, this one first, since
    // RemapLaneBeforeThisTile takes the neighbour for the twin.
    activeTiles.push_back(tile);
    if (!twin) return;
    SetupTile(twin, twinNote, twinLane, startY, tile, sizeY, offsetY);
    activeTiles.push_back(twin);
}

void GamePlayCore::SetupTile(const Tile& tile, const Note& note, int lane, float startY, const Tile& twin, float sizeY,
                             float offsetY) {
    // A long tile is as long as the board scrolls while it is held.
    const auto due = static_cast<float>(DueTime(*note));
    // Uses the speed at the moment the note is due, not the present one, as it may change before
    // then.
    const float speedThen = GetCameraSpeedWithScale(GetCorrectSpeedByNoteTime(due), due, contentSpeed);
    tile->lane = lane;
    tile->Setup(note, GetXByLane(lane), startY, tileSizeX, tileSizeY, speedThen, _currentScale, syncLine,
                GetGlobalIndexTile(), twin ? 1 : contentSpeed);
    if (!note->forceLanePos && note->type == Slide) {
        ReshapeSliderTile(tile, lane);
    } else if (!note->forceLanePos && note->type == Dual_Slide) {
        // Both halves of a free pair run straight to their end lane, whatever segments the chart
        // has; only their number is kept.
        LaySegments(tile, std::vector(note->segmentLane.size(), tile->endSliderLane));
        tile->SetLane(lane);
    }
    tile->SetBoxSize(sizeXHitBox, sizeY, offsetY);
    tile->checkHitTileCustomLogic = Ref<ICheckHitTile>(this);
    tile->dual_tile = twin;
    // Raised last, when lane, hit box and twin are set. The first tile of a pair is announced
    // before its twin has been set up.
    OnTile_Setup.Raise(tile);
}

GamePlayCore::Tiles GamePlayCore::GetTile(const Note& note, int& count) {
    count = 0;
    if (!TileProvider) return {};
    auto made = TileProvider->GetTile(note, count);
    for (const auto& tile : made) {
        tile->OnTileHit_PointerDown.Assign(this, &GamePlayCore::OnTileHit_Begin);
        tile->OnTileHit_PointerUp.Assign(this, &GamePlayCore::OnTileHit_End);
        tile->OnTileHit_Completed.Assign(this, &GamePlayCore::OnTileHit_Finish);
        tile->OnTileHit_Wrong.Assign(this, &GamePlayCore::OnTileHit_Wrong);
        tile->OnShieldHit.Assign(this, &GamePlayCore::OnShieldHit);
        tile->OnTileHold.Assign(this, &GamePlayCore::OnTileHold);
    }
    return made;
}

void GamePlayCore::ReuseTile(const Tile& tile) {
    // The argument may be a reference into activeTiles, which the erasing would change or destroy,
    // so a copy keeps the tile alive.
    const auto kept = tile;
    // Only a tile that was still on the board goes back to the provider, so a second call for it
    // does nothing.
    if (std::erase(activeTiles, kept) && kept && TileProvider) TileProvider->ReuseTile(kept);
}

void GamePlayCore::CleanUpTiles() {
    // ReuseTile erases from activeTiles, so the loop needs its own copy.
    for (const auto& tile : Tiles(activeTiles)) ReuseTile(tile);
    recycledTiles.clear();
    previousLanes = -1;
}

// --- the lane of a free note

int GamePlayCore::GetLaneForTile(const Tile& tile, const Tile& prevTile, const Note& nextNote) {
    // Tries the cases from the strictest to the freest. Results below MAX_LANE are plain lanes;
    // larger ones also ask the caller to move the earlier tiles. Where previousLanes is not
    // assigned along with the result, it keeps the lane of an earlier note.
    if (!tile || !tile->noteData) return previousLanes = 0;
    const NoteData& note = *tile->noteData;
    const bool isSupport = IsSupportVoice(note);
    if (!prevTile || !prevTile->noteData) {
        if (!note.inCompanionPhase) return previousLanes = Random::Int(0, MAX_LANE);
        if (isSupport) return previousLanes = prevCompLaneSupport = 0;
        return previousLanes = prevCompLaneMain = RandomLane(2, 3);
    }
    if (note.type == Big_Tile) return previousLanes = ClampLane(note.laneIndex);
    // A written note follows closely, so this one returns to its own written lane and asks for the
    // tiles before it to do the same. If the next is a pair in lane 1 and this note is written in
    // 3, both are odd, and it gets (1 + 1) % 4 = 2, returned as 6.
    if (nextNote && nextNote->forceLanePos && AreClose(note, *nextNote)) {
        const int next = ClampLane(nextNote->laneIndex);
        const int lane = ClampLane(note.laneIndex);
        return MAX_LANE + (IsDual(*nextNote) && Collide(lane, next, true) ? (next + 1) % MAX_LANE : lane);
    }

    const bool prevDual = IsDual(*prevTile->noteData);
    if (prevTile->noteData->inCompanionPhase && !note.inCompanionPhase) {
        // The passage is over; go on beside the voice that played last.
        const int lane = prevCompLaneSupport == 0 ? (prevCompLaneMain == 2 ? 3 : 2) : (prevCompLaneMain == 0 ? 1 : 0);
        prevCompLaneMain = prevCompLaneSupport = -1;
        return previousLanes = lane;
    }
    if (note.inCompanionPhase) {
        const bool supportFollows =
            prevTile->noteData->inCompanionPhase && nextNote && nextNote->inCompanionPhase && IsSupportVoice(*nextNote);
        if (!supportFollows || prevCompLaneSupport < 0) return CheckLaneForCompanion(tile, prevDual);
        // Leave the outer lanes to the other voice.
        const bool isRight = prevCompLaneSupport >= 2;
        // If support was in 3, the main voice takes 2, and CheckLaneForCompanion then sends the
        // next support note to 0.
        prevCompLaneMain = isRight ? 2 : 1;
        if (note.type != Slide) return prevCompLaneMain;
        tile->endSliderLane = isRight ? 3 : 0;
        // Returns the lane where the slide starts and remembers the one where it ends, for the
        // next note has to fit the end.
        return std::exchange(prevCompLaneMain, tile->endSliderLane);
    }
    if (prevTile.As<SlideTile>()) {
        // What counts after a slide is its end, not its start. An end in lane 1 sends a single
        // note to the right half; next to a pair only odd and even matter, so an end in 3 gives 0.
        const int end = prevTile->GetCorrectEndLane();
        if (prevDual || IsDual(note)) return previousLanes = (end + 1) % MAX_LANE;
        return previousLanes = end < 2 ? RandomLane(2, 3) : RandomLane(0, 1);
    }
    // An odd lane is followed by an even one and the reverse, so no lane comes twice running. If
    // no lane is remembered, the choice falls to 0.
    if (previousLanes == 1 || previousLanes == 3) return previousLanes = RandomLane(0, 2);
    if (previousLanes == 0 || previousLanes == 2) return previousLanes = RandomLane(1, 3);
    return previousLanes = 0;
}

int GamePlayCore::CheckLaneForCompanion(const Tile& tile, bool prevDual) {
    const bool isSlide = tile->noteData->type == Slide;
    const int last = previousLanes;
    const int main = prevCompLaneMain;
    int lane = 0;
    if (IsSupportVoice(*tile->noteData)) {
        // Support goes to the outer lane of the half that the main voice is not in: main in 1
        // gives 3, main in 2 gives 0.
        if (main >= 0) {
            lane = main < 2 ? 3 : 0;
        } else if (prevDual) {
            lane = last == 0 || last == 2 ? 3 : 0;
        } else {
            lane = last == 0 ? 3 : last == 3 ? 0 : RandomLane(0, 3);
        }
        prevCompLaneSupport = lane;
        // A support slide runs inwards, from 3 to 2 or from 0 to 1, and its end is what the main
        // voice has to reckon with.
        if (isSlide) prevCompLaneSupport = tile->endSliderLane = lane != 0 ? 2 : 1;
        return lane;
    }

    // The main voice stays in the half that the other one leaves free, and changes its lane there.
    const int before = main >= 0 ? main : last;
    if (prevCompLaneSupport < 0) {
        if (main >= 0) {
            lane = MapLane(Pairmate, main);
        } else if (prevDual) {
            lane = MapLane(Inner, last);
        } else {
            lane = last == 1 || last == 2 ? RandomLane(0, 3) : last == 0 ? 1 : last == 3 ? 2 : 0;
        }
    } else if (prevCompLaneSupport >= 2) {
        if (main < 0 && prevDual) {
            lane = last == 0 || last == 2 ? 1 : 0;
        } else {
            // Support holds the right half, so the main voice goes left. If it is there already it
            // changes between 0 and 1.
            lane = before == 2 || before == 3 ? RandomLane(0, 1) : before == 0 ? 1 : 0;
        }
    } else if (main < 0 && prevDual) {
        lane = MapLane(RightHalf, last);
    } else {
        lane = before == 0 || before == 1 ? RandomLane(2, 3) : before == 2 ? 3 : before == 3 ? 2 : 0;
    }
    prevCompLaneMain = lane;
    // The main slide ends beside its start and so stays in its half. As with support, the end is
    // remembered and the start returned.
    if (isSlide) prevCompLaneMain = tile->endSliderLane = MapLane(Pairmate, lane);
    return lane;
}

// What was put before a tile in a written lane, and would now lie below it, goes back to its own written lane, and so
// may push the one before it. What the player already sees stays where it is.
void GamePlayCore::RemapLaneBeforeThisTile(const Tile& checked) {
    Tile check = checked;
    // Goes from the newest tile back and stops at the first that is visible, written in its lane,
    // not close or not in the way. With the checked tile in 2, a free one that leaves from 2 but
    // is written in 1 goes to 1, and the one before it is then compared with 1.
    for (int i = static_cast<int>(activeTiles.size()) - 1; i >= 0; --i) {
        const Tile tile = activeTiles[i];
        if (!tile || !tile->noteData || tile->trans->Position().y < top->Position().y) return;
        const NoteData& note = *tile->noteData;
        if (note.forceLanePos || !AreClose(note, *check->noteData)) return;
        // Before a support note of the same passage, free tiles of either voice are passed over
        // and not moved, but the search goes on behind them.
        if (note.inCompanionPhase && check->noteData->inCompanionPhase && IsSupportVoice(*check->noteData)) continue;
        const bool isDual = IsDual(note);
        if (!Collide(LeavingLane(*tile), check->lane, isDual || IsDual(*check->noteData))) return;

        const auto move = [this](const Tile& moved, int lane, int endLane, std::vector<int> segments) {
            moved->endSliderLane = endLane;
            LaySegments(moved, std::move(segments));
            moved->UpdateLanePos(lane, GetXByLane(lane));
        };
        const int lane = ClampLane(note.laneIndex);
        const int endLane = ClampLane(note.laneSlider);
        move(tile, lane, endLane, note.segmentLane);
        if (isDual && tile->dual_tile && i > 0) {
            // The neighbour in the list is the other half of the pair. Stepping the index here
            // keeps it from being looked at again as a tile of its own.
            const Tile twin = activeTiles[--i];
            const int twinEnd = GetDualLane(endLane);
            move(twin, GetDualLane(lane), twinEnd, std::vector(note.segmentLane.size(), twinEnd));
        }
        check = tile;
    }
}

// A free slide keeps its form and is mirrored where it would leave the board. The note itself stays as it is written,
// for it comes again in the next pass.
void GamePlayCore::ReshapeSliderTile(const Tile& tile, int lane) {
    const NoteData& note = *tile->noteData;
    std::vector<int> lanes;
    for (const int written : note.segmentLane) {
        // Each segment is mirrored by itself. Written from lane 1 as 1, 2, 3 and put in lane 2,
        // the distances 0, 1, 2 give 2, 3 and, as 4 is off the board, 2 - 2 = 0. The clamp catches
        // a distance that fits on neither side.
        const int aside = written - note.laneIndex;
        const bool fits = lane + aside >= 0 && lane + aside < MAX_LANE;
        lanes.push_back(ClampLane(fits ? lane + aside : lane - aside));
    }
    if (!lanes.empty()) tile->endSliderLane = lanes.back();
    LaySegments(tile, std::move(lanes));
    tile->SetLane(lane);
}

float GamePlayCore::GetMaxYTop(int lane) const {
    // A lane without tiles gives the top edge, so the result is never lower than that.
    float highest = top->Position().y;
    for (const auto& tile : activeTiles) {
        if (!tile || tile->lane != lane) continue;
        if (tile->noteData->inCompanionPhase && IsSupportVoice(*tile->noteData)) continue;
        highest = std::max(highest, tile->GetYTop());
    }
    return highest;
}

bool GamePlayCore::isDualNote(const Tile& tile) const { return tile && tile->noteData && IsDual(*tile->noteData); }

void GamePlayCore::ForceToSingleNote(const Note& note) {
    static const std::map<NoteDataType, NoteDataType> alone = {
        {Dual_Single, Single}, {Dual_Multi, Multi}, {Dual_Slide, Slide}, {Dual_Multi_Sfx, Multi_Sfx}};
    // Changes the note and not just the tile, so whatever shares the note sees it as single from
    // then on. Other types are left alone.
    if (const auto found = alone.find(note->type); found != alone.end()) note->type = found->second;
}

int GamePlayCore::GetDualLane(int lane) { return MapLane(Opposite, lane); }

int GamePlayCore::GetLaneInHoldTile(int min, int max, int) const {
    if (previousLanes < 0) return Random::Int(min, max);
    return previousLanes < MAX_LANE ? MapLane(Pairmate, previousLanes) : min;
}

bool GamePlayCore::IsItBigTile() const {
    // The notes hold times with the scale applied, so the clock is brought to the same measure: 10
    // seconds at scale 1.5 are compared as 15.
    const double now = _currentScale * elapsedTime;
    return std::ranges::any_of(curListNote, [now](const Note& note) {
        const float begin = note->timeAppearScaleApplied;
        return note->type == Big_Tile && begin - BIG_TILE_OFFSET <= now && now <= begin + note->durationScaleApplied;
    });
}

// --- the line moves, and the tiles that are still to come with it

void GamePlayCore::SetNewLaneForTile(const Tile& tile, const Tile& prevTile) {
    if (!prevTile || prevTile->lane < 0 || prevTile->lane >= MAX_LANE) return;
    int lane = 0;
    if (const Tile twin = tile->dual_tile) {
        // The later half of a pair mirrors the earlier one, so the earlier has to get its new lane
        // first.
        if (twin->globalIndex < tile->globalIndex) {
            lane = GetDualLane(twin->lane);
        } else {
            // GetLaneForTile mostly goes by previousLanes and not by the tile it is given, so the
            // two have to agree before the call.
            previousLanes = prevTile->lane;
            lane = GetLaneForTile(tile, prevTile, nullptr);
        }
        // The hold and the previous tile take both outer lanes, which leaves no room for a pair in
        // opposite halves. It becomes a single tile in lane 1.
        if (CheckShouldRemoveDual(prevTile)) {
            ForceToSingleNote(tile->noteData);
            RemoveTileForSync(twin);
            tile->dual_tile = nullptr;
            lane = 1;
        }
    } else if (tile.As<SlideTile>()) {
        // Without a previous tile the slide gets a starting lane, as at the beginning of a song.
        lane = GetLaneForTile(tile, nullptr, nullptr);
        tile->SetLane(lane);
        previousLanes = lane;
        OnChangePosTileForSync.Raise(tile);
        return;
    } else {
        previousLanes = prevTile->lane;
        lane = GetLaneForTile(tile, prevTile, nullptr);
    }
    tile->UpdateLanePos(lane, GetXByLane(lane));
    previousLanes = lane;
    OnChangePosTileForSync.Raise(tile);
}

void GamePlayCore::RemoveTileForSync(const Tile& tile) {
    // The caller may pass a reference that changes when the tile leaves the board; the copy keeps
    // it valid for the listeners.
    const auto kept = tile;
    ReuseTile(kept);
    OnRemoveTileForSync.Raise(kept);
}

void GamePlayCore::OnSetNewPosForSync(const Tile& tile, float y) {
    tile->startY = y;
    tile->trans->SetPosition(tile->trans->Position().XY().WithY(y));
    OnChangePosTileForSync.Raise(tile);
}

void GamePlayCore::OnChangePosForSync(const Tile& tile, float dy) {
    OnSetNewPosForSync(tile, tile->trans->Position().y + dy);
}

// The pass lasts as long as the clock says, so its end moves along.
void GamePlayCore::ReCaculateSync(const Tile& tile) {
    const double due = DueTime(*tile->noteData);
    // With the clock at 10 and the tile due at 12, both the clock and the length of the pass grow
    // by 2. The difference has to be taken before the clock is set.
    accumulatedDeltaTimeCurrentLoop += due - elapsedTime;
    elapsedTime = due;
    if (isPlaying && hasMusicBegun) PlaceMusicSoon();
    // The index stands one past the entry in force. If the entries begin at 0, 21 and 34, the
    // index is 3 and the clock goes back to 30, it falls to 2 and the speed of the entry at 21
    // returns. The first entry is never left.
    while (speedByTempoIdx > 1 && speedTempo[speedByTempoIdx - 1].x > elapsedTime)
        speedBegin = speedTempo[--speedByTempoIdx - 1].y;
}

bool GamePlayCore::CheckShouldRemoveDual(const Tile& prevTile) const {
    if (!previousHoldTile || !prevTile) return false;
    const auto [low, high] = std::minmax(previousHoldTile->lane, prevTile->lane);
    return low == 0 && high == MAX_LANE - 1;
}

void GamePlayCore::OnBeforeChangeNoteFollowSyncLine() {
    previousHoldTile = nullptr;
    // Looks for the first hold behind the front tile. CheckShouldRemoveDual and IsInHoldTile
    // depend on it, so this has to run before them.
    for (std::size_t i = 1; i < activeTiles.size() && !previousHoldTile; ++i)
        if (activeTiles[i] && activeTiles[i]->noteData->type == Hold) previousHoldTile = activeTiles[i];
}

bool GamePlayCore::IsInHoldTile(const Tile& tile) const {
    if (!previousHoldTile) return false;
    const float y = tile->trans->Position().y;
    // The lower edge counts as inside and the upper one does not, so a tile that starts just where
    // the hold ends is free of it.
    return y >= previousHoldTile->trans->Position().y && y < previousHoldTile->GetYTop();
}

}  // namespace gameplay
