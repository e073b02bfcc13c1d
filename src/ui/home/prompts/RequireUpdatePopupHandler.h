// Decides by the remote config whether this version of the game must or should be updated, and counts how often the
// player has been invited to. The first home of a run calls CheckOnce.
#pragma once
#include "app/MessageBus.h"
#include "app/Singletons.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "ui/home/Room.h"

namespace home {

class RequireUpdatePopupHandler : public app::MonoSingleton<RequireUpdatePopupHandler> {
public:
    using Text = const std::string&;

    void CheckOnce();
    static bool IsForceUpdate();
    bool IsOptionalUpdate() const;
    static void ShowRequireUpdatePopup(bool isForce, Callback<> onClose);
    void StoreCheckedOptionalUpdateVersion();

    static config::RequireUpdateConfig Rules();  // without any in the remote config, they ask for nothing
    static bool IsNewDay(DateTime lastDate);
    static int64_t ParseVersionToLong(std::string_view version);         // 0 unless it has three parts
    static int CompareVersions(std::string_view a, std::string_view b);  // 1 when a is older, -1 when it is newer

    static void LogForceUpdateShown(Text update, Text current) { LogUpdate("force_update_shown", update, current); }
    static void LogForceUpdateClicked(Text update, Text current) { LogUpdate("force_update_click", update, current); }
    static void LogOptionalUpdateShown(Text update, Text current) {
        LogUpdate("optional_update_shown", update, current);
    }
    static void LogOptionalUpdateClicked(Text update, Text current) {
        LogUpdate("optional_update_click", update, current);
    }
    static void LogOptionalUpdateCanceled(Text update, Text current) {
        LogUpdate("optional_update_cancel", update, current);
    }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<RequireUpdatePopupHandler>& t);

private:
    static void LogUpdate(Text name, Text update, Text current);
    void OnRemoteConfigFetched(const app::Message&);
    void InsistOnUpdate();

    int showPerSessionCount = 0;
    bool isChecked = false;
};

}  // namespace home
