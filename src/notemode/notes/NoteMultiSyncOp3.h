// A note that is held. Its held part grows as the board scrolls; at the upper end the hold is complete and brings
// points by its length. Who lifts the finger early only loses those.
//
// Pictures that are stretched are 4.8 units high, so that a scale of 100 makes them as high as a tap note. Themed
// notes override what draws.
#pragma once
#include "notemode/effects/NoteTouchEffect.h"
#include "notemode/notes/NoteBase.h"

namespace engine {
class ClipPlayer;
}

namespace notemode {

class NoteMultiSyncOp3 : public NoteBase {
public:
    static constexpr int TOP_SIZE = 30;  // by so much a block with caps is scaled less

    Shared<NoteTouchEffectManagement> touchKeepEffect;  // the board's; may be none
    float cacheYHeight = 0;                             // held so far, in board units
    bool isMoveComplete = false;
    bool isActive = false;      // a finger holds it
    bool isActiveAuto = false;  // it holds itself

    void Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
               bool _isSilentNote) override;
    void Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) override;
    void OnKeepTouch() override;
    void OnReleaseTouch() override;  // the hold is complete
    void EffectWhenFinish() override;
    float GetDistanceAcceptPass() const override { return 700; }
    void FadeOut(float fadeDuration) override;

    virtual void SetUpTileUI(Vector3 scale);
    virtual void ForceCut(float newHeight);
    virtual void ForceCutSub(Vector3 scale);
    virtual void OnShowUIWhenPressSub() {}
    virtual void ActiveTouchUI(float heightActive);
    virtual void OnKeepTouchEnd();  // the finger has left
    virtual void OnKeepTouchEndSub();
    virtual void EffectWhenFinishSub();

    void OnShowUIWhenPress(Vector3 posTouch);
    void IncreaseActiveHeight(float addY);  // units of the camera
    void ActiveNotes() { isActive = true; }
    void SetupActiveHeight() { ActiveTouchUI(std::min(cacheYHeight, float(height))); }
    bool IsMoveCompleted() const { return isMoveComplete; }
    void SetTextNumScore(int scoreSpr) const;
    static std::string GetScoreText(int score) { return Format("+{0}", score); }

    void OnFrame() override;
    static void Describe(TypeBuilder<NoteMultiSyncOp3>& t);

protected:
    void SetHeight(int newHeight);

    // Set by its template. The caps and the blinking may be none.
    Ref<SpriteRenderer> topSprite, BotSprite;  // the lower cap's first child is stretched
    Ref<SpriteRenderer> headSprite, tailSprite, bgSprite, lineSprite;
    Ref<SceneObject> lineSpriteTranform;
    Ref<SceneObject> posHeadTransform, posEnd;  // the upper ends of the held part and of the block
    Asset<Sprite> spriteLongNote;
    std::vector<Asset<Sprite>> spriteHead;
    Ref<ClipPlayer> blinkEffect;
    Ref<SceneObject> objActive;  // the held part
    Ref<SceneObject> lbScoreLabel, spriteNumParentTranform;
    std::vector<Asset<Sprite>> LspriteNum;
    std::vector<Ref<SpriteRenderer>> LUISriteNum;  // two places

    float lastUpdate = 0;  // when it was last known to be held, in real seconds
};

}  // namespace notemode
