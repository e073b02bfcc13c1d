/*
 * Asks the asset packs for whatever a component's link names and puts the result to use in a
 * callback. All loaders share one request, which differs only in the type asked for and in whether
 * it is cached. The loader for changing pictures also records its success, and the waiting
 * component polls that each frame to switch between two layouts.
 */
#include "ui/navigation/widgets/pictures/LoadABImage.h"

#include "app/LogV2.h"
#include "app/kit/ExtendedGameObject.h"
#include "assets/loading/Resources2.h"
#include "assets/packs/AssetBundle.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"

namespace navigation {

REGISTER_COMPONENT(LoadABImage);
REGISTER_COMPONENT(LoadABSprite);
REGISTER_COMPONENT(LoadABGameobject);
REGISTER_COMPONENT(LoadABScene);
REGISTER_COMPONENT(LoadABImage2);
REGISTER_COMPONENT(LoadWaitingImg);

void LoadAB::Describe(TypeBuilder<LoadAB>& t) {
    t.Base<Component>();
    t.Fields<&LoadAB::link, &LoadAB::cacheInMemory>();
}

template <class T>
assets::R2_AssetT<T> LoadAB::Request() const {
    auto request = assets::Resources2::Load_AssetBundle<T>(link);
    // The link itself is the shared id, so components with the same link meet at one cached
    // result.
    if (cacheInMemory) request.Set_GlobalId(link);
    return request;
}

void LoadABImage::Describe(TypeBuilder<LoadABImage>& t) {
    t.Base<LoadAB>();
    t.Field<&LoadABImage::img>();
}

void LoadABImage::OnStart() {
    if (!img) img = GetComponent<Image>();
    Request<Sprite>().Set_OnComplete({this, [this](Asset<Sprite> loaded) {
                                          if (img) img->sprite = loaded;
                                      }});
}

void LoadABSprite::Describe(TypeBuilder<LoadABSprite>& t) {
    t.Base<LoadAB>();
    t.Field<&LoadABSprite::sprite>();
}

void LoadABSprite::OnStart() {
    Request<Sprite>().Set_OnComplete({this, [this](Asset<Sprite> loaded) {
                                          if (sprite) sprite->sprite = loaded;
                                      }});
}

void LoadABGameobject::OnStart() {
    // A null template leaves the object without a copy.
    Request<Template>().Set_OnComplete({this, [this](Asset<Template> loaded) {
                                            if (!loaded) return;
                                            const auto copy =
                                                app::ExtendedGameObject::Instantiate(loaded->Root(), Object());
                                            // The copy sits exactly on this object, whatever
                                            // position and rotation the template's root had; its
                                            // scale is left alone.
                                            copy->SetLocalPosition(Vector3::Zero);
                                            copy->SetLocalRotation(Vector3::Zero);
                                        }});
}

// The result is not used here; asking for the pack is the whole purpose.
void LoadABScene::StaLoadrt() { Request<assets::AssetBundle>(); }

// ---- pictures that change

void LoadABImage2::Describe(TypeBuilder<LoadABImage2>& t) {
    using L = LoadABImage2;
    t.Base<LoadAB>();
    t.Fields<&L::img, &L::defaultSprite, &L::isForcePreventAspect>();
}

void LoadABImage2::Show(const Asset<Sprite>& sprite) {
    if (!img) img = GetComponent<Image>();
    if (img) img->sprite = sprite;
}

void LoadABImage2::Load() {
    // Offline the current picture and the link both stay, and the next enabling tries again.
    if (!Device().IsOnline() || link.empty()) return;
    Show(defaultSprite);
    // Must fall before the request, or a waiting screen would take the last picture's success for
    // this one's.
    isLoadSuccess = false;
    // The link may change during the load. The copy in asked tells a late result from the wanted
    // one, which alone is shown and counted as success.
    Request<Sprite>().Set_OnComplete({this, [this, asked = link](Asset<Sprite> loaded) {
                                          if (asked != link || !loaded) return;
                                          Show(loaded);
                                          isLoadSuccess = true;
                                          // Set only once the real picture is there, and not taken
                                          // back for later ones.
                                          if (img && isForcePreventAspect) img->preserveAspect = true;
                                      }});
}

// A load still under way finds another link when it ends and is dropped. Without setDefault the
// present picture stays.
void LoadABImage2::ClearLink(bool setDefault) {
    link.clear();
    if (setDefault) Show(defaultSprite);
}

// An empty link clears, and brings the default picture only if there is one. The same link is not
// loaded again, so callers may repeat it freely.
void LoadABImage2::UpdateABLink(const std::string& newLink) {
    if (newLink.empty()) return ClearLink(defaultSprite != nullptr);
    if (newLink == link) return;
    link = newLink;
    Load();
}

// ---- waiting for them

void LoadWaitingImg::Describe(TypeBuilder<LoadWaitingImg>& t) {
    using L = LoadWaitingImg;
    t.Base<Component>();
    t.Fields<&L::WaitingLayout, &L::ObjLayout, &L::ListLoadAbImg, &L::TimeOut>();
}

void LoadWaitingImg::ShowWaiting(bool isWaiting) {
    if (WaitingLayout) WaitingLayout->ToggleOnOff(isWaiting, true);
    if (ObjLayout) ObjLayout->ToggleOnOff(!isWaiting, false);
}

// Starts the wait afresh at each enabling, since OnFrame disables the component when it is done.
void LoadWaitingImg::OnEnable() {
    ShowWaiting(true);
    CurrentTimeout = 0;
}

void LoadWaitingImg::OnFrame() {
    // Empty places in the list count as loaded, and an empty list is done in the first frame.
    bool done = std::ranges::all_of(ListLoadAbImg, [](const auto& image) { return !image || image->isLoadSuccess; });
    CurrentTimeout += static_cast<float>(Time::Delta());
    // After TimeOut the content is shown with whatever has come; loads still under way are not
    // stopped and may fill in later.
    if (!done && CurrentTimeout > TimeOut) {
        app::LogV2::LogError("Fail to waiting this gameObject " + Object()->Name());
        done = true;
    }
    ShowWaiting(!done);
    // Ends the polling; the layouts then stay as they were last set.
    if (done) SetEnabled(false);
}

}  // namespace navigation
