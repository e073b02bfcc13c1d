/*
 * Fills the song panel from the session, the player's record and the localized texts.
 * ApplySongTitle first chooses between the challenge and the normal part; the normal part then has
 * two layouts, a plain one for when tiles can be chosen and the song panel with artist and stars.
 * Between OnEnable and OnDisable the component listens for the start of the run, which switches
 * its object off.
 */
#include "gameplay/effects/shows/SongTitleManager.h"

#include "config/MultiplierSystem.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

namespace {

constexpr int StarSlots = 3;

// None when the text of that key has no such place.
std::optional<std::string> Filled(const char* key, std::string_view place, std::string_view value) {
    const auto text = Localization::Get(key);
    // The empty result lets each caller choose its own fallback, where the unchanged text would
    // hide that the value is not in it.
    return text.find(place) == text.npos ? std::nullopt : std::optional(Replace(text, place, value));
}

std::string ChallengeLine(const char* setting, const char* key) {
    using enum player::GAME_PLAY_MODE;
    const auto mode = player::GlobalService::Instance()->PlayMode();
    // A mode that is neither beginner nor skilled reads the "master" field.
    const char* field = mode == CHALLENGE_BEGINNER ? "beginner" : mode == CHALLENGE_SKILLED ? "skilled" : "master";
    // The setting holds one JSON object with a number for each level. Text that can't be read, or
    // a field that isn't there, gives 0.
    const auto score = ToText(ReadJson(Settings::GetText(setting)).value_or(Json())[field].Int(0));
    // A text without the place gets the score appended at its end.
    return Filled(key, "[score]", score).value_or(Localization::Get(key) + score);
}

}  // namespace

void SongTitleManager::OnEnable() {
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.AddOnce(this, &SongTitleManager::OnGameStart);
}

void SongTitleManager::OnDisable() {
    // AddOnce drops the handler only when the run starts, so a panel that is disabled before that
    // has to take it off itself.
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Remove(this, &SongTitleManager::OnGameStart);
}

// The theme is read only while the plain part is filled, so one set later has no effect until the
// next ApplySongTitle.
void SongTitleManager::SetCurrentTheme(const Ref<themes::ThemeController>& theme) { currentTheme = theme; }

void SongTitleManager::ApplySongTitle() {
    const auto session = player::GlobalService::Instance();
    const bool isChallenge = session->IsChallengeMode();
    challengeObj->SetActive(isChallenge);
    normalObj->SetActive(!isChallenge);
    if (isChallenge) {
        lbBestScoreChallenge->SetText(ChallengeLine("CHALLENGE_MYSCORE", "134"));
        lbWorldScoreChallenge->SetText(ChallengeLine("CHALLENGE_WORLDSCORE", "132"));
    } else if (const auto song = session->CurrentSongPlay()) {
        // Without a current song the labels keep the texts they had.
        FillPlain(*song);
    }
}

void SongTitleManager::SetNormalSongInfor() const {
    songTitleVS->SetState("Normal");
    Show(videoSongObj, false);
}

void SongTitleManager::FillPlain(songs::ConfigSongDataItem& song) const {
    using Tests = config::ConfigABThemeSelection;
    const auto record =
        player::PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(song.GetCorrectSongId());
    // A record without a multiplied score takes over its plain one, so a 700 is still shown as 700
    // while the multiplier is in use. This changes the record itself, not a local value.
    if (record && record->scoreMult == 0) record->scoreMult = record->score;
    const bool isMultiplied = config::MultiplierSystem::Instance()->IsUsingMultiplier();
    const int best = !record ? 0 : std::max(isMultiplied ? record->scoreMult : record->score, 0);

    const bool choosesTiles = (currentTheme && currentTheme->canSwitchTileSet) || Tests::RunSelectionTheme() ||
                              Tests::RunSelectionThemeTiles();
    // The second version of the theme selection keeps the song panel even when tiles can be
    // chosen. The plain layout returns early and leaves artist and stars untouched.
    if (choosesTiles && !Tests::RunSelectionThemeV2()) {
        SetNormalSongInfor();
        lbHightScore->SetText(best);
        lbSongName->SetText(song.songName);
        return;
    }
    songTitleVS->SetState("SongPanel");
    FillSongPanel(song, best);
    LightStars(record ? record->star : 0, record ? record->crown : 0);
    Show(videoSongObj, false);
}

void SongTitleManager::FillSongPanel(const songs::ConfigSongDataItem& song, int best) const {
    lbHightScore1->SetText(Format("<b>{0}: </b> <color=\"#FFF800\">{1}</color>", Localization::Get("676"), best));
    const auto author = Replace(song.singerName, "Original by ", "");
    // "Original by Clara" becomes "Clara" and goes into the localized text. A name without that
    // prefix is shown as it is, and if the text has no place for it, the full original name is
    // used.
    lbArtistName1->SetText(author == song.singerName ? author
                                                     : Filled("639", "[author]", author).value_or(song.singerName));
    if (const auto name = Filled("657", "[song]", song.songName)) return lbSongName1->SetText(*name);
    lbSongName->SetText(Format("{0}: {1}", "Song", song.songName));
}

// With crown 2 the bound is 2 + 3 = 5: entries 0 to 2 are hidden, 3 and 4 are lit and 5 is unlit.
// With crown 0 and star 2, entries 0 and 1 are lit, 2 is unlit and the crowns are hidden.
void SongTitleManager::LightStars(int star, int crown) const {
    for (int i = 0; const auto& item : stars) {
        item->Object()->SetActive((crown > 0) == (i >= StarSlots));
        item->SetState(i < (crown > 0 ? crown + StarSlots : star) ? 1 : 0);
        ++i;
    }
}

void SongTitleManager::Describe(TypeBuilder<SongTitleManager>& t) {
    using S = SongTitleManager;
    t.Base<Component>();
    // currentTheme is not among the fields, since it comes through SetCurrentTheme.
    t.Fields<&S::lbHightScore, &S::lbSongName, &S::lbHightScore1, &S::lbSongName1, &S::lbArtistName1,
             &S::lbBestScoreChallenge, &S::lbWorldScoreChallenge, &S::videoSongObj, &S::challengeObj, &S::normalObj,
             &S::songTitleVS, &S::stars>();
}
REGISTER_COMPONENT(SongTitleManager);

}  // namespace gameplay
