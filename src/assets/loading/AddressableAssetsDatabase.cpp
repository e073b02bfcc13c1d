/*
 * Keeps one record per label and answers questions for single assets out of it, loading the whole
 * label at the first question. A question goes through Settle, which drops a list whose assets are
 * gone, waits for the label's load and, if that failed, for its fallback. The record's status and
 * isUsingFallback are what concurrent askers share: the first one starts the load and the others
 * wait for the status to move on. Avatars add a choice of sets and a cache on top. After Dispose
 * no label has a record any more.
 */
#include "assets/loading/AddressableAssetsDatabase.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"

namespace assets {

using config::UserAvatarSet;

// ---- one label

Task<> ILabelOperationInfo::AsyncWaitTilNextStatusFrom(LabelOperationStatus status) {
    // The coroutine is a lambda without captures that gets the record as a parameter, so its frame
    // holds a Ref instead of a bare this. The wait ends once the status is past the given one or
    // the record is gone. From DownloadingRemoteAssets, for example, both RemoteAssetsDownloaded
    // and LoadingFallbackAsset end it.
    return [](Ref<ILabelOperationInfo> record, LabelOperationStatus from) -> Task<> {
        while (record && record->operationStatus <= from) co_await NextFrame();
    }(this, status);
}

// Rebuilds everything that is derived from the list, so AssetList should be changed only through
// here. Of two sprites with the same short name in lower case the first is found. Empty entries
// stay in the lists and their counts but get no id. For other kinds than Sprite the sprite list
// and the lookup stay empty.
template <class T>
void LabelOperationInfo<T>::SetAssetList(std::vector<Asset<T>> collection) {
    AssetList = std::move(collection);
    SpriteAssets.clear();
    _spriteLookup.clear();
    if constexpr (std::is_same_v<T, Sprite>) SpriteAssets = AssetList;
    for (const auto& sprite : SpriteAssets)
        if (sprite) _spriteLookup.try_emplace(Lower(ShortName(sprite->Name())), sprite);
}

template <class T>
Asset<Sprite> LabelOperationInfo<T>::GetSpriteByID(std::string_view ID) const {
    const auto found = _spriteLookup.find(Lower(ID));
    return found == _spriteLookup.end() ? nullptr : found->second;
}

template <class T>
Asset<T> LabelOperationInfo<T>::GetAssetByID(std::string_view ID) const {
    for (const auto& asset : AssetList)
        if (asset && EqualIgnoringCase(ShortName(asset->Name()), ID)) return asset;
    throw std::out_of_range("no asset is called " + std::string(ID));
}

// The first asset stands for all, as a label is loaded whole. Emptying the list brings AssetCount
// to 0, which makes the next wait load the label again.
template <class T>
void LabelOperationInfo<T>::VerifyAssetList() {
    if (!AssetList.empty() && !AssetList.front()) Dispose();
}

// Leaves operationStatus and isUsingFallback as they are. A record that had its assets keeps
// RemoteAssetsDownloaded, which does not stop a new load.
template <class T>
void LabelOperationInfo<T>::Dispose() {
    MainOperation = FallbackOperation = ReadyTask();
    SetAssetList({});
    FallbackAsset = nullptr;
}

// The member bodies stand in this file, so other files can link only against the kinds
// instantiated here.
template class LabelOperationInfo<Sprite>;
template class LabelOperationInfo<SettingsAsset>;

// ---- loading labels

Ref<ILabelOperationInfo> AddressableAssetsDatabase::Record(Label label) {
    // The records are made at the first question. After Dispose the optional holds an empty map,
    // not nothing, so they are not made again and the lookup below throws.
    if (!*_labelOperations) {
        using enum AddressablesLabel;
        auto& records = (*_labelOperations).emplace();
        for (const auto pictures : {Avatars, AvatarsDozuvEdo, AvatarsZOD, AvatarsZODChibi, DiscoveryGenreBanners,
                                    CountryFlags, LanguageFlags, ThemeIcons, AvatarsRoblox})
            records[pictures] = std::make_shared<LabelOperationInfo<Sprite>>();
        records[MoodchangeSound] = std::make_shared<LabelOperationInfo<SettingsAsset>>();
    }
    const auto& records = **_labelOperations;
    // Default is a label without a record, so asking for it throws even before Dispose.
    if (!records.contains(label)) throw std::out_of_range("there is no label " + ToText(label));
    return records.at(label).get();
}

template <class T>
Task<> AddressableAssetsDatabase::WaitForLabelAssetsDownloading(Label targetLabel) {
    using Status = LabelOperationStatus;
    const auto loader = *app::Singleton::AddressablesLoader;
    if (!loader) co_return;  // before the first scene there is nothing to be had
    co_await loader->AsyncWaitForInitialization();

    const auto record = GetLabelOperationInfo<T>(targetLabel);
    if (record->AssetCount() > 0) co_return;
    // Someone else has started the load, or it has already ended in the fallback. The first wait
    // passes when the download ends either way, the second when the fallback is loaded or not
    // found. With a finished fallback both return at once, so the label is not requested again.
    if (record->IsMainOperationOnProgress() || record->isUsingFallback) {
        co_await record->AsyncWaitTilNextStatusFrom(Status::DownloadingRemoteAssets);
        if (record->isUsingFallback) co_await record->AsyncWaitTilNextStatusFrom(Status::LoadingFallbackAsset);
        co_return;
    }

    const auto keep = [record](std::vector<Asset<T>> all) {
        record->SetAssetList(std::move(all));
        record->operationStatus = Status::RemoteAssetsDownloaded;
    };
    const auto fallBack = [=] {
        record->FallbackOperation =
            WaitForFallbackAssetLoading<T>(record, FALLBACK_ADDRESS_PREFIX + ToText(targetLabel));
    };
    // Set before the load starts, because its callbacks set later statuses that this line would
    // otherwise overwrite, and because it keeps a second asker from starting the same load.
    record->operationStatus = Status::DownloadingRemoteAssets;
    record->MainOperation = loader->template LoadAssetsAsync<T>(targetLabel, {}, {record, keep}, {record, fallBack});
    co_await record->MainOperation;
}

// A plain function, not a coroutine: flag and status are set before it returns, so those who wait
// for the download find isUsingFallback true as soon as the status moves.
template <class T>
Task<> AddressableAssetsDatabase::WaitForFallbackAssetLoading(Ref<LabelOperationInfo<T>> record,
                                                              std::string fallbackPath) {
    record->isUsingFallback = true;
    record->operationStatus = LabelOperationStatus::LoadingFallbackAsset;
    const auto keep = [record](Asset<T> asset) {
        record->SetFallbackAsset(asset);
        record->operationStatus = LabelOperationStatus::FallbackAssetLoaded;
    };
    // isUsingFallback stays true with no FallbackAsset, so such a label answers with none.
    const auto giveUp = [record] { record->operationStatus = LabelOperationStatus::FallbackAssetNotFound; };
    return app::Singleton::AddressablesLoader->LoadAssetAsync<T>(fallbackPath, {record, keep}, {record, giveUp});
}

template Task<> AddressableAssetsDatabase::WaitForLabelAssetsDownloading<Sprite>(Label);
template Task<> AddressableAssetsDatabase::WaitForLabelAssetsDownloading<SettingsAsset>(Label);
template Task<> AddressableAssetsDatabase::WaitForFallbackAssetLoading(Ref<LabelOperationInfo<Sprite>>, std::string);
template Task<> AddressableAssetsDatabase::WaitForFallbackAssetLoading(Ref<LabelOperationInfo<SettingsAsset>>,
                                                                       std::string);

// The label's record, once it has its assets or is done with its fallback.
template <class T>
Task<Ref<LabelOperationInfo<T>>> AddressableAssetsDatabase::Settle(Label label) {
    const auto record = GetLabelOperationInfo<T>(label);
    // Has to come before the wait, which returns at once for a list that is not empty, even if its
    // assets are gone.
    record->VerifyAssetList();
    co_await WaitForLabelAssetsDownloading<T>(label);
    // The main operation only starts the fallback and does not wait for it, so the asker who began
    // the load has to wait here.
    if (record->isUsingFallback && !record->FallbackAsset) co_await record->FallbackOperation;
    co_return record;
}

void AddressableAssetsDatabase::Dispose() {
    if (*_labelOperations) app::LogV2::Log("Disposing Addressable assets database...");
    // An empty map is left in place of the records, not an empty optional, so that a late question
    // fails instead of starting new loads.
    for (const auto& [label, record] : std::exchange(*_labelOperations, Records()).value_or(Records()))
        record->Dispose();
    _avatarCache->clear();
}

// ---- questions

AddressableAssetsDatabase::Picture AddressableAssetsDatabase::GetSpriteWithID(Label targetLabel, std::string ID) {
    const auto record = co_await Settle<Sprite>(targetLabel);
    co_return record->isUsingFallback ? record->FallbackAsset : record->GetSpriteByID(ID);
}

Task<Asset<SettingsAsset>> AddressableAssetsDatabase::GetMoodchangeConfigWithID(Label targetLabel, std::string ID) {
    const auto record = co_await Settle<SettingsAsset>(targetLabel);
    // Unlike a sprite's, an unknown id throws here and fails the task, unless the label is on its
    // fallback.
    co_return record->isUsingFallback ? record->FallbackAsset : record->GetAssetByID(ID);
}

int AddressableAssetsDatabase::GetItemCount(Label targetLabel) { return Record(targetLabel)->AssetCount(); }

Task<int> AddressableAssetsDatabase::GetItemCountAsync(Label targetLabel) {
    // Waits for the label first, while GetItemCount starts nothing. A fallback is not counted, so
    // a label that relies on it gives 0.
    co_return (co_await Settle<Sprite>(targetLabel))->SpriteCount();
}

// ---- avatars

std::vector<UserAvatarSet> AddressableAssetsDatabase::GetActiveAvatarSets() {
    const auto flags = app::Singleton::FeatureConfig();
    if (flags->AvatarSet.IsEnabled()) return {flags->AvatarSet.Config().SetNumber};
    return app::Singleton::GameConfigManager()->GameInfo()->ListAvatarSets();
}

AddressableAssetsDatabase::Picture AddressableAssetsDatabase::TryGetAvatarFromSet(Label targetLabel,
                                                                                  std::string avatarID) {
    // An error in one set becomes none, so that GetAvatar can go on with the next set.
    try {
        co_return co_await GetSpriteWithID(targetLabel, avatarID);
    } catch (const std::exception& error) {
        Log::Warning(Format("Failed to get avatar '{0}' from set {1}: {2}", avatarID, targetLabel, error.what()));
    }
    co_return nullptr;
}

AddressableAssetsDatabase::Picture AddressableAssetsDatabase::GetAvatar(std::string avatarID) {
    // An entry whose sprite no longer exists counts as unknown and is looked up anew. Failed
    // searches are not stored.
    if (const auto known = _avatarCache->find(avatarID); known != _avatarCache->end() && known->second)
        co_return known->second;

    auto sets = GetActiveAvatarSets();
    size_t prefixLength = 0;
    // The longest matching prefix wins, whatever the table's order. With prefixes "z" and "zc",
    // the id "zc12" is looked up as "12" in the set of "zc" alone, even if that set is not active.
    // An empty prefix is never longer than 0, so it leaves the active sets in place.
    for (const auto& [set, data] : app::Singleton::GameConfigManager()->GameInfo()->AvatarSetTable()) {
        if (data.Prefix.size() <= prefixLength || !avatarID.starts_with(data.Prefix)) continue;
        prefixLength = data.Prefix.size();
        sets = {set};
    }
    // The set's number is used directly as a label, so both enums must agree. The cache key is the
    // whole id with its prefix, which keeps equal short ids of different sets apart. A set on its
    // fallback has a picture for any id and so ends the search.
    for (const auto set : sets)
        if (const auto sprite = co_await TryGetAvatarFromSet(Label(set), avatarID.substr(prefixLength)))
            co_return (*_avatarCache)[avatarID] = sprite;
    co_return nullptr;
}

namespace {

constexpr std::pair<UserAvatarSet, std::string_view> declaredPrefixes[] = {{UserAvatarSet::Default, ""},
                                                                           {UserAvatarSet::DozuvEdo, ""},
                                                                           {UserAvatarSet::ZOD, ""},
                                                                           {UserAvatarSet::Roblox, ""},
                                                                           {UserAvatarSet::ZOD_CHIBI, ""}};

}  // namespace

std::string AvatarPrefix::GetPrefix(UserAvatarSet avatarSet) {
    for (const auto& [set, prefix] : declaredPrefixes)
        if (set == avatarSet) return std::string(prefix);
    return {};
}

// Both results are set before the search, so on false they hold the Default set and the unchanged
// id. The first match in the table's order wins, not the longest. Empty prefixes are skipped
// because every id starts with one.
bool AvatarPrefix::TryParse(const std::string& avatarID, UserAvatarSet& avatarSet, std::string& cleanID) {
    avatarSet = UserAvatarSet::Default;
    cleanID = avatarID;
    for (const auto& [set, prefix] : declaredPrefixes) {
        if (prefix.empty() || !avatarID.starts_with(prefix)) continue;
        avatarSet = set;
        cleanID = avatarID.substr(prefix.size());
        return true;
    }
    return false;
}

}  // namespace assets
