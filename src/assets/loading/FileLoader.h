// Gets one file from the first of several places that has it: a server, what the server sent last time, what the game
// is packaged with.
//
//     FileLoader::Create()
//         .AddUrlSource(address, cachePath)
//         .AddFileSource(cachePath)
//         .AddResourceSource("song-metadata")
//         .WithSuccessCallback({this, &SongList::Read})
//         .WithErrorCallback({this, &SongList::OnError})
//         .Load();
//
// One of the two callbacks comes, once; the error is that of the last place. A server is asked only for what is newer
// than the copy here, or without a copy for what is at most a year old, and "nothing newer" passes the question on. So
// a packaged file should end the row.
//
// Servers and networks also answer with what is no such file: a page to sign in, half a table. WithReader names who can
// tell. What he refuses is not kept, and a copy that he refuses counts as missing.
#pragma once
#include "assets/Room.h"
#include "engine/scene/Component.h"

namespace assets {

class FileLoader {
public:
    // Why, and a code: 0 refused by the reader, 3 no such file, 4 not packaged, 5 no places given, else the status that
    // the server answered.
    using OnError = Callback<std::string, std::int64_t>;

    static FileLoader Create() { return {}; }

    // The callback of the place that had the file runs after the success callback. What a server sends is unpacked,
    // unless useRawData says otherwise, and kept at localCachePath.
    FileLoader& AddUrlSource(std::string url, std::string localCachePath, Callback<> callback = {},
                             bool useRawData = false);
    FileLoader& AddFileSource(std::string filePath, Callback<> callback = {});
    FileLoader& AddResourceSource(std::string resourcePath, Callback<> callback = {});
    // Is given what each place has, one after the other, until it answers that it could use it.
    using Reader = std::function<Task<bool>(std::string bytes)>;
    FileLoader& WithReader(Reader reader);
    FileLoader& WithSuccessCallback(Callback<std::string> callback);
    FileLoader& WithErrorCallback(OnError callback);

    // A load that has a host ends with it, and then calls nobody.
    void Load(const Ref<Component>& host = {}) const;

    struct Answer {
        std::string bytes;
        std::string error;  // "" when there is none
        std::int64_t code = 0;
        int place = -1;         // which of the places it comes from, in the order in which they were added
        std::string date = "";  // as its server told it
    };
    // The same for code that waits: no callback comes.
    Task<Answer> Ask() const { return AskAll(*this); }

private:
    struct Source {
        std::function<Task<Answer>()> ask;
        Callback<> onSuccess;
        std::string download, copy;  // where to keep what comes from here, or the kept file that this place is
    };
    static Task<Answer> AskServer(std::string url, std::string cachePath, bool useRawData);
    static Task<Answer> ReadFile(std::string path);
    static Task<Answer> ReadResource(std::string name);
    static Task<Answer> AskAll(FileLoader loader);
    static Routine Report(FileLoader loader);

    std::vector<Source> sources;
    Reader reader;
    Callback<std::string> onSuccess;
    OnError onError;
};

}  // namespace assets
