#pragma once
#include "themes/variants/PhaseFadeTheme.h"

namespace themes {

class QuietSongCopy;
class AudioReact;

// Changes its pictures quickly, and its particles follow the song's spectrum.
class VisualTheme : public PhaseFadeTheme {
public:
    int frame2Visual = 5;                   // frames between two readings
    int powerFFT = 700;                     // their gain
    std::vector<Ref<AudioReact>> auReacts;  // else all that there are

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override { Cover(0.1f, done); }
    static void Describe(TypeBuilder<VisualTheme>& t);

private:
    Ref<QuietSongCopy> song;
};

}  // namespace themes
