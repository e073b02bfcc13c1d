/*
 * Plays decorations on a test board and checks what can be seen of them after some time. A test
 * puts a theme's part or a small description of an object on the board, lets the app's clock run,
 * and compares places, sizes, colours and rates with the component's fields or with fixed numbers.
 * Several tests hide and show an object, or ask twice, to prove that the second start takes the
 * place of the first.
 */
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "themes/decor/Arrangers.h"
#include "themes/decor/HitReactive.h"
#include "themes/decor/Motions.h"
#include "themes/decor/SpectrumController.h"
#include "themes/decor/SpringEffect.h"
#include "themes/decor/SpriteAnimators.h"
#include "themes/testing/ThemeBoard.h"

namespace themes {
namespace {

class Decor : public testing::Test, protected ThemeBoard {};

TEST_F(Decor, FireworksBurstWithinTheirLimitsAndAskingAgainDoesNotDoubleThem) {
    const auto show = PutOn<FireworkShow>("parts/firework");
    // The second call must cancel the burst that waits from the first. Two chains side by side
    // would soon burst less than 2 seconds apart and fail the check of the pause below.
    for (int i = 0; i < 2; ++i) show->ActiveEffect(2, 4);
    for (int burst = 0; burst < 6; ++burst) {
        const auto before = show->tfMain->LocalPosition();
        const double since = Time::Game();
        // The longest pause is 4 seconds; the extra 0.1 leaves room for the frame in which the
        // burst shows.
        ASSERT_TRUE(app.RunUntil([&] { return show->tfMain->LocalPosition() != before; }, 4.1));
        EXPECT_GE(Time::Game() - since, 1.99);
        EXPECT_TRUE(Rect::FromCorners(show->bottomLeft, show->topRight).Contains(show->tfMain->LocalPosition().XY()));
        EXPECT_NEAR(show->tfMain->LocalScale().x, 100, 30);
    }
}

TEST_F(Decor, WhatIsHiddenAndShownGoesOnAsOne) {
    const auto cloud = PutOn<CloudsMove>("parts/cloud");
    const auto firefly = Build<RandomPosMove>(R"({ "template": "themes/parts/firefly" })");
    const auto light = Build<LightFade>(R"({ "template": "themes/parts/window" })");
    const float full = light->rend->color.a;
    cloud->speed = 2;
    app.RunSeconds(3);
    // All three are hidden in the midst of their motion and then shown, so each has something old
    // to drop.
    for (const bool on : {false, true})
        for (const auto& each : {cloud->Object(), firefly->Object(), light->Object()}) each->SetActive(on);
    int crossings = 0;
    float brightest = 0, dimmest = 1;
    for (int frame = 0; frame < 60 * 20; ++frame) {
        const float x = cloud->tfMove->LocalPosition().x, y = firefly->Object()->LocalPosition().y;
        const float size = firefly->Object()->LocalScale().x;
        app.Step();
        // The x falls only when the cloud is put back at its start, so this counts finished
        // crossings. A crossing takes 2 seconds; with a pause of up to 2 more, 20 seconds hold
        // about 5 to 10 of them. A second chain left over from before would disturb the count.
        crossings += cloud->tfMove->LocalPosition().x < x;
        // A firefly of almost no size is exempt, because it may jump to a new and lower start.
        if (size > 0.01f) ASSERT_GE(firefly->Object()->LocalPosition().y, y - 0.001f);
        brightest = std::max(brightest, light->rend->color.a);
        dimmest = std::min(dimmest, light->rend->color.a);
    }
    EXPECT_TRUE(crossings >= 4 && crossings <= 10) << crossings;
    // Full brightness comes back only if showing restores the alpha noted at creation, not the one
    // it was hidden with.
    EXPECT_NEAR(brightest, full, 0.01f);
    EXPECT_NEAR(dimmest, light->fadeEndValue, 0.01f);
}

TEST_F(Decor, SparklesGrowAndVanishOverAndOver) {
    for (const auto& [name, largest] : {std::pair("parts/twinkle", 0.7f), std::pair("parts/sparkle", 0.6f)}) {
        PutOn<Component>(name);
        const auto size = [&] { return shown->LocalScale().x; };
        // The second round proves that the sparkle begins again after it has vanished.
        for (int round = 0; round < 2; ++round) {
            EXPECT_TRUE(app.RunUntil([&] { return size() >= largest - 0.001f; }, 3.2)) << name;
            EXPECT_TRUE(app.RunUntil([&] { return size() <= 0; }, 1.7)) << name;
        }
    }
}

TEST_F(Decor, ADissolveWaitsForTheGame) {
    const auto effect = Build<SpriteDissolveEffect>(R"({ "components": [
        { "is": "SpriteRenderer", "material": "themes/ember_edge" }, { "is": "SpriteDissolveEffect", "_maxRate": 2 }] })");
    const auto rate = [&] { return effect->GetComponent<SpriteRenderer>()->material->GetFloat("_Rate"); };
    app.RunSeconds(0.5);
    EXPECT_EQ(rate(), 3);  // the material's own
    core->OnGameStart.Raise(0);
    // Showing it again after the game has started begins the dissolve at 0, where before the start
    // the material was left alone.
    for (const bool on : {false, true}) effect->Object()->SetActive(on);
    EXPECT_EQ(rate(), 0);
    app.RunSeconds(0.5);
    EXPECT_NEAR(rate(), 1.5f, 0.1f);
    app.RunSeconds(0.2);
    EXPECT_EQ(rate(), 2);
    // In reverse the rate sets out from _maxRate, here 2, and falls to 0.
    effect->_reverse = true;
    effect->PlayDissolve();
    EXPECT_EQ(rate(), 2);
    app.RunSeconds(1.1);
    EXPECT_EQ(rate(), 0);
}

TEST_F(Decor, BarsLightTheirSegmentsAndStayTallAfterAnEarlyRelease) {
    const auto row = PutOn<SpectrumController>("rockconcert");
    ASSERT_EQ(row->listContent.size(), 16u);
    const auto bar = row->listContent[0];
    EXPECT_NEAR(row->listContent[15]->Object()->LocalPosition().x, 15 * row->size, 0.001f);
    const auto lit = [](const auto& half) {
        return std::ranges::count_if(half, [](auto s) { return s->IsEnabled(); });
    };
    struct {
        float value;
        int most, mode, above, below;
    } cases[] = {{1, 3, 1, 3, 3}, {0, 3, 1, 0, 0}, {-1, 3, 0, 0, 3}, {0.7f, 3, 0, 2, 0}, {-1, 5, 1, 4, 4}};
    for (const auto& [value, most, mode, above, below] : cases) {
        bar->Show(value, most, mode, 0);
        EXPECT_EQ(lit(bar->listTop), above) << value;
        EXPECT_EQ(lit(bar->listBot), below) << value;
    }
    row->NoteTouch(true, false);
    // The releases come about 0.6, 1.2 and 2.3 seconds after the touch. The first two leave the
    // bars tall, and only the last finds them low.
    for (const auto& [wait, isTall] : {std::pair(0.6, true), std::pair(0.6, true), std::pair(1.1, false)}) {
        app.RunSeconds(wait);
        row->NoteTouch(false, false);
        EXPECT_EQ(row->IsHit(), isTall);
    }
    row->PlaySpectrum();
    EXPECT_TRUE(row->IsHit());
}

TEST_F(Decor, LightsSwellNearAFingerAndRestAgain) {
    const auto manager = PutOn<SpringEffectManager>("theme_07");
    const auto lights = manager->Object()->GetAllInChildren<SpringyObjectEffect>();
    const auto near = lights[9], far = lights[0];
    const auto place = near->Object()->LocalPosition();
    const auto color = near->GetComponent<Image>()->color;
    // A light at rest is disabled; the press has to wake it, and it must go back to sleep once it
    // has settled.
    EXPECT_FALSE(near->IsEnabled());
    app.Press(Pixels(near->Object()->Position().XY()));
    app.RunSeconds(0.6);
    EXPECT_NEAR(near->Object()->LocalScale().x, 1.53f, 0.08f);
    EXPECT_NE(near->GetComponent<Image>()->color, color);
    EXPECT_EQ(far->Object()->LocalScale().x, 1);
    app.Release();
    app.RunSeconds(0.6);
    EXPECT_NEAR(near->Object()->LocalScale().x, 1, 0.01f);
    EXPECT_FALSE(near->IsEnabled());
    // The place is compared exactly, so even a small drift left over from the swelling would fail.
    EXPECT_EQ(near->Object()->LocalPosition(), place);

    // A point far off the screen must not become a centre of force.
    manager->AddScreenPositionToForceCenters({-5000, 0});
    EXPECT_TRUE(manager->ActiveForceCenters.empty());
    // Only the left arrow has a place. The right one therefore adds no centre and logs one line
    // instead.
    manager->keysToApplyForce = {SpringEffectManager::LeftArrow};
    manager->positionsToApplyForce = {far->Object()};
    const LogLines log;
    manager->TriggerPositionLeft();
    manager->TriggerPositionRight();
    ASSERT_EQ(manager->ActiveForceCenters.size(), 1u);
    EXPECT_NEAR(manager->ActiveForceCenters[0].x, far->Object()->LocalPosition().x, 0.1f);
    EXPECT_EQ(log.Count("does not have a mapped position"), 1);
}

TEST_F(Decor, FirefliesHurryWhileATileIsPressedAndGlossTakesTheMood) {
    const auto modifier = PutOn<ParticleSystemModifierOnHit>("theme_01");
    const auto swarm = modifier->particleSystemToModify;
    const float rate = swarm->rate;
    // This release starts the way back, and the press 0.1 seconds later has to stop it. If it ran
    // on, the speed would be down to idle after the second that follows, not at 3.
    modifier->OnHitRelease();
    app.RunSeconds(0.1);
    modifier->OnHitPress();
    app.RunSeconds(1);
    EXPECT_EQ(swarm->simulationSpeed, 3);
    EXPECT_EQ(swarm->rate, 2 * rate);
    modifier->OnHitRelease();
    app.RunSeconds(0.25);
    // With an idle speed of 1, a speed of 2 is halfway back from 3.
    EXPECT_NEAR(swarm->simulationSpeed, 2, 0.15f);
    app.RunSeconds(0.3);
    EXPECT_EQ(swarm->rate, rate);

    Announce(::app::MessageBusType::MoodColorChange, Color::Cyan);
    // A message that carries a number instead of a colour must leave the cyan in place.
    Announce(::app::MessageBusType::MoodColorChange, 3);
    EXPECT_EQ(Assets::Load<Material>("themes/gloss")->GetColor("_GlowTintColor2"), Color::Cyan);
}

TEST_F(Decor, AColumnIsCentredAndPutAtAnEdge) {
    const auto column = Build<SpriteArranger>(R"({ "id": "it", "position": [0, 2], "components": [
        { "is": "SpriteArranger", "spriteTemplate": "themes/parts/rung", "count": 3 },
        { "is": "ScreenEdgeAligner", "objects": [{ "target": "@it", "edge": "Right", "offset": 1 }] }] })");
    app.Step();
    // The start has already arranged the column once, so this call must replace the three sprites;
    // adding to them would give six.
    column->Arrange();
    app.Step();
    ASSERT_EQ(column->Object()->ChildCount(), 3);
    // One step is the sprite's height of 1 and the spacing of 0.2, both defaults, and the first of
    // three lies one step above the middle.
    EXPECT_FLOAT_EQ(column->Object()->FindChild("Sprite_00")->LocalPosition().y, 1.2f);
    EXPECT_FLOAT_EQ(column->Object()->FindChild("Sprite_02")->LocalPosition().y, -1.2f);
    EXPECT_NEAR(column->Object()->Position().x, core->cam->WorldBounds().Max().x - 1, 0.001f);
    EXPECT_EQ(column->Object()->Position().y, 2);
}

}  // namespace
}  // namespace themes
