// The row of pictures with a word each that remote config shows while a song loads. A picture that has not come yet
// is fetched, and its place stays as the scene has it until then.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace config {
struct LoadingIconConfig;
}

namespace navigation {

class LoadingIconView : public Component {
public:
    void Init(const config::LoadingIconConfig& config);
    void ChangeLabel(const std::string& text);  // without a text its box is hidden
    Task<> LoadImg(std::string imgName);        // one of the packaged ones
    static void Describe(TypeBuilder<LoadingIconView>& t);

private:
    void Fetch(const config::LoadingIconConfig& config);
    void ShowPicture(const Asset<Sprite>& picture);

    Ref<Image> icon;
    Ref<SceneObject> labelContainer;
    Ref<Label> label;
};

class SongLoadingScreenConfig : public Component {
public:
    void Init();  // once
    bool IsImagesReady() const;
    void CheckDownloadImages() {}

    void OnEnable() override;
    static void Describe(TypeBuilder<SongLoadingScreenConfig>& t);

private:
    std::vector<Ref<LoadingIconView>> iconviews;
    bool hasInit = false;
};

}  // namespace navigation
