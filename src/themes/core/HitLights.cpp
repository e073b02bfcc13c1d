/*
 * Answers hits with light at the right place on the water. Two events work as a pair: the grade
 * event raises isNewHit, and the pointer event that follows spends it and lights one lane, all
 * lanes or the touched spot. HitLights::Shine then takes an inactive light from the pool, or adds
 * one to it. From there the light runs by itself each frame, and by switching its object off it
 * becomes free again.
 */
#include "themes/core/HitLights.h"

#include <numbers>

#include "engine/base/Time.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/tiles/TileBase.h"

namespace themes {

using gameplay::GamePlayCore;
using gameplay::HitPrecision;
using gameplay::NoteHitPrecisionLogic;

namespace {

constexpr int MadeAtStart = 4;
constexpr float SwingWidth = 0.246f;
constexpr float SwingSeconds = 0.42f;
constexpr float SwingsASecond = 6;
constexpr int StringPoints = 12;
constexpr float BeforeCelebration = 0.3f;
constexpr float BetweenStrings = 0.14f;

}  // namespace

void HitShine::Describe(TypeBuilder<HitShine>& t) { t.Fields<&HitShine::color, &HitShine::strength>(); }

// --- one light

void HitLight::Shine(float x, const HitShine& grade) {
    Object()->SetLocalPosition(Vector2{x, Object()->LocalPosition().y});
    for (const auto& ring : rings) ring->color = grade.color.WithAlpha(0);
    if (lane) lane->color = grade.color.WithAlpha(0);
    if (drops) drops->SetActive(grade.strength > 0.5f);
    strength = grade.strength;
    elapsed = 0;
    Object()->SetActive(true);
    Swing();
}

void HitLight::OnFrame() {
    elapsed += Time::Delta();
    Swing();
    if (elapsed >= seconds) Object()->SetActive(false);
}

void HitLight::OnLateFrame() {
    // Scales in place what the clip has just written. Were the alpha not written afresh each
    // frame, a strength of 0.5 would halve it again and again.
    for (const auto& light : lights) light->SetAlpha(light->color.a * strength);
}

void HitLight::Swing() {
    if (!string) return;
    const float left = Clamp01(1 - elapsed / SwingSeconds);
    const float turn = 2 * std::numbers::pi_v<float>;
    // The cosine starts the string at full width and the square of left calms it quickly. At
    // strength 1 and after 1/12 s, which is half a swing, left is about 0.8, so the width is 0.246
    // * 0.64 * -1, about -0.16.
    const float width = SwingWidth * strength * left * left * std::cos(turn * SwingsASecond * elapsed);
    for (int i = 0; i < StringPoints; ++i) {
        const float share = static_cast<float>(i) / (StringPoints - 1);
        // One full sine wave over the length: both ends and the middle stay in place while the two
        // halves bend to opposite sides.
        string->SetPoint(i, {width * std::sin(turn * share), stringLength * share, 0});
    }
    string->color.a = left;
}

void HitLight::Describe(TypeBuilder<HitLight>& t) {
    t.Base<Component>();
    t.Fields<&HitLight::rings, &HitLight::lights, &HitLight::lane, &HitLight::drops, &HitLight::string,
             &HitLight::stringLength, &HitLight::seconds>();
}
REGISTER_COMPONENT(HitLight);

// --- all of them

void HitLights::OnCreate() {
    for (int i = 0; i < MadeAtStart; ++i) {
        pool.push_back(Instantiate(light, Object()));
        pool.back()->Object()->SetActive(false);
    }
    NoteHitPrecisionLogic::OnHitPrecisionDetermined.Add(this, &HitLights::OnGradeKnown);
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &HitLights::OnHit);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnTileHit_Completed.Add(this, &HitLights::OnCompleted);
    core->OnGameEndRound.Add(this, [this](int) { RunRoutine(Celebrate()); });
    core->OnGameStart.Add(this, [this](int pass) {
        if (pass > 0) RunRoutine(Celebrate());
    });
}

void HitLights::OnGradeKnown(int, HitPrecision) { isNewHit = true; }

void HitLights::OnHit(const gameplay::OnTileHit_PointerDownArgs& args) {
    const auto core = GamePlayCore::Instance();
    // The exchange stands first so that the grade is spent even without a core. A further pointer
    // event without a new grade lights nothing.
    if (!std::exchange(isNewHit, false) || !core) return;
    using enum gameplay::NoteDataType;
    const auto type = args.Tile->shownType;
    if (type == Spam) return Shine(args.WorldPosition.x, args.Hit);
    if (type == All_Lane_Strong || type == All_Lane_Flick) {
        for (int lane = 0; lane < GamePlayCore::MAX_LANE; ++lane) Shine(core->GetXByLane(lane), args.Hit);
        return;
    }
    const bool isBig = type == Big_Tile;  // its flame is between two lanes
    Shine(core->GetXByLane(args.Tile->lane) + (isBig ? core->tileSizeX / 2 : 0), args.Hit);
}

void HitLights::OnCompleted(const Ref<gameplay::TileBase>& tile) {
    const auto core = GamePlayCore::Instance();
    // A tile counts as held when its note lasts and it is drawn taller than one tile. The second
    // answer is a perfect one, whatever the first grade was.
    const bool wasHeld = core && tile->noteData && tile->noteData->durationScaleApplied > 0 &&
                         tile->ContentSize().y > tile->tileSizeY && tile->shownType != gameplay::NoteDataType::Big_Tile;
    if (wasHeld) Shine(core->GetXByLane(tile->GetCorrectEndLane()), HitPrecision::PERFECT);
}

Routine HitLights::Celebrate() {
    co_await Seconds(BeforeCelebration);
    for (int lane = 0; lane < GamePlayCore::MAX_LANE; ++lane) {
        const auto core = GamePlayCore::Instance();
        // The round can end during either wait, so the core is fetched and tested again for each
        // lane.
        if (!core || core->isEnded) co_return;
        Shine(core->GetXByLane(lane), HitPrecision::PERFECT);
        co_await Seconds(BetweenStrings);
    }
}

void HitLights::Shine(float x, HitPrecision grade) {
    auto free = std::ranges::find_if(pool, [](const auto& each) { return !each->Object()->IsActive(); });
    // The pool grows when all lights are busy and keeps what it gained. A grade missing from the
    // table shines white at full strength.
    if (free == pool.end()) free = pool.insert(pool.end(), Instantiate(light, Object()));
    (*free)->Shine(x, grades.Get(grade, {Color::White}));
}

void HitLights::Describe(TypeBuilder<HitLights>& t) {
    t.Base<Component>();
    t.Fields<&HitLights::light, &HitLights::grades>();
}
REGISTER_COMPONENT(HitLights);

}  // namespace themes
