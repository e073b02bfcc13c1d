// A button of the bottom bar: a tab of the home shell. A tap asks the shell for the tab; the shell then tells all
// buttons which tab is current, hides those whose tab is missing, and lights their dots.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "ui/home/Room.h"
#include "ui/navigation/MergeSceneType.h"

namespace engine {
class Button;
class Element;
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace home {

class HomeTabButton : public Component {
public:
    using MergeSceneType = navigation::MergeSceneType;

    MergeSceneType SceneType() const { return _sceneType; }
    Color InactiveColor() const { return _inactiveColor; }
    void SetInactiveColor(Color color) { _inactiveColor = color; }

    virtual void SetActive(bool isActive);  // how it looks; the current one cannot be tapped
    void OnClickBtn();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<HomeTabButton>& t);

protected:
    const Ref<Label>& DisplayText() const { return _displayText; }

private:
    app::MessageBus::Listeners Listeners();
    void OnSwitchSceneType(const app::Message& message);
    void OnVisible(const app::Message& message);
    void FromLockSongShard(const app::Message& message);
    void OnShowBotButtonNotification(const app::Message& message);
    virtual void PlayClickAnim(bool isActive);
    void FadeAndSetActive(const Ref<Element>& element, bool show);
    void OpenExtras();
    static void AnalyticBtnClick(MergeSceneType tab);

    MergeSceneType _sceneType{};
    Ref<Label> _displayText;
    Ref<SceneObject> _notificationObject;
    Color _inactiveColor = Color::White;  // of the text
    Ref<Image> _iconInactive;
    Ref<Image> _iconActive;
    Ref<Image> _activeBG;
    Ref<RectTransform> _buttonRect;  // rises from _originalY while the tab is current
    float _originalY = 0;
    float moveUpDistance = 20;
    float animDuration = 0.2f;  // seconds
    Ref<Button> _button;
};

}  // namespace home
