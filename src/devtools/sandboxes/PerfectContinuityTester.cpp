/*
 * Drives the digits of the streak by hand or by itself. Each fill goes through Fill, which keeps
 * progress and the digits in step; OnFrame builds on that progress, frame after frame.
 */
#include "devtools/sandboxes/PerfectContinuityTester.h"

#include "engine/base/Time.h"
#include "gameplay/effects/streak/PerfectContinuity.h"

namespace devtools {

void PerfectContinuityTester::OnStart() {
    ShowTestNumber();
    Fill(0);
}

void PerfectContinuityTester::ShowTestNumber() { digits->ShowPerfect(testNumber); }

void PerfectContinuityTester::Fill(float percent) {
    progress = percent;
    digits->FillProgress(percent);
}

void PerfectContinuityTester::NextGradient() {
    digits->NextColorGradient();
    Fill(0);
}

void PerfectContinuityTester::ResetGradients() {
    digits->ResetColorGradient();
    progress = 0;
}

void PerfectContinuityTester::OnFrame() {
    if (!autoFill) return;
    // At 20 percent a second a gradient takes five seconds. What the last step adds beyond 100 is
    // dropped, as NextGradient fills from 0 again.
    Fill(progress + PercentPerSecond * Time::Delta());
    if (progress >= 100) NextGradient();
}

void PerfectContinuityTester::Describe(TypeBuilder<PerfectContinuityTester>& t) {
    using P = PerfectContinuityTester;
    t.Base<Component>();
    t.Fields<&P::digits, &P::testNumber, &P::autoFill>();
    t.Operations<&P::ShowTestNumber, &P::Fill, &P::NextGradient, &P::ResetGradients>();
}
REGISTER_COMPONENT(PerfectContinuityTester);

}  // namespace devtools
