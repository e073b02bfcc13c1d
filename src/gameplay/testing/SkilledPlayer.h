// Somebody with ten fingers who never errs, for tests and benchmarks: touches each tile when its middle meets the line,
// holds it as long as its note, follows ribbons, throws what has an arrow, and taps big ones as often as they ask.
//
//     SkilledPlayer player(app, core);
//     player.late = 0.06;                  // seconds
//     while (core->isPlaying) player.Frame();
#pragma once
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/big/BigTile.h"
#include "gameplay/tiles/flick/TileFlick.h"
#include "gameplay/tiles/slide/SlideTile.h"

namespace gameplay {

class SkilledPlayer {
public:
    SkilledPlayer(TestApp& app, Ref<GamePlayCore> core) : app(app), core(std::move(core)) {}

    double late = 0;

    void Frame(double seconds = 1.0 / 60) {
        line = core->syncLine->Position().y;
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

    bool IsDue(const TileBase& tile) const {
        const bool isLeftAlone = tile.noteData->type >= NoteDataType::Red_Tile_Single;
        return !isLeftAlone && !tile.isHit && !touched.contains(tile.globalIndex) &&
               core->elapsedTime >= core->DueTime(*tile.noteData) + late;
    }

    void Touch(const Ref<TileBase>& tile) {
        touched.insert(tile->globalIndex);
        const auto& note = *tile->noteData;
        const double length = note.durationScaleApplied / core->CurrentScale();
        if (tile.As<BigTile>() && note.numberOfTap > 1) {
            const double distance = length / note.numberOfTap;
            tapping.push_back({tile, core->elapsedTime + distance, distance, note.numberOfTap - 1});
        }
        const bool isShort = note.type == NoteDataType::Single || note.type == NoteDataType::Dual_Single;
        Press(tile, isShort || tile.As<BigTile>() ? 0 : core->elapsedTime + length);
    }
    void Press(const Ref<TileBase>& tile, double until) {
        nextFinger = (nextFinger + 1) % 10;
        const auto slide = tile.As<SlideTile>();
        const bool isWide = static_cast<bool>(tile.As<BigTile>());
        const float x = slide    ? slide->GetPosXByY(line)
                        : isWide ? tile->trans->Position().x
                                 : core->GetXByLane(tile->lane);
        app.Press(OnScreen({x, line}), nextFinger);
        fingers[nextFinger] = {tile, until};
    }
    void GoOnTapping() {
        for (auto& taps : tapping) {
            if (!taps.tile || taps.left <= 0 || core->elapsedTime < taps.next) continue;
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
                app.Release(finger->first);
                finger = fingers.erase(finger);
            }
        }
    }
    bool GoesOn(int number, Finger& finger) {
        ++finger.frames;
        if (!finger.tile || !core->isPlaying) return false;
        if (const auto slide = finger.tile.As<SlideTile>()) {
            app.Move(OnScreen({slide->GetPosXByY(line), line}), number);
            return slide->GetYTop() > line;
        }
        if (finger.tile.As<TileFlick>()) {
            const auto way = SwipeDetector::GetDirectionVector(GetNoteDirection(*finger.tile->noteData));
            const auto place = OnScreen({core->GetXByLane(finger.tile->lane), line});
            app.Move(place + way * static_cast<float>(60 * finger.frames), number);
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
