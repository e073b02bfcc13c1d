// Components that fetch something from an asset pack, by its link, when they begin: a picture for the image or sprite
// renderer beside them, or a template of which they hang a copy below themselves.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine
namespace assets {
template <class T>
class R2_AssetT;
}

namespace navigation {

class CanvasGroupController;

class LoadAB : public Component {
public:
    std::string link;
    bool cacheInMemory = false;  // shared with others that ask for the same
    static void Describe(TypeBuilder<LoadAB>& t);

protected:
    template <class T>
    assets::R2_AssetT<T> Request() const;
};

class LoadABImage : public LoadAB {
public:
    Ref<Image> img;  // the one on its object where none is set
    void OnStart() override;
    static void Describe(TypeBuilder<LoadABImage>& t);
};

class LoadABSprite : public LoadAB {
public:
    Ref<SpriteRenderer> sprite;
    void OnStart() override;
    static void Describe(TypeBuilder<LoadABSprite>& t);
};

class LoadABGameobject : public LoadAB {
public:
    void OnStart() override;
};

// Fetches the pack itself when it is told to, so that it is there for later.
class LoadABScene : public LoadAB {
public:
    void StaLoadrt();
};

// For pictures that change: loads each time it is enabled, and shows another one meanwhile.
class LoadABImage2 : public LoadAB {
public:
    Ref<Image> img;
    Asset<Sprite> defaultSprite;
    bool isLoadSuccess = false;
    bool isForcePreventAspect = false;  // the picture keeps its shape

    void Load();
    void ClearLink(bool setDefault);
    void UpdateABLink(const std::string& newLink);

    void OnEnable() override { Load(); }
    static void Describe(TypeBuilder<LoadABImage2>& t);

private:
    void Show(const Asset<Sprite>& sprite);
};

// Shows one layout until all pictures of another have come, or the wait has grown too long.
class LoadWaitingImg : public Component {
public:
    Ref<CanvasGroupController> WaitingLayout;
    Ref<CanvasGroupController> ObjLayout;
    std::vector<Ref<LoadABImage2>> ListLoadAbImg;
    float TimeOut = 3;  // seconds
    float CurrentTimeout = 0;

    void OnEnable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LoadWaitingImg>& t);

private:
    void ShowWaiting(bool isWaiting);
};

}  // namespace navigation
