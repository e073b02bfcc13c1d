/*
 * Fills a popup with the player's level, experience, crowns and stars when it is enabled.
 * OnEnableFS calls Fill, which reads the profile, writes the labels and hands a fraction from 0 to
 * 1 to setProgress; SizeBar then sets the bar's width after the frame has ended. A missing
 * profile, or an exception while filling, closes the popup.
 */
#include "social/profile/ProfilePopup.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/tables/ConfigUserLevel.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "social/profile/Avatar.h"
#include "ui/navigation/SceneManager.h"

namespace social {

REGISTER_COMPONENT(ProfilePopup);

DEVELOPER_ENTRY("Menus/Player summary", From::Home,
                [] { navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ProfilePopup); });

void ProfilePopup::Describe(TypeBuilder<ProfilePopup>& t) {
    using P = ProfilePopup;
    t.Base<SVView>();
    t.Fields<&P::lblName, &P::lblLevel, &P::lblExp, &P::lblrank, &P::lblCrown, &P::lblStar, &P::expBar, &P::x2ExpObj>();
    t.Operations<&P::CloseThisPopUp, &P::OnBattleRankingSeasonAvatarPopup>();
}

void ProfilePopup::OnEnableFS() {
    try {
        Fill();
    } catch (const std::exception& error) {
        app::LogV2::LogError(error.what());
        CloseThisPopUp();
    }
    // This is reached after a failed fill as well, because the catch block does not return.
    engine::Show(x2ExpObj, false);
}

void ProfilePopup::Fill() {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    if (!profile) return CloseThisPopUp();
    const int level = profile->LevelNew();
    lblrank->SetText("...");
    lblName->SetText(Localization::Get("profile.guest"));
    lblCrown->SetText(profile->GetTotalCrown());
    lblStar->SetText(profile->GetTotalStar());
    lblLevel->SetText(Format(Localization::Get("profile.level"), level));

    const auto table = config::ConfigManager::Instance()->configUserLevel;  // without one the levels have no end
    const bool isHighest = table && level >= table->GetMaxLevelInConfig();
    const int needed = profile->NextLevelXP();
    // The fraction stays 0 at the highest level and when no experience is needed. Otherwise 200
    // needed points and a progress of 0.35 give the text 70/200 and a bar at 0.35.
    const float fraction = isHighest || needed < 1 ? 0 : Clamp01(profile->GetXPProgress());
    lblExp->SetText(isHighest ? Localization::Get("207") : Format("{0}/{1}", RoundToInt(fraction * needed), needed));
    setProgress(fraction);
}

void ProfilePopup::setProgress(float fraction) { RunRoutine(SizeBar(Clamp01(fraction))); }

Routine ProfilePopup::SizeBar(float fraction) {
    co_await FrameEnd();
    const auto whole = expBar->Object()->Parent()->GetComponent<RectTransform>();
    // The bar is measured against its parent: a parent 400 wide and a fraction of 0.25 make it 100
    // wide.
    expBar->GetComponent<RectTransform>()->SetSizeDelta({whole->Width() * fraction, whole->SizeDelta().y});
}

// The avatars wait in the queue until this popup has gone.
void ProfilePopup::OnBattleRankingSeasonAvatarPopup() {
    Avatar::OpenSeasonAvatars();
    OnClose();
}

std::string ProfilePopup::GetUrlAvatar() { return Avatar::GetUrlAvatar(); }

}  // namespace social
