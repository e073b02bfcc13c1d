// Actions: small JSON records by which notifications, links, popups and quests lead the player somewhere.
//
//     ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": "DISCOVERY/ALBUM/3"}})", done, failed);
//
// The text comes from outside, and can only do what Actions.h offers. Each run ends in exactly one of its two
// callbacks, at once or later; nothing is thrown.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"

namespace app {

enum class ActionType : int {
    Navigate = 0,
    PlaySong = 1,
    OpenStore = 2,
    OpenUrl = 3,
    RewardNextSong = 5,  // gives no action
    PlaySongAndUnlock = 6,
    PlayReviewSong = 7,
};
void Describe(EnumBuilder<ActionType>& e);

// It may be kept and run later, and need not be kept while it runs.
class IAction {
public:
    virtual ~IAction() = default;
    virtual void InitData(const std::string& json) = 0;
    virtual void Run(Callback<> onSuccess = {}, Callback<> onFail = {}) = 0;
    virtual std::string GetDescription() = 0;  // where it leads, as analytics write it
    virtual void SetPlacement(std::string placement) = 0;
    virtual std::string GetID() const = 0;
};

// Placements: where an action came from.
struct ActionFrom {
    static constexpr const char* LOCAL_NOTIFICATION = "ln";
    static constexpr const char* PUSH_NOTIFICATION = "pn";
    static constexpr const char* INGAME_POPUP = "igpopup";
    static constexpr const char* DEEPLINK = "deeplink";
    static bool IsFromActionSystem(std::string_view placement);
};

class ActionSystem {
public:
    static void ExecuteAction(const std::string& json, Callback<> onSuccess = {}, Callback<> onFail = {});
    // None when the text is no action.
    static Shared<IAction> GenerateAction(const std::string& json, std::string placement = "");
    static Shared<IAction> GetAction(ActionType type);
    // A song that is only tried has "trial." before its placement.
    static std::string SpecifyPlacement(const std::string& basePlacement, const IAction& action);

    static inline Static<int> actionCount{0};
};

// What was made and run since the start, for the developers' screens.
class ActionSystemLogs {
public:
    static void Log(std::string_view text);
    static void LogGenerateAction(std::string_view json, std::string_view from, const IAction& action);
    static void LogRunAction(const IAction* action);
    static const std::string& CurrentLogs() { return *stringBuilder; }

private:
    static inline Static<std::string> stringBuilder;
};

}  // namespace app
