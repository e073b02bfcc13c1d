/*
 * Waves a row of bars along a sine whose phase advances with time. The controller clones its first
 * child into a row unless a list is already given. On each frame it hands every bar its own point
 * on the wave, and the bar turns that value into counts of lit segments according to the mode.
 * Touches change only how many segments a full value lights, and a timer may switch the mode.
 */
#include "themes/decor/SpectrumController.h"

#include <numbers>

#include "app/LogV2.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"

namespace themes {

void SpectrumContent::Show(float val, int maxExclusive, int mode, float mode2_delay) {
    // Rounds down: with maxExclusive 3 a share of 0.7 lights 2 segments, and only 1 lights all 3.
    // A negative share is held at 0, so Split fills one half at a time.
    const auto lit = [=](float share) { return static_cast<int>(Clamp01(share) * static_cast<float>(maxExclusive)); };
    if (mode == Split) {
        showTop = lit(val);
        showBot = lit(-val);
    } else if (mode == Mirror) {
        showTop = showBot = lit(std::abs(val));
    } else if (mode == AtRandom && Time::Real() - lastTime > mode2_delay) {
        showTop = Random::Int(0, maxExclusive);
        showBot = Random::Int(0, maxExclusive);
        lastTime = Time::Real();
    }
    // The counts are stored, so AtRandom holds its picture between two draws.
    PlayEffect(showTop, showBot);
}

void SpectrumContent::PlayEffect(int numShowTop, int numShowBot) {
    // The index also advances over an empty entry, so a gap doesn't shift the segments behind it.
    for (const auto& [half, count] : {std::pair(&listTop, numShowTop), std::pair(&listBot, numShowBot)})
        for (int i = 0; const auto& segment : *half)
            if (const bool isLit = i++ < std::min(numContent, count); segment && segment->IsEnabled() != isLit)
                segment->SetEnabled(isLit);
}

void SpectrumContent::Describe(TypeBuilder<SpectrumContent>& t) {
    t.Base<Component>();
    t.Fields<&SpectrumContent::listTop, &SpectrumContent::listBot, &SpectrumContent::numContent>();
}
REGISTER_COMPONENT(SpectrumContent);

void SpectrumController::OnStart() {
    if (listContent.empty()) InitContent();
}

void SpectrumController::InitContent() {
    constexpr int Copies = 15;
    const auto first = Object()->Child(0);
    if (!first) return;
    for (int i = 1; i <= Copies; ++i) {
        const auto copy = Instantiate(first, Object());
        copy->SetName(first->Name() + std::to_string(i));
        copy->SetLocalScale(1);
    }
    listContent = Object()->GetAllInChildren<SpectrumContent>();
    app::LogV2::Log(std::to_string(listContent.size()));
    // The shift is added to the place a bar already has: 0, 85, 170 and so on with the default
    // size.
    for (float shift = 0; const auto& bar : listContent) {
        app::CorHelpers::SetLocalX(bar->Object(), bar->Object()->LocalPosition().x + shift);
        shift += size;
    }
}

void SpectrumController::OnFrame() {
    const int maxTile = isHit ? 5 : 3;
    // An empty entry still uses up its step. With the default step of 40, nine bars span the full
    // 360 degrees.
    for (float degrees = angle; const auto& bar : listContent) {
        if (bar) bar->Show(std::sin(degrees * std::numbers::pi_v<float> / 180), maxTile, mode, mode2_delay);
        degrees += step;
    }
    // The sine repeats after 360 degrees, so wrapping is not seen and keeps the float from losing
    // precision as it grows.
    angle = std::fmod(angle + speed * Time::Delta(), 360.0f);
    changeModeElaspedTime += Time::Delta();
    if (changeModeElaspedTime < changeModeDuration) return;
    changeModeElaspedTime = 0;
    if (shouldRandomMode) mode = Random::Int(0, 3);
}

void SpectrumController::NoteTouch(bool touchOn, bool forceEnd) {
    // A touch while the bars are already tall ends here and does not renew cacheTime.
    if (!forceEnd && isHit == touchOn) return;
    if (forceEnd || touchOn || Time::Game() - cacheTime >= hitDuration) isHit = touchOn;
    cacheTime = Time::Game();
}

void SpectrumController::Describe(TypeBuilder<SpectrumController>& t) {
    using S = SpectrumController;
    t.Base<Component>();
    t.Fields<&S::listContent, &S::size, &S::speed, &S::step, &S::mode, &S::mode2_delay, &S::changeModeDuration,
             &S::hitDuration, &S::shouldRandomMode>();
    t.Operations<&S::PlaySpectrum, &S::InitContent>();
}
REGISTER_COMPONENT(SpectrumController);

}  // namespace themes
