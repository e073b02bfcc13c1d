// The panel's screen that replaces songs, albums or texts by a sheet of an online spreadsheet, for this run. A sheet is
// fetched and checked when it is picked; nothing is installed before the main button is pressed.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace engine {
class WebRequest;
}
namespace songs {
class ConfigSongData;
class ConfigSongPack;
}  // namespace songs

namespace devtools {

struct SheetData {
    std::vector<std::string> data;  // titles
    static void Describe(TypeBuilder<SheetData>& t);
};

class GMProduct : public Component {
public:
    std::string red = "<color=#FF1717>here</color>";
    std::string redBold = "<color=#FF1717><b>here</b></color>";
    std::string green = "<color=#22FF00>{0}</color> - <color=#002BFF>{1}</color>\n";
    Ref<Label> itemSongGM;  // the status
    Ref<Dropdown> uiDrop;
    Ref<Label> btnText;
    Ref<Toggle> toggle_pack, toggle_song, toggle_localize;

    void Check();  // lists the sheets of the chosen kind
    void OnDropDownChange(int option);
    void AppendToSongList();
    void ResetUIDropDown();
    void Log(const std::string& message);

    // Each title with "songdata", and the one with "songpack" that begins alike. Throws when there are two.
    static Dictionary<std::string, std::string> GetDataLink(const std::vector<std::string>& titles);

    void OnEnable() override;
    static void Describe(TypeBuilder<GMProduct>& t);

private:
    using Reader = std::function<void(const std::string& text)>;

    void OnLoadAllSheetTitle();
    void AddContentToDropdown(const std::vector<std::string>& titles);
    void LoadLocalization(const std::string& title);
    void LoadSongs(const std::string& option);
    void LoadPacks(const std::string& title);
    Routine Fetch(std::string url, Reader read, bool isErrorRed = true);
    void Read(const Reader& read, const std::string& text);
    void AddStatus(const std::string& text) { itemSongGM->SetText(itemSongGM->Text() + text); }
    bool InstallSongs();
    void SaveToLocal(const std::string& text);

    Shared<songs::ConfigSongData> cf_songData;
    Shared<songs::ConfigSongPack> cf_songPack;
    std::string LocalizationData;
    std::string songDataText;
    int listing = 0;  // counts them: what was picked from an earlier list is no longer wanted
};

}  // namespace devtools
