// Backgrounds of song cards, picked by a short id: four colours, or a picture from an asset pack. In place of an id
// there may also be the address of a picture. "so/SongCard_BGStyle"
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/widgets/pictures/PackagedSheet.h"

namespace engine {
class Image;
}

namespace navigation {

class CornerGradient;

struct BGStyleInfo {
    std::string id;
    std::string url;                 // of the picture; none: the colours
    Asset<Sprite> sprite;            // kept once it has been loaded
    std::vector<Color> connerColor;  // upper left, upper right, lower right, lower left
    static void Describe(TypeBuilder<BGStyleInfo>& t);
};

class SongCard_BGStyle : public PackagedSheet<SongCard_BGStyle> {
public:
    std::vector<BGStyleInfo> listStyle;

    void ApplyStyle(const Ref<CornerGradient>& gradient, const Ref<Image>& image, const std::string& id);
    static void Describe(TypeBuilder<SongCard_BGStyle>& t);
};

// On a card: its background, and a badge in its corner.
class BGStyleLoader : public Component {
public:
    static constexpr float sizeYCorner = 27;

    Ref<CornerGradient> uiGradient;
    Ref<Image> img;
    Ref<Image> imgCorner;

    const std::string& Id() const { return _id; }
    void SetId(const std::string& id);
    const std::string& IdCorner() const { return _cornerId; }
    void SetIdCorner(const std::string& address);  // none: no badge
    void Refresh();
    void RefreshCornerImg();

    void OnStart() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<BGStyleLoader>& t);

private:
    std::string _id;
    std::string _cornerId;
};

}  // namespace navigation
