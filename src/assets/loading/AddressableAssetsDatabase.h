// Small assets that are asked for by id: avatars, flags, icons of themes, banners of genres, sounds of mood changes.
//
//     image->sprite = co_await AddressableAssetsDatabase::GetCountryFlag("us");
//
// Each kind is a label of AddressablesLoader and is loaded whole and lazily. An id is the last part of an
// asset's path, in any letter case. A label that is empty or cannot be loaded answers every id with its one fallback
// asset, for the rest of the run.
#pragma once
#include "assets/loading/AddressablesLoader.h"
#include "config/flags/UserAvatarSet.h"
#include "engine/draw/Sprite.h"

namespace assets {

// In the order in which they follow each other.
enum class LabelOperationStatus : int {
    Undefined,
    DownloadingRemoteAssets,
    RemoteAssetsDownloaded,
    LoadingFallbackAsset,
    FallbackAssetLoaded,
    FallbackAssetNotFound,
};

class ILabelOperationInfo : public Tracked {
public:
    virtual int AssetCount() const = 0;
    // Forgets assets that no longer exist, so that the next question loads them again.
    virtual void VerifyAssetList() = 0;
    virtual void Dispose() = 0;
    bool IsMainOperationOnProgress() const { return operationStatus == LabelOperationStatus::DownloadingRemoteAssets; }
    Task<> AsyncWaitTilNextStatusFrom(LabelOperationStatus status);

    LabelOperationStatus operationStatus = LabelOperationStatus::Undefined;
    bool isUsingFallback = false;
    Task<> MainOperation = ReadyTask(), FallbackOperation = ReadyTask();
};

// T is Sprite, or SettingsAsset for the sounds of mood changes.
template <class T>
class LabelOperationInfo final : public ILabelOperationInfo {
public:
    void SetAssetList(std::vector<Asset<T>> collection);
    void SetFallbackAsset(Asset<T> asset) { FallbackAsset = std::move(asset); }
    Asset<Sprite> GetSpriteByID(std::string_view ID) const;  // may be none
    Asset<T> GetAssetByID(std::string_view ID) const;        // throws std::out_of_range

    int AssetCount() const override { return int(AssetList.size()); }
    int SpriteCount() const { return int(SpriteAssets.size()); }
    void VerifyAssetList() override;
    void Dispose() override;

    std::vector<Asset<T>> AssetList;
    std::vector<Asset<Sprite>> SpriteAssets;
    Asset<T> FallbackAsset;

private:
    std::unordered_map<std::string, Asset<Sprite>> _spriteLookup;  // by id in lower case
};

class AddressableAssetsDatabase {
public:
    using Picture = Task<Asset<Sprite>>;  // may be none
    using Label = AddressablesLabel;
    static constexpr const char* FALLBACK_ADDRESS_PREFIX = "_Fallback";

    // From the set whose prefix the id has, else from the first active set that has it.
    static Picture GetAvatar(std::string avatarID);
    static std::vector<config::UserAvatarSet> GetActiveAvatarSets();
    static Picture TryGetAvatarFromSet(Label targetLabel, std::string avatarID);  // never fails

    static Picture GetDiscoveryGenreBanner(std::string id) { return GetSpriteWithID(Label::DiscoveryGenreBanners, id); }
    static Picture GetCountryFlag(std::string id) { return GetSpriteWithID(Label::CountryFlags, id); }
    static Picture GetLanguageFlag(std::string id) { return GetSpriteWithID(Label::LanguageFlags, id); }
    static Picture GetThemeIcon(std::string id) { return GetSpriteWithID(Label::ThemeIcons, id); }
    static Picture GetSpriteWithID(Label targetLabel, std::string ID);

    // A DynamicMoodchangeSoundSO, whose class lies on a later floor. An id that none has fails the task.
    static Task<Asset<SettingsAsset>> GetMoodchangeSoundConfig(std::string soundID) {
        return GetMoodchangeConfigWithID(Label::MoodchangeSound, soundID);
    }
    static Task<Asset<SettingsAsset>> GetMoodchangeConfigWithID(Label targetLabel, std::string ID);

    static int GetItemCount(Label targetLabel);  // of what is loaded now
    static Task<int> GetItemCountAsync(Label targetLabel);

    // None when the label holds another kind.
    template <class T>
    static Ref<LabelOperationInfo<T>> GetLabelOperationInfo(Label label) {
        return Record(label).As<LabelOperationInfo<T>>();
    }
    template <class T>
    static Task<> LoadAssetsByLabel(Label targetLabel) {
        return WaitForLabelAssetsDownloading<T>(targetLabel);
    }
    template <class T>
    static Task<> WaitForLabelAssetsDownloading(Label targetLabel);
    template <class T>
    static Task<> WaitForFallbackAssetLoading(Ref<LabelOperationInfo<T>> record, std::string fallbackPath);

    // With the end of the loader; from then on every label is unknown.
    static void Dispose();

private:
    using Records = std::map<Label, std::shared_ptr<ILabelOperationInfo>>;

    static Ref<ILabelOperationInfo> Record(Label label);  // throws std::out_of_range for one without a record
    template <class T>
    static Task<Ref<LabelOperationInfo<T>>> Settle(Label label);

    static inline Static<std::optional<Records>> _labelOperations;
    static inline Static<std::unordered_map<std::string, Asset<Sprite>>> _avatarCache;
};

// Prefixes of avatar ids that the sets themselves declare. None does: those in use stand in GameInfo.
class AvatarPrefix {
public:
    static std::string GetPrefix(config::UserAvatarSet avatarSet);
    static bool TryParse(const std::string& avatarID, config::UserAvatarSet& avatarSet, std::string& cleanID);
};

}  // namespace assets
