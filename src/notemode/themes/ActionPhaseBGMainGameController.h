// On the root of a theme of the note mode, the template "ThemesActionPhase/" + its id: the scenery behind the lanes. It
// hears of each phase of the run (0 a new game, 1 to 3 stars, 4 to 6 crowns), of the speed and of the notes' touches,
// and may bring notes of its own. The base class answers nothing.
#pragma once
#include "app/MessageBus.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace notemode {

class NoteBase;

class ActionPhaseBGMainGameController : public Component {
public:
    Ref<SceneObject> perfectImg;  // the board takes it under its own line
    std::vector<Ref<Component>> notes;
    Asset<Sprite> noteStart;

    // The first of its notes that is a T; may be none.
    template <class T>
    Ref<T> GetNoteStyle() const {
        for (const auto& note : notes)
            if (const auto style = note.As<T>()) return style;
        return nullptr;
    }
    bool isHaveStyleNote() const { return notes.size() > 1; }

    virtual void OnChangeActionPhase(const app::Message&) {}
    virtual void OnChangeCameraSpeed(float) {}
    virtual void NoteTouched(bool /*touchOn*/, bool /*endRoundMidi*/) {}
    // Pixels of the screen for a tap, shares of it for a hold.
    virtual void NoteTouched(Vector3 /*wPos*/, int /*tileIndex*/, bool /*isLongNote*/) {}
    virtual void NoteTouched(const Ref<SceneObject>& /*target*/, int /*tileIndex*/, bool /*isLongNote*/) {}
    virtual void NoteEnded(int /*tileIndex*/) {}

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ActionPhaseBGMainGameController>& t);
};

}  // namespace notemode
