// Texts that look after themselves: the game's version, a countdown in seconds, and a text of the world that shrinks.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Label;
class WorldText;
}  // namespace engine

namespace navigation {

class VersionLabel : public Component {
public:
    Ref<Label> lbVersion;

    void OnStart() override;
    static void Describe(TypeBuilder<VersionLabel>& t);
};

// "3s", "2s", "1s", "0s".
class UITimer : public Component {
public:
    Ref<Label> countText;
    Event<> OnRun;  // it begins to count
    Event<> OnComplete;
    float timer = 0;  // seconds that are left
    float countdownTime = 0;
    bool isComplete = false;
    bool shouldStart = false;

    void Init(float time, bool run);
    void Run();

    void OnFrame() override;
    static void Describe(TypeBuilder<UITimer>& t);

private:
    void ShowTime();
};

// Goes by the number of characters, each time it is enabled.
class BestFitTextMesh : public Component {
public:
    int defineLength = 0;     // characters that fit at full size
    Ref<WorldText> textMesh;  // the one on its object where none is set
    float ratio = 0.95f;

    void Refresh();

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    static void Describe(TypeBuilder<BestFitTextMesh>& t);

private:
    float cacheFontSize = 0;
};

}  // namespace navigation
