// The notes that themes bring. They play as the plain ones do, and only look different; the POPULAR ones also tell the
// theme where they are touched.
#pragma once
#include "notemode/notes/NoteMultiSyncOp3.h"
#include "notemode/notes/NoteSimpleSyncOp3.h"

namespace notemode {

class BLUESKY_simple_note : public NoteSimpleSyncOp3 {
public:
    static void Describe(TypeBuilder<BLUESKY_simple_note>& t) { t.Base<NoteSimpleSyncOp3>(); }
};

class NoteMulti_SliceSprite : public NoteMultiSyncOp3 {
public:
    static void Describe(TypeBuilder<NoteMulti_SliceSprite>& t) { t.Base<NoteMultiSyncOp3>(); }
};

// Three pieces, of which the middle one is stretched and repeats its pattern.
class BLUESKY_multi_note : public NoteMultiSyncOp3 {
public:
    static constexpr float sizeMidtile = 3;  // the height of the stretched pictures
    static constexpr float sizeTopBot = 90;

    Ref<SceneObject> topNew, middleNew, botNew;
    Ref<SceneObject> pointTop;
    std::vector<Ref<SceneObject>> touchKeepNew;  // the held part's foot, its bar and its cap; their parent is that part
    Asset<Material> mtile;

    void SetUpTileUI(Vector3 scale) override;
    void ActiveTouchUI(float heightActive) override;
    void OnKeepTouchEndSub() override {}
    void EffectWhenFinishSub() override { ShowPieces(false); }
    static void Describe(TypeBuilder<BLUESKY_multi_note>& t);

private:
    void ShowPieces(bool isShown) const;
};

class POPULAR_simple_note : public NoteSimpleSyncOp3 {
public:
    bool useNotePos = false;      // the theme's effect takes its place, and does not come at the finger
    Ref<SceneObject> midlePoint;  // optional

    void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
               bool _isSilentNote) override;
    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    static void Describe(TypeBuilder<POPULAR_simple_note>& t);

private:
    void SetAlphaOfAll(float alpha);

    std::vector<Ref<SpriteRenderer>> spts;
};

// Sliced pictures, below parents that make a unit 100 of the board's.
class POPULAR_multi_note : public NoteMultiSyncOp3 {
public:
    static constexpr float CACHE_WIDTH_NOTE = 2.45f, CACHE_HEIGHT_LINE = 2.5f, MID_NOTE = 1.24f;
    static constexpr float TAIL_SCALE = 1.081501f;  // by which the tail's parent is stretched further

    float lineScaleX = 0.21f;
    float addHeightLine = 0;
    Ref<SceneObject> topTails;

    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    void OnReleaseTouch() override;
    void OnKeepTouchEnd() override;
    void SetUpTileUI(Vector3 scale) override;
    void ActiveTouchUI(float heightActive) override;
    static void Describe(TypeBuilder<POPULAR_multi_note>& t);

private:
    Ref<Camera> myCam;  // of the last press
};

}  // namespace notemode
