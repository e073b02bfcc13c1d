// The older tap note, which the first-play tutorial derives from. It belongs to no board: its parent's units are board
// units, and a press only changes its look.
#pragma once
#include "notemode/notes/NoteBase.h"

namespace notemode {

class NoteSimple : public Component {
public:
    // Set by its template; all but the first may be none.
    Ref<SpriteRenderer> sprite;
    Asset<Sprite> pressNoteSimple, onNoteSimple;
    Ref<SceneObject> notePoint, poolRoot;

    Shared<NoteData> data;
    Shared<TouchCover> touchCover;
    int tileIndex = 0, indexColumn = 0, coffLoop = 0;
    int height = NoteBase::TapHeight;
    bool isLongNote = false, isBonus = false, isSilentNote = false, firstNote = false;
    bool isClickable = true, isFinish = false;

    virtual void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
                       bool _isSilentNote);
    virtual void Reset();
    virtual void Press(const Shared<TouchCover>& _touchCover, int mode, const Ref<Camera>& cam);
    virtual void OnKeepTouch() {}
    virtual void OnReleaseTouch() {}
    virtual void EffectWhenFinish();
    virtual float GetDistanceAcceptPass() const { return NoteBase::TapHeight; }
    int GetModePerfect(Vector3 vecPerfect, Vector3 pressLocation) const;

    static void Describe(TypeBuilder<NoteSimple>& t);

private:
    void Wait();
};

}  // namespace notemode
