// What the collector's client keeps from one start to the next. A file that cannot be read or written is passed over.
#pragma once
#include <deque>

#include "analytics/Room.h"

namespace analytics::CorAnalytics {

// The requests that wait, the oldest first; with storage also in a file, one a line.
class Queue {
public:
    static constexpr const char* BASENAME = "CorAnalytics_Queue.dat";

    // With storage it begins with the last lines of the file, the newest first.
    Queue(int maxCapacity, bool useStorage);

    int Count() const { return int(_queue.size()); }
    void Enqueue(const std::string& request);  // dropped when the queue is full
    const std::string& Peek() const { return _queue.front(); }
    void Dequeue();

private:
    void EnqueueFromFile();
    void AppendToFile(const std::string& request) const;
    void SaveToFile() const;
    void DeleteFile() const;

    std::string _filename;
    std::deque<std::string> _queue;
    int _maxCapacity;
    bool _useStorage;
};

// When the present or last session began and ended. It is saved at its end, and reported when the next begins.
class SessionTracking {
public:
    static constexpr const char* BASENAME = "CorAnalytics_Session.dat";

    SessionTracking();

    bool HasSession() const { return _endTime - _startTime > 1; }
    void Resume();
    void Suspend();
    std::string JSONSerialize() const;

    std::string MetricString;  // of the device, when the session began

private:
    void Load();
    void Save() const;

    std::string _filename;
    double _startTime = 0, _endTime = 0;  // seconds since 1970
};

}  // namespace analytics::CorAnalytics
