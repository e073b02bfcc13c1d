// A player written down: what fingers do and when pictures are taken, for trying a screen without touching it.
//
//     1.5  tap 540 1200         // seconds since the start; pixels from the upper left, as pictures show them
//     2    press 270 900 / 2.4 move 600 900 / 2.5 release
//     3    picture home.png
//     4    back                 // also: pause, resume, quit
//     5    type Für Elise       // into the field that has the keyboard; also: backspace, enter
//
// A second finger is named behind its place: "press 800 900 1".
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Script {
public:
    // The first line that cannot be read, in words; empty when all is well.
    std::string Read(std::string_view text);
    void Add(double time, std::string command) { steps.push_back({time, std::move(command)}); }

    // Does what is due; pictures are taken after the frame has been drawn.
    void BeforeFrame(double time);
    void AfterFrame();
    bool TakesPicture() const { return !pictures.empty(); }  // of the present frame
    bool HasFailed() const { return hasFailed; }             // a picture could not be written
    bool IsDone() const { return next >= steps.size() && lifts.empty(); }

private:
    struct Step {
        double time;
        std::string command;
    };
    std::vector<Step> steps;
    std::size_t next = 0;
    bool hasFailed = false;
    std::vector<std::string> pictures;
    std::map<int, Vector2> fingers;
    std::vector<std::pair<double, int>> lifts;  // taps end a moment after they began
};

}  // namespace engine
