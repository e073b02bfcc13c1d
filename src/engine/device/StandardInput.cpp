/*
 * Polls a descriptor without waiting and cuts what has arrived into whole lines, keeping the
 * unfinished rest for the next call.
 */
#include "engine/device/StandardInput.h"

#include <poll.h>
#include <unistd.h>

#include "engine/base/Static.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

Static<int> inputFile{-1};
Static<std::string> unfinishedLine;

}  // namespace

void StandardInput::Listen(int file) { inputFile = file; }

std::vector<std::string> StandardInput::TakeLines() {
    pollfd waiting{.fd = inputFile, .events = POLLIN, .revents = 0};
    if (waiting.fd < 0 || poll(&waiting, 1, 0) <= 0) return {};
    // A job in the background that reads from its terminal is stopped.
    if (isatty(waiting.fd) && tcgetpgrp(waiting.fd) != getpgrp()) return {};

    std::array<char, 4096> bytes;
    const auto count = read(waiting.fd, bytes.data(), bytes.size());
    // At the end of the input or on an error listening stops, and the added line break hands out
    // the kept rest as a last line.
    if (count <= 0) inputFile = -1;
    auto lines = Split(*unfinishedLine + (count > 0 ? std::string(bytes.data(), count) : "\n"), '\n');
    unfinishedLine = lines.back().substr(0, bytes.size());
    lines.pop_back();
    return lines;
}

}  // namespace engine
