// Explains, before a song, each kind of tile that the player has not met yet: one panel after the other over the
// dimmed board, each closed by a tap once it has stood for a second. A panel counts as seen when it is shown.
// The chart's reader queues the kinds, and the scene controller hands them over.
#pragma once
#include <queue>

#include "engine/base/Dictionary.h"
#include "engine/scene/Component.h"
#include "gameplay/core/GameplayTutorialManager.h"

namespace engine {
class Image;
}
namespace themes {
class IThemeManager;
}

namespace gameplay {

class MusicalizationTut : public Component {
public:
    // Takes each kind out of the queue as it shows it, so the queue has to outlive the panels. With an empty one
    // nothing happens, and nobody is called.
    void ShowTuts(std::queue<int>& queue, const Callback<>& finalCallBack);
    void ShowTut(int tut, const Callback<>& cb);
    void OnCloseClick();
    void HideAllTutorialObjects();
    int TryApplyABTestSpamNoteTutorialVariant(int tutorialValue) const;
    bool IsShowing() const;

    static void Describe(TypeBuilder<MusicalizationTut>& t);

private:
    Routine canCloseAfter(float sec, bool showGot);

    Ref<Image> _backgroundImage;
    Dictionary<MusicTut, std::string> panels;  // templates in gameplay/lessons
    Ref<SceneObject> sheet, panel, gotIt;
    Ref<themes::IThemeManager> _themeManager;

    RoutineHandle autoCloseCor;
    Callback<> cbAfterClose;
    bool okToClose = false;
};

}  // namespace gameplay
