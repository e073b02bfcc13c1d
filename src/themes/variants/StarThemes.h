// Kinds of themes whose shore comes to life as the stars are earned (the message ActionPhaseBG: 1 to 3 are stars, 4 to
// 6 crowns), and those that add nothing to their template. The names of classes and fields are keys that templates and
// catalogues use; they say nothing about what is drawn.
#pragma once
#include "engine/motion/After.h"
#include "themes/variants/ThemeNormal.h"

namespace themes {

class CloudsMove;
class FireworkShow;

class QuillrootTheme : public ThemeController {};
class ThemeCommonSelection : public ThemeController {};
class ThemePepsi : public ThemeController {};
class ThemeSprunki : public ThemeNormal {};

class ThemeBlueSky : public ThemeController {
public:
    Ref<SceneObject> chim;           // from the first star
    Ref<SceneObject> song, botbien;  // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeBlueSky>& t);
};

class ThemeValley : public ThemeController {
public:
    Ref<SceneObject> effectLacay;  // from the first star
    Ref<SceneObject> effectChim;   // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeValley>& t);
};

class ThemeWorldCup : public ThemeController {
public:
    Ref<SceneObject> cloud1, cloud2;  // from the first star
    Ref<SceneObject> smoke1, smoke2;  // from the second
    Ref<ClipPlayer> goal;             // for five seconds at each star and crown
    Ref<SpriteRenderer> goalRend;     // faint in between

    void OnEnable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeWorldCup>& t);

private:
    void DimGoal();

    DelayedCall goalEnds;
};

// Plays a clip again and again, after pauses of random length in real time.
class ThemeWithLoop : public ThemeController {
protected:
    void PlayAtRandom(const Ref<ClipPlayer>& clip, float shortest, float longest);  // in place of the loop before

private:
    DelayedCall next;
};

class ThemeIndependenceDay : public ThemeWithLoop {
public:
    Ref<ClipPlayer> planes;                    // from the first star
    std::vector<Ref<FireworkShow>> fireworks;  // from the second
    float minRandomFirework = 2, maxRandomFirework = 4;

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeIndependenceDay>& t);
};

class ThemeSummer : public ThemeWithLoop {
public:
    Ref<ClipPlayer> ballAnm;  // from the first star, when the clouds hurry, too
    std::vector<Ref<CloudsMove>> clouds;
    float speed_1_star_clouds = 15;    // seconds for a crossing
    Ref<SceneObject> chim;             // from the second
    Color colorClouds = Color::White;  // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeSummer>& t);
};

}  // namespace themes
