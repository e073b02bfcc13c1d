// The background of a song without moods: it changes with the stars, in a wave of 16 by 9 slices that come over the
// picture of the phase before. Fever lays a picture of its own over it in the same way. The scene controller drives it.
//
// Grid and slices are made here, from the whole pictures.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}  // namespace engine
namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app
namespace navigation {
class ScaleToFill;
}  // namespace navigation

namespace gameplay {

class TileBase;

// One row of the grid, from the left.
struct SliceAnimRow {
    std::vector<Ref<SpriteRenderer>> cols;
    std::vector<float> dis;  // how far along the wave each cell lies
};

class SliceAnim : public Component {
public:
    static constexpr int Rows = 16, Columns = 9;

    int phaseBkup = -1;  // to come back to after fever
    int curPhase = -1;
    Ref<SpriteRenderer> mainSpr;              // the whole picture, under the grid
    std::vector<SliceAnimRow> sliceAnimRows;  // from the top

    void Init();
    bool Initialized() const { return bInitialized; }
    void RunPhase(int indexPhase);
    void RunBgFeverMode(bool inFever);

    // For backgrounds that follow moods or taps instead.
    void RunNewMood(int indexPhase);
    Routine DelayChangeBG(float seconds, int mood);
    void ChangeBackgroundColor(Color color);
    void SetPhaseForBackup(int phase) { phaseBkup = phase; }
    void CaclFakeDis(const Ref<TileBase>& tile);  // the next wave spreads from there

    void OnCreate() override;
    static void Describe(TypeBuilder<SliceAnim>& t);

private:
    using Slices = std::vector<Asset<Sprite>>;

    void LayGrid();
    Asset<Sprite> PictureOf(int phase) const;  // the nearest one that there is
    const Slices& SlicesOf(const Asset<Sprite>& picture);
    const Slices& SlicesOfPhase(int phase);
    void BeginPhase(int indexPhase);
    float RunWave(const Slices& slices, float pace);  // tells when its last cell is done
    Tween ShowPhaseLater();
    void StopAnimations();
    void OnReplay(const app::ReplaySignal&) { RunPhase(0); }

    std::vector<Asset<Sprite>> listMainSpr;  // by phase
    Asset<Sprite> feverBg;
    Ref<SceneObject> groupSlice;
    Ref<navigation::ScaleToFill> scaleToFill;
    Vector2 waveOrigin{4, 12};  // column and row at which it begins
    // Seconds; a cell begins after `delay`, and its distance by `decay`.
    float delay = 0;
    float decay = 10;
    float SquareAnimDuratrion = 1;
    float timeShowBgAgain = 2.85f;
    float timeChangeBg = 4;
    bool SquareScalingAnim = false;  // cells grow instead of fading in
    bool ElasticEasing = true;
    std::vector<int> mapIndexForBg{0, 0, 1, 2, 4};  // from a mood to its picture
    Ref<app::SignalBus> _signalBus;

    Ease ease = Ease::OutElastic;
    bool bInitialized = false;
    std::vector<Tween> runningSequence;
    std::map<const Sprite*, Slices> cut;
};

}  // namespace gameplay
