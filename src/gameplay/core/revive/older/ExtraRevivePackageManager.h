// The button that asks for a video which brings several revives, and a row of hearts that counts revives. Whoever
// hosts the button sets OnRewarded. Template "gameplay/older_revive/package"; only the developers' panel shows it.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
}
namespace ads {
struct AdsEvent;
}
namespace navigation {
class VisualState;
}

namespace gameplay {

// The messages, and the events of the ads, by which a video tells that it has ended without a reward.
inline constexpr app::MessageBusType VideoFailures[] = {
    app::MessageBusType::ShowRewardTimeOut, app::MessageBusType::ShowRewardFail, app::MessageBusType::RewardClose};
bool IsVideoFailure(const ads::AdsEvent& event);

class ExtraRevivePackageManager : public Component {
public:
    Callback<> OnRewarded;

    void OnClick();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ExtraRevivePackageManager>& t);

private:
    void OnReward(const app::Message&) { OnRewarded(); }
    void OnFailure(const app::Message&) { StopListening(); }
    void OnAdsEvent(const ads::AdsEvent& event);
    void StopListening();

    Ref<Label> _extraReviveCount;
};

class ReviveHeart : public Component {
public:
    bool IsActive() const;  // full
    void SetActive(bool isFull);

    static void Describe(TypeBuilder<ReviveHeart>& t);

private:
    Ref<navigation::VisualState> _state;
};

class HeartGroup : public Component {
public:
    void SetMax(int value);    // all of them full
    void SetValue(int value);  // the last ones are full

    static void Describe(TypeBuilder<HeartGroup>& t);

private:
    Ref<ReviveHeart> _heartTemplate;
    std::vector<Ref<ReviveHeart>> _hearts;
};

}  // namespace gameplay
