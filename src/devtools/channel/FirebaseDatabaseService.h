// Lets a developer drive a test device from outside: a word written into the device's node of the realtime database
// runs one operation of the panel, or uploads the log. Only devices on remoteLogviewerWhiteList take part, and only the
// words of its table act, never a console line. With the stand-in of the platform, in the save folder:
//
//     echo c > persistent/platform/realtime/remoteLogviewerUsers/<device id>/cmd
#pragma once
#include <deque>

#include "app/Singletons.h"
#include "devtools/Room.h"
#include "engine/base/Log.h"

namespace devtools {

class FirebaseDatabaseService : public app::SingletonMono<FirebaseDatabaseService> {
public:
    static constexpr const char* REMOTE_LOGVIEWER_USERS = "remoteLogviewerUsers";
    static constexpr const char* COMMAND = "cmd";
    static constexpr std::string_view COIN = "c", DIAMOND = "d", EXP = "e", MAX_LEVEL = "ml", FPS = "f",
                                      CLEAR_DATA = "cd", OPEN_SEARCH = "os", GAMEPLAY = "gp", RANK_SERVER = "rs",
                                      CHECK_INITED_ADS = "cia", SHOW_GM = "sg", BATTLE_MODE_LIVE = "bml",
                                      PRINT_COR_ID = "pai", SHOW_IRS = "si", SHOW_LOADING_TIME = "slt",
                                      LOG_VIEWER = "lv", SAVE_LOG = "sl", CONFIG_TAG_HASH = "cth", AB_TEST = "ab",
                                      GAME_URL = "gu", OPEN_PO_TOOL = "opt", CHINA = "cn", LYK_STAGING = "as",
                                      NINTY_NINE_ALL_BOOST = "99b", COMPLETE_QUESTS = "cq", CHEAT_FIRST_DATE = "cfd",
                                      CLEAR_TOUR_DATA = "ctd", INGAME_POPUP = "igp", GET_LOGS = "l";

    static inline Static<bool> isInit{false};
    static inline Static<std::deque<std::string>> logs;  // the last hundred, the oldest first

    static std::string myDeviceId();
    static bool isInWhiteList();

    // For the start of the game: waits for remote config and the device id. Only a listed device gets the component.
    static void StartWhenReady();
    // Does nothing on a device that is not listed, and after a sign-in that fails; a later call tries again.
    Task<> Initialize();

    void OnChildChange(const std::string& key, const std::string& value);
    void HandleLog(const LogEntry& entry);
    void WriteRemoteLogs();
    void ResetCommand();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<FirebaseDatabaseService>& t);

private:
    void Run(std::string_view word);

    static inline Static<std::string> remoteLogviewerMyRef;  // the path of this device's node, once it listens
};

}  // namespace devtools
