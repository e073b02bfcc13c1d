#include "themes/core/Lake.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"

namespace themes {

using gameplay::GamePlayCore;

namespace {

constexpr int BehindTiles = -90;
constexpr int AboveWater = 16;

}  // namespace

void Lake::OnCreate() {
    duskBefore = duskAfter = dusk->color;
    formerSky->material = Material::Make("Custom/SpriteGradient");
    strings = {string};
    while (strings.size() < GamePlayCore::MAX_LANE) strings.push_back(Instantiate(string, string->Parent()));
    HangStrings();
    BeStill();
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnLaneSizeCalculated.Add(this, &Lake::HangStrings);
    core->OnGameSetUp.Add(this, &Lake::BeStill);
    core->OnGameStart.Add(this, &Lake::CoverLamps);
}

void Lake::OnStart() {
    if (shown) return;
    shown = sky->sprite;
    Rise(1);
}

void Lake::HangStrings() {
    const auto core = GamePlayCore::Instance();
    for (int lane = 0; core && core->left && lane < GamePlayCore::MAX_LANE; ++lane)
        app::CorHelpers::SetX(strings[static_cast<std::size_t>(lane)], core->GetXByLane(lane));
}

void Lake::OnLateFrame() {
    if (skiesSent < skies.size())
        if (const auto& next = skies[skiesSent++]) next->GetTexture()->OnSheet()->Send();
    if (pass > 0 && sky->sprite == skies.front())
        sky->sprite = skies[static_cast<std::size_t>(openings[std::min<std::size_t>(pass, openings.size() - 1)])];
    if (sky->sprite == shown) return;
    const auto place = static_cast<std::size_t>(std::ranges::find(skies, sky->sprite) - skies.begin());
    formerSky->sprite = std::exchange(shown, sky->sprite);
    formerWater->sprite = water->sprite;
    duskBefore = dusk->color;
    duskAfter = place < dusks.size() ? dusks[place] : duskBefore;
    if (place < waters.size()) water->sprite = waters[place];
    rising.Kill();
    Rise(0);
    rising = TweenValue(this, 0, 1, seconds, &Lake::Rise).With(Ease::InOutSine);
}

// The old sky fades from the water upwards.
void Lake::Rise(double share) {
    risen = static_cast<float>(share);
    formerSky->SetEnabled(risen < 1);
    formerSky->values.SetColor("_BottomColor", Color::White.WithAlpha(Clamp01(1 - 2 * risen)));
    formerSky->values.SetColor("_TopColor", Color::White.WithAlpha(Clamp01(2 - 2 * risen)));
    dusk->color = Lerp(duskBefore, duskAfter, risen);
    Flood(flooded);
}

// The lamp that begins a song waits in front of it all.
void Lake::BeStill() {
    pass = 0;
    flooding.Kill();
    Flood(0);
    DrawSurface(BehindTiles);
}

void Lake::CoverLamps(int newPass) {
    pass = newPass;
    flooding = TweenValue(this, flooded, 1, 0.4f, &Lake::Flood);
    DrawSurface(AboveWater);
}

void Lake::DrawSurface(int order) {
    surface->sortingOrder = order;
    for (const auto& each : strings) each->FindChild("Mark")->GetComponent<SpriteRenderer>()->sortingOrder = order;
}

void Lake::Flood(double depth) {
    flooded = static_cast<float>(depth);
    water->SetAlpha(flooded * risen);
    formerWater->SetAlpha(flooded * (1 - risen));
}

void Lake::Describe(TypeBuilder<Lake>& t) {
    t.Base<Component>();
    t.Fields<&Lake::sky, &Lake::formerSky, &Lake::water, &Lake::formerWater, &Lake::surface, &Lake::dusk, &Lake::string,
             &Lake::skies, &Lake::waters, &Lake::dusks, &Lake::openings, &Lake::seconds>();
}
REGISTER_COMPONENT(Lake);

}  // namespace themes
