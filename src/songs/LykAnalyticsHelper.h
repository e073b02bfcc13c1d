// Tells analytics which songs players choose and which ones can't be loaded. Only in the ordinary way of play; battles,
// challenges and events count by themselves.
#pragma once
#include <string>

namespace songs {

class LykAnalyticsHelper {
public:
    static void SongClick(const std::string& songName, const std::string& unlockType, const std::string& location);
    static void GetMp3Fail(const std::string& songName, const std::string& reason);
    static void GetMIDIFail(const std::string& songName, const std::string& reason);
};

}  // namespace songs
