/*
 * Three independent components that fill or resize a text. The timer's Init or Run sets the state,
 * and OnFrame counts it down, rewriting the label while time is left. The shrinking text keeps its
 * font size once at creation and works out each later size from that one, so repeated refreshes do
 * not add up.
 */
#include "ui/navigation/widgets/texts/SmallLabels.h"

#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(VersionLabel);
REGISTER_COMPONENT(UITimer);
REGISTER_COMPONENT(BestFitTextMesh);

void VersionLabel::Describe(TypeBuilder<VersionLabel>& t) {
    t.Base<Component>();
    t.Field<&VersionLabel::lbVersion>();
}

void VersionLabel::OnStart() { lbVersion->SetText(Format("v{0}", config::GameConst::VERSION)); }

void UITimer::Describe(TypeBuilder<UITimer>& t) {
    t.Base<Component>();
    t.Fields<&UITimer::countText, &UITimer::countdownTime>();
    t.Operation<&UITimer::Run>();
}

void UITimer::Init(float time, bool run) {
    timer = countdownTime = time;
    isComplete = shouldStart = false;
    ShowTime();
    if (run) Run();
}

void UITimer::Run() {
    isComplete = false;
    shouldStart = true;
    timer = countdownTime;
    OnRun.Raise();
}

void UITimer::OnFrame() {
    if (!shouldStart) return;
    // The frame that reaches 0 only shows "0s"; OnComplete follows a frame later, and isComplete
    // keeps it to once per run.
    if (timer > 0) {
        timer = std::max(timer - Time::Delta(), 0.0f);
        ShowTime();
    } else if (!std::exchange(isComplete, true)) {
        OnComplete.Raise();
    }
}

// Rounded up: 2.1 seconds left read "3s".
void UITimer::ShowTime() { countText->SetText(Format("{0}s", CeilToInt(timer))); }

void BestFitTextMesh::Describe(TypeBuilder<BestFitTextMesh>& t) {
    using B = BestFitTextMesh;
    t.Base<Component>();
    t.Fields<&B::defineLength, &B::textMesh, &B::ratio>();
    t.Operation<&B::Refresh>();
}

void BestFitTextMesh::OnCreate() {
    if (!textMesh) textMesh = GetComponent<WorldText>();
    cacheFontSize = textMesh->fontSize;
}

void BestFitTextMesh::Refresh() {
    const int length = CharacterCount(textMesh->Text());
    // A defineLength of 0 or less turns shrinking off. With 10, a ratio of 0.95, size 40 and 16
    // characters, 23.75 is cut to 23.
    const bool fits = defineLength <= 0 || length <= defineLength;
    textMesh->fontSize =
        fits ? cacheFontSize
             : std::trunc(ratio * cacheFontSize * static_cast<float>(defineLength) / static_cast<float>(length));
}

}  // namespace navigation
