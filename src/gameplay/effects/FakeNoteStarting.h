// A start tile that tells what is about to be played. Its light bursts at the tap, and the run begins when that is
// over.
#pragma once
#include "gameplay/tiles/start/TileStart.h"

namespace engine {
class Animator;
}

namespace gameplay {

class FakeNoteStarting : public TileStart {
public:
    void OnEnable() override {}
    void OnStart() override;
    void OnPointerClick(const PointerEvent& event) override;
    void PlayAfterClickFX() override {}
    void Hide() override {}
    static void Describe(TypeBuilder<FakeNoteStarting>& t);

private:
    void Wait();
    float Burst();  // gives its seconds
    void FadeAway();
    void Begin(const PointerEvent& event);

    std::vector<Ref<SceneObject>> appearStates;      // while it waits
    std::vector<Ref<SceneObject>> explosionPerfect;  // the first one is the burst
    Ref<Label> _songName;
    Ref<Label> _authorName;
    Ref<Animator> _animator;
    bool isTapped = false;
};

}  // namespace gameplay
