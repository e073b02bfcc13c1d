// Reads a long table beside the running game:
//
//     FileHelpersThread::LoadFromString<ConfigSongPack>(text, {this, &Packs::OnRead});
#pragma once
#include "assets/Room.h"
#include "engine/task/Worker.h"

namespace assets {

class FileHelpersThread {
public:
    // T is a configuration table. It comes on the main thread, a frame later at the earliest.
    template <class T>
    static Task<> LoadFromString(std::string content, Callback<Shared<T>> callback) {
        if (content.empty()) co_return;
        const auto table = co_await OnWorker([content = std::move(content)] {
            auto read = MakeShared<T>();
            read->AppendConfigFromData(content);
            return read;
        });
        callback(table);
    }
};

}  // namespace assets
