// The newest lines of LogV2 over the running game, for trying something on a phone. LogV2Helper opens it where its
// scene asks for that.
#pragma once
#include <deque>

#include "app/LogV2.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace app {

class LogConsole : public Component {
public:
    void Log(LogKind kind, const std::string& category, const std::string& text);
    static void Describe(TypeBuilder<LogConsole>& t);

private:
    Ref<Label> shown;
    std::deque<std::string> lines;
};

}  // namespace app
