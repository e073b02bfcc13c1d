/*
 * Describes the records of A/B tests and turns their texts into enum values. An AbTestModel holds
 * its name and state as text; GetAbName and GetState look these up through ToEnum in the enum
 * descriptions, so the lists of enumerators decide which texts are known. Unknown texts end as
 * UNDEFINED or STOP instead of raising an error. The name is kept after its look-up, while the
 * state is looked up on each call.
 */
#include "config/remote/AbTests.h"

namespace config {

// GetState finds a state by these names, so a value left out here would be taken for STOP.
void Describe(EnumBuilder<AbTestState>& e) {
    using enum AbTestState;
    e.Values<NONE, STOP, RUN, FOCUS>();
}

// The names are matched with the abName of a test, so spelling counts: AB_IMPROVE_PROGESSIVE has
// to stay as it is written, and AB_PERFECT_LINE_OPTIMIZATION2 and AB_PERFECT_LINE_OPTIMIZATION3
// are two separate tests. A name missing from this list yields UNDEFINED.
void Describe(EnumBuilder<ABName>& e) {
    using enum ABName;
    e.Values<NONE, UNDEFINED, AB_TEST_SONGDATA, AB_TEST_IRONSR_ID, AB_TEST_GET_LEVELREAWRD_WITH_ADS_AUG2,
             AB_IMPROVE_PROGESSIVE, AB_LOCAL_SONG, AB_CONTINUE_OCT3, AB_HIT_BOX_TILE2, AB_VAKT_GROUP,
             AB_VIP_CHOOSE_SONG_ONLINE, AB_CONTINUE_CIRCLE2, AB_TUTORIAL_ADS, AB_CHECKPOINT, AB_SONG_CONFIG4,
             AB_LEVEL_CONFIG, AB_CONTINUE_V2, AB_SONG_CONFIG3, AB_REMOVE_LIFE_SYSTEM, AB_UPDATE_REVIVE_SCREEN,
             AB_RATING_FLOW, AB_CHOOSE_ARTIST, AB_TOUCH_ZONE_BTN_PLAY, AB_COLOR_REVIVE_BTN, AB_FORCE_WATCH_RW_CONTINUE,
             AB_REVIVE_NUMBER, AB_SPECIAL_SONG_CONFIG, AB_SHOW_MORE_SONG_LEVEL_UP, AB_ADS_INTERVAL, AB_BG_ACTION_PHASE,
             AB_DRAG_TILE, AB_DAILY_QUEST_SONG, AB_CONTINUE_NO_THANKS, AB_CONTINUE_2_BUTTON, AB_CONTINUE_TILE,
             AB_FORCE_BATTLE, AB_SUGGEST_ONLINE_MODE, AB_TAB_GENRE_V2, AB_HAPTIC_TILE, AB_BANNER_ADS,
             AB_CHECK_ADS_INTERVAL, AB_BG_SLICE_ANIM, AB_UNLOCK_SONG_WATCH_1_VIDEO, AB_EXPAND_CONTINUE_TOUCH_ZONE,
             AB_DEEP_LINK, AB_ANIM_BUTTON_CONTINUE, AB_MOVING_PERFECT_LINE, AB_NULL, AB_WATCH_RW_TO_X2_GIFT,
             AB_COIN_FEELING, AB_THEME_TILES_SELECTION, AB_THEME_SELECTION, AB_REMOVE_POPUP_LEVEL_UP,
             AB_SHOW_FULLADS_UNIQUE_SONG, AB_CHANGE_LOADING_SONG, AB_INVISIBLE_GAME_MODE, AB_THEME_SELECTION_V2,
             AB_ALBUM_VQK, AB_SONG_DELAY_TIME, AB_PREDOWNLOAD_SONG, AB_GAMEPLAY_SHIELD_V2, AB_IDFA_SONGLIST,
             AB_IDFA_POPUP, AB_BATTLE_RANKING_PROMOTE, AB_SHOW_DIFFICULTY, AB_BATTLE_RANKING_NEWUI,
             AB_REWARD_ADS_CHECKPOINT, AB_ADS_CONFIG, AB_SONG_SUGGESTION, AB_WAITING_ADS_POPUP, AB_REPLACE_BG_MUSIC,
             AB_ROTATE_1ST_SESSION, AB_ANIM_STAR_CROWN_3D, AB_REMOVE_ALL_CURRENCY, AB_CUSTOM_MATCH_CHAT,
             AB_PERFECT_PER_MILESTONE, AB_TOPBANNER_ADS, AB_FEVER_MODE5, AB_LONGNOTES_SENSIBILITY, AB_LONG_NOTE_HAPTIC,
             AB_INTERSTITIAL_ADS_BREAK_ANIM, AB_INTERSTITIAL_ADS_REWARD_SONG, AB_MUSICALIZATION2, AB_NEXT_EVOLUTION,
             AB_INTERSTITIAL_ADS_REWARD_SONG2, AB_INTERSTITIAL_ADS_REWARD_SONG3, AB_LEVEL_BOT, AB_USE_MIXER2,
             AB_NEXT_EVOLUTION_2, AB_NEXT_EVOLUTION_SONGSHARD_REVAMP, AB_SONG_OF_THE_DAY3, AB_NO_AD_SONG_START3,
             AB_WORD_HUNT2, AB_NEW_MISSION, AB_FREE_REVIVE_SONG_START, AB_NO_AD_NUM_ME_START, AB_KID_MODE,
             AB_INTERSTITIAL_ADS_REWARD_SONG4, AB_NO_AD_FREE_REVIVE_SONG_START, AB_ATT_CONSENT_POPUP, AB_ONBOARDING,
             AB_LYK_RECOMMEND, AB_PERFECT_LINE_OPTIMIZATION2, AB_SYNC_MUSIC, AB_PERFECT_LINE_OPTIMIZATION3,
             AB_TUT_IMPROVEMENT, AB_COSMETIC_SHOP, AB_DEMOGRAPHIC2, AB_NEW_TUTORIAL_SONG, AB_RVD, AB_FS_PACING,
             AB_TUTORIAL_DECADE, AB_RVD2, AB_LOBBY_SONG_CHOICE, AB_PASSWORD_ROOM>();
}

// parsedName is not listed, as GetAbName can work it out again from abName.
void AbTestModel::Describe(TypeBuilder<AbTestModel>& t) {
    t.Fields<&AbTestModel::abName, &AbTestModel::eventName, &AbTestModel::percentUserAb, &AbTestModel::state,
             &AbTestModel::percentOps, &AbTestModel::focusOp, &AbTestModel::applyFor, &AbTestModel::dataJsonStr,
             &AbTestModel::listData>();
}

void AbtestVersionModel::Describe(TypeBuilder<AbtestVersionModel>& t) {
    t.Fields<&AbtestVersionModel::dataVersion, &AbtestVersionModel::data>();
}

void AbConfigUrlModel::Describe(TypeBuilder<AbConfigUrlModel>& t) {
    t.Fields<&AbConfigUrlModel::songDataUrl, &AbConfigUrlModel::levelDataUrl, &AbConfigUrlModel::questDataUrl,
             &AbConfigUrlModel::gachaDataUrl, &AbConfigUrlModel::levelRewardDataUrl,
             &AbConfigUrlModel::dailyBonusDataUrl>();
}

// GetCurrent does not use this description for a test option: it reads that JSON by hand, with its
// own keys "url" and "urlVersion", so a renamed member needs a look there too.
void ABDecadeTutorial::Describe(TypeBuilder<ABDecadeTutorial>& t) {
    t.Fields<&ABDecadeTutorial::enabled, &ABDecadeTutorial::url, &ABDecadeTutorial::urlVersion>();
}

namespace {
// By exact name.
template <class E>
E ToEnum(std::string_view name, E otherwise) {
    const auto number = TypeOf<E>().NumberOf(name);
    // Tests whether a number was found, not what it is, so a name whose number is 0 still counts
    // as found.
    return number ? static_cast<E>(*number) : otherwise;
}
}  // namespace

// With STOP as the fallback, a test whose state is misspelt or unknown counts as stopped, not as
// running.
AbTestState AbTestModel::GetState() const { return ToEnum(state, AbTestState::STOP); }

ABName AbTestModel::GetAbName() const {
    // NONE means that no name has been stored yet. A failed look-up is stored as UNDEFINED, which
    // differs from NONE, so an unknown name is searched for just once. After that, a change to
    // abName no longer affects the result.
    if (parsedName == ABName::NONE) parsedName = ToEnum(abName, ABName::UNDEFINED);
    return parsedName;
}

}  // namespace config
