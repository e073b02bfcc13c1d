// Numbers and texts that many corners of the game share, above all the keys of saved settings, letter for letter.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"
#include "engine/base/Static.h"

namespace config {

// Needs no object, as its members are static. The constexpr ones are fixed when the game is built,
// those in Static can change while it runs. Texts are plain const char*, so == between two of them
// compares addresses; one side has to be a std::string or std::string_view to compare the letters.
// A changed key does not move what devices have saved under the old text, which is then no longer
// found.
struct GameConst {
    // --- numbers

    static constexpr int FAVORITE_PACK_ID = 10000;
    static constexpr int LIMIT_LIST_SONG_PLAYED = 120;
    static constexpr int LIMIT_HISTORY_BATTLE_RANKING = 10;
    static constexpr int MAX_SHOWN_HEADSET = 3;
    static constexpr float NORMAL_SYNC_VAL = 0.03f;
    static constexpr int PRIME_ALBUM_ID = 100001;
    static constexpr float MIN_NOTE_OVERLAPPED = 2.5f;
    static constexpr float TIME_JUMP_CATEGORY = 0.35f;
    // A single char, not a text. Added to a std::string it appends the dash; added to a const
    // char* it would count as the number 124 and move the pointer.
    static constexpr char SEPERATOR_VERTICAL_DASH = '|';
    static constexpr float TIME_PER_FRAME_LIMITED = 0.015f;
    static constexpr float TIME_WAIT_STEP_LOADING = 0.02f;
    static constexpr int NUMBER_TILES_TUTORIAL = 5;
    static constexpr int MAX_LIFE = 15;
    static constexpr int TIME_UPDATE_LEVEL_RANKING = 120;
    static constexpr int BUFFER_SIZE = 30;
    static constexpr int ITEM_SIZE = 325;
    static constexpr int ITEM_CHILD_SIZE = 260;
    static constexpr float PACK_TIME_SCALE_1 = 0.25f;
    // 0.3 has no exact float, so 0.3f is not equal to the double 0.3, while the 0.25f above is
    // exact. Compare with float values.
    static constexpr float PACK_TIME_SCALE_2 = 0.3f;
    // Written as dataVersion when FireBaseConfigManager has to make a list of A/B tests of its
    // own, because the settings have none or their last one is null.
    static constexpr int AB_TEST_DATA_MODEL_VERSION = 2;
    static constexpr int POS_DOWN_ANIM_SWICH = 2300;
    static constexpr int DONE_SURVEY_NUM = 9999;
    static constexpr int STATIC_RANK_TOP_10 = 10;
    // Seven digits, while PRIME_ALBUM_ID has six and FAVORITE_PACK_ID five; they are easily taken
    // for one another.
    static constexpr int NEW_SONG_ALBUM_ID = 1000036;
    static constexpr bool IsActiveLog = false;
    static constexpr bool ON_GM_TOOL = false;
    // A vector allocates, so it cannot be constexpr here and is made as the program starts. Code
    // that runs in the constructor of another static object should not count on it being filled.
    // The order is as written, 4 before 2, so a binary search would need it sorted first.
    static inline const std::vector<int> LOG_VIDEOADS_INAD_CLICK_LIST = {4, 2};
    static inline const std::vector<int> LOG_VIDEOADS_CLICK_LIST = {12, 14, 18, 21, 27};
    // A text: compared letter by letter, 1.0.10 would come before 1.0.3. The check of saved
    // settings goes by BUILD_NUMBER instead.
    static constexpr const char* VERSION = "1.0.3";
    // Has to stay plain digits, since SavedByThisBuild reads it as a number; were it unreadable,
    // the comparison would hold for any saved number. Raising it from 21 to 22 makes settings
    // saved by 21 give way to the packaged ones, unless they were made by hand.
    static constexpr const char* BUILD_NUMBER = "21";
    static constexpr bool IsEncypt = true;
    // Asked for at each call and returned as a new std::string. Keep the string itself, not its
    // c_str(), which ends with the expression.
    static std::string SecretKey() { return app::PackagedKey("SecretKey"); }  // of the files that are enciphered
    static std::string LINK_FACEBOOK_APP() { return app::ServiceAddress("social", "/lampfall"); }
    static std::string APP_ICON_URL() { return app::ServiceAddress("media", "/icon.png"); }

    // --- what the game remembers while it runs

    static inline Static<float> SONGLIST_SONGS_POS_Y{-100000.0f};
    // -100000 is a whole number that a float holds exactly, so testing for the starting value with
    // == works.
    static inline Static<float> SONGLIST_NORMAL_POS_Y{-100000.0f};
    static inline Static<float> SONGLIST_PREMIUM_POS_Y{-100000.0f};
    static inline Static<float> SONGLIST_FAVORITE_POS_Y{-100000.0f};
    static inline Static<float> SONGLIST_EVENT_POS_Y{-100000.0f};
    static inline Static<float> SONGLIST_ALBUM_POS_Y{-100000.0f};
    // An int, so this header does without the one that declares MergeSceneType; if that enum is
    // renumbered, the 3 has to follow.
    static inline Static<int> SONGLIST_CHACHE_TAB{3};  // as MergeSceneType
    static inline Static<bool> SONGLIST_FORCELEVEL{false};
    static inline Static<bool> isPlayAuto{false};
    static inline Static<float> HEADSET_SYNC_VAL{0.5f};  // developers may set another
    static inline Static<bool> BUILD_LIVE{false};
    static inline Static<int> HINT_GAMEPLAY{0};
    static inline Static<int> CACHE_INDEX_SONGS_TAB{0};
    static inline Static<int> CACHE_INDEX_ALBUM_TAB{0};
    static inline Static<int> CACHE_INDEX_CHART_TAB{0};
    static inline Static<int> CACHE_INDEX_FAVORITE_TAB{0};

    // --- keys of saved settings, names of events and other texts

    static constexpr const char* UNLOCK_TYPE_VIDEO = "UNLOCK_BY_VIDEO";
    static constexpr const char* COUNT_FRIEND = "count_friend_data";
    static constexpr const char* START_CACHE_IDX = "start_cache";
    static constexpr const char* FILE_PATH = "file://";
    static constexpr const char* END_UNIQUE = "song_end_unique";
    static constexpr const char* END_NORMAL = "song_end_normal";
    static constexpr const char* ME_START = "me_start";
    static constexpr const char* ME_RESULT = "me_result";
    static constexpr const char* SONG_RESULT = "song_result";
    static constexpr const char* TAP_UNIQUE = "song_tap_unique";
    static constexpr const char* MUSIC_TUT = "music_tut";
    static constexpr const char* ON_FEVER_NEGATIVE = "on";
    static constexpr const char* INCREMENTAL_TIME_IN_GAME = "INC_TIME_IN_GAME";
    // Also the beginning of INC_TIME_GAMEPLAY_MP below, so a search by prefix finds both keys.
    static constexpr const char* INCREMENTAL_TIME_IN_GAMEPLAY = "INC_TIME_GAMEPLAY";
    static constexpr const char* INCREMENTAL_TIME_IN_GAMEPLAY_MP = "INC_TIME_GAMEPLAY_MP";
    static constexpr const char* INCREMENTAL_VIDEO_ADS = "INC_VIDEO_ADS";
    static constexpr const char* TRACKING_REFERER_LOGED_EVENT = "KX_REFERER_LOGED_EVENT";
    static constexpr const char* TRACKING_REFERER_SOURCE = "KX_REFERER_SOURCE";
    static constexpr const char* TRACKING_REFERER_CAMPAIGN = "KX_REFERER_CAMPAIGN";
    static constexpr const char* CACHE_SONGLIST_FILE_URL = "songlist_file_url";
    static constexpr const char* RUBY_RECEIVE_VIDEO_2_2 = "ruby_receive_video_2_2";
    static constexpr const char* RUBY_FROM_VIDEO_REWARDED_NEW_2 = "ruby_from_video_rewarded_new_2";
    static constexpr const char* GAMEPLAY_BUTTON_BONUS = "bonus";
    static constexpr const char* GAMEPLAY_BUTTON_START = "start";
    static constexpr const char* GAMEPLAY_BUTTON_SIMPLE = "simple_";
    static constexpr const char* GAMEPLAY_BUTTON_MULTI = "multi_";
    static constexpr const char* VIDEOADS_REQUEST = "VideoAds_Request";
    static constexpr const char* VIDEOADS_REQUEST_FAILED = "VideoAds_Request_Failed";
    static constexpr const char* VIDEOADS_REQUEST_SUCCESS = "VideoAds_Request_Success";
    // Small letters here, capitals in the requests above and in VideoAds_Cancel below. Texts
    // compare by case, so they cannot be made alike without becoming other names.
    static constexpr const char* VIDEOADS_SHOW_READY = "videoads_show_ready";
    static constexpr const char* VIDEOADS_SHOW_NOTREADY = "videoads_show_notready";
    static constexpr const char* VIDEOADS_SHOW = "videoads_show";
    static constexpr const char* VIDEOADS_SHOW_ERROR = "videoads_show_failed";
    static constexpr const char* VIDEOADS_FINISH = "videoads_finish";
    static constexpr const char* VIDEOADS_CANCEL = "VideoAds_Cancel";
    static constexpr const char* VIDEOADS_CLICK = "videoads_click";
    static constexpr const char* VIDEOADS_INAD_CLICK = "videoads_click";
    static constexpr const char* PREF_VIDEOADS_INAD_CLICK = "pref_videoads_inad_click";
    static constexpr const char* PREF_VIDEOADS_CLICK_COUNTER = "pref_videoads_click_counter";
    static constexpr const char* CACHE_AB_TEST_GAMEPLAY = "ABgameplayjuly7";
    // Text and name differ, here and in other places of this group; look for saved values by the
    // text.
    static constexpr const char* CACHE_AB_TEST_CONFIG_SONG2 = "CACHE_AB_TEST_CONFIG_SONGSep1";
    static constexpr const char* CACHE_AB_TEST_CONFIG_LINK = "CACHE_AB_TEST_CONFIG_LINKSep1";
    static constexpr const char* CACHE_LANGUAGE = "cache_language";
    static constexpr const char* CHECK_LANGUAGE = "CHECK_LANGUAGE";      // 1: one has been chosen
    static constexpr const char* GM_TOOL_DEV_MODE = "gm_tool_dev_mode";  // 1: for developers
    static constexpr const char* USER_FIRST_SESSION_TIME_OF_DAY = "UserFirstSessionTimeOfDay";
    static constexpr const char* PARSE_DATA_KEY = "data";
    static constexpr const char* PARSE_DATA_TABLE_USER = "User";
    static constexpr const char* PARSE_DATA_COLLUM_USERNAME = "fbUsername";
    static constexpr const char* PARSE_DATA_COLLUM_USERID = "facebook_id";
    static constexpr const char* PARSE_DATA_COLLUM_SCORE = "score";
    static constexpr const char* PARSE_USER_AVATAR_URL_KEY = "fbAvatar";
    static constexpr const char* PARSE_CHALLENGE_BEGINNER = "beginner";
    static constexpr const char* PARSE_CHALLENGE_SKILLED = "skilled";
    static constexpr const char* PARSE_CHALLENGE_MASTER = "master";
    static constexpr const char* LOCAL_CHALLENGE_MYSCORE = "CHALLENGE_MYSCORE";
    static constexpr const char* LOCAL_CHALLENGE_WORLDSCORE = "CHALLENGE_WORLDSCORE";
    static constexpr const char* playerPrefsTutorial = "tutorial2";
    static constexpr const char* USER_AVATAR_SIZE = "normal";
    static constexpr const char* USER_INVITED_FRIENDS = "1111210123";
    static constexpr const char* USER_DATA_DAILYQUEST = "QuestService";
    static constexpr const char* USER_DATA_PROFILE = "ProfileService";
    static constexpr const char* USER_LOG_ACTION = "ActionService";
    static constexpr const char* GAMEPLAY_EFFECT = "Jump";
    static constexpr const char* PREF_CONFIG_COSMETIC_SHOP_VERSION = "Pref_Quest_Version";
    static constexpr const char* LOCAL_RANK_CACHE = "LocalRankCache";
    // The key begins with a blank, as the text below does. Trimming it makes another key, under
    // which the value saved so far is not found.
    static constexpr const char* DEVICE_ID_PREF = " DEVICE_ID_PREF";
    static constexpr const char* Onboading = " onboading";
    static constexpr const char* ABSmoothness = "AB_ABSmoothness";
    static constexpr const char* HIT_SCREEN = "HIT_SCREEN_TRACK_";
    static constexpr const char* iconNotifySmall = "notify_icon_small_s";
    static constexpr const char* FLAG = "flag-quba";
    static constexpr const char* INDEX_CURR_SONG_POPULAR = "ID_CURR_SONG_POPULAR";
    static constexpr const char* FORCE_SHOW_REWARD_REVIVE_COUNT = "force_show_reward_revive_count";
    // {0} stays open for the caller to fill with Format: 3 gives a path ending in
    // RankedFrames/3.png.
    static std::string formatRankedFrame() { return app::ServiceAddress("media", "/Battle_Mode/RankedFrames/{0}.png"); }
    // Two places to fill, first the folder, then the picture: with a and 2 the path ends in
    // Avatars/a/2.png.
    static std::string formatAvatar() { return app::ServiceAddress("media", "/Battle_Mode/Avatars/{0}/{1}.png"); }
    static constexpr const char* AVARTAR_COMMON = "Common";
    static constexpr const char* AVARTAR_EPIC = "Epic";
    static constexpr const char* AVARTAR_LEGENDARY = "Legendary";
    static constexpr const char* AVARTAR_RARE = "Rare";
    static constexpr const char* AVARTAR_FACEBOOK = "Facebook";
    static constexpr const char* PLATFORM_IOS = "ios";
    // ConfigUrlHelper writes android into its address as a literal of its own, so a change here
    // does not reach it.
    static constexpr const char* PLATFORM_ANDROID = "android";
    static constexpr const char* TERRITORY_FREE = "Free";
    static constexpr const char* TERRITORY_CHINA = "China";
    static constexpr const char* TERRITORY_GLOBAL = "Global";
    // Contains both Global and China, so compare territories as a whole; a search for a part would
    // take this one for either.
    static constexpr const char* TERRITORY_GLOBAL_EX_CHINA = "Global (ex China)";
    // Country codes are in small letters here; a code such as JP has to be lowered before it is
    // compared.
    static constexpr const char* COUNTRY_CODE_JAPAN = "jp";
    static constexpr const char* COUNTRY_CODE_CHINA = "cn";
    static constexpr const char* ACCEPT_TERMS_CHAT = "Accept_Terms_Chat";
    static constexpr const char* TrackViewName = "FL Keys";
    static constexpr const char* REASON_RED_TILE = "red_tile_note";
    static constexpr const char* REASON_WRONG_TILE = "wrong_note";
    static constexpr const char* REASON_OUT_SCREEN = "tile_go_out_of_screen";
    static constexpr const char* FAIL_REPLAY = "fail_replay";

    // --- those that are called what they are

    static constexpr const char* HEADSET_LIMIT = "HEADSET_LIMIT";
    // A text, whereas NORMAL_SYNC_VAL is the number; the two names differ only in their ending.
    static constexpr const char* NORMAL_SYNC = "NORMAL_SYNC";
    static constexpr const char* HEADSET_SYNC = "HEADSET_SYNC";
    static constexpr const char* PREF_KID_MODE = "PREF_KID_MODE";
    // Holds the build number as text, such as 21, and not VERSION. FireBaseConfigManager reads it
    // to decide whether the saved settings are current, and GM_SaveCurrentConfig writes it with
    // them.
    static constexpr const char* LAST_GAME_VERSION = "LAST_GAME_VERSION";
    static constexpr const char* PASSWORD_ROOM_DAY = "PASSWORD_ROOM_DAY";
    static constexpr const char* SONG_CHANGE_DAY = "SONG_CHANGE_DAY";
    static constexpr const char* PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU = "PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU";
    static constexpr const char* PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN = "PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN";
    static constexpr const char* PREF_CLICK_TUTORIAL_DAILYMIX_MAINMENU = "PREF_CLICK_TUTORIAL_DAILYMIX_MAINMENU";
    // An int that is 0 until the player is counted, then 1 for new or 2 for not new.
    // FireBaseConfigManager leaves any value other than 0 alone.
    static constexpr const char* CP_SEGMENT_USER = "CP_SEGMENT_USER";
    static constexpr const char* CACHE_CROSS_ITEM_CLICK = "CACHE_CROSS_ITEM_CLICK";
    static constexpr const char* CACHE_AB_TEST_BTNPLAYHOME = "CACHE_AB_TEST_BTNPLAYHOME";
    static constexpr const char* CACHE_AB_TEST_TUTORIAL = "CACHE_AB_TEST_TUTORIAL";
    static constexpr const char* CACHE_NEW_TUTORIAL_JUN3 = "CACHE_NEW_TUTORIAL_JUN3";
    static constexpr const char* CACHE_AB_TEST_SONGLIST = "CACHE_AB_TEST_SONGLIST";
    static constexpr const char* CACHE_AB_TEST_EXPPLAY = "CACHE_AB_TEST_EXPPLAY";
    static constexpr const char* CACHE_LAST_SONG_CONFIG = "CACHE_LAST_SONG_CONFIG";
    // Not to be read directly as yes or no: with 1 saved, the promotions test has the player
    // counted as not new. GlobalService::IsNewUser gives the answer.
    static constexpr const char* IS_NEW_USER = "IS_NEW_USER";
    static constexpr const char* PREF_CONFIG_GAME_MODEL = "PREF_CONFIG_GAME_MODEL";
    static constexpr const char* PREF_CONFIG_LOCALIZATION_MODEL = "PREF_CONFIG_LOCALIZATION_MODEL";
    static constexpr const char* PREF_CONFIG_SONGPACK_VERSION = "PREF_CONFIG_SONGPACK_VERSION";
    static constexpr const char* PREF_ARTIST_DISCOVEY_VERSION = "PREF_ARTIST_DISCOVEY_VERSION";
    static constexpr const char* PREF_DEBUG_LOCALIZATION = "PREF_DEBUG_LOCALIZATION";
    static constexpr const char* PREF_DEBUG_LOCALIZATION_URL = "PREF_DEBUG_LOCALIZATION_URL";
    static constexpr const char* ABOnboadingType = "ABOnboadingType";
    static constexpr const char* CACHE_TOGGLE_PUSH_NOTIFY_SONG_DISCOUNT = "CACHE_TOGGLE_PUSH_NOTIFY_SONG_DISCOUNT";
    static constexpr const char* ONBOARDING_ONLINE = "ONBOARDING_ONLINE";
    static constexpr const char* LIMIT_VIDEO_COUNT = "LIMIT_VIDEO_COUNT";
    static constexpr const char* LIMIT_VIDEO_DAY = "LIMIT_VIDEO_DAY";
    static constexpr const char* DOUBLE_EXP_MAR1 = "DOUBLE_EXP_MAR1";
    static constexpr const char* CACHE_DOUBLE_EXP_MAR1 = "CACHE_DOUBLE_EXP_MAR1";
    static constexpr const char* PREF_CONFIG_LEVEL_REWARD_VERSION = "PREF_CONFIG_LEVEL_REWARD_VERSION";
    static constexpr const char* PREF_CONFIG_DAILY_REWARD_VERSION = "PREF_CONFIG_DAILY_REWARD_VERSION";
    static constexpr const char* PLAY_ONLINE_MODE = "PLAY_ONLINE_MODE";
    static constexpr const char* VIEW_LEADERBOARD = "VIEW_LEADERBOARD";
    static constexpr const char* CHECK_NEW_USER_FOR_AB_TEST = "CHECK_NEW_USER_FOR_AB_TEST";
    static constexpr const char* ALBUM_PLAYED = "ALBUM_PLAYED";
    static constexpr const char* TIME_LEFT_FOR_QUEST = "TIME_LEFT_FOR_QUEST";
    static constexpr const char* SONGIN_BUY_COMMING = "SONGIN_BUY_COMMING";
    static constexpr const char* HINT_UNLOCK_POPULAR = "HINT_UNLOCK_POPULAR";
    static constexpr const char* OFF_ADS_TUTORIAL = "OFF_ADS_TUTORIAL";
    static constexpr const char* PREF_IS_OLD_USER = "PREF_IS_OLD_USER";
    static constexpr const char* PREF_BATTLE_TUT = "PREF_BATTLE_TUT";
    static constexpr const char* PREF_PERFECT_LINE_POSITION = "PREF_PERFECT_LINE_POSITION";
    static constexpr const char* PREF_PERFECT_LINE_SCROLLBAR_VALUE = "PREF_PERFECT_LINE_SCROLLBAR_VALUE";
    static constexpr const char* PREF_IS_FIXED_PERFECT_LINE = "PREF_IS_FIXED_PERFECT_LINE";
    static constexpr const char* PREF_PERFECT_AREA_AP_ONBOARDING_SHOWN = "PREF_PERFECT_AREA_AP_ONBOARDING_SHOWN";
    static constexpr const char* PREF_PERFECT_AREA_SETTING_ONBOARDING_SHOWN =
        "PREF_PERFECT_AREA_SETTING_ONBOARDING_SHOWN";
    // Short names such as these three clash with any macro of the same name, since the
    // preprocessor does not heed the struct; such a macro in a header included earlier would break
    // the line.
    static constexpr const char* NORMAL = "NORMAL";
    static constexpr const char* HOT = "HOT";
    static constexpr const char* NEW = "NEW";
    static constexpr const char* PREF_FORCE_TUTORIAL_STATE = "PREF_FORCE_TUTORIAL_STATE";
    static constexpr const char* RESULT_UI_AFTER_ONBOARDING = "RESULT_UI_AFTER_ONBOARDING";
    // A key added after this one needs a text that no other saved value uses, or the two would
    // share one place in the settings.
    static constexpr const char* GAME_OPEN_SESSION_COUNT = "GAME_OPEN_SESSION_COUNT";
};

}  // namespace config
