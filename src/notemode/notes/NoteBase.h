// A block on the note board that can be pressed. The board takes it from a pool, sets it up for one note of the chart
// and parks it again; the note itself decides what a press does. Its object lies at its lower left corner, in board
// units, and bears its HitBox.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "notemode/CantivoGameplayData.h"

namespace engine {
class Camera;
}

namespace notemode {

// 3 perfect, 2 good, 1 the lowest. All three heights are in board units.
int GradeOfPress(float perfectLine, float finger, float noteCenter);

class NoteBase : public Component {
public:
    using Finger = Shared<TouchCover>;
    static constexpr int TapHeight = 480;
    static constexpr int NoteEnd_Track3 = 6;  // the event of the last note, in a chart of three sections

    // ---- set by its template; all but the first may be none

    Ref<SpriteRenderer> sprite;
    Asset<Sprite> pressNoteSimple, onNoteSimple;
    Ref<SpriteRenderer> sptLine;
    Ref<SpriteRenderer> addAvatar;  // shows a score that is reached here
    bool hideLineNoteWhenBestScore = false;

    // ---- which note it is now

    Shared<NoteData> data;
    Ref<NoteBase> dual_note_referen;  // the other of a pair
    bool isLongNote = false, isBonus = false;
    int tileIndex = 0;    // in the chart
    int globalIndex = 0;  // in the game
    int coffLoop = 0;     // the pass
    int indexColumn = 0;
    int height = TapHeight;
    bool isClickable = true;
    bool isFinish = false;
    bool isSilentNote = false;   // the second of a pair: no music, and not counted
    bool isNotSyncNote = false;  // its press tells nothing of the player's drift
    float distanTouchFalse = 0;  // the board's shift when it was set up
    Vector2 posNative;           // its place without that
    Finger touchCover;           // of the last press

    virtual void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
                       bool _isSilentNote);
    virtual void Reset();  // parks it
    // Finger and camera may be none.
    virtual void Press(const Finger& /*_touchCover*/, int /*mode*/, const Ref<Camera>& /*cam*/) {}
    virtual void OnKeepTouch() {}
    virtual void OnReleaseTouch() {}
    virtual void EffectWhenFinish() {}
    virtual float GetDistanceAcceptPass() const { return TapHeight; }
    virtual void FadeOut(float fadeDuration);

    void SetupInPool(const Ref<SceneObject>& _rootPool);
    bool IsClickable() const { return isClickable; }
    bool GetFinish() const { return isFinish; }
    void ResetClickable() { isClickable = true; }
    void RefeshUI() const;

    float Y() const { return Object()->LocalPosition().y; }
    bool TakesLane(int lane) const;  // itself, or with the other of its pair
    // When the screen's lower edge has passed these, it is missed (or plays itself), and it is parked.
    float GetTopHeightForPass() const { return Y() + (PlaysItself() ? -300 : GetDistanceAcceptPass()); }
    float GetTopHeightForReset() const { return Y() + float(height) + 400; }
    int GetModePerfect(Vector3 vecPerfect, Vector3 pressLocation) const;
    static bool PlaysItself();  // in auto play, and while the song is listened to

    static void Describe(TypeBuilder<NoteBase>& t);

protected:
    // Grows with the speed, so that a note can be hit about as long.
    void SizeHitBox(float atRest, float speed) const;
    // What every press of a waiting note sets going: drift, progress, music and theme; then the score.
    void ReportPress(const Ref<Camera>& cam) const;
    static void ScorePress(int mode);

private:
    Ref<SceneObject> poolRoot;
};

}  // namespace notemode
