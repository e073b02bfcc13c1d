// The older home shell, scene "MergeSceneUI_1", with four tabs: songs, social, duels and search. Only the developers'
// panel and other older screens open it, with a tab, or with an overlay to be shown over the social tab. The panels of
// duels and search are loaded when they are first needed.
#pragma once
#include "ui/home/legacy/OlderShell.h"

namespace navigation {
class ScrollerController;
}

namespace home {

class AnimControllerUGUI;
class AnimHorizontal;
class PrefabLoader;

class MergeSceneUGUI : public OlderShell {
public:
    struct CustomMersceneType {
        MergeSceneType s_type = MergeSceneType::NONE;
        bool forceToSongList = false;  // not read
    };

    static Ref<MergeSceneUGUI> Instance() { return Current().As<MergeSceneUGUI>(); }

    void OpenObjecScene(MergeSceneType type, const Value& data);
    void OpenOnlineMenuForce() { OpenAtOnce(MergeSceneType::ONLINE); }
    void OpenDailyQuest();
    void ItemLeaderBoardClick() {}

    Ref<AnimHorizontal> GetAnimSwich(MergeSceneType tab) const;
    void AddAnimSwich(Ref<AnimHorizontal> anim);
    void RemoveAnimSwich(const Ref<AnimHorizontal>& anim) { std::erase(animSwich, anim); }

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnStart() override;
    static void Describe(TypeBuilder<MergeSceneUGUI>& t);

private:
    Pace GetPace() const override { return {0.3f, 0.5f}; }
    std::string TemplateOf(MergeSceneType overlay) const override;
    void SlideTab(bool down) override;
    void SlideOverlay(const Ref<SceneObject>& overlay, bool down) override;
    bool HasArrived(const Ref<SceneObject>& overlay) const override;
    void Register(const Ref<SceneObject>& overlay) override;
    void Remove(const Ref<SceneObject>& overlay) override;
    void SlideToTab(const Value& data) override;
    void LeaveSongList() override;
    app::MessageBus::Listeners Listeners() override;

    void handcodeForceDisplay(MergeSceneType target);
    void LoadPanel(MergeSceneType tab);
    void TakePanel(MergeSceneType tab, const Ref<SceneObject>& panel);
    void Anchor(AnimHorizontal& anim) const;
    void OnJumpToAlbum(const app::Message&);

    Ref<AnimControllerUGUI> animControllerUGUI;
    Ref<PrefabLoader> onlineLoader, searchLoader;
    Ref<SceneObject> center, right, top, left, bottom;

    std::vector<Ref<AnimHorizontal>> animSwich;
    Ref<SceneObject> onlineTab, searchTab;
    MergeSceneType overlayAskedFor = MergeSceneType::NONE;  // until the start
};

// Its song list: the whole catalogue as the home's cards, with their locks.
class OlderSongCards : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<OlderSongCards>& t);

private:
    void Fill();

    Ref<navigation::ScrollerController> list;
};

}  // namespace home
