/*
 * Narrows the configured entries to those whose link is not in a saved text of tapped links. Init
 * fills the list once and may fetch pictures ahead. GetNewDataCross rebuilds it from the current
 * config and the saved text, so a link stored by RememberClick counts from the next request on.
 */
#include "ads/promotion/CrossPromotionsManager.h"

#include "assets/download/ResourceLoaderManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"

namespace ads {

namespace {

constexpr const char* TappedLinks = "CACHE_CROSS_ITEM_CLICK";

}  // namespace

void CrossPromotionsManager::Init(const Entries& entries) {
    if (std::exchange(isInit, true)) return;
    RefeshData(entries);
    if (!config::ConfigManager::Instance()->configs->cacheimgcross) return;
    // Two fields are enough for the pictures. The callback ignores the sprite, because cells ask
    // the loader again when they need it.
    for (const auto& entry : newData)
        if (const auto fields = Split(entry, '#'); fields.size() > CrossIcon)
            for (const auto picture : {CrossBanner, CrossIcon})
                assets::ResourceLoaderManager::Instance()->DownloadSpriteDefault(fields[picture],
                                                                                 {this, [](Asset<Sprite>) {}});
}

void CrossPromotionsManager::RefeshData(const Entries& entries) {
    const auto tapped = Settings::GetText(TappedLinks);
    newData.clear();
    for (const auto& entry : entries)
        if (const auto fields = Split(entry, '#');
            fields.size() > CrossLink && tapped.find(fields[CrossLink]) == tapped.npos)
            newData.push_back(entry);
    // With this fallback the list is empty only if the config is.
    if (newData.empty() && !entries.empty()) newData.push_back(entries.front());
}

const CrossPromotionsManager::Entries& CrossPromotionsManager::GetNewDataCross() {
    RefeshData(GetAllData());
    // This refers to the member that the next call refills, so use it before asking again.
    return newData;
}

CrossPromotionsManager::Entries CrossPromotionsManager::GetAllData() {
    return config::ConfigManager::Instance()->configsFrb->crossPromotionStore;
}

void CrossPromotionsManager::RememberClick(const std::string& link) {
    const auto tapped = Settings::GetText(TappedLinks);
    // Tapping "a" and then "b" stores "a,b".
    Settings::SetText(TappedLinks, tapped.empty() ? link : tapped + "," + link);
    Settings::Flush();
}

}  // namespace ads
