// Three small components of quite different kinds, for whoever writes a first one: a thing in the world, a part of a
// screen, and one that asks a service for something that takes time.
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/ContainerBuilder.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/task/TaskGroups.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

// --- A lamp that rocks on the water and is lit by a touch.
class RockingLamp : public Component, public PointerDownHandler {
public:
    Event<> OnLit;

    // The tween is kept because it has no end of its own: OnDisable must kill it, and each
    // enabling starts another.
    void OnEnable() override { rocking = RotateTo(Object(), 8, 1.5f).Loop(-1, Loops::BackAndForth); }
    void OnDisable() override { rocking.Kill(); }
    void OnPointerDown(const PointerEvent&) override {
        // The exchange sets the flag and hands back the old one, so only the first touch gets past
        // this line. A lamp that the file has lit already neither fades nor raises OnLit.
        if (std::exchange(isLit, true)) return;
        FadeTo(GetComponent<SpriteRenderer>(), 1, 0.3f);
        OnLit.Raise();
    }

    static void Describe(TypeBuilder<RockingLamp>& t) {
        t.Base<Component>();
        t.Field<&RockingLamp::isLit>();
    }

private:
    Tween rocking;
    bool isLit = false;  // the file may light it from the start
};
REGISTER_COMPONENT(RockingLamp);

TEST(Samples, ALampIsLitByATouch) {
    TestApp app({.game = false});
    SceneObject::Make("camera")->AddComponent<Camera>();
    const auto lamp = SceneObject::Make("lamp")->AddComponent<RockingLamp>();
    // The renderer may come after the lamp, which looks for it only when touched.
    const auto light = lamp->Object()->AddComponent<SpriteRenderer>();
    light->SetAlpha(0.2f);
    lamp->Object()->AddComponent<HitBox>();
    int lit = 0;
    lamp->OnLit.Add(app.Owner(), [&] { ++lit; });
    app.Tap({270, 585});
    app.Tap({270, 585});
    app.RunSeconds(0.5);
    EXPECT_EQ(lit, 1);
    EXPECT_EQ(light->color.a, 1);
    EXPECT_GT(lamp->Object()->Rotation(), 0);
}

// --- Counts down on a label and then closes; a button in the file may call Skip.
class ClosingTime : public Component {
public:
    Event<> OnClosed;

    void OnEnable() override { RunRoutine(CountDown(seconds)); }
    // The countdown is stopped first, or it could still reach its own Close and raise OnClosed a
    // second time.
    void Skip() {
        StopRoutines();
        Close();
    }

    static void Describe(TypeBuilder<ClosingTime>& t) {
        t.Base<Component>();
        t.Fields<&ClosingTime::number, &ClosingTime::seconds>();
        t.Operation<&ClosingTime::Skip>();
    }

private:
    // The number is written before each wait: from 2 it shows "2" at once, "1" after a second, and
    // closes after two. From 0 or less it closes without a wait and leaves the label alone.
    Routine CountDown(int from) {
        for (int left = from; left > 0; --left) {
            number->SetText(left);
            co_await Seconds(1);
        }
        Close();
    }
    // Listeners are told first, while the object is still there to be asked.
    void Close() {
        OnClosed.Raise();
        Destroy(Object());
    }

    Ref<Label> number;
    int seconds = 3;
};
REGISTER_COMPONENT(ClosingTime);

TEST(Samples, ACountdownRunsOutOrIsSkipped) {
    TestApp app({.game = false});
    const auto file =
        ReadJson(R"({ "components": [{ "is": "Canvas" }, { "is": "ClosingTime", "number": "@number", "seconds": 2 }],
        "id": "time", "children": [
        { "id": "number", "components": [{ "is": "Label" }] },
        { "name": "Skip", "components": [{ "is": "Button", "onClick": [{ "target": "@time:ClosingTime", "call": "Skip" }] }] }] })");
    int closed = 0;
    // The listener is added after Begin, which is early enough: a countdown from 2 has two waits
    // before it closes.
    const auto open = [&] {
        Ref<SceneObject> screen = BuildTree(*file, "sample");
        World::Get().Begin(*screen, nullptr);
        screen->GetComponent<ClosingTime>()->OnClosed.Add(app.Owner(), [&] { ++closed; });
        return screen;
    };
    auto screen = open();
    EXPECT_EQ(screen->GetInChildren<Label>()->Text(), "2");
    // The tenth of a second keeps the look clear of the tick itself; the next second then passes
    // the end at 2. A Ref to a destroyed object turns false, which shows that the screen has gone.
    app.RunSeconds(1.1);
    EXPECT_EQ(screen->GetInChildren<Label>()->Text(), "1");
    app.RunSeconds(1);
    EXPECT_TRUE(closed == 1 && !screen);

    screen = open();
    // The click reaches Skip by way of the onClick in the file, and no time runs before the check,
    // so the closing cannot come from the countdown.
    screen->GetInChildren<Button>()->Click();
    EXPECT_TRUE(closed == 2 && !screen);
}

// --- Asks the post office for today's gift, and thanks for it once.
class PostOffice : public Tracked {
public:
    // In seconds; above 2 the label gives up before the answer comes.
    float delay = 0.5f;
    Task<std::string> Gift(int day) {
        co_await RealSeconds(delay);
        co_return Format("{0} coins", day * 10);
    }
};

class GiftLabel : public Component {
public:
    void OnStart() override { Show(LifeToken()); }

    static void Describe(TypeBuilder<GiftLabel>& t) {
        t.Base<Component>();
        t.Inject<&GiftLabel::post>();
    }

private:
    // Shows dots until either the gift or the two seconds are over. The token goes into the wait
    // only, not into the request to the post office.
    Task<> Show(CancelToken life) {
        const auto text = GetComponent<Label>();
        text->SetText("...");
        // Asks for the day after the last one received: with 0 stored that is day 1, hence "10
        // coins".
        const auto gift = post->Gift(Settings::GetInt("gifts") + 1);
        // WhenAny tells which came first, 0 for the gift and 1 for the wait. After a wait that
        // won, the stored count stays as it was, so the same day is asked for next time.
        if (co_await WhenAny(gift, RealSeconds(2, life)) == 1) {
            text->SetText("Come again tomorrow");
            co_return;
        }
        text->SetText(gift.Result());
        Settings::SetInt("gifts", Settings::GetInt("gifts") + 1);
    }

    // The container fills this in, and it must do so before OnStart, which uses it at once.
    Ref<PostOffice> post;
};
REGISTER_COMPONENT(GiftLabel);

TEST(Samples, AGiftComesByPostUnlessItTakesTooLong) {
    TestApp app({.game = false});
    ContainerBuilder services;
    services.Register<PostOffice>(Lifetime::Singleton);
    const auto container = services.Build();
    // The object stays inactive until the post office is injected, so that OnStart does not run
    // without it. Three seconds are enough for either outcome.
    const auto show = [&] {
        const auto label = SceneObject::Make("gift");
        label->SetActive(false);
        label->AddComponent<Label>();
        container->Inject(label->AddComponent<GiftLabel>());
        label->SetActive(true);
        app.RunSeconds(3);
        return label->GetComponent<Label>()->Text();
    };
    EXPECT_EQ(show(), "10 coins");
    EXPECT_EQ(show(), "20 coins");
    // As a singleton, this is the very post office that the next label gets.
    container->Resolve<PostOffice>()->delay = 5;
    EXPECT_EQ(show(), "Come again tomorrow");
    // Still 2, for the gift that came too late was not counted.
    EXPECT_EQ(Settings::GetInt("gifts"), 2);
    container->Dispose();
}

}  // namespace
}  // namespace engine
