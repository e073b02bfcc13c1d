/*
 * Makes the log records of requests and turns them into text.
 */
#include "assets/loading/R2_Log.h"

namespace assets {

void Describe(EnumBuilder<R2_LogStatus>& e) {
    using enum R2_LogStatus;
    e.Values<QUEUE, START, COMPLETE, ERROR>();
}

void Describe(EnumBuilder<R2_LogLocation>& e) {
    using L = R2_LogLocation;
    e.Values<L::None, L::Resources, L::StreamingAssets, L::Local, L::Web, L::AssetBundle>();
}

Shared<R2_Log> R2_Log::Make() {
    needSort = true;
    // The caller shares the record with the list, so what it writes later shows up there.
    return logs->emplace_back(MakeShared<R2_Log>());
}

std::string R2_Log::ToString() const {
    // The placeholders go by position, not by order: {10} is the updater. A new argument belongs
    // at the end, or the numbers shift.
    return Format(
        "[updater={10} id={0}] status={1} typeT={2}\n{3}\ncreateTime={4} startTime={5} finishTime={6} \n{7}\n"
        "priority={8} hash={9} loader={11} location={12}",
        id, status, typeT, url, createTime, startTime, finishTime, errorMessage, priority, hash128, updater, loader,
        location);
}

}  // namespace assets
