// Plays a note board with fingers: each note when its middle has come down to the height at which he presses, and
// holds until they are complete.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"
#include "notemode/board/Surroundings.h"
#include "notemode/notes/NoteMultiSyncOp3.h"

namespace notemode {

class NotePlayer {
public:
    explicit NotePlayer(TestApp& app) : app(app) {}

    float above = 0;  // board units over the line that is seen
    int presses = 0;

    static Vector2 Pixels(Vector2 onBoard) {
        return Board().noteCamera->WorldToScreen(WithZ(Board().lineRoot->ToWorld(onBoard), 0)).XY();
    }
    static float Line() { return Board().GetBottomPosition().y + NoteBase::TapHeight; }
    static float MiddleOfLane(int lane) { return Board().tileWidth() * (float(lane) + 0.5f); }

    void TapStart() const { app.Tap(Pixels(Board().startObj->LocalPosition().XY() + Vector2{135, 240})); }

    void Frame() {
        for (auto held = fingers.begin(); held != fingers.end();) {
            const auto hold = held->second.As<NoteMultiSyncOp3>();
            const bool staysDown = hold && hold->isActive && !hold->isMoveComplete;
            if (!staysDown) Touches::Feed({held->first, FingerReport::Up, {}});
            held = staysDown ? std::next(held) : fingers.erase(held);
        }
        const auto due = Board().GetLastNoteCanTouch();
        if (due && Board().gameplay->IsRunning() && due->Y() + Config().NOTE_CENTER <= Line() + above) {
            Press(due);
            if (due->dual_note_referen) Press(due->dual_note_referen);
        }
        app.Step();
    }

private:
    void Press(const Ref<NoteBase>& note) {
        const Vector2 place{MiddleOfLane(note->indexColumn), Line() + above};
        Touches::Feed({++presses, FingerReport::Down, Pixels(place)});
        fingers[presses] = note;
    }

    TestApp& app;
    std::map<std::int64_t, Ref<NoteBase>> fingers;
};

}  // namespace notemode
