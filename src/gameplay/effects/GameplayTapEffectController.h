// Shows each judged hit as light on its tile: it picks the effects by the note's kind, takes them from pools and plays
// them. What is shown for a kind stands in a configuration; a theme may replace or exclude single kinds. Effects that
// stay on a held tile end with the hold.
#pragma once
#include <unordered_set>

#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/TapEffects.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace engine {
class Container;
}
namespace themes {
class CosmeticController;
class IThemeManager;
}  // namespace themes

namespace gameplay {

class LongNoteHoldIdleEffect;

class GameplayTapEffectController : public Component {
public:
    void OnStart() override { Initialize(); }
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<GameplayTapEffectController>& t);

private:
    using Tile = Ref<TileBase>;
    using Effect = Ref<GamePlayTapEffect>;
    struct Shown {
        Effect effect;
        float seconds = 0;
    };

    void Initialize();
    void ClearPool();
    Effect Obtain(TapEffectType type);
    Effect SpawnNewTapEffect(TapEffectType type, const TapEffectSubject& subject);

    void OnTileHit(const OnTileHit_PointerDownArgs& args);
    void OnTileSetup(const Tile& tile) { played.erase(tile.Get()); }
    void OnTileReleased(const Tile& tile, Vector3 position);
    void OnTileCompleted(const Tile& tile);
    void OnRunEnded();

    void ChooseEffects(const OnTileHit_PointerDownArgs& args);
    void ShowTap(const OnTileHit_PointerDownArgs& args);
    void ShowHold(const OnTileHit_PointerDownArgs& args);
    void ShowFlash(const OnTileHit_PointerDownArgs& args);
    void ShowMark(TapEffectType type, const Tile& tile);
    bool ShowsMoodChange() const;
    bool UsesConvergence() const;
    std::optional<Vector3> SnapPlace(const OnTileHit_PointerDownArgs& args) const;
    void StopHolding(bool abruptly);

    Asset<GameplayTapEffectConfig> _config;
    Ref<SceneObject> _parentTransform;
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<themes::IThemeManager> _themeManager;
    Ref<Container> _objectResolver;

    Asset<GameplayTapEffectConfig> merged;  // _config with what the theme replaces
    std::vector<TapEffectType> excluded;
    Dictionary<TapEffectType, std::vector<Effect>> _gameplayTapEffectPool;
    std::unordered_set<const TileBase*> played;  // tiles that have had their effects
    std::vector<Shown> _tapEffects;              // of the hit that is being dealt with
    std::vector<Ref<LongNoteHoldIdleEffect>> _holdIdleEffects;
    bool explodes = false;  // lamps burst instead of flashing
    bool marksHolds = false;
};

}  // namespace gameplay
