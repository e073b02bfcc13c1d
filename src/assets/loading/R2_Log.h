// What became of each request of Resources2, for developers: when it was made, begun and ended, by which loader and
// with which result. A record tells of the first loader only. The list grows until the game ends.
#pragma once
#include "assets/Room.h"
#include "engine/base/Static.h"

namespace assets {

enum class R2_LogStatus : int { QUEUE, START, COMPLETE, ERROR };
enum class R2_LogLocation : int { None, Resources, StreamingAssets, Local, Web, AssetBundle };
void Describe(EnumBuilder<R2_LogStatus>& e);
void Describe(EnumBuilder<R2_LogLocation>& e);

struct R2_Log {
    static inline Static<bool> ENABLE_LOG{true};
    static inline Static<bool> needSort;  // the list has changed
    static inline Static<std::vector<Shared<R2_Log>>> logs;

    // A new one, at the end of the list.
    static Shared<R2_Log> Make();
    std::string ToString() const;

    std::string id, url, typeT;
    float createTime = 0, startTime = 0, finishTime = 0;  // seconds since the start
    R2_LogStatus status = R2_LogStatus::QUEUE;
    R2_LogLocation location = R2_LogLocation::None;
    std::string errorMessage;
    int priority = 0;
    std::string hash128;
    bool preferLocal = false;
    std::string globalId, localId;
    int updater = -1;  // until the request is started
    std::string loader;
    float progress = 0;
    bool expand = false;
};

}  // namespace assets
