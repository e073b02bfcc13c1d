/*
 * Turns what happens in a battle into analytics events, each a name with a short list of keys and
 * values. LogEventOnlineNormal is the common way out, except for the two counters, which go to
 * LogEventWithNumber. A lost connection or maintenance arrives at ReportConnection, which asks
 * CheckInternet first and logs the error with its answer. Elapsed times need an earlier SetTimer,
 * and errors carry whatever location was set last.
 */
#include "battle/client/OnlineAnalyticHelper.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"

namespace battle {

using analytics::AnalyticsHelper;

void OnlineAnalyticHelper::LogEventOnlineNormal(const std::string& eventName, AnalyticsHelper::Parameters param) {
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(eventName, std::move(param));
}

void OnlineAnalyticHelper::LogEventOnlineWithType(const std::string& eventName, bool isCustomMatch) {
    LogEventOnlineNormal(eventName, {{TYPEMODE, isCustomMatch ? CUSTOMMATCH : QUICKMATCH}});
}

void OnlineAnalyticHelper::LogEventOnlineWithResult(const std::string& eventName, STATE_EVENT state) {
    LogEventOnlineNormal(eventName, {{"result", ToText(state)}});
}

void OnlineAnalyticHelper::LogEventOnlineBuySong(const std::string& eventName, const std::string& songID) {
    LogEventOnlineNormal(eventName, {{"songID", songID}});
}

void OnlineAnalyticHelper::LogEventOnlineError(ResponseType code, RequestType type, const std::string& errorCode,
                                               bool hasInternet) {
    // Maintenance or a non-empty errorCode makes it a disconnect. So Unknow with "socket_error" is
    // logged as onlinemode_server_disconnect, while Room_Full with "" is logged as
    // onlinemode_error with the errorcode "room_full".
    const bool isDisconnect = code == ResponseType::ServerMaintain || !errorCode.empty();
    const auto error = errorCode.empty() ? Lower(ToText(code)) : errorCode;
    // Being offline replaces the errorcode but not the event's name, which depends on code and
    // errorCode alone.
    LogEventOnlineNormal(isDisconnect ? ONLINEMODE_SERVER_DISCONNECT : ONLINEMODE_ERROR,
                         {{"errorcode", hasInternet ? error : NO_INTERNET},
                          {"typerequest", Lower(ToText(type))},
                          {"location", ToText(*location)}});
}

void OnlineAnalyticHelper::LogUnknownError(const std::string& reason) {
    LogEventOnlineNormal(ONLINEMODE_UNKNOWN_ERROR, {{REASON, reason}});
}

void OnlineAnalyticHelper::SetTimer() { startTime = float(Time::Real()); }

void OnlineAnalyticHelper::LogElapsed(const std::string& eventName) {
    // With SetTimer at 12.5 and this call at 20, the event says 7.5. Before the first SetTimer the
    // start is 0, so the value is the whole reading of the clock.
    LogEventOnlineNormal(eventName, {{TIME, ToText(float(Time::Real()) - *startTime)}});
}

void OnlineAnalyticHelper::CountMenuVisit() {
    AnalyticsHelper::LogEventWithNumber(ONLINEMODE_CLICK, PREF_ONLINEMODE_CLICK, LOG_ONLINEMODE_CLICK_LIST,
                                        {{"from", "mainmenu"}});
}

void OnlineAnalyticHelper::CountSongStart(bool isCustomMatch) {
    AnalyticsHelper::LogEventWithNumber(ONLINEMODE_SONGSTART, PREF_ONLINEMODE_SONGSTART_COUNTER,
                                        LOG_ONLINEMODE_SONGSTART_LIST,
                                        {{TYPEMODE, isCustomMatch ? CUSTOMMATCH : QUICKMATCH}});
}

bool OnlineAnalyticHelper::HasInternet() { return Device().IsOnline(); }

void OnlineAnalyticHelper::ReportConnection(ResponseType code, std::string errorCode) {
    // The callback keeps copies of code and errorCode, but reads currentRequestType only when it
    // runs.
    CheckInternet({this, [this, code, errorCode](bool hasInternet) {
                       LogEventOnlineError(code, currentRequestType, errorCode, hasInternet);
                   }});
}

void Describe(EnumBuilder<OnlineAnalyticHelper::STATE_EVENT>& e) {
    using enum OnlineAnalyticHelper::STATE_EVENT;
    e.Values<successful, fail, exit>();
}

void Describe(EnumBuilder<OnlineAnalyticHelper::LOCATION>& e) {
    using enum OnlineAnalyticHelper::LOCATION;
    e.Values<login_qm, login_cm, in_room_qm, in_room_cm, create_room_cm, join_room_cm, join_room_qm, actionphase,
             loading_song, room_list, result>();
}

void OnlineAnalyticHelper::Describe(TypeBuilder<OnlineAnalyticHelper>& t) { t.Base<ClientHandler>(); }
REGISTER_COMPONENT(OnlineAnalyticHelper);

}  // namespace battle
