/*
 * Init starts the parties of the saved list and then asks for the remote one, whose arrival clears
 * the table and begins again. Either way an address goes through Request, which finds or downloads
 * the file, and PostProcessParty, which lists the party and gives it a Schedule routine of its
 * own. That routine activates and deactivates the party, and the handlers of those events register
 * its bundles for replacement in the scene. The number of the current list ties the asynchronous
 * parts together: a download that began under an earlier number may fill the cache but adds no
 * party.
 */
#include "events/parties/PartyManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/kit/ExtendedGameObject.h"
#include "engine/base/DeviceClock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/WebRequest.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Wait.h"

namespace events {

REGISTER_COMPONENT(PartyManager);

void PartyManager::Describe(TypeBuilder<PartyManager>& t) {
    t.Base<Component>();
    t.Field<&PartyManager::enableLog>();
}

void PartyManager::OnCreate() {
    // A second manager removes itself before it subscribes to anything, so scenes and objects are
    // handled once.
    if (*instance) return Destroy(Ref<Component>(this));
    instance = Ref<PartyManager>(this);
    Scenes::KeepAcrossScenes(Object());
    Scenes::OnLoaded.Add(this, [this](const Ref<SceneObject>&) { ReplaceObjects(); });
    app::ExtendedGameObject::OnObjectInstantiated->Add(this, &PartyManager::ReplaceObjects);
    app::ExtendedGameObject::Behaviour = Ref<Component>(this);
}

DateTime PartyManager::CurrentTime() {
    // The fake time is added to whichever clock is in use, so schedules and conditions see the
    // same shifted time.
    return (getCurrentTime ? getCurrentTime() : DateTime::Now()) + (debug ? debug->FakeTime() : Span());
}

// ---- which parties there are

void PartyManager::Init(std::function<DateTime()> getCurrentTimeFunc) {
    getCurrentTime = std::move(getCurrentTimeFunc);
    debug.emplace();
    // The routines hold their parties themselves and would go on after the list is cleared, so
    // they are stopped first.
    schedules.StopRoutines();
    parties.clear();
    bundleHandler = {};
    ++listNumber;
    // Parties of the saved list still raise the processed count, but to at least 1, so it can't
    // equal 0 and they can't report the remote list as complete.
    countPartyReceived = 0;
    for (const auto& url : Cache().GetCachedPartyUrls().value_or(PartyCache::Urls())) Request(url);
    FetchRemoteList();
}

Task<> PartyManager::FetchRemoteList() {
    constexpr double goodForSeconds = 12 * 3600;  // the start has just fetched
    // Shared ownership keeps the configuration alive while this task is suspended in Fetch or
    // Activate.
    const auto remote =
        std::static_pointer_cast<RemoteConfiguration>(RemoteConfiguration::Current().shared_from_this());
    const auto token = LifeToken();
    bool hasWorked = false;
    try {
        co_await remote->Fetch(goodForSeconds).With(token);
        if (remote->LastStatus() == RemoteConfiguration::Status::Success) {
            co_await remote->Activate().With(token);
            hasWorked = true;
        }
    } catch (const std::exception& failure) {
        // A cancelled wait means that this component is gone. The exception has to leave the task
        // here, before any member is touched.
        token.ThrowIfCancelled();
        Log(std::string("no remote list: ") + failure.what());
    }
    if (!hasWorked) {
        // Without a remote list the parties of the last run simply go on.
        isInitialized = true;
        co_return;
    }
    const auto values = remote->AllValues();
    const auto* list = values.Find(debug->RemoteKey());
    // A key that is absent or no list of texts counts as an empty list, which ends the running
    // parties and is saved as such.
    TakeRemoteList(PartyCache::ReadUrls(list ? *list : "").value_or(PartyCache::Urls()));
}

void PartyManager::TakeRemoteList(const PartyCache::Urls& urls) {
    // Schedules stop before their parties are deactivated, so none can activate one again in
    // between.
    schedules.StopRoutines();
    for (const auto& party : std::exchange(parties, {}))
        if (party->IsActivated()) party->Deactivate();
    ++listNumber;
    PartyCache::SaveCachedPartyUrls(urls);
    countPartyReceived = static_cast<int>(urls.size());
    // Both counts are set before the first request, because a kept file can bring its party
    // without waiting for the web.
    countPartyProcessed = 0;
    if (urls.empty()) isInitialized = true;
    for (const auto& url : urls) Request(url);
}

// The address is taken by value, since the task outlives the loop that started it.
Task<> PartyManager::Request(std::string url) {
    if (PartyCache::PathOf(url).empty()) co_return;
    // A kept file that no longer parses falls through to the download, which then overwrites it.
    if (const auto kept = PartyCache::LoadPartyFile(url))
        if (const auto party = Party::ParseFromJSON(*kept)) co_return PostProcessParty(party);

    const int askedFor = listNumber;
    auto request = WebRequest::Get(url);
    request.Send();
    co_await request.Finished().With(LifeToken());
    if (request.Failure() != WebFailure::None) co_return Log(url + ": " + request.Error());
    const auto party = Party::ParseFromJSON(request.Body());
    if (!party) co_return;  // a network's page to sign in, for instance: the next start asks again
    // Saved only after it has parsed, and before the list number is compared: a file that comes
    // too late for this list can still serve a later run.
    PartyCache::SavePartyFile(url, request.Body());
    if (askedFor == listNumber) PostProcessParty(party);
}

void PartyManager::PostProcessParty(Shared<Party> party) {
    Log(party->ToString());
    if (const auto edited = debug->EditedParty(party->Id); !edited.empty())
        if (const auto other = Party::ParseFromJSON(edited)) party = other;

    parties.push_back(party);
    party->OnActivate.Add(this, &PartyManager::OnPartyActivate);
    party->OnDeactivate.Add(this, &PartyManager::OnPartyDeactivate);
    OnPartyReceive.Raise(party);
    // Last of these steps, so that the manager and whoever handles OnPartyReceive have subscribed
    // before the party can activate.
    schedules.RunRoutine(Schedule(party));
    if (++countPartyProcessed == countPartyReceived) isInitialized = true;
}

// ---- one party's way

Routine PartyManager::Schedule(Shared<Party> party) {
    // A party whose end has passed skips all of this, but one still marked active from an earlier
    // run is deactivated below.
    if (CurrentTime() < party->EndAt) {
        party->Preload();
        const auto untilStart = party->StartAt - CurrentTime();
        if (untilStart > Span()) co_await RealSeconds(untilStart.TotalSeconds());
        if (party->IsActivated())
            party->Activate();  // it has begun in an earlier run, but nothing of it shows in this one yet
        else
            co_await WaitForCondition(party);
        // The wait for the condition also returns when time has run out, and then there is nothing
        // to end.
        if (party->IsActivated()) co_await RealSeconds((party->EndAt - CurrentTime()).TotalSeconds());
    }
    if (party->IsActivated()) party->Deactivate();
}

Routine PartyManager::WaitForCondition(Shared<Party> party) {
    // The pause stands in the loop's step, so the continue below waits as well and doesn't spin.
    for (double pause = 2; CurrentTime() <= party->EndAt; co_await Seconds(pause)) {
        // A query that meets a write waits for the disk, which the board would feel.
        if (!IsBlank(party->ConditionBegin) && analytics::AnalyticsHelper::IsInGameplay()) continue;
        const double began = HostTime();
        party->CheckCondition(CurrentTime());
        if (party->GetConditionStatus() == PartyConditionChecker::Status::Success) co_return party->Activate();
        pause = HostTime() - began < 0.4 ? 2 : 60;  // the game stands still as long as a query runs
    }
}

void PartyManager::OnPartyActivate(const PartyEventArgs& args) {
    for (const auto& feature : args.party->Features)
        for (const auto& bundle : feature->ListBundles) bundleHandler.Register(bundle);
    // A party that is taken up again registers its bundles like a new one but isn't reported a
    // second time.
    if (args.isNew)
        analytics::AnalyticsHelper::LogEventWithAccummulatedUpdate("party_start", {{"party_id", args.party->Id}});
}

void PartyManager::OnPartyDeactivate(const PartyEventArgs& args) {
    for (const auto& feature : args.party->Features)
        for (const auto& bundle : feature->ListBundles) bundleHandler.Unregister(bundle);
}

// ---- for developers

void PartyManager::SetCheatEnabled(bool isOn) {
    if (debug) debug->SetCheatEnabled(isOn);
}

void PartyManager::SetTestPartyEnabled(int list) {
    if (debug) debug->SetTestPartyEnabled(list);
}

void PartyManager::SetFakeTime(std::string_view span) {
    if (debug) debug->SetFakeTime(span);
}

void PartyManager::ReplaceParty(const Shared<Party>& party) {
    const auto listed = std::ranges::find_if(parties, [&](const auto& other) { return other->Id == party->Id; });
    // Only the entry in the list changes; no schedule is started, and an unknown id is ignored.
    if (listed != parties.end()) *listed = party;
}

void PartyManager::SaveEditedParty(const std::string& id, std::string_view json) {
    if (debug) debug->SaveEditedParty(id, json);
}

void PartyManager::Log(const std::string& text) const {
    // Qualified, because this method hides the engine's Log inside the class.
    if (enableLog) engine::Log::Info("[PARTY] " + text);
}

}  // namespace events
