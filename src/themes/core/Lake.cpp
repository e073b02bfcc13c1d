/*
 * Builds a lake round the board and keeps it in step with play. OnCreate copies the strings,
 * raises the shore and listens to the core and the message bus; OnStart takes over the first sky
 * without a transition. From then on OnLateFrame compares the sprite on show with the one
 * remembered, and a difference starts two tweens, one for the old sky and one for the tint of
 * water and dusk. The pass number from the core also decides which sky a later pass opens with.
 */
#include "themes/core/Lake.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "themes/core/ThemeController.h"

namespace themes {

using gameplay::GamePlayCore;

namespace {

constexpr int BehindTiles = -90;
constexpr int AboveWater = 16;
constexpr int ShoreOrder = -144;
constexpr float ShoreWidth = 10.8f;
constexpr int ShoresOnEachSide = 2;  // for wide screens

// Of a quarter of the picture, counted from below.
Color MeanOfQuarter(const Picture& thumbnail, int row) {
    Color sum = Color::Clear;
    for (int x = 0; x < thumbnail.width; ++x) sum = sum + thumbnail.At(x, row);
    return sum * (1.0f / static_cast<float>(thumbnail.width));
}

Color Limited(Color color) { return {Clamp01(color.r), Clamp01(color.g), Clamp01(color.b)}; }

}  // namespace

void Lake::OnCreate() {
    theme = GetComponent<ThemeController>();
    if (theme && !theme->snowLayer && !theme->snowflake) {  // the theme is created after its lake
        theme->snowLayer = snow;
        theme->snowflake = ice;
        theme->perfectLineObject = lights;
    }
    if (skyRises) formerSky->material = Material::Make("Custom/SpriteGradient");
    // The original serves as lane 0 and the copies follow, so an index into strings is a lane.
    strings = {string};
    while (strings.size() < GamePlayCore::MAX_LANE) strings.push_back(Instantiate(string, string->Parent()));
    RaiseShore();
    HangStrings();
    BeStill();
    app::MessageBus::Subscribe({{app::MessageBusType::ChangeSprite, {this, &Lake::OnChangeSprite}},
                                {app::MessageBusType::SyncLineChanged, {this, &Lake::FollowLine}}});
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnLaneSizeCalculated.Add(this, &Lake::HangStrings);
    core->OnGameSetUp.Add(this, &Lake::BeStill);
    core->OnGameStart.Add(this, &Lake::CoverLamps);
}

void Lake::OnStart() {
    shown = sky->sprite;
    if (skyRises) Rise(1);
    TakeColorsOf(skyRises || !SkyAt(0) ? shown : SkyAt(0));
    // Finishes the colour tween at once, so the song does not open with a fade.
    tinting.Complete();
    FollowLine({app::MessageBusType::SyncLineChanged});
}

Asset<Sprite> Lake::SkyAt(int index) const {
    if (!theme || index < 0 || index >= std::ssize(theme->moodChangeBgs)) return nullptr;
    return theme->moodChangeBgs[static_cast<std::size_t>(index)];
}

// Every other copy is turned round, so that their edges meet.
void Lake::RaiseShore() {
    if (!shore) return;
    const Vector2 size{ShoreWidth, ShoreWidth * shore->Size().y / shore->Size().x};
    for (int place = -ShoresOnEachSide; place <= ShoresOnEachSide; ++place)
        for (const auto& [height, alpha] : {std::pair(1.0f, 1.0f), std::pair(-0.4f, 0.4f)}) {
            const auto part = SceneObject::Make(height > 0 ? "Shore" : "Reflection", bank);
            // Half the scaled height puts both on the bank's line. A picture of 4 by 1 becomes
            // 10.8 by 2.7: the shore's middle lies at 1.35, and the reflection, 1.08 high, has its
            // middle at -0.54.
            part->SetLocalPosition(Vector2{ShoreWidth * static_cast<float>(place), size.y * height / 2});
            part->SetLocalScale({place % 2 == 0 ? 1.0f : -1.0f, height, 1});
            const auto picture = part->AddComponent<SpriteRenderer>();
            picture->sprite = shore;
            picture->drawMode = SpriteDrawMode::Sliced;
            picture->size = size;
            picture->sortingOrder = ShoreOrder;
            picture->SetAlpha(alpha);
        }
}

void Lake::HangStrings() {
    const auto core = GamePlayCore::Instance();
    // While left is empty nothing moves; OnLaneSizeCalculated calls this again once the lanes are
    // measured.
    for (int lane = 0; core && core->left && lane < GamePlayCore::MAX_LANE; ++lane)
        app::CorHelpers::SetX(strings[static_cast<std::size_t>(lane)], core->GetXByLane(lane));
}

// The water keeps its lower edge, and the strings their upper ends.
void Lake::FollowLine(const app::Message&) {
    const auto core = GamePlayCore::Instance();
    if (!core || !core->perfectLine) return;
    const float y = Object()->ToLocal(core->perfectLine->Position().XY()).y;
    const float risen = y - water->Object()->LocalPosition().y;
    water->size.y += risen;
    for (const auto& part : {water->Object(), surface->Object(), lights}) app::CorHelpers::SetLocalY(part, y);
    for (const auto& each : strings) {
        const auto line = each->FindChild("Line");
        line->GetComponent<SpriteRenderer>()->size.y -= risen;
        app::CorHelpers::SetLocalY(line, line->LocalPosition().y + risen / 2);
        app::CorHelpers::SetLocalY(each->FindChild("Mark"), y);
    }
}

// --- skies

void Lake::OnChangeSprite(const app::Message& message) {
    if (!skyRises) TakeColorsOf(SkyAt(message.data.Get<int>(-1)));
}

void Lake::OnLateFrame() {
    // Goes through the backgrounds in order and rests at the first index that has none.
    if (const auto next = SkyAt(skiesSent)) {
        next->GetTexture()->OnSheet()->Send();
        ++skiesSent;
    }
    if (!skyRises) return;
    // In later passes the theme's first background is swapped for that of the pass. With openings
    // {0, 2, 3}, pass 1 takes background 2, and pass 5 takes the last entry, 3.
    if (pass > 0 && sky->sprite == SkyAt(0))
        if (const auto opening = SkyAt(openings[std::min<std::size_t>(pass, openings.size() - 1)]))
            sky->sprite = opening;
    if (sky->sprite == shown) return;
    formerSky->sprite = std::exchange(shown, sky->sprite);
    TakeColorsOf(shown);
    rising.Kill();
    // Covers the new sprite with the old one at once, before the tween has taken a step.
    Rise(0);
    rising = TweenValue(this, 0, 1, seconds, &Lake::Rise).With(Ease::InOutSine);
}

// The old sky fades from the water upwards.
void Lake::Rise(double share) {
    const auto risen = static_cast<float>(share);
    formerSky->SetEnabled(risen < 1);
    // The lower edge is gone at half time, and the upper one begins to fade then: at 0.25 the
    // alphas are 0.5 and 1, at 0.75 they are 0 and 0.5.
    formerSky->values.SetColor("_BottomColor", Color::White.WithAlpha(Clamp01(1 - 2 * risen)));
    formerSky->values.SetColor("_TopColor", Color::White.WithAlpha(Clamp01(2 - 2 * risen)));
}

// The dusk is the sky's colour near its upper edge; the water's picture darkens its tint downwards.
std::optional<Lake::Colors> Lake::ColorsOf(const Asset<Sprite>& sky) {
    if (!sky || !sky->GetTexture()->Thumbnail()) return std::nullopt;
    const auto& colors = sky->GetTexture()->Thumbnail();
    // The dusk goes 0.3 past the top quarter: 0.4 below and 0.6 above give 0.66. This and the
    // factor 1.5 can pass 1, hence the limits.
    return Colors{Limited(LerpBeyond(MeanOfQuarter(colors, 2), MeanOfQuarter(colors, 3), 1.3f)),
                  Limited(MeanOfQuarter(colors, 0) * 1.5f)};
}

void Lake::TakeColorsOf(const Asset<Sprite>& picture) {
    const auto after = ColorsOf(picture);
    if (!after) return;
    const auto step = [this, duskBefore = dusk->color, waterBefore = water->color, after](double done) {
        const auto share = static_cast<float>(done);
        dusk->color = Lerp(duskBefore, after->dusk, share);
        // Keeps the water's own alpha, since flooding may be fading it at the same time.
        water->color = Lerp(waterBefore, after->water, share).WithAlpha(water->color.a);
    };
    tinting.Kill();
    tinting = TweenValue(this, 0, 1, seconds, step).With(Ease::InOutSine);
}

// --- water

// The lamp that begins a song waits in front of it all.
void Lake::BeStill() {
    pass = 0;
    // A fade still running would raise the alpha again after it is set to 0.
    flooding.Kill();
    water->SetAlpha(0);
    DrawSurface(BehindTiles);
}

void Lake::CoverLamps(int newPass) {
    pass = newPass;
    flooding = FadeTo(water, 1, 0.4f);
    DrawSurface(AboveWater);
}

void Lake::DrawSurface(int order) {
    surface->sortingOrder = order;
    for (const auto& each : strings) each->FindChild("Mark")->GetComponent<SpriteRenderer>()->sortingOrder = order;
}

void Lake::Describe(TypeBuilder<Lake>& t) {
    t.Base<Component>();
    t.Fields<&Lake::sky, &Lake::formerSky, &Lake::water, &Lake::surface, &Lake::lights, &Lake::dusk, &Lake::string,
             &Lake::bank, &Lake::snow, &Lake::ice, &Lake::shore, &Lake::skyRises, &Lake::openings, &Lake::seconds>();
}
REGISTER_COMPONENT(Lake);

}  // namespace themes
