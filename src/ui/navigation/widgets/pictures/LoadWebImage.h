// Shows a picture from the web in the image beside it, and another one until it has come:
//
//     cover->UpdateImageURL(song->coverUrl, {this, &Card::OnCover});
//
// Who hands over a callback is told when it is over, whether or not there is a picture. One that comes after the link
// has changed is kept for others and not shown. Most are there in a moment, so the other picture waits a little before
// it shows itself, and each comes softly.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace navigation {

class LoadWebImage : public Component {
public:
    std::string link;
    Ref<Image> img;               // the one on its object where none is set
    Asset<Sprite> defaultSprite;  // the game's own cover where none is set
    bool autoLoad = true;         // each time it is enabled

    const Ref<Image>& GetImage();
    void Load(Callback<> onLoadComplete = {});
    void UpdateImageURL(const std::string& newLink, Callback<> onUpdateComplete = {});  // the same one is left alone
    void ForceUpdateImgUrl(const std::string& newLink, Callback<> onUpdateComplete = {});
    void LoadDefaultImg();
    void Refresh();

    // Only so that it need not be fetched later.
    static void PreloadImage(const std::string& link, Callback<bool> success);

    void OnEnable() override;
    static void Describe(TypeBuilder<LoadWebImage>& t);

private:
    void Show(const Asset<Sprite>& sprite);
    void ComeIn(float delay);

    Ref<CanvasGroup> group;  // once something had to be loaded
    Tween coming;
};

}  // namespace navigation
