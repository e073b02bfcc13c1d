/*
 * Shows one of three looks and hides the others. The setup methods choose the look, and
 * SetupPerfectLine gives way to the seasonal line when that theme is selected. ChangeSprite
 * messages carry the index of the current background; they are heard only while the component is
 * enabled and change only the seasonal line, as the line and the band get their colours or
 * backgrounds at setup.
 */
#include "gameplay/effects/PerfectArea.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/effects/line/PerfectLine.h"
#include "gameplay/effects/line/PerfectZone.h"
#include "themes/ThemeShop.h"

namespace gameplay {

std::vector<Color> PerfectArea::TintsOf(const Sprites& backgrounds, float value) {
    // Starting from white keeps one tint for each background, at the same index, even where a
    // picture is missing.
    std::vector<Color> tints(backgrounds.size(), Color::White);
    for (std::size_t i = 0; i < tints.size(); ++i) {
        if (!backgrounds[i] || !backgrounds[i]->GetTexture()) continue;
        const auto mean =
            app::Texture2DExtensions::SampleColor(backgrounds[i]->GetTexture(), app::ColorSampleType::Average).ToHsv();
        // The mean's own brightness is dropped, so dark and bright backgrounds give equally strong
        // tints.
        tints[i] = Color::FromHsv(mean.hue, mean.saturation, value);
    }
    return tints;
}

void PerfectArea::SetupPerfectLine(const Ref<SceneObject>& line, const Sprites& moodChangeBgs) {
    _isHalloweenTheme = *themes::ThemeShop::themeSelected == "HALLOWEEN";
    if (_isHalloweenTheme) {
        ShowOnly(_perfectLineHalloween);
        // The first sprite stands until a message names another.
        return ShowHalloweenLine(0);
    }
    auto tints = TintsOf(moodChangeBgs, 0.7f);
    // Goes four tenths of the way to white: a channel of 0.7 becomes 0.82 and one of 0 becomes
    // 0.4, which leaves a pale tint.
    for (auto& tint : tints) tint = Lerp(tint, Color::White, 0.4f);
    ShowOnly(_perfectLine);
    _perfectLine->Setup(line, std::move(tints));
}

void PerfectArea::SetupPerfectZone(const Sprites& moodChangeBgs) {
    // Cleared so that later ChangeSprite messages are ignored while the band is shown.
    _isHalloweenTheme = false;
    ShowOnly(_perfectZone);
    _perfectZone->Setup(moodChangeBgs);
}

void PerfectArea::ShowOnly(const Ref<Component>& look) {
    const Ref<Component> looks[] = {_perfectLine, _perfectZone, _perfectLineHalloween};
    // Looks that the template does not have are skipped; if the wanted one is absent, the others
    // are hidden all the same.
    for (const auto& each : looks)
        if (each) each->Object()->SetActive(each == look);
}

void PerfectArea::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ChangeSprite, {this, &PerfectArea::OnChangeSprite});
}

void PerfectArea::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::ChangeSprite, {this, &PerfectArea::OnChangeSprite});
}

void PerfectArea::OnChangeSprite(const app::Message& message) {
    // A message without data is passed over in silence, whereas data of another type than int is
    // logged below.
    if (message.data.IsNone() || !_isHalloweenTheme) return;
    const auto index = message.data.Get<int>();
    if (!index) return Log::Error("[PerfectArea] Error processing ChangeSprite message: it holds no index");
    ShowHalloweenLine(*index);
}

void PerfectArea::ShowHalloweenLine(int index) {
    if (!_perfectLineHalloween || _halloweenLineSprites.empty()) return;
    const bool isKnown = index >= 0 && index < std::ssize(_halloweenLineSprites);
    // An index outside the list falls back to the first sprite: with three sprites, 3 and -1 both
    // show number 0.
    _perfectLineHalloween->sprite = _halloweenLineSprites[isKnown ? index : 0];
}

void PerfectArea::Describe(TypeBuilder<PerfectArea>& t) {
    using P = PerfectArea;
    t.Base<Component>();
    t.Fields<&P::_perfectLine, &P::_perfectZone, &P::_perfectLineHalloween, &P::_halloweenLineSprites>();
}
REGISTER_COMPONENT(PerfectArea);

}  // namespace gameplay
