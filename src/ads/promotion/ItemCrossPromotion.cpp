/*
 * Turns an entry into a cell that can be tapped and whose views are counted. Init checks the
 * number of fields, then Take stores them and requests the picture, which arrives through a
 * callback. A tap opens the link, logs its event and remembers the link. The song-list cell also
 * picks its own entry at random, when enabled and after a tap, so its tap handler depends on the
 * link being remembered first.
 */
#include "ads/promotion/ItemCrossPromotion.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "assets/download/ResourceLoaderManager.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace ads {

using analytics::AnalyticsHelper;

void ItemCrossPromotion_UI::Describe(TypeBuilder<ItemCrossPromotion_UI>& t) {
    t.Base<ItemInSongList>();
    t.Field<&ItemCrossPromotion_UI::img>();
}
REGISTER_COMPONENT(ItemCrossPromotion_UI);

bool ItemCrossPromotion_UI::Init(const std::string& entry) {
    const auto fields = Split(entry, '#');
    // The click event has index 4, so five fields are the least that will do; the impression event
    // may be missing.
    if (fields.size() <= CrossClickEvent) return false;
    Take(fields, CrossBanner, CrossBannerEvent);
    return true;
}

// Callers must have checked that fields reaches the click event, since only the impression is
// tested here.
void ItemCrossPromotion_UI::Take(const std::vector<std::string>& fields, CrossField picture, CrossField impression) {
    pictureUrl = fields[picture];
    link = fields[CrossLink];
    customEvent = fields[CrossClickEvent];
    // For a banner this is index 6: an entry of six fields leaves the event empty, and OnFrame
    // then logs nothing.
    customEventImp = fields.size() > impression ? fields[impression] : "";
    inited = true;
    assets::ResourceLoaderManager::Instance()->DownloadSpriteDefault(
        pictureUrl, {this, [this, url = pictureUrl](Asset<Sprite> sprite) {
                         // The cell may have taken another entry while this picture was loading.
                         // Comparing the captured address with the current one keeps a late
                         // picture from replacing the newer one.
                         if (!sprite || url != pictureUrl) return;
                         img->sprite = sprite;
                         OnPicture();
                     }});
}

void ItemCrossPromotion_UI::OnClickPlay() {
    OpenAddress(link);
    AnalyticsHelper::LogNormalAnalytic(customEvent);
    CrossPromotionsManager::RememberClick(link);
}

void ItemCrossPromotion_UI::OnFrame() {
    // Only the step from out of view to in view counts, so a cell that stays visible for 100
    // frames logs one event. Before the first Take it counts as out of view.
    const bool wasInView = std::exchange(viewInScene, inited && IsInView());
    if (viewInScene && !wasInView && !customEventImp.empty()) AnalyticsHelper::LogNormalAnalytic(customEventImp);
}

// ---- in the popup

void ItemCrossPromotion::Describe(TypeBuilder<ItemCrossPromotion>& t) { t.Base<ItemCrossPromotion_UI>(); }
REGISTER_COMPONENT(ItemCrossPromotion);

void ItemCrossPromotion::OnPicture() { img->color = Color::White; }

// ---- like a song

void ItemCrossPromotionSongList_UI::Describe(TypeBuilder<ItemCrossPromotionSongList_UI>& t) {
    t.Base<ItemCrossPromotion_UI>();
    t.Field<&ItemCrossPromotionSongList_UI::lblTitle>();
}
REGISTER_COMPONENT(ItemCrossPromotionSongList_UI);

bool ItemCrossPromotionSongList_UI::Init(const std::string& entry) {
    const auto fields = Split(entry, '#');
    // The title key has index 5, so this cell needs six fields. Checking before Take leaves a
    // rejected cell as it was.
    if (fields.size() <= CrossTitleKey) return false;
    Take(fields, CrossIcon, CrossIconEvent);
    locallizeTitle = fields[CrossTitleKey];
    lblTitle->SetText(Localization::Get(locallizeTitle));
    return true;
}

bool ItemCrossPromotionSongList_UI::ShowOneOf(const std::vector<std::string>& entries) {
    if (!entries.empty()) Init(Random::Pick(entries));
    return !entries.empty();
}

bool ItemCrossPromotionSongList_UI::RanCross() {
    return ShowOneOf(CrossPromotionsManager::Instance()->GetNewDataCross());
}
bool ItemCrossPromotionSongList_UI::RanAllCross() { return ShowOneOf(CrossPromotionsManager::GetAllData()); }

void ItemCrossPromotionSongList_UI::OnClickPlay() {
    // Until an entry has been accepted both are empty, and a tap does nothing.
    if (link.empty() || customEvent.empty()) return;
    ItemCrossPromotion_UI::OnClickPlay();
    // The base has just stored the link, so this choice leaves the tapped app out unless all have
    // been tapped.
    RanCross();
}

void ItemCrossPromotionSongList_UI::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::LanguageChanged,
                               {this, &ItemCrossPromotionSongList_UI::OnLanguageChanged});
    RanCross();
}

void ItemCrossPromotionSongList_UI::OnDisable() {
    // The base forgets that the cell was in view, so its next appearance is logged again.
    ItemCrossPromotion_UI::OnDisable();
    app::MessageBus::Unsubscribe(app::MessageBusType::LanguageChanged,
                                 {this, &ItemCrossPromotionSongList_UI::OnLanguageChanged});
}

void ItemCrossPromotionSongList_UI::OnLanguageChanged(const app::Message&) {
    // The key is kept rather than the text, so the title can be looked up again in the new
    // language.
    if (!locallizeTitle.empty()) lblTitle->SetText(Localization::Get(locallizeTitle));
}

}  // namespace ads
