// What the two older home shells share: tabs side by side, and one overlay at a time, which is made from its template,
// slides up in place of the tab and is destroyed when it has gone again. They differ in how things slide, in their
// templates and in their pace. StateSwichAnimControl tells everybody what is in front.
//
// A request that comes while something moves is dropped. One for an overlay that the current tab does not offer leaves
// everything as it was.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/shell/ObjecSceneType.h"
#include "ui/navigation/SSController.h"

namespace home {

// Opens a screen that navigation::Scenes has no member for.
void OpenUnlistedScreen(const std::string& name, Value data = {});

class OlderShell : public navigation::SSController {
public:
    using MergeSceneType = navigation::MergeSceneType;

    static Ref<OlderShell> Current() { return *current; }  // none while neither is shown

    // ---- tabs

    MergeSceneType GetCurrenTab() const { return currenTab; }
    MergeSceneType GetBackScene() const;
    void BackToBeforeTab() { SwitchTab(beforeTab, {}); }
    Ref<ObjecSceneType> GetTabByType(MergeSceneType tab) const;
    void SetActive(MergeSceneType tab, bool active);
    void ActiveBtnTop() { Show(btnTop, true); }
    void UnActiveBtnTop() { Show(btnTop, false); }

    // ---- overlays

    void OpenSettingTab() { Open(MergeSceneType::SETTING); }
    void OpenLeaderBoard() { Open(MergeSceneType::LEADERBOARD); }
    void OpenLlRanking(const app::Message& song) { Open(MergeSceneType::LVRANKING, song.data); }
    void OpenChallenge() { Open(MergeSceneType::CHALLENGE); }
    void OpenOnlineMenu() { Open(MergeSceneType::ONLINE); }  // also in place of the challenge list
    void SettingBack() { Close(MergeSceneType::SETTING); }
    void LeaderBoardBack() { Close(MergeSceneType::LEADERBOARD); }
    void LvRankingBack() { Close(MergeSceneType::LVRANKING); }
    void ChallengeBack() { Close(MergeSceneType::CHALLENGE); }
    void OnlineMenuBack() { Close(MergeSceneType::ONLINE); }
    void CallLoadScene();  // a song's ranking that the shell does not keep track of
    const Ref<SceneObject>& Overlay() const { return objTmp; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<OlderShell>& t);

protected:
    struct Pace {
        float between;    // seconds from one thing's way down to the next one's way up
        float afterLong;  // and from the tab's way up to the end, after settings, challenges and the online menu
    };

    virtual Pace GetPace() const = 0;
    virtual std::string TemplateOf(MergeSceneType overlay) const = 0;
    virtual void SlideTab(bool down) = 0;
    virtual void SlideOverlay(const Ref<SceneObject>& overlay, bool down) = 0;
    virtual bool HasArrived(const Ref<SceneObject>& overlay) const = 0;
    virtual void Register(const Ref<SceneObject>& overlay) = 0;
    virtual void Remove(const Ref<SceneObject>& overlay) = 0;
    virtual void SlideToTab(const Value& data) = 0;  // from lastTab to currenTab
    virtual void LeaveSongList() = 0;                // the back key on the first tab
    virtual app::MessageBus::Listeners Listeners();

    void BeginOn(MergeSceneType target);  // nothing moves, and the menu's button is marked
    void SwitchTab(MergeSceneType type, const Value& data);
    void Open(MergeSceneType overlay, const Value& data = {});
    void OpenAtOnce(MergeSceneType overlay);  // over the tab, which stays

    MergeSceneType currenTab = MergeSceneType::NONE;
    MergeSceneType lastTab = MergeSceneType::NONE;
    MergeSceneType beforeTab = MergeSceneType::SONGLIST;
    std::vector<Ref<ObjecSceneType>> listSceneSwich;

private:
    void CallSwichtoLeaderBoard(const app::Message&) { OpenLeaderBoard(); }
    void Close(MergeSceneType overlay);
    bool Offers(MergeSceneType overlay) const;
    Ref<SceneObject> Make(MergeSceneType overlay, const Value& data = {});
    Routine SlideIn(MergeSceneType overlay, Value data);
    Routine SlideOut();
    Routine Replace(MergeSceneType overlay);
    void ReturnToTab();
    void Enter(MergeSceneType tab);

    static inline Static<Ref<OlderShell>> current;

    Ref<SceneObject> root;    // of overlays
    Ref<SceneObject> btnTop;  // optional
    Ref<SceneObject> objTmp;
    MergeSceneType overlayType = MergeSceneType::NONE;
    bool isTabDown = false;
    bool waitAnim = false;    // an overlay comes or goes
    bool waitChange = false;  // the tab changes
};

// For the buttons of a template that both shells use.
class OlderShellButtons : public Component {
public:
    void OpenSettingTab() { Object()->GetInParents<OlderShell>()->OpenSettingTab(); }
    void OpenLeaderBoard() { Object()->GetInParents<OlderShell>()->OpenLeaderBoard(); }
    void OpenChallenge() { Object()->GetInParents<OlderShell>()->OpenChallenge(); }
    static void Describe(TypeBuilder<OlderShellButtons>& t);
};

// The overlay with the fixed challenges, and its ways on.
class ChallengeListSceneController : public Component {
public:
    void CloseScene();
    void OpenOnlineMenu();
    void OpenEvents();
    static void Describe(TypeBuilder<ChallengeListSceneController>& t);
};

// Around the duels' menu where that is an overlay.
class OnlineMenuOverlay : public Component {
public:
    void CloseScene();
    static void Describe(TypeBuilder<OnlineMenuOverlay>& t);
};

}  // namespace home
