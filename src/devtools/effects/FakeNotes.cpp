/*
 * Runs a small tapping game for trying effects. The spawner books its own next call and makes
 * notes that move down; a note explodes when it is tapped or, with the automatic trigger, when it
 * comes near the button in height. ButtonClickParticle looks at each press, counts it towards the
 * streak or ends the streak, and hands it on to a note that lies under it. The mood level is a
 * static, read at the moment when an entry is chosen from a list by mood.
 */
#include "devtools/effects/FakeNotes.h"

#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Touches.h"

namespace devtools {

REGISTER_COMPONENT(MoodManager);
REGISTER_COMPONENT(FakeNote);
REGISTER_COMPONENT(FakeNoteAutoTrigger);
REGISTER_COMPONENT(FakeNoteMovement);
REGISTER_COMPONENT(FakeNoteSpawner);
REGISTER_COMPONENT(ButtonClickParticle);

namespace {

int MoodIndex() { return MoodManager::currentMoodLevel - 1; }

float HeightBetween(const Ref<SceneObject>& one, const Ref<SceneObject>& other) {
    return std::abs(one->Position().y - other->Position().y);
}

// The explosion outlives its note.
void Explode(const Ref<SceneObject>& note, const Ref<SceneObject>& explosion, const Ref<SceneObject>& atHeightOf) {
    if (explosion) {
        if (atHeightOf) explosion->SetPosition(Vector2{explosion->Position().x, atHeightOf->Position().y});
        // It leaves the note first, for destroying the note takes its children along.
        explosion->SetParent(note->SceneRoot());
        explosion->SetActive(true);
        Destroy(explosion, AnimationSeconds(explosion));
    }
    Destroy(note);
}

}  // namespace

void MoodManager::Describe(TypeBuilder<MoodManager>& t) {
    t.Base<Component>();
    t.Field<&MoodManager::moodText>();
}

void MoodManager::UpdateMoodText() const {
    if (moodText) moodText->SetText("Mood Level: " + ToText(*currentMoodLevel));
}

void MoodManager::OnFrame() {
    if (!IsClicked(Object())) return;
    // Goes from 1 to 4 and round again: 4 % 4 + 1 is 1.
    SetMoodLevel(currentMoodLevel % 4 + 1);
    UpdateMoodText();
}

// ---- notes

void FakeNote::Describe(TypeBuilder<FakeNote>& t) {
    using F = FakeNote;
    t.Base<Component>();
    t.Fields<&F::appearStates, &F::explosionPerfect, &F::explosionGood, &F::explosionMiss, &F::button, &F::DistPerfect,
             &F::DistGood>();
}

void FakeNote::HideExplosions() const {
    for (const auto* list : {&explosionPerfect, &explosionGood, &explosionMiss}) ShowOnly(*list, -1);
}

void FakeNote::OnStart() {
    HideExplosions();
    // The look is chosen once, here, while the explosion goes by the mood at the time of the tap.
    ShowOnly(appearStates, MoodIndex());
}

void FakeNote::OnFrame() {
    if (IsClicked(Object())) OnNoteClick();
}

void FakeNote::OnNoteClick() {
    HideExplosions();
    const float distance = HeightBetween(button, Object());
    // With the default distances, 4 is perfect, 5 up to just below 12 is good, and 12 is a miss.
    // Only the perfect explosion is moved to the button's height; the others stay where they are.
    if (distance < DistPerfect) return Explode(Object(), EntryAt(explosionPerfect, MoodIndex()), button);
    Explode(Object(), EntryAt(distance < DistGood ? explosionGood : explosionMiss, MoodIndex()), nullptr);
}

void FakeNoteAutoTrigger::Describe(TypeBuilder<FakeNoteAutoTrigger>& t) {
    using F = FakeNoteAutoTrigger;
    t.Base<Component>();
    t.Fields<&F::button, &F::explosionPerfect, &F::DistPerfect>();
}

void FakeNoteAutoTrigger::OnFrame() {
    if (HeightBetween(button, Object()) >= DistPerfect) return;
    ShowOnly(explosionPerfect, -1);
    const int last = static_cast<int>(explosionPerfect.size()) - 1;
    // A mood beyond the list takes the last entry: index 3 with two entries gives 1. The lower
    // bound is applied first, so an empty list ends at -1, where std::clamp would get its bounds
    // in the wrong order.
    Explode(Object(), EntryAt(explosionPerfect, std::min(std::max(MoodIndex(), 0), last)), button);
}

void FakeNoteMovement::Describe(TypeBuilder<FakeNoteMovement>& t) {
    t.Base<Component>();
    t.Field<&FakeNoteMovement::moveSpeed>();
}

void FakeNoteMovement::OnFrame() {
    // The step points down in the object's own rotation. At speed 2, a frame of 0.5 seconds moves
    // it by 1 unit.
    Object()->SetPosition(Object()->Position().XY() + Rotate({0, -moveSpeed * Time::Delta()}, Object()->Rotation()));
}

void FakeNoteSpawner::Describe(TypeBuilder<FakeNoteSpawner>& t) {
    using F = FakeNoteSpawner;
    t.Base<Component>();
    t.Fields<&F::fakenotePrefab, &F::positionPool, &F::spawnInterval, &F::moveSpeed>();
    t.Operation<&F::StartSpawning>();
}

void FakeNoteSpawner::StartSpawning() {
    // A pending call means that spawning is already under way; a second chain would double the
    // notes.
    if (!next.IsPending()) next = After(this, 1.2, &FakeNoteSpawner::SpawnFakeNote);
}

void FakeNoteSpawner::OnDisable() { next.Cancel(); }

// The original may lie switched off in the scene, where it knows the button.
void FakeNoteSpawner::SpawnFakeNote() {
    // Booked before anything can return, so a missing place skips one note and not all the later
    // ones.
    next = After(this, spawnInterval, &FakeNoteSpawner::SpawnFakeNote);
    const auto place = positionPool.empty() ? nullptr : Random::Pick(positionPool);
    if (!place) return;
    const auto note = Instantiate(fakenotePrefab, Object()->SceneRoot());
    note->SetPosition(place->Position());
    note->SetRotation(0);
    note->AddComponent<FakeNoteMovement>()->moveSpeed = moveSpeed;
    note->SetActive(true);
}

// ---- the button

void ButtonClickParticle::Describe(TypeBuilder<ButtonClickParticle>& t) {
    using B = ButtonClickParticle;
    t.Base<Component>();
    t.Fields<&B::particleGroupsComboFx, &B::particleGroupsPerfectLineTop, &B::particleGroupsPerfectLineBottom,
             &B::particleGroupMiss, &B::streakThresholds, &B::hitObject, &B::missObject, &B::streakText>();
}

void ButtonClickParticle::OnStart() {
    Show(hitObject, false);
    Show(missObject, false);
    ShowStreak();
}

void ButtonClickParticle::OnFrame() {
    if (!Touches::WasPointerPressed()) return;
    const auto touched = ObjectsAt(Camera::Main(), Touches::PointerPosition());
    Ref<FakeNote> note;
    for (const auto& object : touched)
        if (object->Tag() == "Fakenote") note = object->GetComponent<FakeNote>();
    // A press that misses this object ends the streak, even when it hits a note.
    std::ranges::count(touched, Object()) ? OnButtonClick() : OnOutsideClick();
    if (note) note->OnNoteClick();
}

void ButtonClickParticle::OnButtonClick() {
    ++streakCount;
    ShowStreak();
    if (!streakThresholds.empty() && streakCount % 10 == 0) PlayCombo(0);
    // Counts the thresholds reached, which needs them in ascending order: with 5, 10 and 20, a
    // streak of 12 gives 2 and plays combo entry 2. Entry 0 belongs to the tens above, so the list
    // has to be one longer than the thresholds.
    const auto band = std::ranges::upper_bound(streakThresholds, streakCount) - streakThresholds.begin();
    if (band > 0) {
        PlayCombo(static_cast<int>(band));
        PlayPerfectLine(MoodIndex());
    }
    hitObject ? Restart(hitObject) : Log::Warning("hitObject is not assigned!");
    Show(missObject, false);
}

void ButtonClickParticle::OnOutsideClick() {
    Show(hitObject, false);
    Restart(missObject);
    particleGroupMiss->Play();
    streakCount = 0;
    ShowStreak();
}

void ButtonClickParticle::PlayCombo(int index) const {
    if (const auto particles = EntryAt(particleGroupsComboFx, index)) return particles->Play();
    Log::Warning(Format("Particle group combo fx at index {0} is not assigned!", index));
}

void ButtonClickParticle::PlayPerfectLine(int index) const {
    const auto top = EntryAt(particleGroupsPerfectLineTop, index);
    // Without a top the bottom is not played either, while a missing bottom passes without a
    // warning.
    if (!top) return Log::Warning(Format("Particle group perfectline at index {0} is not assigned!", index));
    top->Play();
    if (const auto bottom = EntryAt(particleGroupsPerfectLineBottom, index)) bottom->Play();
}

void ButtonClickParticle::ShowStreak() const {
    if (!streakText) return Log::Warning("StreakText object is not assigned!");
    // A single hit shows nothing; the text begins with x2.
    if (streakCount < 2) return streakText->SetText("");
    streakText->Object()->SetRotation(Random::Float(0, 15));
    Restart(streakText->Object());
    streakText->SetText("x" + ToText(streakCount));
}

}  // namespace devtools
