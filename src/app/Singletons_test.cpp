/*
 * Checks for the singleton bases when an instance is found, made, replaced or refused. The small
 * classes below each take one base, so each has an instance of its own. Some tests destroy objects
 * or end the game midway, as the bases differ most in what Instance() answers then.
 */
#include "app/Singletons.h"

#include "engine/testing/TestApp.h"

namespace app {
namespace {

class Kept : public MonoSingleton<Kept> {
public:
    static void Describe(TypeBuilder<Kept>& t) { t.Base<Component>(); }
};
class Brief : public SingletonMono<Brief> {
public:
    static void Describe(TypeBuilder<Brief>& t) { t.Base<Component>(); }
};
class Lasting : public SingletonMonoDontDestroy<Lasting> {
public:
    static void Describe(TypeBuilder<Lasting>& t) { t.Base<Component>(); }
};
class Placed : public kit::SingletonMono<Placed> {
public:
    // Counts the calls of Init(), which must come once, for the first instance only.
    int inits = 0;
    static void Describe(TypeBuilder<Placed>& t) { t.Base<Component>(); }

protected:
    void Init() override { ++inits; }
};
class Daily : public daily::MonoSingleton<Daily> {
public:
    static void Describe(TypeBuilder<Daily>& t) { t.Base<Component>(); }
};
class Plain : public plain::Singleton<Plain> {
public:
    int count = 0;
};
class Disposed : public kit::SingletonBase<Disposed> {
public:
    void OnInstantiate() override { ++made; }
    static inline int made = 0;

private:
    // Lets the base call the private constructor.
    friend kit::SingletonBase<Disposed>;
    Disposed() = default;
};

TEST(Singletons, AreFoundBeforeTheyAreMade) {
    TestApp game;
    // Placed by hand before the first use, so Instance() must find this one and not make another.
    const auto placed = game.Owner()->AddComponent<Kept>();
    EXPECT_EQ(Kept::Instance(), placed);

    // Neither of these two questions may make an instance; the call of Instance() after them does.
    EXPECT_FALSE(Brief::IsInstanceValid());
    EXPECT_FALSE(Brief::GetInstance(false));
    EXPECT_EQ(Brief::Instance()->Object()->Name(), "[@Brief]");
    EXPECT_TRUE(Brief::IsInstanceValid());
    // With true the scenes are searched again, and the search finds the one just made.
    EXPECT_EQ(Brief::GetInstance(true), Brief::Instance());
}

TEST(Singletons, AreMadeAnewWhenTheirObjectHasGone) {
    TestApp game;
    // The second round starts with the instance that replaced the first one, and so checks that
    // the replacement behaves alike.
    for (int i = 0; i < 2; ++i) {
        const auto first = Kept::Instance();
        EXPECT_EQ(first->Object()->Name(), "Kept");
        Destroy(first->Object());
        // No step lies between: a destroyed instance counts as gone at once, and the next use
        // makes another.
        EXPECT_NE(Kept::Instance(), first);
        Destroy(Lasting::Instance()->Object());
        EXPECT_FALSE(Lasting::IsInstanceValid());
        game.Step();
    }
}

// Asks for the singleton while the object that carries both is being taken down.
class Farewell : public Component {
public:
    void OnDisable() override { *met = Kept::Instance(); }
    static inline Static<Ref<Kept>> met;
    static void Describe(TypeBuilder<Farewell>& t) { t.Base<Component>(); }
};

TEST(Singletons, AnswerThoseWhoEndWithThem) {
    TestApp game;
    const auto scene = SceneObject::Make("scene");
    scene->AddComponent<Farewell>();
    const auto kept = scene->AddComponent<Kept>();
    EXPECT_EQ(Kept::Instance(), kept);
    Destroy(scene);
    game.Step();
    EXPECT_EQ(*Farewell::met, kept);
    // Had Instance() made a new one during the farewell, it would sit on an object of its own,
    // kept across scenes, and be found here.
    EXPECT_TRUE(Scenes::FindAll<Kept>().empty()) << "none is made anew";
}

TEST(Singletons, ThatScenesBringKeepTheFirst) {
    TestApp game;
    // This base never makes one itself, so the answer is none until a component is added.
    EXPECT_FALSE(Placed::Instance());
    EXPECT_FALSE(Daily::Instance());
    const auto first = game.Owner()->AddComponent<Placed>();
    // Finds the first in place and destroys itself in OnCreate, before any Init().
    const auto second = game.Owner()->AddComponent<Placed>();
    const auto daily = game.Owner()->AddComponent<Daily>();
    game.Owner()->AddComponent<Daily>();
    game.Step();
    EXPECT_EQ(Placed::Instance(), first);
    EXPECT_EQ(first->inits, 1);
    EXPECT_FALSE(second);
    EXPECT_EQ(Daily::Instance(), daily);
}

TEST(Singletons, WithoutAComponentAreMadeAtTheFirstUse) {
    TestApp game;
    Plain::Instance()->count = 3;
    EXPECT_EQ(Plain::Instance()->count, 3);

    // The counter is static and outlives a test, so it starts anew here.
    Disposed::made = 0;
    const auto first = Disposed::Instance();
    EXPECT_EQ(Disposed::Instance(), first);
    // Disposing drops the base's hold on the object; with that it is deleted, and first turns to
    // none.
    first->Dispose();
    EXPECT_FALSE(first);
    EXPECT_NE(Disposed::Instance(), first);
    // One for the first use and one for the use after Dispose().
    EXPECT_EQ(Disposed::made, 2);
}

// Starts as true so that the test also fails if OnDestroy never runs.
bool isMadeAtTheEnd = true;
class Late : public Component {
public:
    void OnDestroy() override { isMadeAtTheEnd = static_cast<bool>(Kept::Instance()); }
    static void Describe(TypeBuilder<Late>& t) { t.Base<Component>(); }
};

TEST(Singletons, AreNotMadeWhileTheGameEnds) {
    TestApp game;
    game.Owner()->AddComponent<Late>();
    // After this the game no longer counts as playing, so Instance() answers with what is there,
    // here none.
    App::Quit();
    game.Step();
    EXPECT_FALSE(isMadeAtTheEnd);
}

}  // namespace
}  // namespace app
