// Small views of the weekly challenge: the time until its end, and a card that tells season, rank and time and leads to
// its screen. Both go by the device's clock. No screen holds the card; the scene "EventWidgets" shows it.
#pragma once
#include "events/weekly/WeeklyChallengeMainUI.h"

namespace home {
class PrefabLoader;
}

namespace events {

class WeeklyChallengeTimer : public Component {
public:
    static std::string TimeText(Span left);  // "2d 03:04:05"

    void OnEnable() override { RunRoutine(Run()); }
    static void Describe(TypeBuilder<WeeklyChallengeTimer>& t);

private:
    Routine Run();

    Ref<Label> text;
};

class WeeklyChallengeInfoCard : public Component {
public:
    Callback<Ref<SceneObject>> InfoCardClickCallback;  // with the challenge's screen

    void Init(const WeeklyChallengeData& challengeData);
    void ShowPlayerRank();

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<WeeklyChallengeInfoCard>& t);

private:
    Routine Run();
    Routine Click();

    Ref<Label> rankText, seasonText, timeText;
    Ref<Button> cardButton;
    Ref<home::PrefabLoader> loader;
    Ref<WeeklyChallengeMainUI> mainView;
    std::optional<DateTime> end;
    RoutineHandle running;
};

// Starts the challenge for a card that stands alone, and opens what the card leads to.
class WeeklyChallengeInfoCardHost : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<WeeklyChallengeInfoCardHost>& t) { t.Base<Component>(); }
};

}  // namespace events
