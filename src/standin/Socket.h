// A service's end of one WebSocket, for text messages. The service sets the two handlers when it is given the socket;
// they are dropped when it has ended, so they may hold it.
#pragma once
#include <functional>
#include <string>

#include "standin/Call.h"

namespace standin {

class Socket {
public:
    virtual ~Socket() = default;

    // Neither calls a handler before it returns. Both do nothing once the socket is closed.
    virtual void Send(std::string text) = 0;
    // What was sent before still arrives.
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;

    std::function<void(const std::string& text)> OnMessage;
    std::function<void()> OnClose;  // once, whichever side has closed it

    Call call;  // that opened it
};

}  // namespace standin
