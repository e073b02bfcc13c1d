// Somebody with ten fingers who never errs, for tests and benchmarks: touches each tile when its middle meets the line,
// holds it as long as its note, follows ribbons, throws what has an arrow, and taps big and rapid ones as often as they
// ask.
//
//     SkilledPlayer player(app, core);
//     player.late = 0.06;                  // seconds
//     while (core->isPlaying) player.Frame();
#pragma once
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/big/BigTile.h"
#include "gameplay/tiles/drag/TileDragBase.h"
#include "gameplay/tiles/flick/TileFlick.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "gameplay/tiles/wide/TileSpam.h"

namespace gameplay {

// Each Frame first moves or lifts the fingers that are down, then presses the tiles that have come
// due, then makes the further taps that big and rapid tiles ask for, and only then steps the app.
// Touch decides how long a finger stays and Press which finger it is; GoesOn later judges by the
// tile's kind whether it remains down. Fingers, outstanding taps and touched indices live on
// between frames.
class SkilledPlayer {
public:
    SkilledPlayer(TestApp& app, Ref<GamePlayCore> core) : app(app), core(std::move(core)) {}

    // Below zero it touches early. With -0.06, a note of 0.5 s that is due at 2 is pressed at 1.94
    // and held until 1.94 + 0.5 + 0.06 = 2.5, its own end.
    double late = 0;
    bool hasOnePointer = false;  // a mouse: each press lets go of what was held
    bool hasKeys = false;        // one for each string, in place of fingers

    void Frame(double seconds = 1.0 / 60) {
        line = core->syncLine->Position().y;
        // Runs also when play has stopped, so that fingers still down are lifted and a flick can
        // be finished.
        MoveFingers();
        if (core->isPlaying) {
            for (const auto& tile : GamePlayCore::Tiles(core->activeTiles))
                if (tile && IsDue(*tile)) Touch(tile);
            GoOnTapping();
        }
        app.Step(seconds);
    }
    // The board waits for this one.
    void TouchNext() {
        const auto tile = core->NextTile();
        // Aims at the tile's middle, wherever it stands, instead of the sync line; the next Frame
        // sets the line back. There has to be a next tile.
        line = tile->trans->Position().y + tile->tileSizeY / 2;
        Touch(tile);
        app.Step();
    }

private:
    struct Finger {
        Ref<TileBase> tile;
        double until = 0;  // on the play clock
        int frames = 0;
    };
    struct Taps {
        Ref<TileBase> tile;
        double next = 0, distance = 0;
        int left = 0;
    };

    Vector2 OnScreen(Vector2 world) const { return core->cam->WorldToScreen(WithZ(world, 0)).XY(); }

    static bool IsRibbon(const Ref<TileBase>& tile) { return tile.As<SlideTile>() || tile.As<TileDragBase>(); }
    float MiddleAt(const Ref<TileBase>& tile, float y) const {
        if (const auto slide = tile.As<SlideTile>()) return slide->GetPosXByY(y);
        if (const auto dragged = tile.As<TileDragBase>()) return dragged->GetPosXByY(y);
        return tile.As<BigTile>() ? tile->trans->Position().x : core->GetXByLane(tile->lane);
    }

    bool IsDue(const TileBase& tile) const {
        // A press need not mark the tile as hit at once, so touched keeps it from being pressed
        // again in the frames after.
        return !IsOptional(tile.noteData->type) && !tile.isHit && !touched.contains(tile.globalIndex) &&
               core->elapsedTime >= core->DueTime(*tile.noteData) + late;
    }

    void Touch(const Ref<TileBase>& tile) {
        touched.insert(tile->globalIndex);
        const auto& note = *tile->noteData;
        const double length = note.durationScaleApplied / core->CurrentScale();
        if (const auto rapid = tile.As<TileSpam>()) {
            // Due at once, so GoOnTapping makes the first tap in this same frame if the tile is in
            // its tap phase. The factor taps faster than asked: every 0.08 for an interval of 0.1.
            tapping.push_back({tile, core->elapsedTime, rapid->TapInterval() * 0.8, rapid->TapsLeft()});
            // GoOnTapping rests while play is stopped, so this tap is made here.
            if (!core->isPlaying) Press(tile, 0);
            return;
        }
        if (tile.As<BigTile>() && note.numberOfTap > 1) {
            // With a length of 1 and four taps, the press below is the first, and the other three
            // follow at 0.25, 0.5 and 0.75.
            const double distance = length / note.numberOfTap;
            tapping.push_back({tile, core->elapsedTime + distance, distance, note.numberOfTap - 1});
        }
        // For a big tile the end of 0 is already past, so the finger lifts at the next
        // MoveFingers.
        Press(tile, tile.As<BigTile>() ? 0 : core->elapsedTime + length - std::min(late, 0.0));
    }
    void Press(const Ref<TileBase>& tile, double until) {
        if (!hasOnePointer) nextFinger = hasKeys ? tile->lane : (nextFinger + 1) % 10;
        if ((hasOnePointer || hasKeys) && fingers.contains(nextFinger)) Release(nextFinger);
        fingers[nextFinger] = {tile, until};
        if (hasKeys) return Touches::OnFingerKey.Raise(nextFinger, true, 0);
        // Who is late on a ribbon aims at its lower end, for only that takes a press.
        const float highest = tile->trans->Position().y + 0.95f * tile->tileSizeY;
        const float y = IsRibbon(tile) ? std::min(line, highest) : line;
        app.Press(OnScreen({MiddleAt(tile, y), y}), nextFinger);
    }
    void Release(int number) { hasKeys ? Touches::OnFingerKey.Raise(number, false, 0) : app.Release(number); }
    void Move(int number, Vector2 place) {
        if (!hasKeys) app.Move(place, number);
    }
    void GoOnTapping() {
        for (auto& taps : tapping) {
            if (!taps.tile || taps.left <= 0 || core->elapsedTime < taps.next) continue;
            // The planned time stays as it is while the tile waits, so taps put off are made up at
            // one a frame.
            if (const auto rapid = taps.tile.As<TileSpam>(); rapid && !rapid->IsInTapPhase()) continue;
            // Counts from the planned time, not from now, so that frame lengths don't add up to a
            // drift.
            taps.next += taps.distance;
            --taps.left;
            Press(taps.tile, 0);
        }
        std::erase_if(tapping, [](const Taps& taps) { return !taps.tile || taps.left <= 0; });
    }

    void MoveFingers() {
        for (auto finger = fingers.begin(); finger != fingers.end();) {
            if (GoesOn(finger->first, finger->second)) {
                ++finger;
            } else {
                Release(finger->first);
                finger = fingers.erase(finger);
            }
        }
    }
    bool GoesOn(int number, Finger& finger) {
        ++finger.frames;
        if (!finger.tile || (!core->isPlaying && !finger.tile.As<TileFlick>())) return false;
        if (IsRibbon(finger.tile)) {
            Move(number, OnScreen({MiddleAt(finger.tile, line), line}));
            // A ribbon is held by its shape, not by until: the finger lifts once the top is down
            // at the line.
            return finger.tile->GetYTop() > line;
        }
        if (finger.tile.As<TileFlick>()) {
            const auto way = SwipeDetector::GetDirectionVector(GetNoteDirection(*finger.tile->noteData));
            const auto place = OnScreen({core->GetXByLane(finger.tile->lane), line});
            // 60, 120, then 180 pixels from the lane's middle in three calls; the third also lifts
            // the finger.
            Move(number, place + way * static_cast<float>(60 * finger.frames));
            return finger.frames < 3;
        }
        return core->elapsedTime < finger.until;
    }

    TestApp& app;
    Ref<GamePlayCore> core;
    float line = 0;  // in the world
    std::map<int, Finger> fingers;
    std::vector<Taps> tapping;
    std::set<int> touched;  // by the tile's index
    int nextFinger = 0;
};

}  // namespace gameplay
