/*
 * Fills the panel with a song's name, artist and best result, and spends the selected boosts at
 * the start of play. OnCreate ties UseBoost to the game core's first start, while InitBoostUI has
 * to be called from outside whenever the panel is to be filled. Both work on the player data
 * service.
 */
#include "ui/home/UIBoost.h"

#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/motion/After.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/profile/PlayerDataService.h"
#include "player/profile/SongRecords.h"
#include "player/session/GlobalService.h"

namespace home {

using config::ConfigManager;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_COMPONENT(UIBoost);

void UIBoost::Describe(TypeBuilder<UIBoost>& t) {
    using U = UIBoost;
    t.Base<Component>();
    t.Fields<&U::textSongName, &U::textArtist, &U::textHighscore, &U::stars, &U::crowns, &U::grayStars,
             &U::grayCrowns>();
}

namespace {

// Lights the first count places and shows the grey child in the rest: with a count of 2 and three
// places, lit 0 and 1 and grey 2 are on. The grey parent needs at least as many children as there
// are lit objects.
void LightBest(const std::vector<Ref<SceneObject>>& lit, const Ref<SceneObject>& unlit, bool isShown, int count) {
    Show(unlit, isShown);
    for (int i = 0; i < std::ssize(lit); ++i) {
        lit[i]->SetActive(isShown && i < count);
        if (unlit) Show(unlit->Child(i), i >= count);
    }
}

}  // namespace

void UIBoost::OnCreate() {
    if (const auto core = gameplay::GamePlayCore::Instance()) core->OnGameFirstStart.Add(this, &UIBoost::UseBoost);
}

void UIBoost::UseBoost() {
    const auto service = PlayerDataService::Instance();
    const auto owned = service->GetPlayerData()->Inventory();
    // A boost that was selected but has run out is skipped, so its count isn't drawn on at zero.
    if (isMultiplierSelected && owned->boostMultiplier > 0) owned->UseBoostMultiplier();
    if (isShieldSelected && owned->boostShield > 0) owned->UseBoostShield();
    if (isCheckpointSelected && owned->boostCheckpoint > 0) owned->UseBoostCheckpoint();
    // The delayed save holds the service and not this panel.
    After(service, 0.1, [service] { service->ForceSave(true); });
}

void UIBoost::InitBoostUI() {
    const auto service = PlayerDataService::Instance();
    const auto flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    if (!service->isTutorialDone() && flow && flow->phases) return Object()->SetActive(false);
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (!song) return;
    if (textSongName) textSongName->SetText(song->songName);
    if (textArtist) textArtist->SetText(song->singerName);

    const bool isWeekly = GlobalService::Instance()->playmode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE;
    const auto record = isWeekly ? events::WeeklyChallengeController::Instance()->GetPlayerSongData(song->id)
                                 : service->GetSongData(song);
    // A song without a record gets a default-made best.
    const auto best = record ? record->MakeSmall() : player::SmallPlayerSongModel();
    // Stars and crowns exclude each other: a first crown hides the whole row of stars.
    LightBest(stars, grayStars, best.crown < 1, best.star);
    LightBest(crowns, grayCrowns, best.crown >= 1, best.crown);
    if (textHighscore)
        textHighscore->SetText(Localization::Get("676", "Highscore") +
                               Format(": <color=#ffff00>{0}</color>", std::max({best.score, best.scoreMult, 0})));
}

}  // namespace home
