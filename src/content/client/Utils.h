// Small things that all of the content client leans on: where its files lie, pieces of addresses, headers, digests.
// Nothing here throws.
#pragma once
#include "content/Room.h"
#include "engine/base/Color.h"
#include "engine/base/Log.h"

namespace content {

class Utils {
public:
    static bool IsIOS();
    static bool IsAndroid();
    static bool IsIOSorAndroid() { return IsIOS() || IsAndroid(); }
    static bool IsInternetReachable();
    static std::string GetLocalIPAddress();  // "" when there is none
    static int64_t NowMs();                  // Unix time

    // ---- files

    // "content/" in the save folder, so that no name that a server chooses meets a saved game.
    static std::string GetDataPath();
    static std::string ToSavablePath(std::string_view fileName);  // a complete path stays as it is
    // Whether a name from a server may be that of a download: a plain one, and none of the client's own files.
    static bool IsDownloadName(std::string_view name);
    // Where downloads lie until they are whole.
    static std::string UnfinishedDownloadsPath() { return ToSavablePath(".unfinished"); }
    // Of a file that the game is packaged with; "" when there is none.
    static std::string GetEmbeddedMusicFilePath(std::string_view fileName);
    static std::string GetFileExtension(std::string_view path);

    // ---- addresses

    static std::string GetHost(std::string_view url);
    static std::string GetCDNInformation(std::string_view url);  // "https://songs.example"
    static bool IsValidEndpoint(std::string_view endpoint);
    // Of the tracing service, for the environment that the endpoint belongs to.
    static std::string GetDataSet(std::string_view endpoint);
    static std::string GetHoneycombKey(std::string_view endpoint);
    static std::string GetDownloadMethod();
    static std::string Cookie();  // by which the servers know the app

    // ---- texts

    static std::string RandomCode(int pairs);  // "K4" for 1, "KD42" for 2
    static std::string MaskingString(std::string_view text, int firstShowedCount, int lastShowedCount);
    static std::string GetHashSHA(std::string_view text);
    static std::string ArrayToString(const std::vector<std::string>& list, char separator, bool hasBrackets);

    // What the callback throws is logged, and the client goes on.
    template <class Call, class... Args>
    static void InvokeCallback(const Call& callback, const Args&... args) {
        try {
            if (callback) callback(args...);
        } catch (const std::exception& failure) {
            Log::Error(std::string("Your Game has an error, please check it: ") + failure.what());
        }
    }
};

class LykExtensionMethods {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    // A pair with an empty key or value is left out.
    static std::string AddQuery(std::string url, std::string_view key, std::string_view value);
    static std::string AddQuery(std::string url, const Fields& query);
    // The first of that name; "", 0 or false without one.
    static std::string Get_StringValue(const Fields& headers, std::string_view name);
    static int Get_IntValue(const Fields& headers, std::string_view name);
    static bool Get_BoolValue(const Fields& headers, std::string_view name);
};

class StringExtension {
public:
    static std::string ToColor(std::string_view text, Color color);
};

}  // namespace content
