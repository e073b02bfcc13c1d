// What the door to the albums says: how many of their songs the player has not played yet, or "new" until he has been
// there once. PromoteNotify counts, and SongPackPromoted shows it.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace engine {
class Label;
}

namespace home {

class PromoteNotify : public Component {
public:
    Event<int> OnChanged;  // songCanPlay

    virtual void UpdateState();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PromoteNotify>& t) { t.Base<Component>(); }

private:
    static constexpr float waitForInitFirstDataSong = 0.5f;  // seconds, for the catalogue

    Routine CountSoon();
    void OnLogedIntoServer(const app::Message&) { UpdateState(); }
};

class SongPackPromoted : public Component {
public:
    static constexpr const char* CACHE_SHOW_NOTIFY_ALBUM = "CACHE_SHOW_NOTIFY_ALBUM";

    void OnAlbumClick();

    void OnCreate() override { notiObj->SetActive(false); }
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongPackPromoted>& t);

private:
    void ShowCount(int songCanPlay);

    Ref<PromoteNotify> promoteNotify;
    Ref<Label> lbCount;
    Ref<SceneObject> newTagObj, notiObj;
};

}  // namespace home
