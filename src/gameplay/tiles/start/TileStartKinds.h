// Start tiles of single themes.
#pragma once
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {

// The idle effect draws its start text, with the theme's own picture.
class TileStartCustom : public TileStart {
public:
    void InitIdleFx(const Ref<StartNoteIdleFX>& idleFx) override;
    static void Describe(TypeBuilder<TileStartCustom>& t);

private:
    Vector3 _startIdleFxLocalPosition;
};

// Never shows a start text.
class TileStartCustomMeow : public TileStart {
public:
    void OnEnable() override;
    void OnDisable() override;
    void SetLane(int newLane) override { PlaceInLane(newLane); }
    void HideAdsStateUnlock() override;
    static void Describe(TypeBuilder<TileStartCustomMeow>& t);
};

// Its text stands a little lower.
class TileStartMiau : public TileStart {
public:
    void OnEnable() override;
    void OnStart() override { ShiftUI(); }
    void SetLane(int newLane) override;
    void SetUIVerticalOffset(float offset);
    void ResetUIPosition();
    static void Describe(TypeBuilder<TileStartMiau>& t);

private:
    void ShiftUI();

    float _uiVerticalOffset = -0.5f;
    std::optional<Vector3> _originalUIPosition;  // while it is shifted
};

}  // namespace gameplay
