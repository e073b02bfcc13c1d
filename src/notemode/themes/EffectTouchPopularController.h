// A theme's effects where its notes are touched. All lie in its template: a report only moves, shows or hides one. That
// of a tap goes by itself; that of a hold stays bound to its note until it is told of the end.
#pragma once
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace engine {
class Camera;
}

namespace notemode {

class EffectTouchPopularController : public Component {
public:
    Ref<Camera> myCam;  // else the board's, which a template cannot name
    std::vector<Ref<SceneObject>> effectSimpleNotes, effectMultiNotes;
    float AddYNoMulti = 0;  // lifts the effect of a hold, in units of its parent

    // Pixels of the screen for a tap, shares of it for a hold.
    void ShowEffectTouch(Vector3 vPos, int tileIndex, bool isLongNote);
    void EndedEffectLong(int index);
    const std::vector<Ref<SceneObject>>& getListMulti() const { return effectMultiNotes; }

    void OnStart() override { dicLong.assign(effectMultiNotes.size(), Free); }
    static void Describe(TypeBuilder<EffectTouchPopularController>& t);

private:
    static constexpr int Free = -1;

    void ShowTap(Vector2 world);
    // The first effect that is bound to `from` is bound to `to`; none where there is none.
    Ref<SceneObject> Rebind(int from, int to);

    std::vector<int> dicLong;  // for each effect of a hold, its note's place in the chart
};

}  // namespace notemode
