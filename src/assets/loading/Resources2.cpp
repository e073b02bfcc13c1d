/*
 * Moves requests from being asked for to being answered, a step at a time in OnFrame. A request
 * waits in pending, is then queued or tied to one with the same global id, gets an updater in
 * loadingList and leaves that list once its asset is done; an updater that has not ended moves on
 * to updateList. Both lists share the slots of config.maxLoaders. Old work is looked at before new
 * work is admitted, so what gets its updater in one frame begins to load in the next.
 */
#include "assets/loading/Resources2.h"

#include "app/Singletons.h"
#include "assets/loading/R2_AssetUpdater.h"
#include "assets/loading/R2_Group.h"
#include "assets/loading/R2_Routine.h"
#include "assets/packs/PackFormat.h"
#include "engine/data/Files.h"
#include "engine/data/Lzma.h"
#include "engine/task/Worker.h"

namespace assets {

REGISTER_COMPONENT(Resources2);

void Resources2::Describe(TypeBuilder<Resources2>& t) {
    t.Base<Component>();
    t.Field<&Resources2::config>();
}

Ref<Resources2> Resources2::Api() {
    // OnCreate enters the new component as _api, which is what the return below relies on.
    if (!_api && Playing())
        app::detail::MakeHost("~Resources2", app::detail::Lasting::Kept)->AddComponent<Resources2>();
    return _api;
}

void Resources2::OnCreate() {
    // A second component gives way, so the requests held by the first stay reachable.
    if (_api) return Destroy(Ref<Component>(this));
    _api = Ref(this);
    R2_AssetUpdater::config = config.urlConfig;
}

void Resources2::OnQuitApp() { R2_Log::logs->clear(); }

void Resources2::SetConfig(const R2_Config& settings, bool applyAssetUpdater) {
    config = settings;
    if (applyAssetUpdater) R2_AssetUpdater::config = config.urlConfig;
}

bool Resources2::Accepts(std::string_view id) {
    if (id.empty()) Log::Warning("id to load should not be null or empty !");
    return !id.empty() && Api();
}

void Resources2::Add(const Request& request) {
    request->CreateLog(-1);
    pending.push_back(request);
    R2_Group::Add(request);
}

// ---- each frame

void Resources2::OnFrame() {
    canDecompress = true;
    CheckUpdateList();
    CheckLoadingList();
    // Below 1 there is no cap, only ten starts a frame. With maxLoaders 5, three loading and one
    // updating, one slot is free. Without a free slot pending is left alone, so even requests that
    // memory could answer wait.
    const int freeSlots = config.maxLoaders < 1 ? 10 : config.maxLoaders - int(updateList.size() + loadingList.size());
    if (freeSlots > 0) CheckStartLoad(freeSlots);
    UpdateRoutines();
}

// The flag is cleared before Load, so a change of loader made during that call is kept for the
// next frame.
void Resources2::RunChangedLoader(R2_AssetUpdater& updater) {
    if (std::exchange(updater.loaderChanged, false) && updater.loader) RunRoutine(updater.loader->Load());
}

void Resources2::CheckUpdateList() {
    std::erase_if(updateList, [](const Updater& updater) { return updater->ended; });
    for (const auto& updater : updateList) RunChangedLoader(*updater);
}

void Resources2::CheckLoadingList() {
    // Walked backwards, so that erasing one does not shift those still to come.
    for (auto place = loadingList.size(); place-- > 0;) {
        const auto updater = loadingList[place];
        if (!updater->asset->isDone()) {
            if (updater->status == R2_UpdateState::Idle) updater->StartLoad();
            RunChangedLoader(*updater);
            continue;
        }
        loadingList.erase(loadingList.begin() + place);
        if (!updater->ended) updateList.push_back(updater);
        ShareResult(updater->asset);
    }
}

// Only a success is stored, and only if no living asset holds the id. The waiting duplicates hear
// of a failure too, and the next request for that id starts afresh.
void Resources2::ShareResult(const Request& request) {
    if (request->globalId.empty()) return;
    const auto waiting = loadingGlobalIds.extract(request->globalId);
    if (request->isComplete() && ValidateGlobalId(*request) == R2_GlobalId::NotFound) map[request->globalId] = request;
    if (!waiting) return;
    for (const auto& duplicate : waiting.mapped()) duplicate->BridgeLoad(*request);
}

void Resources2::CheckQueue() {
    const auto made = std::exchange(pending, {});
    const auto known = queue.size();
    // From newest to oldest, since the queue is served from its back: among equal priorities of
    // one batch the oldest goes first. Of several that share a new global id the newest loads, and
    // the older ones wait for it.
    for (auto place = made.size(); place-- > 0;) {
        const auto& request = made[place];
        if (request->globalId.empty()) {
            queue.push_back(request);
        } else if (const auto stored = GetAsset(request->globalId)) {
            ValidateGlobalId(*request);  // for its warning
            request->BridgeLoad(*stored);
        } else if (const auto [waiting, isFirst] = loadingGlobalIds.try_emplace(request->globalId); isFirst) {
            queue.push_back(request);
        } else {
            waiting->second.push_back(request);
        }
    }
    if (queue.size() == known) return;

    // Each priority once, for it may look at the disk.
    std::unordered_map<const R2_Asset*, int> priorities;
    for (const auto& request : queue) priorities[request.get()] = request->priority();
    // Ascending, so priorities 1, 3, 2 become 1, 2, 3 and the 3 is taken first.
    std::ranges::stable_sort(queue, {}, [&](const Request& request) { return priorities[request.get()]; });
}

void Resources2::CheckStartLoad(int count) {
    CheckQueue();
    const auto running = loadingList.size();
    for (; count > 0 && !queue.empty(); --count) {
        queue.back()->validated = true;
        // The list is walked from its end, so that is where the most urgent one stands.
        loadingList.insert(loadingList.begin() + running, std::make_shared<R2_AssetUpdater>(queue.back()));
        queue.pop_back();
    }
}

void Resources2::UpdateRoutines() {
    // A copy, since a routine may start or end others while it runs; one that has ended meanwhile
    // is skipped.
    for (const auto& routine : std::vector(routines)) {
        if (routine->isDone()) continue;
        Guarded([&] { routine->_willStart ? routine->StartRoutine() : routine->Update(); });
    }
}

// ---- what has been loaded under a global id

R2_GlobalId Resources2::ValidateGlobalId(const R2_Asset& request) const {
    if (request.globalId.empty()) return R2_GlobalId::None;
    const auto stored = GetAsset(request.globalId);
    if (!stored) return R2_GlobalId::NotFound;
    if (&stored->typeT == &request.typeT && stored->assetId == request.assetId) return R2_GlobalId::Valid;
    Log::Warning(Format("Duplicated globalId <{0}> found with \n{1} url={2}{3} url={4}", request.globalId,
                        stored->typeT.name, stored->assetId, request.typeT.name, request.assetId));
    return R2_GlobalId::Invalid;
}

// One whose asset has been destroyed is loaded anew.
std::shared_ptr<R2_Asset> Resources2::GetAsset(const std::string& globalId) {
    if (!_api) return nullptr;
    const auto stored = _api->map.find(globalId);
    return stored != _api->map.end() && stored->second->loadedData ? stored->second : nullptr;
}

void Resources2::ClearGlobalList() {
    if (_api) _api->map.clear();
}

// ---- packs as their server has them

bool Resources2::IsAbsoluteURL(std::string_view url) {
    return std::ranges::any_of(std::array<std::string_view, 4>{"file://", "http://", "https://", "jar:"},
                               [&](auto scheme) { return EqualIgnoringCase(url.substr(0, scheme.size()), scheme); });
}

void Resources2::Crypt(std::string& bytes, std::string_view key) { Scramble(bytes, key); }

std::optional<Task<bool>> Resources2::DeCompress(std::string source, std::string target) {
    // The frame's turn is used up here, even if the file later cannot be read; OnFrame gives it
    // back.
    if (!Api() || !std::exchange(_api->canDecompress, false)) return std::nullopt;
    return OnWorker([=] {
        const auto plain = UnpackLzma(Files::Read(source).bytes);
        return plain && Files::Write(target, *plain);
    });
}

Task<bool> Resources2::Compress(std::string source, std::string target) {
    return OnWorker([=] {
        const auto plain = Files::Read(source);
        // Empty stands for failure: a source that cannot be read leaves the target unwritten.
        const auto packed = plain ? PackLzma(plain.bytes) : "";
        return !packed.empty() && Files::Write(target, packed);
    });
}

}  // namespace assets
