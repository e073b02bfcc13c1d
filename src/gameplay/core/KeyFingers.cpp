#include "gameplay/core/KeyFingers.h"

#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/flick/TileFlick.h"
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {

namespace {

std::int64_t NameOf(int lane) { return Touches::Mouse - 1 - lane; }

}  // namespace

void KeyFingers::OnCreate() {
    core = GetComponent<GamePlayCore>();
    Touches::OnFingerKey.Add(this, &KeyFingers::OnKey);
    for (const auto& key : *Touches::fingerKeys) letters.emplace_back(Instantiate(letter, Object()))->SetText(key);
}

// Nobody else would hear that a key is let go later.
void KeyFingers::OnDestroy() {
    for (int lane = 0; lane < GamePlayCore::MAX_LANE; ++lane) LetGo(lane);
}

void KeyFingers::OnKey(int lane, bool isDown, float after) {
    if (!isDown) return LetGo(lane);
    if (!core) return;  // a duel has let go of its board
    const auto place = core->cam->WorldToScreen(WithZ(PlaceToPress(lane), 0)).XY();
    const auto touched = Pointers::Pick(place).object;
    if (!touched || !touched->GetComponent<HitArea>()) return;  // a popup lies over the board
    auto& finger = fingers[lane] = {place, touched->GetInParents<TileBase>()};
    Touches::Feed({NameOf(lane), FingerReport::Down, place, after});
    if (const auto flick = finger.lamp.As<TileFlick>())
        Move(lane, place + SwipeDetector::GetDirectionVector(GetNoteDirection(*flick->noteData)) * 2 *
                               flick->GetMinSwipeDistance() * SwipeDetector::SWIPE_DISTANCE_SCREEN_CONVERT_RATIO);
}

Vector2 KeyFingers::PlaceToPress(int lane) const {
    const float x = core->GetXByLane(lane), line = core->syncLine->Position().y;
    for (const auto& lamp : core->activeTiles) {
        if (!lamp || lamp->lane != lane || lamp->isHit || lamp->isShieldHit || IsOptional(lamp->noteData->type))
            continue;
        const float foot = lamp->trans->Position().y;
        if (lamp == core->MarkedTile()) return {x, foot + core->tileSizeY / 2};
        // Who is late still means this one, and ribbons only take presses at their lower end.
        return {x, std::min(line, foot + 0.95f * core->tileSizeY)};
    }
    return {x, line};
}

// Between the lamp that waits and the words below it. A theme may hang the start tile higher.
void KeyFingers::ShowLetters() const {
    const bool hasBegun = core->noteStartClicked;
    // The board also stands still when a pass is over.
    const bool isAwaited = core->State() == BoardState::Standing && (!hasBegun || core->MarkedTile());
    const auto& scene = core->SceneController();
    const auto start = !hasBegun && scene ? scene->startTile : nullptr;
    const float foot = start ? start->Object()->Position().y : core->syncLine->Position().y - core->tileSizeY / 2;
    // A lamp's picture ends in air, of which a smaller lamp has less.
    const float air = 0.135f * (start ? start->sprite : core->noteResume)->Bounds().height;
    for (std::size_t lane = 0; lane < letters.size(); ++lane) {
        letters[lane]->Object()->SetActive(isAwaited);
        letters[lane]->Object()->SetPosition(Vector2{core->GetXByLane(static_cast<int>(lane)), foot + air});
    }
}

void KeyFingers::OnLateFrame() {
    if (!core) return;
    ShowLetters();
    const float line = core->syncLine->Position().y;
    for (int lane = 0; lane < GamePlayCore::MAX_LANE; ++lane) {
        const auto& lamp = fingers[lane].lamp;
        if (!lamp || !lamp->IsHold()) continue;
        const float y = std::max(line, lamp->trans->Position().y);
        Move(lane, core->cam->WorldToScreen({lamp->GetPosXByY(y), y, 0}).XY());
    }
}

void KeyFingers::LetGo(int lane) {
    fingers[lane].lamp = nullptr;
    Touches::Feed({NameOf(lane), FingerReport::Up, fingers[lane].place});
}

void KeyFingers::Move(int lane, Vector2 place) {
    Touches::Feed({NameOf(lane), FingerReport::Move, fingers[lane].place = place});
}

void KeyFingers::Describe(TypeBuilder<KeyFingers>& t) {
    t.Base<Component>();
    t.Fields<&KeyFingers::letter>();
}
REGISTER_COMPONENT(KeyFingers);

}  // namespace gameplay
