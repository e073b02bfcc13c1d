// Fetches the template of one theme and says how it goes. Whoever makes one keeps it, sets the callbacks and starts it:
//
//     loader = MakeShared<AddressablesThemeLoader>("themes/halloween");
//     loader->SetComplete({this, &Board::ShowTheme}).SetError({this, &Board::ShowDefault});
//     loader->StartLoad();
//
// What is packaged is there before StartLoad returns. A loader that has failed may be started again.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/LoadingStatus.h"
#include "themes/Room.h"

namespace themes {

using gameplay::LoadingStatus;

enum class ThemeType : int { Background = 0, TileSet = 1, MoodChange = 2 };

class IThemeLoader : public Tracked {
public:
    using Report = Callback<Ref<IThemeLoader>>;

    virtual const std::string& ThemeId() const = 0;  // "themes/default"
    virtual themes::ThemeType ThemeType() const = 0;
    virtual LoadingStatus State() const = 0;
    virtual const Asset<Template>& ThemeObject() const = 0;  // once loaded
    virtual bool IsAssetCached() const = 0;
    virtual const std::string& Error() const = 0;  // of the last failure
    virtual float Progress() const = 0;            // 0 to 1; that of a packaged theme stays 0

    virtual void StartLoad() = 0;
    virtual void Dispose() = 0;  // from now on it reports to nobody

    // Each replaces the one before.
    virtual IThemeLoader& SetComplete(Report callback) = 0;
    virtual IThemeLoader& SetError(Report callback) = 0;
    virtual IThemeLoader& SetProgress(Report callback) = 0;
};

}  // namespace themes
