// What others ask about the theme on the board.
#pragma once
#include "engine/scene/Scenes.h"
#include "themes/Room.h"

namespace themes {

class IThemeManager {
public:
    virtual ~IThemeManager() = default;
    virtual std::string GetCurrentThemeID() const = 0;  // "DEFAULT"
    // It brings its own effects for changes of the song's mood.
    virtual bool IsNotUsingDefaultMoodChange(const std::string& themeId) const = 0;
    virtual bool IsDynamicBackgroundTheme() const = 0;
};

class IThemeMoodProvider {
public:
    virtual ~IThemeMoodProvider() = default;
    // Template of what shows a change of mood; none when neither the theme nor the game has one.
    virtual Ref<SceneObject> GetThemeMoodObject() const = 0;
};

}  // namespace themes
