// A value that the console window shows under its name, for as long as it exists:
//
//     WatchInt tiles("tiles");
//     tiles.Value = 12;
#pragma once
#include "devtools/Room.h"
#include "engine/base/Format.h"
#include "engine/base/Ref.h"

namespace devtools {

class ConsoleWindow;

class WatchVar {
public:
    explicit WatchVar(std::string name);  // throws std::invalid_argument for a name that is taken
    virtual ~WatchVar();
    WatchVar(const WatchVar&) = delete;
    WatchVar& operator=(const WatchVar&) = delete;

    virtual std::string GetValue() const = 0;  // as it is shown

    std::string Name = "Default WatchVar";

private:
    Ref<ConsoleWindow> window;
};

template <class T>
class WatchOf : public WatchVar {
public:
    using WatchVar::WatchVar;
    std::string GetValue() const override { return ToText(Value); }

    T Value{};
};

using WatchFloat = WatchOf<float>;
using WatchInt = WatchOf<int>;
using WatchBool = WatchOf<bool>;

}  // namespace devtools
