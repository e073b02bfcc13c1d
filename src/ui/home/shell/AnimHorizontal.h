// Slides a panel of the home screen in and out, row by row from the top:
//
//     panel->init(PosCache::RIGHT);        waits there, out of sight
//     panel->SwitchTo(PosCache::CENTER);   comes
//
// Its rows are the active objects right below it, each as wide as the screen with its pivot in the middle, and those
// that are named in addition. Only their x changes. Of two orders the later one holds, and a panel that is turned back
// on its way goes on from where it is.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/task/CancelToken.h"
#include "ui/home/Room.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"

namespace engine {
class ScrollView;
}

namespace home {

class AnimHorizontal : public Component {
public:
    using PosCache = navigation::PosCache;
    using MergeSceneType = navigation::MergeSceneType;

    // ---- sideways

    virtual void init(PosCache defaultPos);  // at once
    void SwitchTo(PosCache posType);
    void SwitchTo() { StartPass(GetNext(), &AnimHorizontal::MoveAnim, true); }  // out to the side, or back in
    PosCache GetNext();
    float GetPosNext(PosCache pos) const;
    void SetDefaultPos(const Ref<SceneObject>& trans, int index, PosCache pos, bool isLast);
    void MoveAnim(const Ref<SceneObject>& trans, int index, PosCache pos, bool isLast);
    Tween TweenXTo(int index, const Ref<SceneObject>& trans, float from, float to, float duration);
    void KillAllCurrentTweens();

    // ---- down, away from under a page that opens, and up again

    void SwitchDown(bool down);
    void AnimDown(bool down);
    void SetDefaltPos(bool down);  // at once

    // ---- what it shows and moves

    void SetActiveTarget(const Ref<SceneObject>& target, const Ref<SceneObject>& tab);
    void SetTarget(const Ref<SceneObject>& target) { objActive = target; }
    MergeSceneType GetTabType() const { return tabType; }

    // Where the last order sends it; posCacheType follows when it sets out.
    PosCache Destination() const { return destination; }

    PosCache posCacheType = PosCache::CENTER;
    Ref<SceneObject> objActive;  // hidden while the panel is away
    Ref<ScrollView> scrollView;
    float duration = 0.25f;   // of a row
    float delayStep = 0.03f;  // from row to row
    float distanDown = 1500;
    float timeAnim = 0.25f;
    Ref<SceneObject> centerPos, rightPos, leftPos, topPos, bottomPos;  // found by their names where the file sets none
    PosCache swichType = PosCache::RIGHT;                              // the side for SwitchTo()
    PosCache posNextType = PosCache::RIGHT;
    std::vector<Ref<SceneObject>> lBaseTrans;  // further rows
    std::vector<Ref<SceneObject>> baseUpdown;  // what goes down and up
    MergeSceneType tabType = MergeSceneType::NONE;
    bool activeInScene = false;  // has arrived

    void OnCreate() override { SetRef(); }
    static void Describe(TypeBuilder<AnimHorizontal>& t);

private:
    using MoveRow = void (AnimHorizontal::*)(const Ref<SceneObject>&, int, PosCache, bool);

    void SetRef();
    void StartPass(PosCache target, MoveRow move, bool isSorted);
    Task<> RunPass(PosCache target, MoveRow move, bool isSorted, CancelToken token);
    std::vector<Ref<SceneObject>> Rows() const;
    void Arrive(PosCache pos);

    std::unordered_map<std::string, Tween> currentTweens;
    PosCache destination = PosCache::CENTER;
    bool isBetween = false;  // the rows have left one place and not reached the other
    CancelSource pass;
};

// Slides nothing; older panels carry it.
class AnimVertical : public Component {
public:
    static void Describe(TypeBuilder<AnimVertical>& t) { t.Base<Component>(); }
};

// The four panels of the older home, by the tab that is current. Any may be missing.
class AnimControllerUGUI : public Component {
public:
    using MergeSceneType = navigation::MergeSceneType;
    using Panel = Ref<AnimHorizontal>;

    MergeSceneType CurrentTab() const { return currentType; }
    void SetDefault(MergeSceneType type);  // at once
    void OnChangeScene(MergeSceneType type);
    void StartAnim(const Panel& songlist = {}, const Panel& social = {});

    // Panels that are made later.
    void SetAnimSearch(const Panel& anim) { Join(animSearch, anim); }
    void SetAnimSocial(const Panel& anim) { Join(animSocial, anim); }
    void SetAnimOnline(const Panel& anim) { Join(animOnline, anim); }
    void SetAnimSong(const Panel& anim) { Join(animSonglist, anim); }
    void SetAnimSong2(const Panel& anim);  // stays where it is

    Callback<Panel> OnUpdateAnim;
    Panel animSonglist, animSocial, animOnline, animSearch;
    MergeSceneType currentType = MergeSceneType::SONGLIST;

    static void Describe(TypeBuilder<AnimControllerUGUI>& t);

private:
    void Join(Panel& place, const Panel& anim);
    void Place(bool isSliding);
};

}  // namespace home
