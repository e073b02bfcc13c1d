// The combo as a bar from 0 to 100, for those who draw it. Without a combo in the scene NullComboProgress stands in.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"

namespace gameplay {

class IComboProgress {
public:
    Event<float> OnProgressChanged;
    Event<> OnGradientAdvanced;  // a stage is reached
    Event<> OnGradientSkipped;
    Event<> OnProgressReset;

    virtual ~IComboProgress() = default;
    virtual float CurrentProgress() const = 0;
};

class NullComboProgress : public Tracked, public IComboProgress {
public:
    float CurrentProgress() const override { return 0; }
};

}  // namespace gameplay
