/*
 * Turns a JSON text into an action object and keeps a running text log of what was made and run.
 * GenerateAction first reads only the type, has GetAction make the object, then lets that object
 * read its own data from the same text. A text that gives no action ends in null, which
 * ExecuteAction answers with onFail.
 */
#include "app/actions/ActionSystem.h"

#include "app/actions/Actions.h"

namespace app {

void Describe(EnumBuilder<ActionType>& e) {
    using enum ActionType;
    e.Values<Navigate, PlaySong, OpenStore, OpenUrl, RewardNextSong, PlaySongAndUnlock, PlayReviewSong>();
}

// Looks for a part and not for the whole, so "trial.ln" counts as well as "ln"; "deeplink"
// contains none of the three and does not count.
bool ActionFrom::IsFromActionSystem(std::string_view placement) {
    const auto has = [&](std::string_view part) { return placement.find(part) != placement.npos; };
    return has(LOCAL_NOTIFICATION) || has(PUSH_NOTIFICATION) || has(INGAME_POPUP);
}

void ActionSystem::ExecuteAction(const std::string& json, Callback<> onSuccess, Callback<> onFail) {
    Log::Info("[AS] execute json:\n" + json);
    if (const auto action = GenerateAction(json))
        action->Run(std::move(onSuccess), std::move(onFail));
    else
        onFail();
}

Shared<IAction> ActionSystem::GenerateAction(const std::string& json, std::string placement) {
    if (IsBlank(json)) return nullptr;
    TypeDataOnly record;
    std::string problem;
    if (!ReadRecord(json, record, {.exactNames = true, .problem = &problem})) {
        Log::Error("[AS] cant parse action json e:\n" + problem);
        return nullptr;
    }
    if (record.type.empty()) return nullptr;

    // The type may be a name or a number, and the name is tried first: "PlaySong" and "1" both
    // give APlaySong.
    auto number = TypeOf<ActionType>().NumberOf(Trim(record.type), true);
    if (!number) number = ParseInt(record.type);
    if (!number) {
        Log::Error("[AS] json not valid:\n" + json);
        return nullptr;
    }
    const auto action = GetAction(static_cast<ActionType>(*number));
    if (!action) return nullptr;

    try {
        // InitData gives the action its ID, so it has to run before the log line that writes the
        // ID.
        action->InitData(json);
        // The changed placement is stored back too, so that the log shows what the action was
        // given.
        if (!placement.empty()) action->SetPlacement(placement = SpecifyPlacement(placement, *action));
        ActionSystemLogs::LogGenerateAction(json, placement, *action);
        return action;
    } catch (const std::exception& failure) {
        Log::Error(Format("[AS] cant init action data e:\n{0}", failure.what()));
        return nullptr;
    }
}

Shared<IAction> ActionSystem::GetAction(ActionType type) {
    switch (type) {
        case ActionType::Navigate:
            return MakeShared<ANavigate>();
        case ActionType::PlaySong:
            return MakeShared<APlaySong>();
        case ActionType::OpenStore:
            return MakeShared<AOpenStore>();
        case ActionType::OpenUrl:
            return MakeShared<AOpenURL>();
        case ActionType::PlaySongAndUnlock:
            return MakeShared<APlaySongAndUnlock>();
        case ActionType::PlayReviewSong:
            return MakeShared<APlaySongPreview>();
        // Numbers outside the enum land here as well, since GenerateAction casts whatever number
        // it could read.
        default:
            Log::Error("[AS] Cant get action for type: " + ToText(type));
            return nullptr;
    }
}

std::string ActionSystem::SpecifyPlacement(const std::string& basePlacement, const IAction& action) {
    // Compares the exact class: a plain APlaySong turns "pn" into "trial.pn", while
    // APlaySongAndUnlock, though derived from it, leaves "pn" as it is.
    return typeid(action) == typeid(APlaySong) ? "trial." + basePlacement : basePlacement;
}

void ActionSystemLogs::Log(std::string_view text) { *stringBuilder += Format("\n\n{0}:   {1}", DateTime::Now(), text); }

void ActionSystemLogs::LogGenerateAction(std::string_view json, std::string_view from, const IAction& action) {
    Log(Format("Generate Data From: {0}\n   Data:{1}\n   generate  success action ID{2}", from, json, action.GetID()));
}

void ActionSystemLogs::LogRunAction(const IAction* action) {
    Log("RunAction: ID" + (action ? action->GetID() : " null"));
}

}  // namespace app
