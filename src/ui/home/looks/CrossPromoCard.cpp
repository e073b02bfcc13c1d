/*
 * Fills a card from the current promotion and runs the promotion's action on a tap. Enabling only
 * attaches the card to changes of the background; texts, pictures and the action come with
 * Refresh, which has to be called for them. Without a current promotion the card keeps what it
 * shows.
 */
#include "ui/home/looks/CrossPromoCard.h"

#include "analytics/AnalyticsHelper.h"
#include "app/actions/ActionSystem.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "events/AlbumPromoFeature.h"
#include "events/PartyListener.h"

namespace home {

using analytics::AnalyticsHelper;

using events::AlbumPromoFeature;
using events::PartyListener;

REGISTER_COMPONENT(CrossPromoCard);

void CrossPromoCard::Describe(TypeBuilder<CrossPromoCard>& t) {
    using C = CrossPromoCard;
    t.Base<Component>();
    t.Fields<&C::logo, &C::buttonImage, &C::bg, &C::textLogo, &C::textDescription, &C::textButton>();
    t.Operations<&C::Refresh, &C::Button_OnClick>();
}

void CrossPromoCard::OnEnable() {
    if (const auto promotion = *AlbumPromoFeature::Current) promotion->OnBgChanged.Add(this, &CrossPromoCard::ChangeBg);
}

void CrossPromoCard::OnDisable() {
    if (const auto promotion = *AlbumPromoFeature::Current)
        promotion->OnBgChanged.Remove(this, &CrossPromoCard::ChangeBg);
}

void CrossPromoCard::Refresh() {
    const auto promotion = *AlbumPromoFeature::Current;
    if (!promotion) return;
    // Either the logo or the written name is shown, never both. The text is set in both cases.
    const bool hasLogo = !IsBlank(promotion->logoUrl);
    logo->Object()->SetActive(hasLogo);
    textLogo->Object()->SetActive(!hasLogo);
    if (hasLogo) logo->ForceUpdateImgUrl(promotion->logoUrl);
    textLogo->SetText(Localization::Get(promotion->featureName));
    textDescription->SetText(Localization::Get(promotion->description));
    textDescription->color = PartyListener::HextoColor(promotion->descriptionColor);
    if (!IsBlank(promotion->buttonImgUrl)) buttonImage->ForceUpdateImgUrl(promotion->buttonImgUrl);
    textButton->SetText(Localization::Get(promotion->buttonContent));
    textButton->color = PartyListener::HextoColor(promotion->textButtonColor);
    ChangeBg(promotion->currentBgUrl);
    jsonAction = promotion->buttonAction;
}

// A blank address keeps the present background.
void CrossPromoCard::ChangeBg(std::string url) {
    if (!IsBlank(url)) bg->ForceUpdateImgUrl(url);
}

// Uses the action copied by the last Refresh, so a tap before that does nothing. The promotion is
// looked up again for the click's report, and the action runs even if there is none by then.
void CrossPromoCard::Button_OnClick() {
    if (IsBlank(jsonAction)) return;
    app::ActionSystem::ExecuteAction(jsonAction);
    if (const auto promotion = *AlbumPromoFeature::Current) AnalyticsHelper::CrossPromo_Click(promotion->PartyId);
}

}  // namespace home
