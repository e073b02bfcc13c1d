// The commands that developers can type into the panel or the console; "help" lists them. GMTool makes the one set.
#pragma once
#include "devtools/commands/ConsoleCommands.h"
#include "devtools/commands/GMLogger.h"

namespace devtools {

class GMCommand : public CommandProvider {
public:
    static constexpr const char* GM_USE_SUPERPOWERED = "gm_use_superpowered";
    static inline const GMLogger log = GMLogger::GetLogger("GMCommand");

    std::string ClassName() const override { return "GMCommand"; }
    void ListCommands(CommandTable& t) override;

private:
    int idsong = 1000;  // the song that addcrown gave a record last
};

}  // namespace devtools
