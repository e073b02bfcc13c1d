// How the panels of the oldest menus slide, item by item: sideways when the tab changes, down and up again while an
// overlay is in front. A panel's items are its base objects and those of its children that lie between its two markers.
// A new order stops the panel's own motion, and nothing else in the game.
#pragma once
#include "app/Singletons.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/MergeSceneType.h"

namespace engine {
class ScrollView;
}

namespace navigation {

// The tab or overlay in front, and whether it has arrived.
class StateSwichAnimControl : public app::plain::Singleton<StateSwichAnimControl> {
public:
    bool docRunning = false;    // something slides up or down
    bool ngangRunning = false;  // or sideways
    bool activeInScene = true;

    static inline Static<MergeSceneType> curent;
    static inline Static<MergeSceneType> before;
    static void SetCurrentSceneSwitchActive(MergeSceneType type) {
        if (type != *curent) *before = std::exchange(*curent, type);
    }
};

class AnimSwichTabControll : public Component {
public:
    using Items = std::vector<Ref<SceneObject>>;
    static constexpr float Aside = 1300, Below = 2300;

    // To this local x, 0 being in view. SwichAnim moves to the left, SwichAnimRight to the right.
    void SwichAnim(float xNext, const Ref<SceneObject>& tranParent) { Sideways(xNext, tranParent, false); }
    void SwichAnimRight(float xNext, const Ref<SceneObject>& tranParent) { Sideways(xNext, tranParent, true); }
    virtual void SwichAnimDown();
    virtual void SwichAnimUP(Callback<> callbackChange = {});  // what went down
    void OpenSetting() { SwichAnimDown(); }
    void Test();

    const Ref<SceneObject>& GetDragObj() const { return dragObj; }
    MergeSceneType GetTabType() const { return tabtype; }

    MergeSceneType tabtype = MergeSceneType::NONE;
    bool activeInScene = false;  // has arrived
    bool running = false;
    Event<> finishActiveInScene;
    Event<> finishUnactiveOutScene;  // no slide raises it

    Ref<ScrollView> scrollView;
    Ref<SceneObject> objTop, objBot;
    Ref<SceneObject> objTest;  // a block of the social tab that waits beside it
    Ref<SceneObject> dragObj;  // hidden while the panel moves
    Items lObjAnimBase;
    float duration = 0.25f;   // of an item
    float delayStep = 0.03f;  // from item to item

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<AnimSwichTabControll>& t);

protected:
    // For a panel that is made below the screen: its base objects there, and the first active children of `rows`.
    void ListWhatWaitsBelow(const Ref<SceneObject>& rows = {}, int mostRows = 0);

    Items lObjAnim;

private:
    void Sideways(float xNext, const Ref<SceneObject>& tranParent, bool isRight);
    Task<> RunSideways(float xNext, bool isRight, int order);
    Task<> RunVertical(bool isUp, Callback<> callbackChange, int order);
    int Begin(bool leavesPlace);
    void List(bool isVertical, bool countsPacks);
    Tween MoveX(const Ref<SceneObject>& item, float x);
    void SetInPlace(bool isInPlace);

    std::vector<Tween> tweens;
    int orders = 0;  // only the last one is carried out
};

}  // namespace navigation
