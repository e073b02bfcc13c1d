// What this build of the game is packaged with: "data/settings/GameInfo.json". Read through
// Singleton::GameConfigManager()->GameInfo().
#pragma once
#include "app/OffloadFeatureType.h"
#include "app/kit/GameInfo.h"
#include "config/Room.h"
#include "config/flags/UserAvatarSet.h"

namespace engine {
// Declarations are enough for the asset handles below; GameInfo.cpp, which describes the fields,
// includes the full types.
class AudioClip;
class Sprite;
}  // namespace engine

namespace config {

// Holds one ad unit id for each of four ad formats; an id that the file leaves out stays empty.
struct MaxAdInfo {
    std::string InterstitialAdUnitId, RewardedAdUnitId, BannerAdUnitId, AppOpenAdUnitId;
    static void Describe(TypeBuilder<MaxAdInfo>& t);
};

// Value type of the avatar set table, whose key says which set the prefix belongs to.
struct AvatarSetData {
    std::string Prefix;  // of its pictures' names
    static void Describe(TypeBuilder<AvatarSetData>& t);
};

// Fields have the names by which the file sets them.
class GameInfo : public app::kit::GameInfo {
public:
    // Getters that return a reference point into this object, so a caller that may outlive it has
    // to copy the value.
    const std::string& AppStoreUrl() const { return _appStoreUrl; }
    const std::string& PrivacyUrl() const { return _privacyUrl; }
    const std::string& TermOfServiceUrl() const { return _termOfServiceUrl; }
    const std::string& ProfileLeaderboardId() const { return _profileLeaderboardId; }

    const std::string& IronSourceAppKey() const { return _ironSourceAppKey; }
    const std::string& IronSourceInterstitialAdUnitId() const { return _ironSourceInterstitialAdUnitId; }
    const std::string& AppsFlyerAppId() const { return _appsFlyerAppId; }
    const std::string& AppsFlyerDevKey() const { return _appsFlyerDevKey; }
    bool IsAdMobTestModeEnabled() const { return _isAdMobTestModeEnabled; }
    const std::string& AppOpenAdKey() const { return _appOpenAdKey; }
    const std::string& InterstitialAdKey() const { return _interstitialAdKey; }
    // The type is written with its namespace because the method has the same name and would
    // otherwise hide it inside the class.
    const config::MaxAdInfo& MaxAdInfo() const { return _maxAdInfo; }
    const std::string& FacebookAppName() const { return _facebookAppName; }
    const std::string& FacebookAppID() const { return _facebookAppID; }
    const std::string& FacebookClientToken() const { return _facebookClientToken; }
    bool FacebookAutoLogAppEvents() const { return _facebookAutoLogAppEvents; }

    // Whether the start needs an answer from remote config, and offers to try again without one.
    bool ForceRemoteConfig() const { return _forceRemoteConfig; }
    bool ShowLogo() const { return _showLogo; }
    bool ShowFPSCounter() const { return _showFPSCounter; }

    const Asset<Sprite>& DefaultSongCover() const { return _defaultSongCover; }
    const Asset<Sprite>& BackgroundDefaultSprite() const { return _backgroundDefault; }
    const Asset<Sprite>& LogoSprite() const { return _logo; }
    const Asset<Sprite>& SplashLogoSprite() const { return _splashLogo; }
    const Asset<Sprite>& SplashBackgroundSprite() const { return _splashBackground; }
    const Asset<AudioClip>& IdleBGM() const { return _idleBGM; }

    const std::string& MainSongListName() const { return _mainSongListName; }
    const std::string& MainSongListUrl() const { return _mainSongListUrl; }
    const std::string& AlbumName() const { return _albumName; }
    const std::string& AlbumUrl() const { return _albumUrl; }
    bool UseSquareSongCover() const { return _useSquareSongCover; }

    const std::string& AssetBundleDomainName() const { return _assetBundleDomainName; }
    const std::string& AssetBundleOverridePath() const { return _assetBundleOverridePath; }

    // Gives the stored value as it is, which may still be the enum's zero; ListAvatarSets is the
    // one that puts Default in its place.
    UserAvatarSet AvatarSet() const { return _avatarSet; }
    // At least one.
    std::vector<UserAvatarSet> ListAvatarSets() const;
    // Can be empty even though ListAvatarSets never is, so looking up a set from that list here
    // may find nothing.
    const Dictionary<UserAvatarSet, AvatarSetData>& AvatarSetTable() const { return _listAvatarSets; }

    // Which optional effects this build contains.
    const Dictionary<app::OffloadFeatureType, bool>& OffloadInclusionTable() const { return _offloadInclusionTable; }

    // Themes that need no download; the last one that is true is the default, unless somebody has set another.
    const Dictionary<std::string, bool>& CachedThemesInfo() const { return _cachedThemesInfo; }
    // Returns a copy, not a reference as the other text getters do, because the answer may be
    // picked from the table during the call.
    std::string DefaultTheme() const;
    // Overrides the choice made from the table for as long as this object lives. Setting an empty
    // string takes the override away again, since DefaultTheme treats empty as not set.
    void SetDefaultTheme(std::string theme) { _defaultTheme = std::move(theme); }

    // Being a member, it can name the private fields below. A new field that the file should set
    // has to be added to its lists in GameInfo.cpp as well.
    static void Describe(TypeBuilder<GameInfo>& t);

private:
    std::string _appStoreUrl, _privacyUrl, _termOfServiceUrl, _profileLeaderboardId;
    std::string _ironSourceAppKey, _ironSourceInterstitialAdUnitId, _appsFlyerAppId, _appsFlyerDevKey;
    std::string _appOpenAdKey, _interstitialAdKey;
    config::MaxAdInfo _maxAdInfo;
    std::string _facebookAppName, _facebookAppID, _facebookClientToken;
    // The values given to the flags here and below hold when the file leaves the field out.
    bool _isAdMobTestModeEnabled = false, _facebookAutoLogAppEvents = false;
    // Unlike the other flags this one starts as true, so a file that says nothing about it makes
    // the start depend on remote config.
    bool _forceRemoteConfig = true;
    bool _showLogo = false, _showFPSCounter = false, _useSquareSongCover = false;
    Asset<Sprite> _defaultSongCover, _backgroundDefault, _logo, _splashLogo, _splashBackground;
    Asset<AudioClip> _idleBGM;
    std::string _mainSongListName, _mainSongListUrl, _albumName, _albumUrl;
    std::string _assetBundleDomainName, _assetBundleOverridePath;
    // Starts at the enum's zero value, which ListAvatarSets takes to mean that no set was chosen.
    UserAvatarSet _avatarSet{};
    std::vector<UserAvatarSet> _avatarSetPriority;  // read by nobody
    // ListAvatarSets reads only the keys, in the order in which the table is walked; once there is
    // one entry, _avatarSet no longer matters for that list.
    Dictionary<UserAvatarSet, AvatarSetData> _listAvatarSets;
    Dictionary<app::OffloadFeatureType, bool> _offloadInclusionTable;
    // An entry with false stays in the table but is passed over by DefaultTheme. The order of the
    // entries matters, since the last enabled one is chosen.
    Dictionary<std::string, bool> _cachedThemesInfo;
    // Empty means that no override was set. It is not described, so it does not come from the
    // file.
    std::string _defaultTheme;
};

}  // namespace config
