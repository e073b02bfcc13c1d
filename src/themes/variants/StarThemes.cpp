/*
 * Scenery is revealed star by star: each handler reads the number from the message, compares it
 * for equality and switches on what belongs to that number alone. Nothing shown is hidden again,
 * and the handlers do not pass the message on to the base class. ThemeWorldCup also runs a timed
 * cheer, while ThemeIndependenceDay and ThemeSummer share the random loop of ThemeWithLoop, which
 * holds one pending call per theme.
 */
#include "themes/variants/StarThemes.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"

namespace themes {

REGISTER_COMPONENT(QuillrootTheme);
REGISTER_COMPONENT(ThemeCommonSelection);
REGISTER_COMPONENT(ThemePepsi);
REGISTER_COMPONENT(ThemeSprunki);

void ThemeBlueSky::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) Show(chim, true);
    if (star != 3) return;
    Show(song, true);
    Show(botbien, true);
}

void ThemeBlueSky::Describe(TypeBuilder<ThemeBlueSky>& t) {
    t.Base<ThemeController>();
    t.Fields<&ThemeBlueSky::chim, &ThemeBlueSky::song, &ThemeBlueSky::botbien>();
}
REGISTER_COMPONENT(ThemeBlueSky);

void ThemeValley::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) Show(effectLacay, true);
    if (star == 3) Show(effectChim, true);
}

void ThemeValley::Describe(TypeBuilder<ThemeValley>& t) {
    t.Base<ThemeController>();
    t.Fields<&ThemeValley::effectLacay, &ThemeValley::effectChim>();
}
REGISTER_COMPONENT(ThemeValley);

// --- a cheer at each star

void ThemeWorldCup::OnEnable() {
    ThemeController::OnEnable();
    DimGoal();
}

void ThemeWorldCup::DimGoal() {
    // The first 0.1 is the alpha, the second the seconds.
    if (goalRend) FadeTo(goalRend, 0.1f, 0.1f);
}

void ThemeWorldCup::OnChangeActionPhase(const app::Message& message) {
    const auto star = message.data.Get<int>();
    // Any number gets past this, so crowns cheer like stars; only the clouds and smoke wait for
    // theirs.
    if (!star) return;
    if (goal) goal->Play();
    // A star 3 s after another moves the end to 8 s; without this the older call would stop the
    // new cheer after 2 s.
    goalEnds.Cancel();
    goalEnds = AfterReal(this, 5, [this] {
        if (goal) goal->Stop();
        DimGoal();
    });
    if (star == 1)
        for (const auto& cloud : {cloud1, cloud2}) Show(cloud, true);
    if (star == 2)
        for (const auto& smoke : {smoke1, smoke2}) Show(smoke, true);
}

void ThemeWorldCup::Describe(TypeBuilder<ThemeWorldCup>& t) {
    using T = ThemeWorldCup;
    t.Base<ThemeController>();
    t.Fields<&T::cloud1, &T::cloud2, &T::smoke1, &T::smoke2, &T::goal, &T::goalRend>();
}
REGISTER_COMPONENT(ThemeWorldCup);

// --- loops

void ThemeWithLoop::PlayAtRandom(const Ref<ClipPlayer>& clip, float shortest, float longest) {
    // Cancelled before the check, so passing a null clip simply ends the running loop.
    next.Cancel();
    if (!clip) return;
    // Copies the clip, since the reference may be gone when the call runs. The pause comes before
    // the first play too, and each later one counts from the start of the previous play.
    next = AfterReal(this, Random::Float(shortest, longest), [=, this] {
        if (clip) clip->Play();
        PlayAtRandom(clip, shortest, longest);
    });
}

void ThemeIndependenceDay::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    // The first play comes 5 to 14 s after the star, not with it.
    if (star == 1) PlayAtRandom(planes, 5, 14);
    for (const auto& firework : fireworks)
        if (star == 2 && firework) firework->ActiveEffect(minRandomFirework, maxRandomFirework);
}

void ThemeIndependenceDay::Describe(TypeBuilder<ThemeIndependenceDay>& t) {
    using T = ThemeIndependenceDay;
    t.Base<ThemeWithLoop>();
    t.Fields<&T::planes, &T::fireworks, &T::minRandomFirework, &T::maxRandomFirework>();
}
REGISTER_COMPONENT(ThemeIndependenceDay);

void ThemeSummer::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) PlayAtRandom(ballAnm, 8, 20);
    if (star == 2) Show(chim, true);
    for (const auto& cloud : clouds) {
        if (!cloud) continue;
        if (star == 1) {
            cloud->speed = speed_1_star_clouds;
            // With the default of 15 this gives 10; a speed under 5 would make it negative.
            cloud->randomDelay = speed_1_star_clouds - 5;
        }
        if (star == 3) cloud->rend->color = colorClouds;
    }
}

void ThemeSummer::Describe(TypeBuilder<ThemeSummer>& t) {
    using T = ThemeSummer;
    t.Base<ThemeWithLoop>();
    t.Fields<&T::ballAnm, &T::clouds, &T::speed_1_star_clouds, &T::chim, &T::colorClouds>();
}
REGISTER_COMPONENT(ThemeSummer);

}  // namespace themes
