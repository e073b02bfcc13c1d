// Names and shapes the analytics events of battles, for all of their screens. The static operations need no instance;
// one that is enabled also reports a lost connection and the server's maintenance.
//
//     OnlineAnalyticHelper::LogEventOnlineWithType(OnlineAnalyticHelper::ONLINEMODE_REPLAY, isCustomMatch);
#pragma once
#include "analytics/AnalyticsHelper.h"
#include "battle/client/ClientHandler.h"

namespace battle {

// The location and the start time are static, so static calls and instances share them. An
// instance is needed only for the two overrides, which work through the CheckInternet and
// currentRequestType of its base.
class OnlineAnalyticHelper : public ClientHandler {
public:
    // The value of "result" in LogEventOnlineWithResult. The enumerators' names become the logged
    // text, so renaming one changes what is reported.
    enum class STATE_EVENT { successful, fail, exit };
    // Sent as "location" with each error. Unlike the names of requests and responses, these are
    // not put in lower case on the way, so they are written that way here.
    enum class LOCATION {
        login_qm,
        login_cm,
        in_room_qm,
        in_room_cm,
        create_room_cm,
        join_room_cm,
        join_room_qm,
        actionphase,
        loading_song,
        room_list,
        result,
    };

    // Where the player was last, for the reports of errors.
    static inline Static<LOCATION> location{LOCATION::login_qm};
    // When he left the lobby for the board, by Time::Real.
    static inline Static<float> startTime{0.0f};

    // Takes the parameters by value and moves them on; without any, the name is logged alone.
    static void LogEventOnlineNormal(const std::string& eventName, analytics::AnalyticsHelper::Parameters param = {});
    // Adds "typemode", which is "custommatch" for true and "quickmatch" for false.
    static void LogEventOnlineWithType(const std::string& eventName, bool isCustomMatch);
    static void LogEventOnlineWithResult(const std::string& eventName, STATE_EVENT state);
    static void LogEventOnlineBuySong(const std::string& eventName, const std::string& songID);
    // The reported errorcode is "no_internet" when hasInternet is false, else errorCode, and the
    // name of code only when errorCode is empty.
    static void LogEventOnlineError(ResponseType code, RequestType type, const std::string& errorCode,
                                    bool hasInternet);
    static void LogUnknownError(const std::string& reason);

    // These three tell the seconds since SetTimer.
    static void LogWaitingTime() { LogElapsed(ONLINEMODE_WAITING_TIME); }
    // A kick is timed from the same start as the other two, as reading the time does not reset it.
    static void LogServerKick() { LogElapsed(ONLINEMODE_SERVER_KICK); }
    static void LogChangeScene() { LogElapsed(ONLINEMODE_CHANGE_SCENE); }
    // Overwrites the start, so each elapsed time counts from the latest call.
    static void SetTimer();

    // Each counts one more, and logs "<event>_<count>" when the count is in its list.
    static void CountMenuVisit();
    // The seventh start logs "onlinemode_songstart_7", the eighth nothing. Both kinds of match
    // share one counter: five quick matches and two custom ones make seven, and "typemode" tells
    // only which kind reached the number.
    static void CountSongStart(bool isCustomMatch);

    // Must be called on each change of screen, since errors report the last value set; until the
    // first call that is login_qm.
    static void SetCurrentLocation(LOCATION loc) { location = loc; }
    // Answers at once from the device, whereas the error reports wait for the callback of
    // CheckInternet.
    static bool HasInternet();  // as far as the device knows

    // SOCKET_ERROR is not empty, which alone makes the report a disconnect and keeps the name of
    // Unknow out of it.
    void OnDisconnected() override { ReportConnection(ResponseType::Unknow, SOCKET_ERROR); }
    // The empty text lets the name of ServerMaintain become the errorcode; the code itself is
    // enough to make this a disconnect.
    void OnServerMaintain() override { ReportConnection(ResponseType::ServerMaintain, ""); }
    static void Describe(TypeBuilder<OnlineAnalyticHelper>& t);

    // Only the first visit is logged, as "onlinemode_click_1".
    static inline const std::vector<int> LOG_ONLINEMODE_CLICK_LIST{1};
    static inline const std::vector<int> LOG_ONLINEMODE_SONGSTART_LIST{7, 9, 10, 14};
    // Each counter has a key of its own, so that menu visits and song starts are counted apart.
    static constexpr auto PREF_ONLINEMODE_CLICK = "onlinemode_click_counter";
    static constexpr auto PREF_ONLINEMODE_SONGSTART_COUNTER = "pref_onlinemode_songstart_counter";

    static constexpr auto TYPEMODE = "typemode", REASON = "reason", TIME = "time";
    static constexpr auto QUICKMATCH = "quickmatch", CUSTOMMATCH = "custommatch";
    // Both go out as "errorcode", in the place of a ResponseType's name.
    static constexpr auto NO_INTERNET = "no_internet", SOCKET_ERROR = "socket_error";

    static constexpr auto ONLINEMODE_CLICK = "onlinemode_click";
    static constexpr auto ONLINEMODE_TYPEMODE_CLICK = "onlinemode_typemode_click";
    static constexpr auto ONLINEMODE_QM_SEARCHINGPLAYER = "onlinemode_qm_searchingplayer";
    static constexpr auto ONLINEMODE_CM_SEARCHINGPLAYER = "onlinemode_cm_searchingplayer";
    static constexpr auto ONLINEMODE_QM_LOADINGSONG = "onlinemode_qm_loadingsong";
    static constexpr auto ONLINEMODE_CM_LOADINGSONG = "onlinemode_cm_loadingsong";
    static constexpr auto ONLINEMODE_SONGSTART = "onlinemode_songstart";
    static constexpr auto ONLINEMODE_SONGEND = "onlinemode_songend";
    static constexpr auto ONLINEMODE_QM_BUYSONG = "onlinemode_qm_buysong";
    static constexpr auto ONLINEMODE_CM_BUYSONG = "onlinemode_cm_buysong";
    static constexpr auto ONLINEMODE_REPLAY = "onlinemode_replay";
    static constexpr auto ONLINEMODE_EXIT = "onlinemode_exit";
    static constexpr auto ONLINEMODE_CM_CREATEROOM_CLICK = "onlinemode_cm_createroom_click";
    static constexpr auto ONLINEMODE_CM_CREATEROOM = "onlinemode_cm_createroom";
    static constexpr auto ONLINEMODE_CM_JOINROOM_CLICK = "onlinemode_cm_joinroom_click";
    static constexpr auto ONLINEMODE_CM_JOINROOM = "onlinemode_cm_joinroom";
    // LogEventOnlineError chooses between this name and the next one.
    static constexpr auto ONLINEMODE_ERROR = "onlinemode_error";
    static constexpr auto ONLINEMODE_SERVER_DISCONNECT = "onlinemode_server_disconnect";
    static constexpr auto ONLINEMODE_UNKNOWN_ERROR = "onlinemode_unknown_error";
    static constexpr auto ONLINEMODE_CHANGE_SCENE = "onlinemode_change_scene";
    static constexpr auto ONLINEMODE_WAITING_TIME = "onlinemode_waiting_time";
    static constexpr auto ONLINEMODE_SERVER_KICK = "onlinemode_server_kick";
    static constexpr auto BATTLERANKING_BTN_CLICK = "battleranking_btn_click";
    static constexpr auto BATTLERANKING_INFO_CLICK = "battleranking_info_click";
    static constexpr auto BATTLERANKING_INFO_CLOSE = "battleranking_info_close";
    static constexpr auto BATTLERANKING_SEASON_ENDED_POPUP_SHOW = "battleranking_season_ended_popup_show";
    static constexpr auto BATTLERANKING_SEASON_ENDED_REWARD_OPEN = "battleranking_season_ended_reward_open";
    static constexpr auto BATTLERANKING_SEASON_ENDED_REWARD_CLAIM = "battleranking_season_ended_reward_claim";
    static constexpr auto BATTLERANKING_PROMO_POPUP_SHOW = "battleranking_promo_popup_show";
    static constexpr auto BATTLERANKING_PROMO_POPUP_CLICK = "battleranking_promo_popup_click";

private:
    static void LogElapsed(const std::string& eventName);
    void ReportConnection(ResponseType code, std::string errorCode);
};

// Free functions beside the class, where argument-dependent lookup can find them through the
// enums.
void Describe(EnumBuilder<OnlineAnalyticHelper::STATE_EVENT>& e);
void Describe(EnumBuilder<OnlineAnalyticHelper::LOCATION>& e);

}  // namespace battle
