/*
 * Turns written lines into timed steps and plays them as touches, keys, typed text and pictures.
 * Read parses and sorts the steps; BeforeFrame carries out those that are due, and AfterFrame
 * writes the pictures they asked for. The two must enclose the drawing of a frame, and the times
 * given to BeforeFrame must not run backwards, since steps are passed only once. Fingers still to
 * be lifted are carried from one frame to a later one.
 */
#include "engine/app/Script.h"

#include <sstream>

#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/draw/Screen.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Touches.h"

namespace engine {

namespace {

// In seconds: about three frames at 60 a second.
constexpr double TapLength = 0.05;

// No count may exceed 2, as Read keeps the numbers in an array of two. A finger's number is
// optional and not counted.
constexpr std::pair<std::string_view, int> commands[] = {  // with how many numbers at least
    {"tap", 2},   {"press", 2},  {"move", 2}, {"release", 0}, {"picture", 0},   {"back", 0},
    {"pause", 0}, {"resume", 0}, {"quit", 0}, {"type", 0},    {"backspace", 0}, {"enter", 0}};

// Scripts count y downwards and the engine upwards: on a picture 2340 high, 1200 becomes 1140.
Vector2 FromUpperLeft(float x, float y) { return {x, static_cast<float>(Screen::Height()) - y}; }

void Feed(int finger, FingerReport::Kind kind, Vector2 place) { Touches::Feed({finger, kind, place}); }

}  // namespace

// Stops at the first mistake. The steps before it have been added by then but not sorted, so a
// script that failed here is not to be played.
std::string Script::Read(std::string_view text) {
    std::istringstream lines{std::string(text)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        line = line.substr(0, line.find("//"));
        for (std::size_t end = 0; !line.empty(); line.erase(0, end)) {
            // A sign between two blanks parts steps; within a word it belongs to the name of a file.
            end = std::min(line.find(" / "), line.size());
            const std::string part = line.substr(0, end);
            // Skips the three signs of the separator, but never beyond the end: "1 quit / 2 dance"
            // gives "1 quit" and leaves "2 dance".
            end = std::min(end + 3, line.size());
            std::istringstream words(part);
            double time = 0;
            std::string command;
            // A part of nothing but blanks, such as an empty line or what stands before a comment,
            // is passed over.
            if (!(words >> time)) {
                if (part.find_first_not_of(" \t\r") == part.npos) continue;
                return "line " + std::to_string(number) + " begins with no time";
            }
            words >> command;
            const auto known = std::find_if(std::begin(commands), std::end(commands),
                                            [&](const auto& one) { return one.first == command; });
            float numbers[2];
            bool isComplete = known != std::end(commands);
            for (int i = 0; isComplete && i < known->second; ++i) isComplete = static_cast<bool>(words >> numbers[i]);
            if (!isComplete) return "line " + std::to_string(number) + ": \"" + command + "\" is not understood";
            std::string rest;
            for (std::getline(words, rest); !rest.empty() && std::isspace(static_cast<unsigned char>(rest.front()));)
                rest.erase(0, 1);
            // The numbers have been read out of the stream, so they are put back before the rest,
            // where BeforeFrame reads them again.
            if (known->second == 2) rest = std::to_string(numbers[0]) + " " + std::to_string(numbers[1]) + " " + rest;
            Add(time, command + " " + rest);
        }
    }
    // BeforeFrame stops at the first step that is not yet due, so the order must be that of time.
    // Steps of the same time keep the order in which they were written.
    std::stable_sort(steps.begin(), steps.end(), [](const Step& a, const Step& b) { return a.time < b.time; });
    return {};
}

void Script::BeforeFrame(double time) {
    // Lifts come before new steps, so a finger whose tap has ended is up before it is pressed
    // again.
    std::erase_if(lifts, [&](const auto& lift) {
        if (lift.first > time) return false;
        Feed(lift.second, FingerReport::Up, fingers[lift.second]);
        return true;
    });
    for (; next < steps.size() && steps[next].time <= time; ++next) {
        std::istringstream words(steps[next].command);
        std::string command;
        words >> command;
        if (command == "picture") {
            std::string file;
            std::getline(words, file);
            pictures.emplace_back(Trim(file));
            Screen::Forget();  // of a frame that a window has shown already, nothing may be left to take
            continue;
        }
        if (command == "type") {
            InputField::Feed(std::string(Trim(steps[next].command.substr(command.size()))));
            continue;
        }
        if (command == "backspace") InputField::Feed(EditKey::Backspace);
        if (command == "enter") InputField::Feed(EditKey::Enter);
        if (command == "back") {
            Touches::FeedKey(Key::Back, true);
            Touches::FeedKey(Key::Back, false);
        }
        if (command == "pause" || command == "resume") App::PauseApp(command == "pause");
        if (command == "quit") App::Quit();

        float x = 0, y = 0;
        int finger = 0;
        if (command == "release") {
            words >> finger;
            // The finger goes up in the next frame, not in this one: a press and a release that
            // fall due together still span a frame.
            lifts.emplace_back(time, finger);
            continue;
        }
        // Commands without a place end here.
        if (!(words >> x >> y)) continue;
        words >> finger;
        // Kept for the lift, which names no place of its own.
        fingers[finger] = FromUpperLeft(x, y);
        Feed(finger, command == "move" ? FingerReport::Move : FingerReport::Down, fingers[finger]);
        // Counted from the frame and not from the step, so a tap that a slow frame delays is not
        // shortened.
        if (command == "tap") lifts.emplace_back(time + TapLength, finger);
    }
}

void Script::AfterFrame() {
    // The list is emptied first, so the next frame does not take these pictures again. One failure
    // does not keep the others from being written.
    for (const auto& file : std::exchange(pictures, {})) {
        const auto picture = WritePng(Screen::Take());
        const auto written = picture.empty() ? FileResult{FileFailure::Other, file + ": nothing was drawn"}
                                             : Files::Write(file, picture);
        if (written) continue;
        Log::Error("The picture was not written: " + written.message);
        hasFailed = true;
    }
}

}  // namespace engine
