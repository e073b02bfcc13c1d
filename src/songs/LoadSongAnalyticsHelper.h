// Where the loading of songs, charts and themes says how it went. Nobody listens.
#pragma once
#include <string_view>

namespace songs {

class LoadSongAnalyticsHelper {
public:
    static void LoadSongStart(std::string_view, bool) {}
    static void LoadSongSuccess(std::string_view, bool, float, int, int) {}
    static void LoadSongFail(std::string_view, bool, float, int, int, std::string_view) {}
    static void LoadMidiStart(std::string_view, bool) {}
    static void LoadMidiSuccess(std::string_view, bool, float, int, int) {}
    static void LoadMidiFail(std::string_view, bool, float, int, int, std::string_view) {}
    static void LoadAssetStart(std::string_view, bool) {}
    static void LoadAssetSuccess(std::string_view, bool, float, int, int) {}
    static void LoadAssetFail(std::string_view, bool, float, int, int, std::string_view) {}
};

}  // namespace songs
