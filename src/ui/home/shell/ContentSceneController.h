// The tabs of the home screen: which one is current, and what it takes to get to another.
//
//     MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::HOME});
//
// is how the game asks for a tab, and OnChangeSceneType how it hears of a change. Panels lie side by side in the order
// of listScene. At the start the current one is loaded and the scene uncovered; until then a wish for a tab, or a
// Navigate to a place inside one, is kept. A tab that has no panel leaves everything where it is.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/shell/LayoutSceneType.h"

namespace home {

class ContentSceneController : public Component {
public:
    using MergeSceneType = navigation::MergeSceneType;
    using NavigateData = navigation::NavigateData;

    // HOME when that tab has no panel. Again on the living screen it only goes to the tab.
    void InitSceneType(MergeSceneType sceneType, Callback<> OnFinishInit);

    MergeSceneType CurrentSceneType() const { return _currentSceneType; }
    void SetCurrentSceneType(MergeSceneType value);
    void SwitchSceneType(MergeSceneType current, MergeSceneType next);
    // Ends with the last answer; one that has to wait for the panels ends at once.
    Task<> Navigate(NavigateData data);

    void SetStateHideBottom(bool isHide);  // the panels then reach to the lower edge
    float BotOffset() const { return _botOffset; }
    void SetBotOffset(float value) { _botOffset = value; }

    std::vector<Ref<LayoutSceneType>> listScene;
    Ref<SceneObject> Center, Top, Bot, Left, Right;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ContentSceneController>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnSetSceneType(const app::Message& message);
    void OnJumpToDiscovery(const app::Message& message);
    void OnShowBattleRankingTut(const app::Message& message);
    void OnSwitchGameMode(const app::Message&);
    Task<> ShowCategory(std::vector<Value> category);
    static void TellVisibility(const Ref<LayoutSceneType>& panel);

    Task<> RegisterPanels();
    void RegisterPanel(const Ref<LayoutSceneType>& panel);
    void BeReady(MergeSceneType loaded);
    void GoOn();
    MergeSceneType TabFor(MergeSceneType wanted) const;

    Task<> NavigateIE(NavigateData data);
    bool FollowPath(const Ref<LayoutSceneType>& panel, const NavigateData& data);
    Ref<LayoutSceneType> PanelOf(MergeSceneType tab) const;
    PanelAnchors Anchors() const { return {Center, Top, Bot, Left, Right}; }

    Task<> EnterOnline();  // once its panel has loaded
    void EnterQuest();

    MergeSceneType _currentSceneType = MergeSceneType::NONE;
    float _botOffset = 112;
    Callback<> OnFinishInitScene;
    Dictionary<MergeSceneType, int> listSceneOrder;
    std::optional<NavigateData> navigateData;  // until the panels are there
    bool stopSwitch = false;                   // nobody leaves while an introduction plays
    bool isInit = false;
    bool isRegistering = false;
};

}  // namespace home
