/*
 * Leads a request from location to location as a small state machine. A step either begins a
 * loader or, if the request lacks that location, counts as failed at once. Its end goes into two
 * bits of the status, and UpdateState chooses the next step from the whole value or ends the plan.
 * Decides travels with each step and says whether its success or failure is also the request's.
 */
#include "assets/loading/R2_AssetUpdater.h"

#include "assets/loading/Resources2.h"
#include "assets/packs/R2_AssetBundleLoader.h"

namespace assets {

namespace {

using State = R2_UpdateState;

R2_LogLocation LogLocationOf(R2_AssetLocation location) {
    using L = R2_AssetLocation;
    if (location == L::Resources) return R2_LogLocation::Resources;
    if (location == L::StreamingAssets) return R2_LogLocation::StreamingAssets;
    if (location == L::Local) return R2_LogLocation::Local;
    return location == L::Web ? R2_LogLocation::Web : R2_LogLocation::AssetBundle;
}

}  // namespace

R2_AssetUpdater::R2_AssetUpdater(std::shared_ptr<R2_Asset> request) : updaterId((*COUNT)++), asset(std::move(request)) {
    asset->stLoadTime = Time::Real();
    if (!asset->log) asset->CreateLog(updaterId);
    if (asset->log) asset->log->updater = updaterId;
}

std::string R2_AssetUpdater::GetBasePath(R2_AssetLocation location) const {
    // A whole address needs no base, and no warning that there is none.
    if (location == R2_AssetLocation::Web && Resources2::IsAbsoluteURL(asset->assetId)) return {};
    // The request's own base goes first; the shared configuration serves only where that is empty.
    auto path = asset->customURL ? asset->customURL->GetBasePath(location) : "";
    if (path.empty()) path = config->GetBasePath(location);
    // The folder is appended without a separator, so the base must end in a slash: "web/" becomes
    // "web/Android/" on Android.
    if (location == R2_AssetLocation::Web && asset->typeT.Is<AssetBundle>()) path += R2_Engine::PlatformName() + "/";
    return path;
}

void R2_AssetUpdater::StartLoad() {
    asset->TriggerOnStart();
    if (asset->check_AssetBundle()) {
        status = State::AssetBundle;
        // This step has no bits, so the status stays AssetBundle, which matches no case in
        // UpdateState: no other location is tried after it.
        return Begin(std::make_shared<R2_AssetBundleLoader>(), R2_AssetLocation::AssetBundle, {}, {true, true});
    }
    if (asset->typeT.Is<AssetBundle>()) asset->preferLocalContent = false;

    const bool web = asset->check_Web(), local = asset->check_Local();
    if (!web && !local) return LoadEmbed({true, true});
    // A failure is final only when no other location is left: with both web and local, or with a
    // packaged file, the request has to wait for the next step.
    const Decides decides{true, web != local && !IsPackaged()};
    if (local && (!web || asset->preferLocalContent)) {
        status = State::Local;
        LoadLocal(decides);
    } else {
        status = State::Remote;
        LoadRemote(decides);
    }
}

// ---- steps

void R2_AssetUpdater::LoadLocal(Decides decides) {
    const StepBits bits{State::BL0, State::BL1, State::BL2};
    // A skipped step tells the request nothing, whatever Decides says, and the plan goes on within
    // this call.
    if (!asset->check_Local()) return EndStep(bits, false);
    Begin(std::make_shared<R2_FileIOLoader>(), R2_AssetLocation::Local, bits, decides);
}

void R2_AssetUpdater::LoadRemote(Decides decides) {
    const StepBits bits{State::BR0, State::BR1, State::BR2};
    if (!asset->check_Web()) return EndStep(bits, false);
    const auto web = std::make_shared<R2_WebLoader>();
    // The download is stored where LoadLocal looks, so that a later request can find it there.
    // Packs are left out.
    if (asset->check_Local() && !asset->typeT.Is<AssetBundle>())
        web->storeAt = R2_FileIOLoader::CachePath(GetBasePath(R2_AssetLocation::Local), asset->assetId);
    Begin(web, R2_AssetLocation::Web, bits, decides);
}

void R2_AssetUpdater::LoadEmbed(Decides decides) {
    const StepBits bits{State::E0, State::E1, State::E2};
    if (!IsPackaged()) {
        EndStep(bits, false);
        // Nothing has been tried in this case, so no loader could report the error.
        if (asset->location == R2_AssetLocation::Unknown) asset->TriggerOnError("No location to load from");
        return;
    }
    if (asset->check_Resources() && asset->check_StreamingAssets())
        Log::Warning(
            "Asset can not be in both place Resources & Streaming Assets ? What the different, then?\n"
            "Why bother moving from StreamingAssets to Resources or vice versal?");
    if (asset->check_Resources())
        return Begin(std::make_shared<R2_ResourcesLoader>(), R2_AssetLocation::Resources, bits, decides);
    const auto file = std::make_shared<R2_WebLoader>();
    file->isPackaged = true;
    Begin(file, R2_AssetLocation::StreamingAssets, bits, decides);
}

void R2_AssetUpdater::Begin(std::shared_ptr<R2_Loader> next, R2_AssetLocation location, StepBits bits,
                            Decides decides) {
    status |= bits.begun;
    loaderChanged = true;
    if (asset->log) asset->log->location = LogLocationOf(location);
    // The updater owns the loader, so a strong pointer in the loader's callbacks would keep both
    // alive in a ring.
    next->onComplete = [=, weak = weak_from_this()](const LoadedData& data) {
        const auto self = weak.lock();
        if (!self) return;
        // This may already begin the next loader or end the plan, so the request hears of its
        // result only after the plan has moved on.
        self->EndStep(bits, true);
        if (!decides.success) return;
        // Only the low three bits change, so a step under way keeps its own. Local failed,
        // packaged succeeded and web begun is 481, which becomes 484; when the web succeeds it is
        // 740, which matches no case, and the plan ends.
        self->status = (self->status & ~State::M) | State::Complete;
        self->asset->TriggerOnComplete(data);
    };
    next->onError = [=, weak = weak_from_this()](const std::string& message) {
        const auto self = weak.lock();
        if (!self) return;
        self->EndStep(bits, false);
        if (!decides.failure) return;
        self->status = (self->status & ~State::M) | State::Error;
        self->asset->TriggerOnError(message);
    };
    loader = std::move(next);
    loader->Init(asset, GetBasePath(location));
}

void R2_AssetUpdater::EndStep(StepBits bits, bool succeeded) {
    // Both bits are cleared first: E0 | E1 is 16 | 32 = 48, which would read as E2.
    status = (status & ~bits.failed) | (succeeded ? bits.succeeded : bits.failed);  // "failed" has both bits
    UpdateState();
}

void R2_AssetUpdater::UpdateState() {
    switch (status) {
        case State::L2:
            return LoadEmbed({true, !asset->check_Web()});
        case State::L2_E1:
            // The packaged file has served the request. The web is still asked, but its outcome no
            // longer counts for the request.
            return LoadRemote({false, false});
        case State::L2_E2:
            return LoadRemote({true, true});
        case State::R2:
            return LoadLocal({true, !IsPackaged()});
        case State::R2_L2:
            return LoadEmbed({true, true});
        default:  // a step has succeeded, or none is left
            return End();
    }
}

void R2_AssetUpdater::End() {
    loader = nullptr;
    ended = true;
}

}  // namespace assets
