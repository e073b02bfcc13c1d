// Small types of the view stack. Numbers stand in view templates.
#pragma once
#include "engine/base/Value.h"
#include "ui/navigation/InfoPrefabs.h"

namespace navigation {

enum class SVState : int {
    Idle = 0,
    Init = 1,
    BeforeShow = 2,
    Showing = 3,
    AfterShow = 4,
    Ready = 5,
    Pause = 6,
    BeforeHide = 7,
    Hiding = 8,
    AfterHide = 9,
    Hidden = 10,
};
void Describe(EnumBuilder<SVState>& e);

enum class TweenType : int { EaseIn = 0, EaseOut = 1, BackEaseInOut = 2, Linear = 3 };
void Describe(EnumBuilder<TweenType>& e);

enum class SVPosition : int {
    Left = 0,
    Right = 1,
    Top = 2,
    Bottom = 3,
    ZoomIn = 4,
    ZoomOut = 5,
    FadeIn = 6,
    FadeOut = 7,
};
void Describe(EnumBuilder<SVPosition>& e);

// The layers, from back to front.
enum class TypeView : int { SCREEN = 0, POPUP = 1, LOADINGSCREEN = 2, SYSTEMPOPUP = 3, OVERLAY = 4 };
void Describe(EnumBuilder<TypeView>& e);

// How one view comes and goes, in place of what its layer says.
struct SVAnimation {
    float time = 0.2f;  // seconds
    SVPosition show = SVPosition::Left;
    SVPosition hide = SVPosition::Left;
    TweenType showEase = TweenType::EaseOut;
    TweenType hideEase = TweenType::EaseIn;

    static void Describe(TypeBuilder<SVAnimation>& t);
};

struct SVRect {
    Vector2 anchorMin;
    Vector2 anchorMax;
};

// A view that was shown or waits to be: the higher priority comes first.
struct SVHistory {
    std::string stateName;
    int priority = 0;
    Value data;
};

struct PopupRequest {
    PopupID popupId = PopupID::AcceptTermsChatPopUp;
    Value data;
    int priority = 0;
};

// PopupFlowBuilder().Add(PopupID::LevelUpVFXPopup, level, 80).Add(...).Build()
class PopupFlowBuilder {
public:
    PopupFlowBuilder& Add(PopupID id, Value data = {}, int priority = 0) {
        requests.push_back({id, std::move(data), priority});
        return *this;
    }
    // The highest priority first, equal ones as they were added.
    std::vector<PopupRequest> Build() const;

private:
    std::vector<PopupRequest> requests;
};

}  // namespace navigation
