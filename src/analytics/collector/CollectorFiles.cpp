/*
 * Keeps the waiting requests and the times of the session in two text files, which the
 * constructors read at the next start. For the queue, the list in memory is what counts: adding a
 * request appends one line to the file, while removing one writes the file anew. The session's
 * file is written only when a session ends.
 */
#include "analytics/collector/CollectorFiles.h"

#include "analytics/collector/CollectorRecords.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"

namespace analytics::CorAnalytics {

namespace {

std::vector<std::string> ReadLines(const std::string& path) {
    auto lines = Split(Files::Read(path).bytes, '\n');
    // A text that ends with a line break leaves an empty piece behind the last one, which is no
    // line. back() needs at least one piece, even from an empty file.
    if (lines.back().empty()) lines.pop_back();
    return lines;
}

}  // namespace

Queue::Queue(int maxCapacity, bool useStorage)
    : _filename(Files::Persistent(BASENAME)), _maxCapacity(maxCapacity), _useStorage(useStorage) {
    if (_useStorage) EnqueueFromFile();
}

void Queue::Enqueue(const std::string& request) {
    if (Count() >= _maxCapacity) return;
    _queue.push_back(request);
    if (_useStorage) AppendToFile(request);
}

void Queue::Dequeue() {
    if (_queue.empty()) return;
    _queue.pop_front();
    if (_useStorage) SaveToFile();
}

void Queue::EnqueueFromFile() {
    const auto lines = ReadLines(_filename);
    // Lines a, b, c and a capacity of 2 give the queue c, b. The file still holds a until the next
    // Dequeue writes it anew.
    for (auto line = lines.rbegin(); line != lines.rend() && Count() < _maxCapacity; ++line) _queue.push_back(*line);
}

void Queue::AppendToFile(const std::string& request) const { Files::Append(_filename, request + '\n'); }

void Queue::SaveToFile() const {
    if (_queue.empty()) return DeleteFile();
    std::string text;
    for (const auto& request : _queue) text.append(request).push_back('\n');
    Files::Write(_filename, text);
}

void Queue::DeleteFile() const { Files::Delete(_filename); }

SessionTracking::SessionTracking() : _filename(Files::Persistent(BASENAME)) { Load(); }

void SessionTracking::Resume() { _startTime = Utils::GetCurrentTime(); }

void SessionTracking::Suspend() {
    _endTime = Utils::GetCurrentTime();
    Save();
}

std::string SessionTracking::JSONSerialize() const {
    return "{\"_start\":" + ToText(ToLong(_startTime)) + ",\"_end\":" + ToText(ToLong(_endTime)) + "}";
}

void SessionTracking::Load() {
    const auto lines = ReadLines(_filename);
    // Without both lines the times stay 0, so HasSession is false and nothing is reported.
    if (lines.size() < 2) return;
    _startTime = ParseDouble(lines[0]).value_or(0);
    _endTime = ParseDouble(lines[1]).value_or(0);
    if (lines.size() > 2) MetricString = lines[2];
}

void SessionTracking::Save() const {
    // The metrics are JSON, in which line breaks are escaped, so they fill just one line, as Load
    // expects.
    Files::Write(_filename, Format("{0}\n{1}\n{2}\n", _startTime, _endTime, MetricString));
}

}  // namespace analytics::CorAnalytics
