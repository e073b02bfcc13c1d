/*
 * Fills the two kinds of row that show a player in a song's ranking. Both go the same way: InitUI
 * or InitUIGlobal calls Prepare, which switches parts of the row on and off and, without an entry,
 * writes the placeholder for the player himself; with an entry the texts and the picture follow
 * through ResetUI or Fill. Prepare has to come first: in the newer row it hides the stars that
 * ShowPlayerRank then brings back.
 */
#include "rankings/songs/SongRankingRows.h"

#include "engine/data/Localization.h"
#include "engine/ui/Canvas.h"
#include "player/session/GlobalService.h"
#include "rankings/OwnPlayer.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(LevelRankingSongItemView_UI);
REGISTER_COMPONENT(LevelRankingItemView);

void LevelRankingSongItemView_UI::Describe(TypeBuilder<LevelRankingSongItemView_UI>& t) {
    using L = LevelRankingSongItemView_UI;
    t.Base<PlayerRow>();
    t.Fields<&L::lbIndex, &L::lbUserName, &L::lbScore, &L::multiplierTxt, &L::lbLv, &L::starBar, &L::starAndCrown,
             &L::starAndCrownHideColor, &L::lvObj, &L::iconTop, &L::imgBGIndex, &L::vsMe, &L::chearPos>();
}

void LevelRankingSongItemView_UI::Prepare(bool isFriend, bool hasEntry) {
    Object()->SetActive(true);
    lvObj->SetActive(!isFriend && hasEntry);
    HideAllRank();
    multiplierTxt->Object()->SetActive(hasEntry && IsMultiplierUsed());
    if (hasEntry) return;
    // ResetUI writes rank and score as numbers and chooses the look by the player id, which is
    // empty here. The two dashes and state 1, the look of the own row, therefore have to be set
    // after it.
    ResetUI("", "", 0, Localization::Get("ranking.you"), 0);
    lbIndex->SetText("-");
    lbScore->SetText("-");
    vsMe->SetStateWithoutTransition(1);
}

void LevelRankingSongItemView_UI::InitUI(const Shared<InfoPlayerInSong>& entry, int rank) {
    Prepare(true, bool(entry));
    if (const auto canvas = chearPos ? Canvas::Of(Object()) : nullptr) {
        // A screen at least twice as high as wide puts the rank at 60 instead of 48: 1080 by 2160
        // gives 60, 1080 by 1920 gives 48. Without chearPos or a canvas the label keeps its place.
        const auto screen = canvas->GetComponent<RectTransform>()->Size();
        lbIndex->Transform()->SetAnchoredPosition({screen.y >= 2 * screen.x ? 60.0f : 48.0f, 0});
    }
    if (!entry) return;
    multiplierTxt->SetText(entry->multiplier);
    // Crowns take precedence over stars: 1 crown and 3 stars show as one crown.
    ShowPlayerRank(entry->crown > 0 ? entry->crown : entry->star, entry->crown > 0);
    // With the multiplier the larger of both scores is taken, so a record whose scoreMult is still
    // 0 shows its plain score.
    ResetUI(entry->country, entry->player_id, rank, entry->player_name,
            IsMultiplierUsed() ? std::max(entry->score, entry->scoreMult) : entry->score);
}

void LevelRankingSongItemView_UI::InitUIGlobal(const Shared<UserGlobalBySong>& entry) {
    Prepare(false, bool(entry));
    if (!entry) return;
    // Writes to the shared record, so later readers of this entry find 1 as well.
    if (entry->multiplier == 0) entry->multiplier = 1;
    multiplierTxt->SetText(entry->multiplier);
    lbLv->SetText(AreLevelsShown() ? "Lv. " + ToText(entry->level) : "");
    ResetUI(entry->country, entry->facebook_id, entry->rank, entry->facebook_name, entry->score);
}

void LevelRankingSongItemView_UI::ResetUI(const std::string& country, const std::string& playerId, int rank,
                                          const std::string& name, int score) {
    AddFlag(country);
    iconTop->sprite = BadgeOfRank(imgBGIndex, rank);
    // Rank 1000 still appears as a number; from 1001 on, if the multiplier is in use, the text
    // comes from InterpolateRankToString.
    const bool isShare = rank > 1000 && IsMultiplierUsed();
    lbIndex->SetText(isShare ? player::GlobalService::InterpolateRankToString(rank) : ToText(rank));
    lbUserName->SetText(name);
    lbScore->SetText(Format("{0:N0}", std::max(score, 0)));  // the record of a song that was only unlocked has -1
    ShowPictureOf(playerId);
    vsMe->SetStateWithoutTransition(IsOwnSocialId(playerId) ? 1 : 0);
}

void LevelRankingSongItemView_UI::ShowPlayerRank(int count, bool isCrown) {
    // With three slots and a count of 2, two turn white and the third takes the hide colour.
    // isCrown serves as the index, so starAndCrown needs the star at 0 and the crown at 1.
    for (int index = 0; const auto& slot : starBar) {
        slot->SetEnabled(true);
        slot->sprite = starAndCrown.at(isCrown);
        slot->color = index++ < count ? Color::White : starAndCrownHideColor;
    }
}

void LevelRankingSongItemView_UI::HideAllRank() {
    for (const auto& slot : starBar) slot->SetEnabled(false);
}

// ---- the older row

void MedalPlace::Describe(TypeBuilder<MedalPlace>& t) {
    using M = MedalPlace;
    t.Fields<&M::topObj, &M::normalObj, &M::topText, &M::normalText, &M::medal, &M::medals, &M::colors>();
}

void MedalPlace::Show(int rank) const {
    const bool isTop = rank >= 1 && rank <= 3;
    topObj->SetActive(isTop);
    normalObj->SetActive(!isTop);
    (isTop ? topText : normalText)->SetText(rank >= 1 ? ToText(rank) : "-");
    if (!isTop) return;
    // Ranks 1 to 3 read entries 0 to 2, so both lists need three entries; at() throws on a shorter
    // one.
    topText->color = colors.at(rank - 1);
    medal->sprite = medals.at(rank - 1);
}

void LevelRankingItemView::Describe(TypeBuilder<LevelRankingItemView>& t) {
    using L = LevelRankingItemView;
    t.Base<PlayerRow>();
    t.Fields<&L::place, &L::lbUserName, &L::lbScore, &L::lbLv, &L::listStars, &L::listCrown, &L::starHide,
             &L::recordCrownObj, &L::lvObj>();
}

void LevelRankingItemView::Prepare(bool isFriend, bool hasEntry) {
    Object()->SetActive(true);
    lvObj->SetActive(!isFriend);
    recordCrownObj->SetActive(isFriend);
    if (hasEntry) return;
    Fill("", "", 0, Localization::Get("ranking.you"), 0);
    HideAllRank(true);
}

void LevelRankingItemView::InitUI(const Shared<InfoPlayerInSong>& entry, int rank) {
    Prepare(true, bool(entry));
    if (!entry) return;
    Fill(entry->country, entry->player_id, rank, entry->player_name, entry->score);
    ShowPlayerRank(entry->crown > 0 ? entry->crown : entry->star, entry->crown > 0);
}

void LevelRankingItemView::InitUIGlobal(const Shared<UserGlobalBySong>& entry) {
    Prepare(false, bool(entry));
    if (!entry) return;
    lbLv->SetText(entry->level);
    Fill(entry->country, entry->facebook_id, entry->rank, entry->facebook_name, entry->score);
}

void LevelRankingItemView::Fill(const std::string& country, const std::string& playerId, int rank,
                                const std::string& name, int score) {
    AddFlag(country);
    ShowPictureOf(playerId);
    place.Show(rank);
    lbUserName->SetText(name);
    lbScore->SetText(score < 1 ? "-" : Format("{0:N0}", score));
}

void LevelRankingItemView::ShowPlayerRank(int count, bool isCrown) {
    // Clears both lists first, as the loop below touches one of them; otherwise crowns from an
    // earlier entry could stay beside the stars. The placeholder appears for a count below 1.
    HideAllRank(count < 1);
    for (int index = 0; const auto& icon : isCrown ? listCrown : listStars) icon->SetActive(index++ < count);
}

void LevelRankingItemView::HideAllRank(bool showPlaceholder) {
    for (const auto& icon : listStars) icon->SetActive(false);
    for (const auto& icon : listCrown) icon->SetActive(false);
    starHide->SetActive(showPlaceholder);
}

}  // namespace rankings
