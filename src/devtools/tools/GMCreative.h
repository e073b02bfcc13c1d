// Tries new drawings of lamps and skies in the running game, without a theme being built: a table on a server names
// their addresses, and those of the chosen row are announced as CreativeThemeChange, again with each that arrives and
// whenever new tiles are made. Tiles and themes listen only in developer mode.
#pragma once
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "config/tables/GConfigDataTable.h"
#include "devtools/Room.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"

namespace devtools {

struct GMCreativeDataItem {
    static constexpr const char* None = "N/A";  // an empty cell

    int themeid = 0;
    std::string themeName;
    std::string background_0, background_1, background_2, background_3, background_4;
    bool enableMoodChangeTransitionFX = false, enableChorusMoodChange = false;
    std::string tileDefault, longtileDefault, longTileHoldEffectSprite;
    std::string sliderTilecolor;  // parted by ";"

    // The cells stand in the order of the fields. None when they cannot be read.
    static Shared<GMCreativeDataItem> ReadData(std::vector<std::string> cells);
};

class GMCreativeData : public config::GConfigDataTable<GMCreativeDataItem>, public Tracked {
public:
    GMCreativeData() : GConfigDataTable("GMCreativeData") {}

    // 65 rows a frame, after a header. Tells whether there are rows.
    Routine ManualParseDataSequence(std::string text, Callback<bool> callback);

    app::CreativeThemeChangeEventData creativeThemeChangeEventData;
};

class GMCreative : public Component {
public:
    std::string creativeURL;
    Ref<Dropdown> _creativeOptionDropdown;
    Ref<Button> _applyCreativeThemeButton, _reloadCreativeDataButton;
    Shared<GMCreativeData> creativeData = MakeShared<GMCreativeData>();
    int currentCreativeThemeId = -1;  // none

    void SetUpCreativeTool(const Ref<Component>& runner);
    void Destroy();
    void ReloadCreativeData();
    void OnCreativeOptionValueChange(int index);
    void ApplyCreativeTheme();
    void OnTileSpawnEvent(const app::Message& message);
    // Both callbacks end with the source: "online", or "" when nothing came.
    Routine DownloadLoadGMCreativeData(std::string url, Callback<Shared<GMCreativeData>, std::string> onComplete,
                                       Callback<std::string, std::string> onError, bool checkCompress);

    void OnCreate() override { SetUpCreativeTool(this); }
    void OnDestroy() override { Destroy(); }
    static void Describe(TypeBuilder<GMCreative>& t);

private:
    using Drawings = app::CreativeThemeChangeEventData;

    Routine LoadSprite(std::string url, Asset<Sprite> Drawings::* field, Vector2 pivot, float topBorder = 0);
    void ForgetDrawings();
    void Announce();

    Ref<Component> _runner;
    RoutineHandle reloading;
    std::vector<RoutineHandle> loading;
};

}  // namespace devtools
