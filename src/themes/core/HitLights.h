// How the lake answers a lamp that is hit: light flashes on the water, rings open in the colour of the grade, the
// string swings, and a bead of light runs up to the thread: brightly for a perfect hit, hardly for a bad one. A held
// lamp is answered once more when it has burnt down. After the last lamp of a pass, and before the first of a quicker
// one, all strings shine in turn.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Dictionary.h"
#include "engine/scene/Component.h"
#include "engine/task/Routine.h"
#include "gameplay/core/HitPrecision.h"
#include "themes/Room.h"

namespace engine {
class LineRenderer;
class SpriteRenderer;
}  // namespace engine

namespace themes {

// How a grade looks.
struct HitShine {
    Color color;
    float strength = 1;  // of the light, from 0 to 1
    static void Describe(TypeBuilder<HitShine>& t);
};

// The light of one hit. It hides itself when it has faded.
class HitLight : public Component {
public:
    void Shine(float x, const HitShine& grade);
    void OnFrame() override;
    void OnLateFrame() override;  // after its clip
    static void Describe(TypeBuilder<HitLight>& t);

private:
    void Swing();

    std::vector<Ref<SpriteRenderer>> rings;
    std::vector<Ref<SpriteRenderer>> lights;  // as strong as the hit was good
    Ref<SpriteRenderer> lane;                 // one of them, in the colour of the grade
    Ref<SceneObject> drops;                   // only fly from good hits
    Ref<LineRenderer> string;
    float stringLength = 5.3f;
    float seconds = 0.52f;
    float elapsed = 0;
    float strength = 1;
};

class HitLights : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<HitLights>& t);

private:
    void OnGradeKnown(int lane, gameplay::HitPrecision grade);
    void OnHit(const gameplay::OnTileHit_PointerDownArgs& args);
    void OnCompleted(const Ref<gameplay::TileBase>& tile);
    void Shine(float x, gameplay::HitPrecision grade);
    Routine Celebrate();

    Ref<HitLight> light;  // template
    Dictionary<gameplay::HitPrecision, HitShine> grades;
    std::vector<Ref<HitLight>> pool;
    bool isNewHit = false;  // and not a tick of one that is held
};

}  // namespace themes
