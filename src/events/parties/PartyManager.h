// Runs the parties. It reads their addresses from remote config, gets each file from the device or the web, and keeps
// each one's schedule: preloaded before its start, begun once its condition holds, ended at its end.
//
// It stands among the kept services and does nothing until the start calls Init. The parties of the last run go on at
// once; when the remote list has come, they end and those of the list take over. PartyListener applies their features.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "events/parties/Party.h"
#include "events/parties/PartyBundleHandler.h"
#include "events/parties/PartyCache.h"
#include "events/parties/PartyDebug.h"

namespace events {

class PartyManager : public Component {
public:
    static Ref<PartyManager> Instance() { return *instance; }  // none in a game without it

    // Without a function the device's clock counts.
    void Init(std::function<DateTime()> getCurrentTimeFunc);
    DateTime CurrentTime();
    // Every party of the remote list is there, or no list could be had.
    bool IsInitialized() const { return isInitialized; }
    const std::vector<Shared<Party>>& Parties() const { return parties; }
    Event<Shared<Party>> OnPartyReceive;

    const std::set<std::string>& CachedAssets() { return Cache().CachedAssets(); }
    void AddPreloadUrl(const std::string& url) { Cache().AddCachedAssetUrl(url); }

    // ---- for developers; without effect before Init
    bool CheatEnabled() const { return debug && debug->CheatEnabled(); }
    void SetCheatEnabled(bool isOn);
    int TestPartyEnabled() const { return debug ? debug->TestPartyEnabled() : 0; }
    void SetTestPartyEnabled(int list);
    void SetFakeTime(std::string_view span);
    void ReplaceParty(const Shared<Party>& party);  // in the list, the first of its id
    void SaveEditedParty(const std::string& id, std::string_view json);
    void Log(const std::string& text) const;
    bool enableLog = false;

    void OnCreate() override;
    void OnDestroy() override { schedules.StopRoutines(); }
    static void Describe(TypeBuilder<PartyManager>& t);

private:
    PartyCache& Cache() { return cache ? *cache : cache.emplace(); }
    Task<> FetchRemoteList();
    void TakeRemoteList(const PartyCache::Urls& urls);
    Task<> Request(std::string url);
    void PostProcessParty(Shared<Party> party);
    void OnPartyActivate(const PartyEventArgs& args);
    void OnPartyDeactivate(const PartyEventArgs& args);
    Routine Schedule(Shared<Party> party);
    Routine WaitForCondition(Shared<Party> party);
    void ReplaceObjects() { bundleHandler.FindAndReplaceOnce(*this); }

    static inline Static<Ref<PartyManager>> instance;
    std::function<DateTime()> getCurrentTime;
    std::optional<PartyDebug> debug;
    std::optional<PartyCache> cache;
    PartyBundleHandler bundleHandler;
    std::vector<Shared<Party>> parties;
    RoutineHost schedules;
    int listNumber = 0;  // a download for an earlier list brings no party
    int countPartyReceived = 0, countPartyProcessed = 0;
    bool isInitialized = false;
};

}  // namespace events
