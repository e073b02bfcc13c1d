/*
 * Shows changed amounts on labels: a number that counts up or down, a gain that rises and
 * vanishes, and a clock for the next life. The functions keep no state of their own; the caller
 * holds the label's resting place for RaiseGain.
 */
#include "ui/home/bars/MenuCounters.h"

#include "engine/base/Format.h"
#include "engine/motion/ObjectTweens.h"
#include "songs/audio/AudioEffectManager.h"

namespace home {

void CountInMenu(const Ref<Label>& label, const Ref<ClipPlayer>& show, int from, int to, float delay) {
    if (show) show->Play();
    songs::AudioEffectManager::Instance()->PlayRubyEffect();
    if (!label) return;
    // The object's number makes the name differ per label, so a new count ends only the one on the
    // same label.
    const auto name = "count " + std::to_string(label->Object()->Number());
    KillTweens(name);
    TweenValue(label, from, to, 1, [counter = label.Get()](double value) { counter->SetText(static_cast<int>(value)); })
        .Delay(delay)
        .Named(name);
}

void RaiseGain(const Ref<Label>& label, std::optional<Vector2>& rest, int gain, Callback<> then) {
    const auto object = label->Object();
    if (!rest) rest = object->LocalPosition().XY();
    KillTweens(object);
    // A gain may come while the last one still rises; starting from the kept place stops the label
    // from creeping upwards.
    object->SetLocalPosition(*rest);
    label->SetText("+" + std::to_string(gain));
    object->SetActive(true);
    MoveLocalYTo(object, rest->y + 40, 0.5f).Delay(1).OnComplete(label, [=] {
        object->SetActive(false);
        then();
    });
}

void ShowTimeToNextLife(int seconds, const Ref<SceneObject>& countdown, const Ref<Label>& time,
                        const Ref<Label>& lives) {
    // Lives without end are known only by the text of their label.
    const bool isCounting = seconds > 0 && !(lives && lives->Text() == "∞");
    Show(countdown, isCounting);
    // Minutes stop at 59: 3725 seconds give 62 minutes and 5 seconds, shown as 59:05.
    if (isCounting && time) time->SetText(Format("{0:D2}:{1:D2}", std::min(seconds / 60, 59), seconds % 60));
}

}  // namespace home
