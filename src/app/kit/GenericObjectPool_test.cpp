/*
 * Runs the pool, the instantiating helper, the input lock and the motion helpers inside a TestApp,
 * which steps frames and time by hand. The pool tests tell reuse from creation by object numbers
 * and by the order of idle copies. The others watch counters, positions and text that callbacks
 * leave behind.
 */
#include "app/kit/GenericObjectPool.h"

#include "app/kit/Debouncer.h"
#include "app/kit/EaseCalculator.h"
#include "app/kit/EventSystemController.h"
#include "app/kit/ExtendedGameObject.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

using Pool = GenericObjectPool;

TEST(ObjectPool, AThousandSpawnsMakeNoObject) {
    TestApp game;
    const auto prefab = Assets::Load<Template>("parts/waiting");
    Pool::CreatePool(prefab->Root(), 3);
    // Numbers rise by one with each object made, so a difference of 1 at the end proves that
    // nothing was made in the loop.
    const auto before = SceneObject::Make("Before")->Number();
    for (int i = 0; i < 1000; ++i) {
        const auto copy = Pool::Spawn(prefab->Root(), game.Owner(), {1, 2, 0});
        ASSERT_TRUE(copy->IsActiveInScene());
        ASSERT_EQ(copy->LocalPosition(), (Vector3{1, 2, 0}));
        // Three are live at most, at i = 2, 5, 8 and so on, which is just what the pool holds.
        if (i % 3 == 2) Pool::RecycleAll();
    }
    EXPECT_EQ(SceneObject::Make("After")->Number(), before + 1);
    EXPECT_TRUE(prefab->Root()->IsActive());
}

TEST(ObjectPool, GrowsSkipsTheDeadAndDestroysStrangers) {
    TestApp game;
    const auto prefab = SceneObject::Make("Spark")->AddComponent<RectTransform>();
    // No pool exists for the template yet, so the copy is not tracked.
    const auto stranger = Pool::Spawn(prefab);
    EXPECT_FALSE(Pool::IsSpawned(stranger));
    Pool::Recycle(stranger);
    EXPECT_FALSE(stranger);

    Pool::CreatePool(prefab, 3);
    // Three come from the queue and the fourth is made anew; recycling then leaves four idle.
    for (int i = 0; i < 4; ++i) Pool::Spawn(prefab);
    EXPECT_EQ(Pool::CountSpawned(prefab), 4);
    Pool::RecycleAll(prefab);
    const auto idle = Pool::GetPooled(prefab);
    ASSERT_EQ(idle.size(), 4u);
    // The front of the queue is now dead, so the next spawn must give the second.
    Destroy(idle[0]);
    EXPECT_EQ(Pool::Spawn(prefab)->Object(), idle[1]);
    Pool::DestroyAll(prefab);
    EXPECT_FALSE(idle[1] || idle[3]);
    EXPECT_EQ(Pool::CountAllPooled(), 0);
}

TEST(NewObjects, AreToldOfAtTheEndOfTheFrameWhenSomebodyListens) {
    TestApp game;
    int told = 0;
    ExtendedGameObject::OnObjectInstantiated->Add(game.Owner(), [&] { ++told; });
    const auto prefab = SceneObject::Make("Spark");
    prefab->SetPosition(Vector2{3, 4});
    // Made before Behaviour is set, this copy is not among the two that are told of.
    ExtendedGameObject::Instantiate(prefab);
    ExtendedGameObject::Behaviour = game.Owner()->AddComponent<RectTransform>();
    game.Owner()->SetPosition(Vector2{10, 0});
    // Under a parent at 10 the template's 3 counts as local and gives 13; with true the copy stays
    // at 3 in the world.
    EXPECT_EQ(ExtendedGameObject::Instantiate(prefab, game.Owner())->Position().x, 13);
    EXPECT_EQ(ExtendedGameObject::Instantiate(prefab, game.Owner(), true)->Position().x, 3);
    EXPECT_EQ(told, 0);
    game.Step();
    EXPECT_EQ(told, 2);
}

TEST(InputLock, HoldsUntilAllHaveLetGoOrAreGone) {
    TestApp game;
    const auto input = EventSystemController::Instance();
    const auto screen = SceneObject::Make("Screen");
    input->AddEventSystemLocker(game.Owner());
    input->AddEventSystemLocker(game.Owner());
    input->AddEventSystemLocker(screen);
    // One removal undoes both additions by the same owner, so only the screen still holds the
    // lock.
    input->RemoveEventSystemLocker(game.Owner());
    game.Step();
    EXPECT_FALSE(Pointers::IsEnabled());
    Destroy(screen);
    game.Step();
    EXPECT_TRUE(Pointers::IsEnabled());
}

TEST(MotionHelpers, EaseAndDebounce) {
    EXPECT_FLOAT_EQ(EaseCalculator::CalculatorProgress(0.25f, Ease::InQuad), 0.0625f);
    for (const auto even : {Ease::Unset, Ease::Flash, Ease(99)})
        EXPECT_EQ(EaseCalculator::CalculatorProgress(0.3f, even), 0.3f);
    EXPECT_EQ(EaseCalculator::GetFloatValue(10, 20, 1.5f, Ease::OutQuad), 20);
    EXPECT_EQ(EaseCalculator::GetFloatValue(10, 20, 2, -1, Ease::OutQuad), 10);

    TestApp game;
    Debouncer debouncer;
    std::string ran;
    for (const char* key : {"a", "b", "c"}) {
        debouncer.Debounce({game.Owner(), [&ran, key] { ran += key; }}, 1000);
        game.RunSeconds(0.3);
    }
    // Calls fall at 0, 0.3 and 0.6 seconds, and each restarts the wait. At 1.5 the last, due at
    // 1.6, has not run, whereas the first would have run at 1.0.
    game.RunSeconds(0.6);
    EXPECT_EQ(ran, "");
    game.RunSeconds(2);
    EXPECT_EQ(ran, "c");
}

}  // namespace
}  // namespace app
