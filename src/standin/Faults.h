// What goes wrong on purpose, so that clients can be seen to bear it. A rule is the beginning of "service/path" and a
// fault; the newest rule that fits is used. Services know nothing of it.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"
#include "standin/Room.h"

namespace standin {

// On a socket `status` and `page` refuse the handshake; all others act on each message to the client.
struct Fault {
    double delay = 0;      // seconds by which the answer is late
    int status = 0;        // in place of the service's answer
    int cut = -1;          // bytes of the body after which the connection is closed; the whole length is told
    int stall = -1;        // bytes of the body after which nothing comes until it is healed
    bool garbage = false;  // 200 and seeded bytes, in place of the service's answer
    bool page = false;     // 200 and a page to sign in, as public networks answer everything
    bool drop = false;     // the connection is closed without an answer; a message is lost
    int times = 0;         // after so many the rule is gone; 0 is never

    bool IsAnswer() const { return status || page; }
};

class Faults {
public:
    enum class Occasion { Request, Handshake, Message };

    void Add(std::string beginning, const Fault& fault);
    // From "content/v4/search delay=3 times=2"; without a beginning it holds for all. False when it is not understood.
    bool Add(std::string_view rule);
    void Clear() { rules.clear(); }

    // Counts as one of the rule's times. When no rule fits, a fault that does nothing.
    Fault Take(std::string_view where, Occasion occasion);
    // Any bytes, or such as a text message may hold.
    std::string Garbage(bool isText);

private:
    std::vector<std::pair<std::string, Fault>> rules;
    RandomSource random{1};
};

}  // namespace standin
