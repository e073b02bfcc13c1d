// What stands behind the handles Tween and Sequence. States are used again when a tween has ended, so a running one
// costs no memory, and their addresses stay.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class TweenState {
public:
    static TweenState& Make(const Ref<Tracked>& owner, const Ref<Tracked>& target);
    // Once a frame, with what has passed of game and real time.
    static void StepAll(double game, double real);
    static void Clear();
    static std::vector<TweenState*> Running();  // but parts

    Tween Handle() { return Tween(*this); }
    double Total() const;  // with its delay and all passes
    void Complete();
    void Finish();
    void Rewind();
    void GoOn(bool forwards);

    enum class Passed : std::uint8_t { No, Partly, Yes };
    struct Part {
        double start = 0, length = 0;
        TweenState* tween = nullptr;  // else a call
        Handler<void()> call;
        Passed passed = Passed::No;
    };
    void Add(Part part);

    std::uint64_t number = 0;  // 0: ended
    Ref<Tracked> owner;
    Ref<Tracked> target;
    const TweenTarget* how = nullptr;  // else `step`, else a sequence
    Handler<void(double)> step;
    TweenNumbers from, to;

    double delay = 0;
    double duration = 0;
    double place = 0;  // in seconds, from 0 to Total()
    int loops = 1;
    Loops loopKind = Loops::Restart;
    Ease ease = Ease::Unset;
    float easeShape = 0;
    std::shared_ptr<const Curve> curve;
    std::int64_t frame = 0;  // moves only in later ones

    bool isSequence = false;
    bool isPart = false;  // of a sequence
    bool hasFrom = false;
    bool isRelative = false;
    bool hasBegun = false;
    bool isPlaying = true;
    bool isBackwards = false;
    bool isComplete = false;
    bool isKept = false;
    bool inRealTime = false;

    Handler<void()> onStep, onComplete, onKill;
    std::string id;

    std::vector<Part> parts;  // by their start
    double lastStart = 0;
    int pass = 0;  // where the parts stand
    double passPlace = 0;

private:
    void Advance(double seconds);
    void Arrive();
    void GoTo(double newPlace, bool quiet);
    void Begin();
    double Shaped(double share) const;
    void Apply(double share, int passes);
    void WalkParts(double newPlace, bool quiet);
    void GoToPass(int newPass, double newPlace, bool quiet);
    void RewindParts();
    void Free();
};

}  // namespace engine
