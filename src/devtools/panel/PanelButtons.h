// The buttons on the panel's tabs, in their order. Whatever wipes or quits stands on Data.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace devtools {

class GMTool;

enum class PanelTab { Log, Switches, Cheats, Screens, More, Data };

struct PanelButton {
    PanelTab tab;
    std::function<std::string()> label;  // asked while it is seen, so a switch tells its state
    std::function<void(GMTool&)> press;

    static std::vector<PanelButton> All();
};

}  // namespace devtools
