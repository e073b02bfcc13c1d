// One entry in the log for each service of the platform that has come up, with its version:
//
//     SDKLogger::Report("IronSource", {"status: success"});
//
// It stands in the template "Singleton", and writes a frame later, once the first scene has set the log up.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Component.h"

namespace config {
class SDKInfoSO;
}

namespace analytics {

class SDKLogger : public Component {
public:
    using Lines = std::vector<std::string>;

    // ShowLog of the registry's logger, if there is one.
    static void Report(const std::string& sdkName, const Lines& description);

    // A service whose version the game is packaged with gets its usual name, and that version as its first line.
    void ShowLog(const std::string& sdkName, const Lines& description);
    void ShowLog(const std::string& message);
    void ShowSDKLog(const std::string& sdkName, const Lines& description);
    void ShowDefaultLog(const std::string& sdkName, const Lines& description) { ShowSDKLog(sdkName, description); }
    static Lines Join2StringArray(Lines arrayJoin, const Lines& arrayWantToJoin);

    void OnStart() override;
    static void Describe(TypeBuilder<SDKLogger>& t);

private:
    static Asset<config::SDKInfoSO> SDKInfoSO();
    static Routine WriteSoon(std::string line);
};

}  // namespace analytics
