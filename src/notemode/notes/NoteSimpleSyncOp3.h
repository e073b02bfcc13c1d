// A note that is tapped once.
#pragma once
#include "notemode/notes/NoteBase.h"

namespace notemode {

class NoteSimpleSyncOp3 : public NoteBase {
public:
    Ref<SceneObject> notePoint;  // optional: seen until it is pressed

    void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
               bool _isSilentNote) override;
    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    void EffectWhenFinish() override;
    void SetVisible();  // only to be looked at

    static void Describe(TypeBuilder<NoteSimpleSyncOp3>& t);
};

}  // namespace notemode
