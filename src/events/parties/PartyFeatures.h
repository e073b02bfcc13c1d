// What a party changes in the game: one class for each kind of feature that its file may list. The fields are named
// like the keys of the file. PartyListener makes a feature the current one of its kind, and screens read it there.
// SOTDFeature and AlbumPromoFeature have headers of their own.
#pragma once
#include "engine/base/Shared.h"
#include "events/Room.h"

namespace engine {
class Json;
}

namespace events {

// An object of a pack that takes the place of one in the scene.
struct PartyBundle {
    std::string BundleName;
    std::string TargetToReplace;  // a name, or a path of names
};

enum class PropertyType : int { Audio = 0, Image = 1, Bundle = 2 };

struct PreloadProperty {
    PropertyType type;
    std::string value;  // may be blank
};

// The members of an object in a party file, whatever the case of their letters. One that is absent or null changes
// nothing; one of another type throws.
class FeatureKeys {
public:
    explicit FeatureKeys(const Json& object);
    void Read(std::string_view key, std::string& field) const;
    void Read(std::string_view key, int& field) const;

private:
    const Json* Find(std::string_view key) const;
    const Json& object;
};

struct BaseFeature : Tracked {
    explicit BaseFeature(std::string type) : Type(std::move(type)) {}
    virtual void Read(const FeatureKeys& keys) = 0;
    // What is fetched before the party begins.
    virtual std::vector<PreloadProperty> PreloadProperties() const { return {}; }

    const std::string Type;
    std::vector<Shared<PartyBundle>> ListBundles;
};

struct SfxFeature : BaseFeature {
    SfxFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string soundPlayClickUrl;
    std::string bgmLoadingUrl;  // the idle music, from the next start on
};

struct ResultFeature : BaseFeature {
    ResultFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string backgroundUrl;
};

// The splash, from the next start on.
struct LoadingFeature : BaseFeature {
    LoadingFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string loadingUrl, indicatorUrl;
};

// The look of the board, in place of each song's own.
struct APFeature : BaseFeature {
    APFeature();
    void Read(const FeatureKeys& keys) override;

    std::string themeBundleName, tileBundleName, moodBundleName;
};

struct MainMenuFeature : BaseFeature {
    MainMenuFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string backgroundUrl;
    std::string headerImageURL;  // of Discover
    std::string colorHexCode;    // of the bottom bar
    std::string colorButtonOnHexCode, colorButtonOffHexCode;
    std::string sceneVfxBundle;
    std::string buttonPlayDecorImageUrl;
};

// No screen shows it; its pictures are fetched all the same.
struct AlbumFeature : BaseFeature {
    AlbumFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string displayNameLocId, displayDescriptionLocId;
    std::string coverSquareUrl, coverSlantUrl, backgroundUrl, backgroundSpecialUrl;
    int position = 0;
};

}  // namespace events
