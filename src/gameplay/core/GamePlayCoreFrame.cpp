// The board's clock, speed and sizes.
#include "gameplay/core/GamePlayCore.h"

#include "engine/draw/Camera.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void GamePlayCore::AlignTiles() {
    if (!cam || !left || !right || !top || !bottom) return;
    if (autoCalculateAnchors) {
        const auto middle = cam->Object()->Position().XY();
        const float height = cam->orthographicSize;
        const float width = height * cam->Aspect();
        left->SetPosition(middle - Vector2{width, 0});
        right->SetPosition(middle + Vector2{width, 0});
        bottom->SetPosition(middle - Vector2{0, height});
        top->SetPosition(middle + Vector2{0, height});
    }
    tileSizeX = (right->Position().x - left->Position().x) / MAX_LANE;
    OnLaneSizeCalculated.Raise();
}

void GamePlayCore::RecycleTiles() {
    for (const auto& tile : std::exchange(recycledTiles, {})) ReuseTile(tile);
}

// --- still to come

void GamePlayCore::OnFrame() {}
void GamePlayCore::SetBeginSpeed(float) {}
void GamePlayCore::CalculateSpeed() {}
const std::vector<float>& GamePlayCore::TrackDuration() { return _trackDuration; }
const std::vector<float>& GamePlayCore::SpeedTracks() { return _speedTracks; }
const std::vector<float>& GamePlayCore::TrackDurationScaled() { return _trackDurationScaled; }
int GamePlayCore::GetCurrentTrackIndex(float) { return 0; }
int GamePlayCore::GetTrackIndexBaseOnTime(float) const { return 0; }
float GamePlayCore::GetCameraSpeed(float beginSpeed, float) { return beginSpeed * _currentScale; }
float GamePlayCore::GetCameraSpeedWithScale(float beginSpeed, float, float scale) {
    return beginSpeed * scale * _currentScale;
}
float GamePlayCore::GetCorrectSpeedByNoteTime(float) const { return speedBegin; }
void GamePlayCore::CalculateHitBox() {}
void GamePlayCore::UpdateActiveTiles() {}
void GamePlayCore::EndLastTile() {}
void GamePlayCore::TileReachSyncPos(const Tile&) {}
void GamePlayCore::CalculateThresholdHit() {}
void GamePlayCore::CounterTime(int) {}

}  // namespace gameplay
