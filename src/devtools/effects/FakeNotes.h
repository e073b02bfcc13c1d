// The scene "FakeNoteSandbox", in which effects of hits, misses, streaks and moods are tried without the board. Notes
// fall towards a button; a tap on one makes it explode by its distance, and taps on the button count a streak.
//
// Lists "by mood" have four entries, for the levels 1 to 4.
#pragma once
#include "devtools/effects/SandboxParts.h"
#include "engine/base/Static.h"

namespace engine {
class ParticleSystem;
class WorldText;
}  // namespace engine

namespace devtools {

// A click on it goes to the next level.
class MoodManager : public Component {
public:
    static inline Static<int> currentMoodLevel{1};

    static void SetMoodLevel(int level) { currentMoodLevel = level; }
    void UpdateMoodText() const;

    void OnStart() override { UpdateMoodText(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<MoodManager>& t);

private:
    Ref<WorldText> moodText;  // optional
};

// Its object has the tag "Fakenote".
class FakeNote : public Component {
public:
    void OnNoteClick();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<FakeNote>& t);

private:
    void HideExplosions() const;

    ObjectList appearStates, explosionPerfect, explosionGood, explosionMiss;  // by mood
    Ref<SceneObject> button;
    float DistPerfect = 5, DistGood = 12;
};

// In place of taps: its note explodes as perfect when it reaches the button.
class FakeNoteAutoTrigger : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<FakeNoteAutoTrigger>& t);

private:
    Ref<SceneObject> button;
    ObjectList explosionPerfect;  // by mood
    float DistPerfect = 1;
};

class FakeNoteMovement : public Component {
public:
    float moveSpeed = 2;  // units a second

    void OnFrame() override;
    static void Describe(TypeBuilder<FakeNoteMovement>& t);
};

class FakeNoteSpawner : public Component {
public:
    void StartSpawning();  // until it is disabled

    void OnDisable() override;
    static void Describe(TypeBuilder<FakeNoteSpawner>& t);

private:
    void SpawnFakeNote();

    Ref<SceneObject> fakenotePrefab;
    ObjectList positionPool;
    float spawnInterval = 0.5f;
    float moveSpeed = 2;
    DelayedCall next;
};

class ButtonClickParticle : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ButtonClickParticle>& t);

private:
    using Particles = std::vector<Ref<ParticleSystem>>;

    void OnButtonClick();
    void OnOutsideClick();
    void PlayCombo(int index) const;
    void PlayPerfectLine(int index) const;
    void ShowStreak() const;

    Particles particleGroupsComboFx;  // the first for every tenth hit, then one for each threshold
    Particles particleGroupsPerfectLineTop, particleGroupsPerfectLineBottom;  // by mood
    Ref<ParticleSystem> particleGroupMiss;
    std::vector<int> streakThresholds;  // ascending
    Ref<SceneObject> hitObject, missObject;
    Ref<WorldText> streakText;
    int streakCount = 0;
};

}  // namespace devtools
