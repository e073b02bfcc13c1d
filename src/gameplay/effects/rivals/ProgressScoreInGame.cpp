/*
 * Fills the banner in two independent steps. Init shows it and writes whose score is next, and
 * AddAvatar swaps the picture, so the picture from before stays until a new sprite is handed in.
 */
#include "gameplay/effects/rivals/ProgressScoreInGame.h"

#include "engine/data/Localization.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {

bool ProgressScoreInGame::IsOwn(const std::string& id) {
    return id.empty() || id == player::PlayerDataService::Instance()->GetPlayerData()->facebook_id;
}

void ProgressScoreInGame::Init(const std::string& id, const std::string& name, int score) {
    currId = id;
    Object()->SetActive(true);
    if (lbName) {
        lbName->richText = false;  // other players choose their names
        lbName->SetText(IsOwn(id) ? Localization::Get("569") : name);
    }
    if (lbScore) lbScore->SetText(Format("{0:N0}", score));
}

void ProgressScoreInGame::AddAvatar(const Asset<Sprite>& sprite) {
    if (!sprite || !avatar) return;
    // The scale undoes the sprite's own size: 300 by 150 pixels give 29 and 58, so a picture that
    // is not square is stretched into the same square frame.
    avatar->Object()->SetLocalScale(WithZ(Vector2{8700, 8700} / sprite->PixelSize(), 0));
    avatar->sprite = sprite;
}

void ProgressScoreInGame::Describe(TypeBuilder<ProgressScoreInGame>& t) {
    using P = ProgressScoreInGame;
    t.Base<Component>();
    t.Fields<&P::avatar, &P::lbTitle, &P::lbScore, &P::lbName>();
}
REGISTER_COMPONENT(ProgressScoreInGame);

}  // namespace gameplay
