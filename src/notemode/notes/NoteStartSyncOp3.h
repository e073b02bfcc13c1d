// The note that starts the game. It is no note of the chart, and is never pooled.
#pragma once
#include "app/MessageBus.h"
#include "notemode/notes/NoteBase.h"

namespace notemode {

class NoteStartSyncOp3 : public NoteBase {
public:
    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    void ResetForNewGame();
    void RedeshUI() const;

    void OnEnable() override { app::MessageBus::Subscribe(Listeners()); }
    void OnDisable() override { app::MessageBus::Unsubscribe(Listeners()); }
    static void Describe(TypeBuilder<NoteStartSyncOp3>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnChangeTilesThems(const app::Message&) { RedeshUI(); }

    Ref<SceneObject> UIcurrent, UIThemes;  // the plain look, and the theme's
    Ref<SpriteRenderer> tileStyles;
};

}  // namespace notemode
