// What the phases of a run bring to a scenery. A plain theme and its reskin react alike, but derive from different
// classes, so each takes one of these as its second base. What has been shown stays; waits are in real time.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "notemode/Room.h"

namespace engine {
class ClipPlayer;
}
namespace navigation {
class VisualState;
}
namespace themes {
class CloudsMove;
class SpectrumController;
}  // namespace themes

namespace notemode {

// Plays the clip again and again, with waits between the two bounds, for as long as its player lives.
void PlayNowAndThen(const Ref<ClipPlayer>& player, float least, float most);

struct CoastDecor {
    Ref<SceneObject> chim, song, botbien;  // birds, waves and spray

    void React(int phase) const;
    static void DescribeDecor(auto& t) {
        t.template Fields<&CoastDecor::chim, &CoastDecor::song, &CoastDecor::botbien>();
    }
};

struct ValleyDecor {
    Ref<SceneObject> effectLacay, effectChim;  // leaves and birds

    void React(int phase) const;
    static void DescribeDecor(auto& t) { t.template Fields<&ValleyDecor::effectLacay, &ValleyDecor::effectChim>(); }
};

struct SummerDecor {
    Ref<SceneObject> chim;
    std::vector<Ref<themes::CloudsMove>> clouds;
    Ref<ClipPlayer> ballAnm;         // optional
    float speed_1_star_clouds = 15;  // seconds for a crossing, from the first star on
    Color colorClouds = Color::White;

    void React(int phase) const;
    void LoopBall() const;
    static void DescribeDecor(auto& t) {
        using D = SummerDecor;
        t.template Fields<&D::chim, &D::clouds, &D::ballAnm, &D::speed_1_star_clouds, &D::colorClouds>();
    }
};

struct RockDecor {
    Ref<SceneObject> fireUp, musicNote1, musicNote2;
    Ref<themes::SpectrumController> spectrum;
    std::vector<Ref<SpriteRenderer>> effects;  // the audience's lights, which take turns
    Sequence tween;                            // their present step; the theme kills it when it goes

    void React(int phase) const;
    void PlayEffectAudience(int indexShow);
    void Answer(bool touchOn, bool endRoundMidi) const;
    static void DescribeDecor(auto& t) {
        using D = RockDecor;
        t.template Fields<&D::fireUp, &D::musicNote1, &D::musicNote2, &D::spectrum, &D::effects>();
    }
};

struct WorldCupDecor {
    Ref<SceneObject> smoke1, smoke2, cloud1, cloud2;
    Ref<ClipPlayer> goal;  // runs for a while at every phase, also at a new game
    Ref<SpriteRenderer> goalRend;

    void React(int phase) const;
    void DimGoal() const;
    static void DescribeDecor(auto& t) {
        using D = WorldCupDecor;
        t.template Fields<&D::smoke1, &D::smoke2, &D::cloud1, &D::cloud2, &D::goal, &D::goalRend>();
    }
};

struct PopularDecor {
    static constexpr float FADE_DURATION = 2;

    Ref<navigation::VisualState> bgVS;           // a state for each phase
    std::vector<Ref<SceneObject>> effectsPhase;  // and an object, which comes when the last veil has faded
    std::vector<Ref<SpriteRenderer>> blurEffect;

    void React(int phase) const;
    void HideVeils() const;
    void OnChangeBGPhase(int phase) const;
    void OnActiveEffect(int phase) const;
    static void DescribeDecor(auto& t) {
        using D = PopularDecor;
        t.template Fields<&D::bgVS, &D::effectsPhase, &D::blurEffect>();
    }
};

}  // namespace notemode
