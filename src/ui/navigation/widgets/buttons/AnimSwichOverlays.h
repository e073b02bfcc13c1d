// The slides of the oldest menu's overlays. An overlay is made below the screen, so at its first way up it has no list
// of what went down: each kind has its own rule for what comes.
#pragma once
#include "engine/motion/Animator.h"
#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

namespace navigation {

// An overlay whose animator is told of both ways.
class AnimSwichAnimated : public AnimSwichTabControll {
public:
    void SwichAnimDown() override;
    void SwichAnimUP(Callback<> callbackChange = {}) override;
    static void Describe(TypeBuilder<AnimSwichAnimated>& t);

private:
    Ref<Animator> animator;
};

class AnimSwichSetting : public AnimSwichAnimated {
public:
    void SwichAnimUP(Callback<> = {}) override;  // calls nobody back
    static void Describe(TypeBuilder<AnimSwichSetting>& t);

private:
    Items lDefaultObj;
};

class AnimSwichChallenge : public AnimSwichAnimated {
public:
    void SwichAnimUP(Callback<> callbackChange = {}) override;
    static void Describe(TypeBuilder<AnimSwichChallenge>& t) { t.Base<AnimSwichAnimated>(); }
};

class AnimSwichLeaderBoard : public AnimSwichAnimated {
public:
    void SwichAnimUP(Callback<> callbackChange = {}) override;
    void SwichForceAnimUP();  // with a new list
    static void Describe(TypeBuilder<AnimSwichLeaderBoard>& t);

private:
    Ref<SceneObject> parentContent;  // optional: rows that come one by one, and are laid out in a grid afterwards
};

class AnimSwichLvRanking : public AnimSwichTabControll {
public:
    void SwichAnimUP(Callback<> = {}) override;
    static void Describe(TypeBuilder<AnimSwichLvRanking>& t) { t.Base<AnimSwichTabControll>(); }
};

}  // namespace navigation
