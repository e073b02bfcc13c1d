// A row of bars that wave by themselves, along a sine and not by the music, and grow taller while tiles are played.
#pragma once
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

// One bar: segments above and below its middle, the nearest first.
class SpectrumContent : public Component {
public:
    enum Mode { Split = 0, Mirror = 1, AtRandom = 2 };

    std::vector<Ref<SpriteRenderer>> listTop, listBot;
    int numContent = 4;  // at most so many of each half are lit

    void Show(float val, int maxExclusive, int mode, float mode2_delay);  // val from -1 to 1
    void PlayEffect(int numShowTop, int numShowBot);
    static void Describe(TypeBuilder<SpectrumContent>& t);

private:
    int showTop = 0, showBot = 0;
    double lastTime = 0;  // of the last random change
};

class SpectrumController : public Component {
public:
    std::vector<Ref<SpectrumContent>> listContent;  // else made from the first child
    float size = 85;                                // between two bars
    float speed = 20;                               // degrees a second
    float step = 40;                                // degrees from bar to bar
    int mode = SpectrumContent::Mirror;
    float mode2_delay = 0.5f;  // seconds, as the next two
    float changeModeDuration = 3;
    float hitDuration = 1;  // a release before so long after the last touch leaves the bars tall
    bool shouldRandomMode = true;

    void NoteTouch(bool touchOn, bool forceEnd);
    void PlaySpectrum() { isHit = true; }
    bool IsHit() const { return isHit; }
    void InitContent();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SpectrumController>& t);

private:
    bool isHit = false;
    float angle = 0;
    float changeModeElaspedTime = 0;
    double cacheTime = 0;
};

}  // namespace themes
