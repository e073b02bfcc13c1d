// How fast the sound device really runs. Its seconds are a little longer or shorter than the computer's, and after
// three minutes notes and music would lie a hundredth apart. The sound thread reports each of its callbacks here;
// the frame clock follows, so that the board, which never asks where the music is, stays with it.
#pragma once
#include <array>
#include <atomic>
#include <cstdint>
#include <deque>

namespace engine {

// Seconds since the program started, on a clock that never jumps. From any thread.
double HostTime();

class DeviceClock {
public:
    // From the sound thread, once a callback, before it fills its buffer; never waits. Samples are those that the
    // device has been given before this buffer, since it was opened.
    void Report(int64_t samplesBefore, int rate, double hostTime);

    // The main thread takes in what was reported. False until there is a device.
    bool Update();
    // The device has been closed: frames go by the host's time again. After the last report.
    void Close();
    // What to add to host time to get the device's own seconds (samples given / rate).
    double Offset() const { return offset; }

private:
    struct Reading {
        double host, offset;
    };
    void Take(Reading reading);

    // A ring that one thread fills and one empties.
    std::array<Reading, 256> reports;
    std::atomic<uint32_t> written{0}, read{0};

    std::deque<Reading> largest;  // of the last seconds, falling: the front one counts
    double offset = 0;
};

}  // namespace engine
