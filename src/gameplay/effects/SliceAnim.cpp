/*
 * Shows the background as one whole picture with a grid of slices over it, and changes it by
 * sending a wave through the grid. OnCreate lays the cells once; Init then resets the phase and
 * runs the first wave. Each wave puts new slices into the cells and starts one delayed tween a
 * cell, the delay coming from the distances kept in the rows. Tweens in runningSequence are killed
 * before the next change, so that an old ending can't overwrite a newer picture. phaseBkup holds
 * the phase that fever returns to, and curPhase the one shown when a phase wave ends.
 */
#include "gameplay/effects/SliceAnim.h"

#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/AbtestController.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/AbTests.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Ease.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "gameplay/tiles/TileBase.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace gameplay {

void SliceAnim::OnCreate() {
    LayGrid();
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &SliceAnim::OnReplay});
}

void SliceAnim::LayGrid() {
    // Without a picture there is nothing to measure, so the grid stays empty and the waves have no
    // cells to move.
    if (!sliceAnimRows.empty() || !PictureOf(0)) return;
    const Rect whole = PictureOf(0)->Bounds();
    for (int row = 0; row < Rows; ++row) {
        auto& laid = sliceAnimRows.emplace_back();
        for (int column = 0; column < Columns; ++column) {
            const Vector2 place{static_cast<float>(column), static_cast<float>(row)};
            const auto cell = SceneObject::Make("Slice", groupSlice)->AddComponent<SpriteRenderer>();
            // The middle of the cell as a share of the picture. Heights count upwards, so row 0 is
            // turned round to 1 - 0.5 / 16, close to the top.
            cell->Object()->SetLocalPosition(whole.At({(place.x + 0.5f) / Columns, 1 - (place.y + 0.5f) / Rows}));
            cell->sortingOrder = mainSpr->sortingOrder + 1;
            laid.cols.push_back(cell);
            // Rows count four times as much as columns, which makes the wave run mostly up and
            // down. From the default origin (4, 12) the cell in row 0, column 0 is 12 + 4 / 4 = 13
            // away, and with a decay of 10 it waits 1.3 seconds.
            laid.dis.push_back(std::abs(place.y - waveOrigin.y) + std::abs(place.x - waveOrigin.x) / 4);
        }
    }
}

void SliceAnim::Init() {
    // With -1 here RunPhase(0) does not take the phase for the current one and skip it. In the
    // theme selection test RunPhase does nothing, and the first picture set below simply stays.
    phaseBkup = curPhase = -1;
    ease = ElasticEasing ? Ease::OutElastic : Ease::OutBack;
    mainSpr->sprite = PictureOf(0);
    Object()->SetActive(true);
    groupSlice->SetActive(player::GlobalService::Instance()->actionPhaseThemes ==
                          app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme());
    if (scaleToFill) scaleToFill->Scale();
    RunPhase(0);
    bInitialized = true;
}

// --- pictures

Asset<Sprite> SliceAnim::PictureOf(int phase) const {
    // Checked first, since the limits below would be 0 and -1 for an empty list.
    if (listMainSpr.empty()) return nullptr;
    return listMainSpr[Clamp(phase, 0, static_cast<int>(listMainSpr.size()) - 1)];
}

// Row by row from the top; they share the picture's sheet.
const SliceAnim::Slices& SliceAnim::SlicesOf(const Asset<Sprite>& picture) {
    // Each picture is cut once and kept by its address. A map leaves its entries in place when
    // others are added, so the references handed out stay valid.
    auto& slices = cut[picture.Get()];
    // A missing picture gets a full set of empty sprites, because RunWave takes one for each cell
    // without checking.
    if (!picture) slices.resize(Rows * Columns);
    if (!slices.empty()) return slices;
    const auto& texture = picture->GetTexture();
    const Vector2 cells{Columns, Rows};
    for (int i = 0; i < Rows * Columns; ++i) {
        // Slice 10 is column 1 of row 1 and starts at 1/9 and 1/16 of the texture. Its rows are
        // not turned round as in LayGrid.
        const Vector2 corner{static_cast<float>(i % Columns), static_cast<float>(i / Columns)};
        const auto part =
            Rect::FromCorners(texture->Part().At(corner / cells), texture->Part().At((corner + Vector2::One) / cells));
        slices.push_back(
            Sprite::Make(Asset(new Texture(texture->OnSheet(), part, texture->Size() / cells, texture->Thumbnail()))));
    }
    return slices;
}

const SliceAnim::Slices& SliceAnim::SlicesOfPhase(int phase) {
    return SlicesOf(PictureOf(phase < std::ssize(listMainSpr) ? phase : 0));
}

// --- waves

void SliceAnim::StopAnimations() {
    for (const auto& tween : std::exchange(runningSequence, {})) tween.Kill();
}

// `pace` stretches waits and tweens alike. At 1 and with the default values the farthest cell
// waits 1.3 seconds and ends at 2.3, before timeShowBgAgain changes the whole picture at 2.85; at
// 0.65 the end is near 1.5.
float SliceAnim::RunWave(const Slices& slices, float pace) {
    const float seconds = SquareAnimDuratrion * pace;
    float end = 0;
    auto slice = slices.begin();
    for (const auto& row : sliceAnimRows) {
        for (int column = 0; column < Columns; ++column) {
            const auto& cell = row.cols[column];
            const float wait = (delay + row.dis[column] / decay) * pace;
            cell->sprite = *slice++;
            // The property that is not tweened is set to its final value, since an interrupted
            // wave or ChangeBackgroundColor may have left it elsewhere.
            cell->color = Color::White.WithAlpha(SquareScalingAnim ? 1 : 0);
            cell->Object()->SetLocalScale(SquareScalingAnim ? 0 : 1);
            const auto coming =
                SquareScalingAnim ? ScaleTo(cell->Object(), 1, seconds) : ColorTo(cell, Color::White, seconds);
            runningSequence.push_back(coming.Delay(wait).With(ease));
            end = std::max(end, wait + seconds);
        }
    }
    return end;
}

void SliceAnim::BeginPhase(int indexPhase) {
    phaseBkup = curPhase = indexPhase;
    StopAnimations();
    // The wave before may have been stopped short of its ending, so the picture below is set to
    // the previous phase here. Phase 0 has none before it and runs over whatever is shown.
    if (indexPhase > 0) mainSpr->sprite = PictureOf(indexPhase - 1);
    RunWave(SlicesOfPhase(indexPhase), 1);
}

Tween SliceAnim::ShowPhaseLater() {
    // curPhase is read when the wait is over, not now, so a later phase is the one that appears.
    return Sequence(this).Wait(timeShowBgAgain).Call(this, [this] { mainSpr->sprite = PictureOf(curPhase); });
}

void SliceAnim::RunPhase(int indexPhase) {
    if (config::AbtestController::IsIn(config::ABName::AB_THEME_SELECTION) || indexPhase == curPhase) return;
    BeginPhase(indexPhase);
    // Kept with the cell tweens, so the next StopAnimations cancels it too.
    runningSequence.push_back(ShowPhaseLater());
}

void SliceAnim::RunNewMood(int indexPhase) {
    // Must come before BeginPhase, which overwrites phaseBkup. It lasts only for index 0, as
    // BeginPhase puts the picture of index - 1 there for higher ones.
    mainSpr->sprite = PictureOf(phaseBkup);
    player::GlobalService::Instance()->bgIdxMoodChange = indexPhase;
    BeginPhase(indexPhase);
    // The tween is not kept, so a StopAnimations from ChangeBackgroundColor leaves it running and
    // the whole picture still changes.
    ShowPhaseLater();
}

// Going in, the fever slices come over the phase picture and stay. Going out, the phase slices
// come over the fever picture, and the grid is switched off once the whole picture can take over.
void SliceAnim::RunBgFeverMode(bool inFever) {
    StopAnimations();
    mainSpr->sprite = inFever ? PictureOf(phaseBkup) : feverBg;
    if (inFever) groupSlice->SetActive(true);
    const float seconds = RunWave(inFever ? SlicesOf(feverBg) : SlicesOfPhase(phaseBkup), 0.65f);
    runningSequence.push_back(Sequence(this).Wait(seconds).Call(this, [this, inFever] {
        // phaseBkup is read at the end of the wave, so a phase set by SetPhaseForBackup meanwhile
        // counts.
        mainSpr->sprite = PictureOf(phaseBkup);
        if (!inFever) groupSlice->SetActive(false);
    }));
}

// --- by moods and taps

Routine SliceAnim::DelayChangeBG(float seconds, int mood) {
    co_await Seconds(seconds);
    if (mapIndexForBg.empty()) co_return;
    // Moods past the end take the last entry: with the default map mood 3 gives picture 2, and 77
    // gives picture 4.
    phaseBkup = mapIndexForBg[Clamp(mood, 0, static_cast<int>(mapIndexForBg.size()) - 1)];
    player::GlobalService::Instance()->bgIdxMoodChange = phaseBkup;
    mainSpr->sprite = PictureOf(phaseBkup);
}

void SliceAnim::ChangeBackgroundColor(Color color) {
    StopAnimations();
    // The first call after a phase puts its slices back into the cells. It leaves -1 behind, so
    // further calls only change the colour.
    const int restored = std::exchange(phaseBkup, -1);
    std::size_t index = 0;
    for (const auto& row : sliceAnimRows) {
        for (const auto& cell : row.cols) {
            if (restored != -1) cell->sprite = SlicesOfPhase(restored)[index++];
            runningSequence.push_back(ColorTo(cell, color, timeChangeBg).With(ease));
        }
    }
}

void SliceAnim::CaclFakeDis(const Ref<TileBase>& tile) {
    const float plain = player::GlobalService::Instance()->speedChangeBG;
    // Larger tiles make smaller steps: with a plain value of 0.5 a scale of 1 gives 0.5 and 1.5
    // gives 0.25. From 2 on the floor of 0.05 holds, which keeps the wave moving outwards.
    const float step = std::max(plain - plain * (tile->currentScale - 1), 0.05f);
    const Vector2 place = Object()->ToLocal(tile->trans->Position().XY());
    // For a tile at (-1.5, 0) these give row 5, from 5.6 rounded down, and column 3, from 2.5
    // rounded up. They only serve to measure distances and index nothing, so they may lie one past
    // the grid.
    const int centreRow = Clamp(FloorToInt(8 - place.y - 2.4f), 0, Rows);
    const int centre = Clamp(CeilToInt(place.x + 4), 0, Columns);
    const bool isDual = tile->noteData && ToText(tile->noteData->type).find("Dual") != std::string::npos;
    // A dual note spreads from two columns five apart: centre 7 in lane 3 gives 2 as the second,
    // and centre 2 in another lane gives 7. Each cell takes the nearer one.
    const int second = isDual ? (centre + (tile->lane == 3 ? -5 : 5)) % Columns : centre;
    for (int row = 0; row < std::ssize(sliceAnimRows); ++row) {
        for (int column = 0; column < Columns; ++column) {
            const int aside = std::min(std::abs(column - centre), std::abs(column - second));
            sliceAnimRows[row].dis[column] = step * static_cast<float>(std::abs(row - centreRow) + aside);
        }
    }
}

void SliceAnim::Describe(TypeBuilder<SliceAnim>& t) {
    using S = SliceAnim;
    t.Base<Component>();
    t.Fields<&S::mainSpr, &S::listMainSpr, &S::feverBg, &S::groupSlice, &S::scaleToFill, &S::waveOrigin, &S::delay,
             &S::decay, &S::SquareAnimDuratrion, &S::timeShowBgAgain, &S::timeChangeBg, &S::SquareScalingAnim,
             &S::ElasticEasing, &S::mapIndexForBg>();
    // Optional, which is why OnCreate checks the bus before it subscribes.
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(SliceAnim);

}  // namespace gameplay
