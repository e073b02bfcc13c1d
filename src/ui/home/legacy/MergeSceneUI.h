// The oldest home shell, scene "MergeSceneUI": the tabbed song list and the social panel, and the same overlays as
// MergeSceneUGUI. Only the developers' panel opens it. With ONLINE or CHALLENGE that overlay comes at once.
#pragma once
#include "ui/home/legacy/OlderShell.h"

namespace songcards {
class SongListViewFillter;
}

namespace home {

class MergeScene_Aug2_Op_3_4;

class MergeSceneUI : public OlderShell {
public:
    using Slide = Ref<navigation::AnimSwichTabControll>;

    static Ref<MergeSceneUI> Instance() { return Current().As<MergeSceneUI>(); }

    void OpenObjectScene(MergeSceneType type, const Value& data) { SwitchTab(type, data); }
    MergeSceneType GetCurrentTab() const { return currenTab; }

    Slide GetAnimSwich(MergeSceneType tab) const;
    void AddAnimSwich(const Slide& anim) { animSwich.push_back(anim); }
    void RemoveAnimSwich(const Slide& anim) { std::erase(animSwich, anim); }

    void OnEnable() override;
    void OnSet(const Value& data) override;
    void OnStart() override;
    static void Describe(TypeBuilder<MergeSceneUI>& t);

private:
    Pace GetPace() const override { return {0.4f, 0.6f}; }
    std::string TemplateOf(MergeSceneType overlay) const override;
    void SlideTab(bool down) override;
    void SlideOverlay(const Ref<SceneObject>& overlay, bool down) override;
    bool HasArrived(const Ref<SceneObject>& overlay) const override;
    void Register(const Ref<SceneObject>& overlay) override;
    void Remove(const Ref<SceneObject>& overlay) override;
    void SlideToTab(const Value& data) override;
    void LeaveSongList() override;

    void HandCodeForceDisplay(MergeSceneType target);

    Ref<songcards::SongListViewFillter> slview;
    Ref<MergeScene_Aug2_Op_3_4> socialScript;
    std::vector<Slide> animSwich;
    MergeSceneType overlayAskedFor = MergeSceneType::NONE;  // until the start
};

}  // namespace home
