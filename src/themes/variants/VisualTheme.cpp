/*
 * Ties a QuietSongCopy to the time the theme is enabled: OnEnable must have set song before
 * OnFrame counts a frame on it.
 */
#include "themes/variants/VisualTheme.h"

#include "themes/audio/AudioReact.h"

namespace themes {

void VisualTheme::OnEnable() {
    PhaseFadeTheme::OnEnable();
    song = Object()->GetOrAddComponent<QuietSongCopy>();
    song->Follow(auReacts);
}

void VisualTheme::OnDisable() {
    PhaseFadeTheme::OnDisable();
    if (song) song->Leave();
}

void VisualTheme::OnFrame() { song->CountFrame(frame2Visual, powerFFT); }

void VisualTheme::OnChangeActionPhase(const app::Message& message) {
    // A message without a number reads as 0 and, like stars above 3, changes no picture.
    if (const int star = message.data.Get<int>(0); star >= 1 && star <= 3) ShowPhase(star, 0.1f);
}

void VisualTheme::Describe(TypeBuilder<VisualTheme>& t) {
    t.Base<PhaseFadeTheme>();
    t.Fields<&VisualTheme::frame2Visual, &VisualTheme::powerFFT, &VisualTheme::auReacts>();
}
REGISTER_COMPONENT(VisualTheme);

}  // namespace themes
