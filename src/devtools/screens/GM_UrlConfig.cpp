/*
 * Lists six config addresses, each kept in the settings under its own key, and the country code.
 * OnEnable fills the rows anew, so an address edited in a row is not kept; it serves only for
 * Open.
 */
#include "devtools/screens/GM_UrlConfig.h"

#include "config/device/GeoLocationManager.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace devtools {

void GM_UrlItemView::Describe(TypeBuilder<GM_UrlItemView>& t) {
    t.Base<Component>();
    t.Fields<&GM_UrlItemView::txtTitle, &GM_UrlItemView::ipUrl>();
    t.Operations<&GM_UrlItemView::Open>();
}

void GM_UrlItemView::set(const std::string& title, const std::string& url) {
    txtTitle->SetText(title);
    ipUrl->SetText(url);
}

void GM_UrlItemView::Open() {
    const auto address = ipUrl->Text();
    // Only text that begins with a web scheme in lower case is opened; an empty field or another
    // scheme does nothing.
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    // A GMTool instance is needed as well, as for the panel's other operations.
    if (isWeb && GMTool::Instance()) OpenAddress(address);
}

void GM_UrlConfig::Describe(TypeBuilder<GM_UrlConfig>& t) {
    using G = GM_UrlConfig;
    t.Base<Component>();
    t.Fields<&G::gameConfig, &G::songConfig, &G::songpackConfig, &G::levelConfig, &G::gachaConfig, &G::questConfig,
             &G::countryCodeText>();
}

void GM_UrlConfig::OnEnable() {
    const std::pair<Ref<GM_UrlItemView>, const char*> rows[] = {
        {gameConfig, "GM_GAME_CONFIG"},   {songConfig, "GM_SONG_CONFIG"},   {songpackConfig, "GM_SONGPACK_CONFIG"},
        {levelConfig, "GM_LEVEL_CONFIG"}, {gachaConfig, "GM_GACHA_CONFIG"}, {questConfig, "GM_QUEST_CONFIG"}};
    // The key doubles as the row's title.
    for (const auto& [row, key] : rows) row->set(key, Settings::GetText(key));
    countryCodeText->SetText("Country code: " + config::GeoLocationManager::Instance()->GetCountryCode());
}

REGISTER_COMPONENT(GM_UrlItemView);
REGISTER_COMPONENT(GM_UrlConfig);

}  // namespace devtools
