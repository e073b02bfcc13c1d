// A gift box that travels beside a note, on the other half of the board. A tap collects it; nothing is lost with it.
#pragma once
#include "notemode/notes/NoteBase.h"

namespace notemode {

enum class BonusType : int { Diamond = 0, Life = 1 };

class NoteBonus : public NoteBase {
public:
    BonusType bonusType = BonusType::Diamond;
    Ref<NoteBase> noteFollow;

    void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
               bool _isSilentNote) override;
    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    void FinishBox();

    void OnFrame() override;
    static void Describe(TypeBuilder<NoteBonus>& t);

private:
    Ref<SpriteRenderer> body;  // fades with its picture
};

}  // namespace notemode
