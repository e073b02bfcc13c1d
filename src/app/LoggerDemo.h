// Fills a log console with something to look at: now and then a line of any kind.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

class LoggerDemo : public Component {
public:
    float m_msgInterval = 5;  // seconds

    void OnStart() override;
    static void Describe(TypeBuilder<LoggerDemo>& t);

private:
    Routine WriteLines();
};

}  // namespace app
