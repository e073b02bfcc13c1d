// A strip of themes above the waiting board: a tap on one puts it on at once. Its statics tell the whole game which
// theme is on.
// Stub: no strip, the theme of the song stays.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "themes/IThemeManager.h"

namespace gameplay {
class TileStart;
}

namespace themes {

class ThemeShop : public Component, public IThemeManager, public IThemeMoodProvider {
public:
    static inline Static<std::string> themeSelected;  // the id of the theme on the board
    // Paths of the themes that come with the game, the default one first.
    static const std::vector<std::string>& defaultThemes();
    static bool IsThemeUnlocked(const std::string&) { return true; }
    static void SaveThemeLocally(const std::string& themeId);

    Event<> OnThemeLoaded;  // a chosen theme is on
    Ref<gameplay::TileStart> startTile;

    void Hide() { Object()->SetActive(false); }
    std::string GetCurrentThemeID() const override { return themeSelected; }
    bool IsNotUsingDefaultMoodChange(const std::string&) const override { return false; }
    bool IsDynamicBackgroundTheme() const override { return false; }
    Ref<SceneObject> GetThemeMoodObject() const override { return moodDefault; }

    static void Describe(TypeBuilder<ThemeShop>& t);

private:
    Ref<SceneObject> moodDefault;
};

}  // namespace themes
