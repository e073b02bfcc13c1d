/*
 * Turns a sign-in reported by the platform into the player's account, and can link that account
 * with a social one in the cloud. OnSignedIn saves the account, adds it to the local profile and
 * starts the cloud login, whose outcome OnCloudLoginEnded handles. CheckAndLinkAccount is a
 * separate path that questions the cloud through AskCloud. Both work on the static userInfo, which
 * OnSignedIn fills.
 */
#include "social/account/SignInWithAppleHelper.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/sdk/ICorPassport.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/songs/LevelRankingService.h"

namespace social {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_COMPONENT(SignInWithAppleHelper);

void SignInWithAppleHelper::OnCreate() {
    Instance = Ref(this);
    AppleSignIn::Current().OnCompleted.Add(this, &SignInWithAppleHelper::OnSignedIn);
}

// ---- a sign-in that has worked

void SignInWithAppleHelper::OnSignedIn(const AppleSignIn::Account& account) {
    if (!account.error.empty()) return LogV2::LogError("Errors occurred: " + account.error);
    userCredentialState = true;
    userInfo->type = ACCOUNT_TYPE;
    userInfo->account_id = account.id;
    if (!account.name.empty()) userInfo->name = account.name;  // told at the first sign-in only
    if (!account.email.empty()) userInfo->email = account.email;
    Settings::SetText(APPLE_USER_ID_KEY, WriteRecord(*userInfo));

    const auto service = PlayerDataService::Instance();
    const auto& name = userInfo->name.empty() ? Device().name : userInfo->name;
    // LinkFacebook serves for this account as well: it gets the platform's id and, if no name is
    // known, the device's name. A profile that has the account linked already is left alone.
    if (const auto profile = service->GetPlayerData(); profile && !profile->CheckLinkAccount(ACCOUNT_TYPE, UserId()))
        service->LinkFacebook(Json::Object({{"id", UserId()}, {"name", name}, {"email", userInfo->email}}));
    GlobalService::Instance()->ProcessLoginAsFacebookUser({this, &SignInWithAppleHelper::OnCloudLoginEnded});
    // Raised whatever the cloud answers: true says only that the platform's sign-in worked.
    OnLoggedIn->Raise(true);
    if (const auto passport = app::CorSDK::GetService<app::ICorPassport>())
        passport->LoginWithApple(account.identityToken);
}

void SignInWithAppleHelper::OnCloudLoginEnded(bool hasWorked) {
    const auto session = GlobalService::Instance();
    if (!hasWorked) {
        // Takes back the link, which OnSignedIn sees to before it asks the cloud.
        PlayerDataService::Instance()->UnlinkFacebook();
        return session->ShowPopupLoginParseFail(Localization::Get("402"));
    }
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::APPLE_LOGIN_SUCCESSFUL);
    MessageBus::Announce({MessageBusType::LogedIntoServer});
    rankings::LevelRankingService::Instance()->SyncNewFromServer();
    session->ReadyForSync(false);
}

Task<> SignInWithAppleHelper::CheckCredentialState() {
    if (UserId().empty()) co_return;
    try {
        // If the question throws, the last known state stays.
        userCredentialState = co_await AppleSignIn::Current().IsAuthorized(UserId());
        const std::string state = *userCredentialState ? "Authorized" : "Revoked";
        LogV2::Log("[Apple] User credential state is: " + state);
        if (!*userCredentialState) LogV2::Log(Format("[Apple] userCredentialState: {0} ------> Logout!", state));
    } catch (const std::exception& error) {
        LogV2::LogError(std::string("[Apple] Errors occurred: ") + error.what());
    }
}

// ---- two accounts of one player

namespace {

// Both parameters are taken by value, since a coroutine can outlive the arguments of its caller.
Task<std::optional<player::LinkAccountResult>> AskCloud(std::string function, Json parameters) {
    const auto answer = co_await CloudFunctions::Current().Call(std::move(function), std::move(parameters));
    // The record is read before the answer is judged, so that a refusal can be logged with its own
    // text: a result_code of 3 logs `extra` and returns nothing, while an unreadable record logs
    // the call's error.
    auto result = ReadRecord<player::LinkAccountResult>(answer.result);
    if (answer.error.empty() && answer.result.IsObject() && result && result->result_code == 0) co_return result;
    LogV2::LogError("[Apple] Link account error: " + (result ? result->extra : answer.error));
    co_return std::nullopt;
}

}  // namespace

Task<bool> SignInWithAppleHelper::CheckAndLinkAccount(std::string socialId) {
    bool isLinked = false;
    if (!socialId.empty() && Device().IsOnline()) {
        const auto known = co_await AskCloud(
            "CheckLinkedAccount2",
            Json::Object({{"facebook_id", socialId}, {"account_id", UserId()}, {"account_type", ACCOUNT_TYPE}}));
        isLinked = known && std::ranges::count(known->data, ACCOUNT_TYPE, &player::AccountInfo::type) > 0;
        // Linking is asked for only when the check succeeded and listed no account of this type. A
        // failed check ends in false without a try; a LinkAccount answer that passes AskCloud
        // counts as linked.
        if (known && !isLinked)
            isLinked = bool(co_await AskCloud("LinkAccount", Json::Object({{"facebook_id", socialId},
                                                                           {"account_info", WriteRecord(*userInfo)},
                                                                           {"account_type", "facebook"}})));
    }
    // Announced whatever the result, also offline or without a social id.
    MessageBus::Announce({MessageBusType::LinkAccountChanged});
    co_return isLinked;
}

}  // namespace social
