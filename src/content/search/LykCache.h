// The rows of a search that is read page by page, with how far it has come.
#pragma once
#include "content/Room.h"
#include "engine/base/Number.h"
#include "songs/ConfigSongDataItem.h"

namespace content {

struct LykCache {
    std::vector<Shared<songs::ConfigSongDataItem>> rows;
    int64_t lastCacheTime = 0;
    bool isCompleted = false;
    int failedParseItemCount = 0;
    std::string nextPageToken;

    void Clear() { *this = {}; }
    int Total() const { return int(rows.size()) + failedParseItemCount; }
};

struct StringUtility {
    static int ToInt(std::string_view text) { return ParseInt(text).value_or(0); }
};

}  // namespace content
