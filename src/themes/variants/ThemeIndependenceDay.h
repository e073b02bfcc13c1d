#pragma once
#include "themes/variants/ThemeWithLoop.h"

namespace themes {

class FireworkShow;

class ThemeIndependenceDay : public ThemeWithLoop {
public:
    Ref<ClipPlayer> planes;                    // from the first star
    std::vector<Ref<FireworkShow>> fireworks;  // from the second
    float minRandomFirework = 2, maxRandomFirework = 4;

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeIndependenceDay>& t);
};

}  // namespace themes
