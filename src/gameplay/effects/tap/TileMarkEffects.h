// Effects that mark a place rather than cover a tile: particles, or the template's own motion.
#pragma once
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace engine {
class ParticleSystem;
}
namespace themes {
class IThemeManager;
}

namespace gameplay {

// At a tile that changes the mood of the song.
class MoodChangeTapEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float seconds) override { RunRoutine(CompleteAfter(seconds, false)); }
    static void Describe(TypeBuilder<MoodChangeTapEffect>& t) { t.Base<GamePlayTapEffect>(); }
};

// Something was collected.
class CollectTapEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float) override { RunRoutine(Burst()); }
    void ResetState() override;
    static void Describe(TypeBuilder<CollectTapEffect>& t);

private:
    Routine Burst();

    Ref<ParticleSystem> _particleSystem;
};

// In the place of a tile as wide as the board.
class AllLaneStrongTapEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float seconds) override;
    void ResetState() override;
    static void Describe(TypeBuilder<AllLaneStrongTapEffect>& t);

private:
    Ref<ParticleSystem> _particleSystem;
};

// Marks the upper and the lower edge of a tile. Whoever plays it moves it to the tile's middle.
class StrongTapEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float seconds) override;
    void ResetState() override;
    static void Describe(TypeBuilder<StrongTapEffect>& t);

protected:
    virtual bool IsWanted() const;

private:
    Ref<SceneObject> _topEffect;
    Ref<SceneObject> _bottomEffect;
    std::vector<Ref<ParticleSystem>> _particleSystems;
};

class FeverTapEffect : public StrongTapEffect {
public:
    static void Describe(TypeBuilder<FeverTapEffect>& t);

protected:
    bool IsWanted() const override;

private:
    Ref<themes::IThemeManager> _themeManager;
};

}  // namespace gameplay
