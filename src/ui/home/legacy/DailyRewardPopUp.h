// The gifts of 28 days, of which the next one can be taken once a day. The older social panel opens it.
#pragma once
#include "engine/ui/Button.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class DailyRewardPopUp : public navigation::SVView {
public:
    void Claim();

    void OnSet(const Value&) override;
    static void Describe(TypeBuilder<DailyRewardPopUp>& t);

private:
    void ShowDays();

    Ref<SceneObject> days;
    Ref<SceneObject> dayTemplate;
    Ref<Button> claim;
};

}  // namespace home
