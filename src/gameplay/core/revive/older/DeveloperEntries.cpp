// The offers that no screen makes, from the developers' panel during a song.
#include "devtools/DeveloperEntry.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/older/ExtraRevivePackageManager.h"
#include "gameplay/core/revive/older/FreeReviveTile.h"

namespace gameplay {
namespace {

// Best after a revive, when the board waits with a tile on the line.
void OfferFreeTile() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    FreeReviveTile::SetClaimed(false);
    Instantiate("gameplay/older_revive/free_tile", core->trans)->GetComponent<FreeReviveTile>()->Show();
}

void OfferPackage() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    const auto offer = Instantiate("gameplay/older_revive/package", core->trans->FindChild("Screen"));
    const auto hearts = offer->GetInChildren<HeartGroup>();
    hearts->SetMax(3);
    hearts->SetValue(1);
    offer->GetInChildren<ExtraRevivePackageManager>()->OnRewarded = {hearts, [hearts] { hearts->SetValue(3); }};
}

DEVELOPER_ENTRY("Revive/Free tile", From::Play, OfferFreeTile);
DEVELOPER_ENTRY("Revive/Package and hearts", From::Play, OfferPackage);

}  // namespace
}  // namespace gameplay
