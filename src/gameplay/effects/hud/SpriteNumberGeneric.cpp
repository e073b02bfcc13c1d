/*
 * Draws the score with cells that are made once from a template and afterwards only change their
 * sprites. A new score goes through OnScoreChange to RenderNumber, which fills the cells and moves
 * the parent to centre them. The mark of the fever follows messages of its own, apart from the
 * score. Without a template OnCreate sets nothing up, and RenderNumber, finding no cells, returns.
 */
#include "gameplay/effects/hud/SpriteNumberGeneric.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "config/MultiplierSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/effects/hud/SpriteNumberItem.h"

namespace gameplay {

void SpriteNumberGeneric::OnCreate() {
    if (!genaricNumber) return;
    // Without a variant showEffect keeps the value it was given in the template.
    if (const auto fever = FeverModeController::VariantOfPlayer()) showEffect = !fever->needSliceAnim;
    app::MessageBus::Subscribe(app::MessageBusType::FeverModeColor, {this, &SpriteNumberGeneric::OnFeverColor});
    SetUpNumberObject(limitNumberColumn);
    // Read before any number is drawn, since RenderNumber moves the parent. Each centring starts
    // from this place, so the shifts do not add up.
    cachePosition = Object()->Parent()->LocalPosition();
    if (x2Fever) x2Fever->SetLocalScale({85, 85, 0});
    if (textMultiplier) textMultiplier->sortingOrder = 100;
}

void SpriteNumberGeneric::OnEnable() {
    IncreaseScoreInGame::OnScoreChange.AddOnce(this, &SpriteNumberGeneric::OnScoreChange);
}
void SpriteNumberGeneric::OnDisable() {
    IncreaseScoreInGame::OnScoreChange.Remove(this, &SpriteNumberGeneric::OnScoreChange);
}

// Appends to the cells, so a second call would lay another row over the first.
void SpriteNumberGeneric::SetUpNumberObject(int numberLenght) {
    for (int i = 0; i < numberLenght; ++i) {
        const auto& cell = numbers.emplace_back(Instantiate(genaricNumber, Object()))->Object();
        cell->SetLocalPosition(Vector3{spaceAmongNumber * static_cast<float>(i), 0, 0});
        cell->SetLocalScale(scale);
    }
}

void SpriteNumberGeneric::RenderNumber(int number) {
    const std::string digits = std::to_string(number < 1'000'000 ? number : 0);
    // A negative number, or one with more digits than there are cells, leaves the former row
    // standing.
    if (number < 0 || digits.size() > numbers.size()) return;
    // Cells behind the last digit are blanked, or a shorter number would keep the tail of a longer
    // one.
    for (std::size_t i = 0; i < numbers.size(); ++i)
        i < digits.size() ? numbers[i]->SetNumber(digits[i] - '0') : numbers[i]->SetInvisible();
    // Measured between the centres of the outer cells: 250 is 2 * 47 = 94 wide, so the parent
    // moves 47 to the left.
    const float width = spaceAmongNumber * static_cast<float>(digits.size() - 1);
    app::CorHelpers::SetLocalX(Object()->Parent(), cachePosition.x - width / 2);
    if (x2Fever) x2Fever->SetLocalPosition(Vector3{width + 45, 32, 0});
    if (multiplier) multiplier->Object()->SetLocalPosition(Vector3{-60, 0, 0});
}

void SpriteNumberGeneric::OnScoreChange(int score) {
    RenderNumber(score);
    const auto system = config::MultiplierSystem::Instance();
    // Once the multiplier is active this returns, so the text is written only when it first
    // appears.
    if (!multiplier || multiplier->Object()->IsActive() || !system->IsUsingMultiplier()) return;
    multiplier->Object()->SetActive(true);
    if (textMultiplier) textMultiplier->SetText("x" + std::to_string(system->TotalMultiplier()));
}

void SpriteNumberGeneric::OnFeverColor(const app::Message& message) {
    // White means no fever, and so does a message without a colour.
    if (showEffect) Show(x2Fever, message.data.Get<Color>(Color::White) != Color::White);
}

void SpriteNumberGeneric::FadeOutScore(float duration) {
    for (const auto& cell : numbers) cell->FadeOutRenderer(duration);
}

void SpriteNumberGeneric::Describe(TypeBuilder<SpriteNumberGeneric>& t) {
    using S = SpriteNumberGeneric;
    t.Base<Component>();
    t.Fields<&S::genaricNumber, &S::limitNumberColumn, &S::spaceAmongNumber, &S::scale, &S::x2Fever, &S::multiplier,
             &S::textMultiplier, &S::showEffect>();
    t.Operations<&S::RenderNumber, &S::FadeOutScore>();
}
REGISTER_COMPONENT(SpriteNumberGeneric);

}  // namespace gameplay
