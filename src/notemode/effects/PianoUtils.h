// A move of the note mode's scenes that ends in an operation called by its name.
#pragma once
#include "engine/motion/ObjectTweens.h"
#include "notemode/Room.h"

namespace notemode {

struct PianoUtils {
    // Places are those under the target's parent; objCallback may be none.
    static void DoTweenMoveEasyType(const Ref<SceneObject>& target, const Ref<SceneObject>& objCallback,
                                    Vector3 vecStart, Vector3 vecEnd, std::string callbackFinish, Ease easyType,
                                    float time) {
        target->SetLocalPosition(vecStart);
        auto move = MoveLocalTo(target, vecEnd, time).With(easyType);
        if (objCallback) move.OnComplete(objCallback, [=] { objCallback->Call(callbackFinish); });
    }
};

}  // namespace notemode
