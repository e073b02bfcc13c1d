/*
 * Works out which configured networks are in use and how many interstitials to keep loaded.
 */
#include "ads/front/AdsV2Config.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"

namespace ads {

namespace {

// A repeated id is only warned of; GetConfig then finds its first entry.
void AppendID2Hash(const std::vector<AdsNetworkConfig>& entries, std::set<std::string>& ids) {
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const auto& id = entries[i].id;
        if (id.empty())
            Log::Warning(Format("AdsNetworkConfig[{0}] error - .id should not be null or empty!", i));
        else if (!ids.insert(id).second)
            Log::Warning(Format("AdsNetworkConfig[{0}] error - duplicated id <{1}>", i, id));
    }
}

// Repeats pass silently here, as one network may stand in several queues.
void AppendHash(const std::vector<std::string>& queue, std::set<std::string>& ids) {
    for (std::size_t i = 0; i < queue.size(); ++i) {
        if (queue[i].empty())
            Log::Warning(Format("ToHash[{0}] error - .id should not be null or empty!", i));
        else
            ids.insert(queue[i]);
    }
}

}  // namespace

// Points into adNetworkConfigs, so the result holds only until that vector changes.
AdsNetworkConfig* AdsV2Config::GetConfig(std::string_view id) {
    const auto found = std::ranges::find(adNetworkConfigs, id, &AdsNetworkConfig::id);
    return found == adNetworkConfigs.end() ? nullptr : &*found;
}

int AdsV2Config::targetNAdsCache() {
    if (_nAdsCache < 0) {
        const int networks = static_cast<int>(adNetworkConfigs.size());
        // With bounds 1 and 3, two networks and 4096 MB, min(3, 2, 8) gives 2. With 400 MB the
        // division gives 0 and minCache lifts it to 1.
        _nAdsCache = std::max(minCache, std::min({maxCache, networks, Device().memoryMegabytes / 512}));
    }
    return _nAdsCache;
}

std::set<std::string> AdsV2Config::UsedIds() const {
    std::set<std::string> configured, queued;
    AppendID2Hash(adNetworkConfigs, configured);
    for (const auto* queue : {&interQueue, &rewardQueue, &bannerQueue}) AppendHash(*queue, queued);
    // Entries A and B with queues naming B and C leave only B; C is dropped without a warning.
    std::erase_if(configured, [&](const std::string& id) { return !queued.contains(id); });
    return configured;
}

}  // namespace ads
