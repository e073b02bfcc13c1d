/*
 * Puts lesson panels over the dimmed board, one for each queued kind. ShowTuts hands itself to
 * ShowTut as the callback for closing, so each closed panel brings up the next, and the last one
 * calls the caller back. A routine started with each panel sets okToClose after a second; until
 * then OnCloseClick ignores taps.
 */
#include "gameplay/core/scene/MusicalizationTut.h"

#include "config/GameConst.h"
#include "config/flags/TileFlags.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/scene/TreeReader.h"
#include "engine/ui/Image.h"
#include "themes/IThemeManager.h"

namespace gameplay {

void MusicalizationTut::ShowTuts(std::queue<int>& queue, const Callback<>& finalCallBack) {
    if (queue.empty()) return;
    const int kind = queue.front();
    queue.pop();
    // The last kind takes the final callback directly, as a further round would find the queue
    // empty and call nobody.
    if (queue.empty()) return ShowTut(kind, finalCallBack);
    ShowTut(kind, {this, [this, &queue, finalCallBack] { ShowTuts(queue, finalCallBack); }});
}

void MusicalizationTut::ShowTut(int tut, const Callback<>& cb) {
    cbAfterClose = cb;
    okToClose = false;
    _backgroundImage->color = Color::Black.WithAlpha(0.65f);
    _backgroundImage->Object()->SetActive(true);
    gotIt->SetActive(false);
    HideAllTutorialObjects();
    // Only the template depends on the variant; the records below keep the kind that was asked
    // for.
    const auto name = panels.Get(static_cast<MusicTut>(TryApplyABTestSpamNoteTutorialVariant(tut)));
    if (const auto lesson = name.empty() ? nullptr : ReadTemplateAnew("gameplay/lessons/" + name)) {
        panel = Instantiate(lesson->Root(), sheet);
        panel->SetSiblingIndex(gotIt->Parent()->SiblingIndex());  // above it
    }

    const auto* seen = config::GameConst::MUSIC_TUT;
    // Kinds 1 to 3 share one number as bits 1, 2 and 4, so 7 means all three. Every kind also gets
    // a key of its own below.
    if (tut >= 1 && tut <= 3) Settings::SetInt(seen, Settings::GetInt(seen) | 1 << (tut - 1));
    Settings::SetInt(Format("{0}_{1}", seen, tut), 1);
    Settings::Flush();
    // A timer left from an earlier panel would let this one be closed too soon.
    autoCloseCor.Stop();
    autoCloseCor = RunRoutine(canCloseAfter(1, true));
}

int MusicalizationTut::TryApplyABTestSpamNoteTutorialVariant(int tutorialValue) const {
    // The theme manager is injected optionally; without it the ordinary lesson is used.
    const bool hasOwnTile = tutorialValue == static_cast<int>(MusicTut::SpamTile_Tutorial) && _themeManager &&
                            config::SpamNoteConfig::IsZODSongs(_themeManager->GetCurrentThemeID());
    return hasOwnTile ? static_cast<int>(MusicTut::SpamTile_ZOD_Tutorial) : tutorialValue;
}

Routine MusicalizationTut::canCloseAfter(float sec, bool showGot) {
    co_await Seconds(sec);
    okToClose = true;
    gotIt->SetActive(showGot);
}

void MusicalizationTut::OnCloseClick() {
    // Taking the permission back at once keeps a double tap from closing twice.
    if (!std::exchange(okToClose, false)) return;
    autoCloseCor.Stop();
    HideAllTutorialObjects();
    _backgroundImage->Object()->SetActive(false);
    gotIt->SetActive(false);
    // Emptied before the call, and called last, because the callback may show the next panel and
    // store a new callback here.
    std::exchange(cbAfterClose, {})();
}

void MusicalizationTut::HideAllTutorialObjects() {
    if (panel) Destroy(panel);
}

bool MusicalizationTut::IsShowing() const { return _backgroundImage->Object()->IsActive(); }

void MusicalizationTut::Describe(TypeBuilder<MusicalizationTut>& t) {
    t.Base<Component>();
    t.Fields<&MusicalizationTut::_backgroundImage, &MusicalizationTut::panels, &MusicalizationTut::sheet,
             &MusicalizationTut::gotIt>();
    t.Operation<&MusicalizationTut::OnCloseClick>();
    t.InjectOptional<&MusicalizationTut::_themeManager>();
}
REGISTER_COMPONENT(MusicalizationTut);

}  // namespace gameplay
