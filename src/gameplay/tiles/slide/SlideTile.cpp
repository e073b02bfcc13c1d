/*
 * Runs a long tile whose ribbon winds over the lanes and is held with a finger. Setup measures its
 * length, and SetLane lays linePoints, gives them to both ribbons and outlines the touch areas
 * from them. A hit sets shouldUpdateEffect; while it is set, each late frame moves `passed` and
 * `progress` up to the finger and builds the ribbons again. Completion, a wrong hold or being put
 * out of use clears the flag, and with it the updates end. Heights are measured from the tile's
 * own position.
 */
#include "gameplay/tiles/slide/SlideTile.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/TileConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/slide/SlideTileRenderer.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "themes/core/Indexed.h"

namespace gameplay {

void SlideTile::OnCreate() {
    TileBase::OnCreate();
    const auto& settings = config::ConfigManager::Instance()->configsFrb->defaultConfig;
    if (!settings || !settings->tileConfig) return;
    const auto& tile = *settings->tileConfig;
    modOffsetX = tile.sliderOffsetX;
    modOffsetY = tile.sliderOffsetY;
    // Turned round because Outline counts from the upper end of a piece: 0.7 in the settings
    // becomes 0.3 here.
    modPercentY = 1 - tile.sliderPercentY;
    scaleWidth = tile.tileSlideWidth;
    showDebugLine = tile.showLine;
    if (line) line->Object()->SetActive(showDebugLine);
    distanFillNoteWithTouch = tile.sliderFill;
    const auto* colors = tile.enable ? tile.GetSliderConfig() : nullptr;
    // The ribbons keep their own tints unless there is a set with colours and both renderers
    // exist.
    if (!colors || colors->colors.empty() || !tileRenderer || !holdRenderer) return;
    tileRenderer->lineMesh.pointColors = colors->Colors();
    tileRenderer->lineMesh.repeat = colors->repeat;
    holdRenderer->lineMesh.pointColors = {colors->HoldColor()};
}

void SlideTile::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                      float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    // The base gets 1 in place of manualContentSpeed, which is accounted for in the length below.
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, 1);
    // The points carry the lane in their x, so the tile stands at lane 0. For lane 2, lanes 2 wide
    // and x 5 it stands at 1, and the first point at 4 leads back to 5.
    trans->SetPosition(Vector2{x - sizeX * static_cast<float>(lane), y});
    // A duration of 2 at speed 8 and scale 1 gives 16. With tiles 4 high and a content speed of
    // 1.5, 2 comes off and 14 is left. It never gets shorter than one tile.
    const float length = note->durationScaleApplied * speed / scale - sizeY * (manualContentSpeed - 1);
    contentSize.y = roundLength = std::max(length, sizeY);
    // A tile used again may still be fading, and that tween would undo the alpha set next.
    KillTweens(this);
    SetAlpha(1);
    progress = passed = 0;
    shouldUpdateEffect = false;
    idxParticle = 0;
    for (const auto& burst : particles) burst->StopAndClear();
    if (scoreBonus) scoreBonus->ResetMe(true);
    if (touchArea) touchArea->rank = HitRank::Normal;
    if (lineRenderer) lineRenderer->Object()->SetActive(true);
    intSegLane = note->segmentLane;
    // Comes last, since it builds from the length, the lanes and `passed` set above.
    SetLane(lane);
}

// --- the icon

void SlideTile::OnEnable() {
    // Catches up with the current mood, whose message may have come while the tile was off.
    if (useMoodChange) ChangeBgMainSprite(player::GlobalService::Instance()->bgIdxMoodChange);
}

void SlideTile::OnMoodChange(const app::Message& message) {
    if (const auto mood = message.data.Get<int>()) RunRoutine(DelayChangeBG(timeChangeIcon, *mood));
}

Routine SlideTile::DelayChangeBG(float delay, int idx) {
    co_await Seconds(delay);
    ChangeBgMainSprite(idx);
}

void SlideTile::ChangeBgMainSprite(int idx) {
    if (!iconSprite || mapIndexForIcon.empty()) return;
    // The map turns the mood into an icon, and a mood outside it takes the nearest entry. An icon
    // that the list doesn't have leaves the sign as it is.
    const int icon = themes::NearestEntry(mapIndexForIcon, idx);
    if (themes::HasIndex(moodChangeFirstIcon, icon)) iconSprite->sprite = moodChangeFirstIcon[icon];
}

// --- the ribbon's way

void SlideTile::SetLane(int newLane) {
    TileBase::SetLane(newLane);
    if (!noteData || !tileRenderer || !holdRenderer) return;
    // The path comes first, then the ribbons' points, then the drawing: ShowRibbon reads x from
    // the ribbon and would otherwise place arrows on the old path.
    LayPath();
    for (const auto& ribbon : {tileRenderer, holdRenderer}) {
        ribbon->lineMesh.points = linePoints;
        ribbon->lineMesh.width = PictureWidth(tileSizeX, tileSizeY) * scaleWidth;
    }
    ShowRibbon();
    UpdateCollider();
}

void SlideTile::UpdateLanePos(int newLane, float newStartX) {
    startX = newStartX;
    SetLane(newLane);
}

void SlideTile::SetNewLength(float length) {
    contentSize.y = roundLength = length;
    SetLane(lane);
}

void SlideTile::LayPath() {
    const auto& note = *noteData;
    // The three lists are read side by side, so the shortest one sets the number of parts.
    const auto parts = std::min({intSegLane.size(), note.segmentMidi.size(), note.segmentDurationScaled.size()});
    const float lastLane = 3 * tileSizeX;
    float height = 0;
    int previous = lane;
    linePoints = {{tileSizeX * static_cast<float>(lane), 0}};
    for (std::size_t i = 0; i < parts; ++i) {
        // Heights add up, so each part begins where the one before ended, even if that added no
        // bend.
        height += note.segmentDurationScaled[i] * cameraSpeed / currentScale;
        float x = tileSizeX * static_cast<float>(intSegLane[i]);
        // In less than a tile there is only time for half a lane.
        if (note.segmentMidi[i] < songs::tickPerTile) x += tileSizeX * (intSegLane[i] < previous ? 0.5f : -0.5f);
        // The note's lane is remembered, not the place drawn. A short part from lane 0 to lane 2
        // is drawn to 1.5 lanes, but the next still compares with 2.
        previous = intSegLane[i];
        BendTo({Clamp(x, 0, lastLane), height}, i == 0 ? tileSizeY / 2 : 0, i + 1 == parts ? tileSizeY / 2 : 0);
    }
    // Exactly as long as the note, whatever its parts say.
    const auto beyond = std::ranges::find_if(linePoints, [this](Vector2 point) { return point.y >= roundLength; });
    // Parts that reach too high are cut, and the end takes the x of the first point at or above
    // roundLength. Parts that end too low go straight up from their last point.
    const float x = beyond == linePoints.end() ? linePoints.back().x : beyond->x;
    linePoints.erase(beyond, linePoints.end());
    linePoints.push_back({x, roundLength});
    // A ribbon that is wider than its lane would leave the board on the left.
    const float base = std::max(tileSizeX / 2 * (scaleWidth - 1), 0.f);
    // With lanes 2 wide and scaleWidth 1.2 every point moves 0.2 to the right.
    for (auto& point : linePoints) point.x += base;
}

// The ribbon swings over to the next lane, and is upright where it leaves and arrives.
void SlideTile::BendTo(Vector2 end, float uprightBelow, float uprightAbove) {
    constexpr int steps = 16;
    const Vector2 start = linePoints.back();
    // Each upright end gets at most a third of the height, so at least a third is left for the
    // swing. A part 3 high with 2 wanted at both ends swings between 1 and 2.
    const float most = (end.y - start.y) / 3;
    if (most <= 0) return;
    const float from = start.y + std::min(uprightBelow, most), to = end.y - std::min(uprightAbove, most);
    for (int i = 0; i <= steps && start.x != end.x; ++i) {
        const float share = static_cast<float>(i) / steps;
        // The curve share² * (3 - 2 * share) is flat at 0 and 1, which makes the ribbon leave and
        // arrive upright. Halfway up it is halfway across.
        linePoints.push_back({Lerp(start.x, end.x, share * share * (3 - 2 * share)), Lerp(from, to, share)});
    }
    linePoints.push_back(end);
}

void SlideTile::UpdateCollider() {
    Outline(touchArea, tileSizeX / 2);
    // The outer area follows the ribbon's drawn width plus a margin: with lanes 2 wide, scaleWidth
    // 1 and modOffsetX 0.25 it reaches 1.5 to each side. OnPointerExit asks it whether the finger
    // has really left.
    Outline(polygonCollider2D, tileSizeX * (scaleWidth / 2 + modOffsetX));
    if (!showDebugLine || !line || !polygonCollider2D) return;
    line->points.clear();
    for (const auto& corner : polygonCollider2D->points) line->points.push_back(WithZ(corner, 0));
}

void SlideTile::Outline(const Ref<HitPolygon>& area, float aside) const {
    if (!area) return;
    const float beyond = tileSizeX * modOffsetY;
    auto& corners = area->points;
    corners.clear();
    // Each edge from below. Where the ribbon turns away from it, it stays out a little longer.
    const auto addEdge = [&](float side) {
        corners.push_back(linePoints.front() + Vector2{side, -beyond});
        for (std::size_t i = 1; i < linePoints.size(); ++i) {
            const Vector2 from = linePoints[i - 1], to = linePoints[i];
            // The product is positive when the piece moves away from this side. With modPercentY
            // 0.3, a piece from height 0 to 1 keeps its old edge up to 0.7 before it follows.
            if (modPercentY > 0 && (from.x - to.x) * side > 0)
                corners.push_back({from.x + side, Lerp(to.y, from.y, modPercentY)});
            corners.push_back(to + Vector2{side, 0});
        }
        corners.push_back(linePoints.back() + Vector2{side, beyond});
    };
    addEdge(-aside);
    // The left edge was laid from below. Reversed, it runs down, and the right edge then runs up,
    // so the corners go once around without crossing.
    std::ranges::reverse(corners);
    addEdge(aside);
}

void SlideTile::ShowRibbon() {
    const auto& ribbon = tileRenderer->lineMesh;
    // The two ribbons meet at `passed`; at 0 the held one is empty, at roundLength the other.
    tileRenderer->BuildBetween(passed, roundLength);
    holdRenderer->BuildBetween(0, passed);
    if (!lineRenderer) return;

    // The ring sits half a tile below the top. The flame waits half a tile above the foot and then
    // goes with `passed`; once it reaches the ring there is no wick left.
    const float ring = roundLength - tileSizeY / 2;
    const float flame = passed > 0 ? passed : std::min(tileSizeY / 2, ring);
    const auto place = [&](float y) { return Vector2{ribbon.XAt(y), y}; };
    auto& wick = lineRenderer->points;
    wick.clear();
    if (flame < ring) wick.push_back(WithZ(place(flame), 0));
    for (const auto& point : linePoints)
        if (point.y > flame && point.y < ring) wick.push_back(WithZ(point, 0));
    if (flame < ring) wick.push_back(WithZ(place(ring), 0));

    if (firstArrow) firstArrow->SetLocalPosition(place(flame));
    if (lastArrow) lastArrow->SetLocalPosition(place(ring));
    for (std::size_t i = 0; i < arrows.size(); ++i) {
        // Arrows divide the way evenly and leave both ends free: three of them stand at 1/4, 2/4
        // and 3/4.
        const float y = Lerp(std::min(tileSizeY / 2, ring), ring,
                             static_cast<float>(i + 1) / static_cast<float>(arrows.size() + 1));
        // The direction is taken over 0.2 around the arrow, so that a single bend point doesn't
        // decide it.
        const Vector2 way = place(y + 0.1f) - place(y - 0.1f);
        arrows[i]->SetLocalPosition(place(y));
        arrows[i]->SetLocalRotation({0, 0, Angle(way.x, way.y) - 90});
        arrows[i]->SetActive(y > passed);
    }
}

float SlideTile::GetPosXByY(float y) const {
    const auto place = trans->Position();
    // The ribbon's points are relative to the tile, so the position is taken off the height and
    // added to x. GetPosXofTail gives its x without the position.
    return place.x + (tileRenderer ? tileRenderer->lineMesh.XAt(y - place.y) : 0);
}

float SlideTile::GetPosXofTail() const { return linePoints.empty() ? 0 : linePoints.back().x; }

int SlideTile::GetLastArrowOfFirstSegIdx() const {
    if (!noteData || noteData->segmentDurationScaled.empty()) return 0;
    const float bend = noteData->segmentDurationScaled.front() * cameraSpeed / currentScale;
    const auto isBelow = [bend](const Ref<SceneObject>& arrow) { return arrow->LocalPosition().y < bend; };
    // Counts the arrows below the first bend, where ShowRibbon has put them, and stops at 2: three
    // below it still give 2.
    return std::min(static_cast<int>(std::ranges::count_if(arrows, isBelow)), 2);
}

bool SlideTile::ShouldDead(Vector3 position) const {
    const auto core = GamePlayCore::Instance();
    if ((core && core->isActiveShield()) || roundLength <= segmentLength) return false;
    // True below the last segment. A length of 10 with segments of 4 has three, the last from 8; a
    // length of 8 has two, the last from 4.
    return position.y - trans->Position().y < segmentLength * (std::ceil(roundLength / segmentLength) - 1);
}

bool SlideTile::CheckWrong(Vector3 position) {
    // A hold counts only after a quarter of a segment: with length 10 and segments of 4, from
    // progress 0.1.
    if (!isHit || noteData->isLastNote || progress >= 1 || progress * roundLength < segmentLength / 4) return false;
    // EndHitEffect clears the flag, so one hold raises the event once, though later calls still
    // return true.
    if (delayForEnd <= 0 && shouldUpdateEffect) {
        OnTileHit_Wrong.Raise(this, position);
        EndHitEffect();
    }
    return true;
}

// --- how it is played

// It has to be pressed at its lower end.
void SlideTile::OnHit(const PointerEvent& event) {
    if (isHit || event.press.world.y < trans->Position().y + tileSizeY) TileBase::OnHit(event);
}

void SlideTile::DoHitEffect(Vector3 position) {
    TileBase::DoHitEffect(position);
    if (touchArea) touchArea->rank = HitRank::Done;
    prevPosition = position;
    // The place on the screen is kept because the same finger means another height as the board
    // moves.
    if (CurrentCamera) posScreen = CurrentCamera->WorldToScreen(position).XY();
    shouldUpdateEffect = true;
    if (holdEffect) holdEffect->Play();
}

void SlideTile::OnDrag(const PointerEvent& event) {
    // Measured from the last place that was accepted, so slow movements add up until they count.
    if (!shouldUpdateEffect || !IsPressedBy(event) || (event.now.world - prevPosition).Length() < 0.1f) return;
    prevPosition = event.now.world;
    posScreen = event.now.screen;
    OnTileDrag_Event.Raise(event);
}

void SlideTile::OnLateFrame() {
    if (shouldUpdateEffect) DoUpdateHitEffect();
}

// The board climbs under a finger that rests, too.
void SlideTile::DoUpdateHitEffect() {
    if (!CurrentCamera || !tileRenderer) return;
    const float finger = CurrentCamera->ScreenToWorld(WithZ(posScreen, 0)).y - trans->Position().y;
    // The lower bound is the old value, so a finger that slides back takes nothing away. With
    // length 10, a finger at 8 and distanFillNoteWithTouch 1, `passed` is 8 and `progress` 0.9.
    passed = Clamp(finger, passed, roundLength);
    progress = Clamp((finger + distanFillNoteWithTouch) / roundLength, progress, 1);
    ShowRibbon();
    if (holdEffect) holdEffect->Object()->SetLocalPosition(Vector2{tileRenderer->lineMesh.XAt(passed), passed});
    // At most one burst starts in a frame, in the order of the arrows and each once until the next
    // Setup. ShowRibbon has placed the arrows before they are read.
    if (idxParticle < std::min(arrows.size(), particles.size())) {
        const Vector2 arrow = arrows[idxParticle]->LocalPosition().XY();
        if (finger + distanFillNoteWithTouch >= arrow.y - 1) {
            particles[idxParticle]->Object()->SetLocalPosition(arrow);
            particles[idxParticle++]->Play();
        }
    }
    if (progress >= MaxPercent()) CompleteTile();
}

void SlideTile::OnPointerUp(const PointerEvent& event) {
    // Asked before the base class handles the release, so the answer is about the press that is
    // ending.
    const bool isOurs = IsPressedBy(event);
    TileBase::OnPointerUp(event);
    if (isOurs) CompleteTile();
}

void SlideTile::OnPointerExit(const PointerEvent& event) {
    // Another tile may have come between.
    if (!IsPressedBy(event) || !polygonCollider2D) return;
    if (polygonCollider2D->Contains(polygonCollider2D->Object()->ToLocal(event.now.world.XY()))) return;
    TileBase::OnPointerExit(event);
    CompleteTile();
}

void SlideTile::CompleteTile() {
    // Reaching the end and lifting the finger both lead here; only the first counts. After a wrong
    // hold nothing is completed either.
    if (!shouldUpdateEffect) return;
    EndHitEffect();
    // Stored before OnHitCompleted, so whatever runs there finds the bonus.
    if (scoreBonus) bonus = scoreBonus->AddAndShowScore(this);
    OnHitCompleted();
}

void SlideTile::EndHitEffect() {
    shouldUpdateEffect = false;
    if (holdEffect) holdEffect->Stop();
    if (lineRenderer) lineRenderer->Object()->SetActive(false);
    // The ribbon stays faintly visible; the wick is hidden until Setup shows it again.
    TweenValue(this, 1, 0.2, 0.08f, &SlideTile::SetAlpha);
}

void SlideTile::SetAlpha(double alpha) {
    for (const auto& ribbon : {tileRenderer, holdRenderer})
        if (ribbon) ribbon->color.a = static_cast<float>(alpha);
}

void SlideTile::LoseEffect() {
    // A fade still running would write the same alpha.
    KillTweens(this);
    TweenValue(this, 1, 0.1, 0.2f, &SlideTile::SetAlpha).Loop(3).OnComplete(this, [this] { SetAlpha(1); });
}

void SlideTile::OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) {
    if (drawings.sliderTileColor.empty() || !tileRenderer) return;
    constexpr Color unreadable{1, 0, 1};
    auto& colors = tileRenderer->lineMesh.pointColors;
    colors.clear();
    // An unreadable colour shows as magenta instead of shortening the list. Nothing is built here,
    // so the tints appear with the next build.
    for (const auto& text : drawings.sliderTileColor) colors.push_back(Color::FromHtml(text).value_or(unreadable));
}

void SlideTile::OnUnused() {
    // Without this the late frame would go on playing a tile that is no longer in use.
    shouldUpdateEffect = false;
    if (holdEffect) holdEffect->StopAndClear();
}

// Only the lowest tile height counts, as in OnHit: once that is below the edge, the tile can't be
// started, however much ribbon is still in sight.
bool SlideTile::IsTouchableAreaOutOfScreen(float bottomY) const { return trans->Position().y + tileSizeY < bottomY; }

void SlideTile::Describe(TypeBuilder<SlideTile>& t) {
    t.Base<TileBase>();
    t.Fields<&SlideTile::tileRenderer, &SlideTile::holdRenderer, &SlideTile::touchArea, &SlideTile::polygonCollider2D,
             &SlideTile::lineRenderer, &SlideTile::firstArrow, &SlideTile::lastArrow, &SlideTile::arrows,
             &SlideTile::holdEffect, &SlideTile::scoreBonus>();
    t.Fields<&SlideTile::particles, &SlideTile::line, &SlideTile::useMoodChange, &SlideTile::iconSprite,
             &SlideTile::moodChangeFirstIcon, &SlideTile::mapIndexForIcon, &SlideTile::timeChangeIcon,
             &SlideTile::segmentLength, &SlideTile::delayForEnd>();
}
REGISTER_COMPONENT(SlideTile);

}  // namespace gameplay
