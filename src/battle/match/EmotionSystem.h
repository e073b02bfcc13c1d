// The emoticons of one badge: those that its player sends, the one of his fall, and those that come by themselves
// while he leads or trails. PlayerInGame owns it and ticks it. All times are seconds.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}
namespace app {
struct Message;
}

namespace battle {

enum class EmotionType : int { Cry = 0, Laughing = 1, Comon = 2, Angry = 3 };

struct EmotionComponent {
    float PassCooldown = 0;  // after a chosen one, a change of place or a fall
    float FirstPlaceCooldown = 0;
    float NotFirstPlaceCooldown = 0;
    float TimeInFirstPlace = 0;  // until he laughs by himself
    float TimeNotInFirstPlace = 0;

    std::string CurrentSid;
    float CurrentPassCooldown = 0;  // these three run down
    float CurrentFirstPlaceCD = 0;
    float CurrentNotFirstPlaceCD = 0;
    float RankTimer = 0;
    static void Describe(TypeBuilder<EmotionComponent>& t);
};

struct EmotionGFXComponent {
    Ref<Animator> animator;  // its object is hidden while no emoticon shows
    static void Describe(TypeBuilder<EmotionGFXComponent>& t);
};

class EmotionSystem {
public:
    static constexpr const char *NORMAL = "Normal", *CRY_ID = "Cry", *SMILE_ID = "Smile", *COMON_ID = "Comon",
                                *ANGRY_ID = "Angry";
    static constexpr float ShowTime = 2;

    // Both outlive it.
    EmotionSystem(EmotionComponent& emotionComp, const EmotionGFXComponent& emotionGfxComp)
        : emotionComp(emotionComp), emotionGfxComp(emotionGfxComp) {}

    // With isPass, changes of place bring no emoticon for a while.
    void ShowEmotion(EmotionType type, bool isPass);
    void ShowDieEmotion();
    void UpdateSid(const std::string& Sid, int rank);
    void Tick(float dt);   // cooldowns, and the emoticons that come by themselves
    void Tick2(float dt);  // ends the one that shows

private:
    void StartShowEmotion();

    EmotionComponent& emotionComp;
    const EmotionGFXComponent& emotionGfxComp;
    int Rank = 0;  // 1 leads
    bool isShow = false;
    float CurrentShowTime = 0;
};

// Hides its object when emoticons are stopped.
class Emotes : public Component {
public:
    void HideAllEmotes(const app::Message&) { Object()->SetActive(false); }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<Emotes>& t);
};

}  // namespace battle
