// Small helpers for pages that scroll.
#pragma once
#include "app/Singletons.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/home/Room.h"

namespace home {

// Triggers "show" while there is more below, and "hide" near the end.
class ScrollViewHint : public Component {
public:
    void OnEnable() override { scroll->OnScrolled.Add(this, &ScrollViewHint::OnScroll); }
    void OnDisable() override { scroll->OnScrolled.Remove(this, &ScrollViewHint::OnScroll); }
    static void Describe(TypeBuilder<ScrollViewHint>& t);

private:
    void OnScroll(Vector2 position);

    Ref<ScrollView> scroll;
    Ref<Animator> anmtor;
    std::string curr_state = "hide";
};

// Scrolls on by itself, as credits do.
class AutoScroll : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<AutoScroll>& t);

private:
    Ref<ScrollView> scrollView;
    float scrollSpeed = 0.05f;  // steps of a wheel in a sixtieth of a second
};

// Stacks its active children from its own place downwards.
class MyContent : public Component {
public:
    void RefreshUI();

    static void Describe(TypeBuilder<MyContent>& t);

private:
    int padding = 10;                // below each
    Ref<RectTransform> rectContent;  // takes their height; may be none
};

// Holds the rows of the settings that are for developers.
class ContentGMShow : public app::kit::SingletonMono<ContentGMShow> {
public:
    void InitGMSetting(bool isShow) { content->SetActive(isShow); }

    static void Describe(TypeBuilder<ContentGMShow>& t);

private:
    Ref<SceneObject> content;
};

}  // namespace home
