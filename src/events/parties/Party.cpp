/*
 * Builds a party from its JSON text and keeps track of whether it runs. ParseFromJSON goes through
 * ReadParty and ReadFeature, whose helpers throw at the first thing that is wrong. Activate and
 * Deactivate write the state to the settings first and then raise their event. The condition
 * checker stands apart from this: it only sets a status and starts nothing.
 */
#include "events/parties/Party.h"

#include "analytics/store/SQLiteService.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "events/AlbumPromoFeature.h"
#include "events/SOTDFeature.h"
#include "events/parties/PartyConstants.h"

namespace events {

namespace {

// Gives every kind the same signature, so that the table below can hold plain function pointers.
template <class Feature>
Shared<BaseFeature> NewFeature() {
    return MakeShared<Feature>();
}

// The name must match exactly. A new kind of feature needs a row here, or a file that uses it is
// refused whole.
Shared<BaseFeature> FeatureOfKind(const std::string& type) {
    using C = PartyConstants;
    static constexpr std::pair<const char*, Shared<BaseFeature> (*)()> kinds[] = {
        {C::TypeSfx, NewFeature<SfxFeature>},           {C::TypeResult, NewFeature<ResultFeature>},
        {C::TypeLoading, NewFeature<LoadingFeature>},   {C::TypeAP, NewFeature<APFeature>},
        {C::TypeMainMenu, NewFeature<MainMenuFeature>}, {C::TypeSOTD, NewFeature<SOTDFeature>},
        {C::TypeAlbum, NewFeature<AlbumFeature>},       {C::TypeCrossPromo, NewFeature<AlbumPromoFeature>}};
    for (const auto& [name, make] : kinds)
        if (type == name) return make();
    throw std::runtime_error("there is no feature of the type '" + type + "'");
}

const std::vector<Json>& ListIn(const Json& object, const std::string& key) {
    if (!object[key].IsList()) throw std::runtime_error(key + " is no list");
    return object[key].Items();
}

DateTime DateIn(const Json& file, const std::string& key) {
    const auto date = DateTime::Parse(file[key].TextView(), DateTime::Zoned::KeepUtc);
    if (!date) throw std::runtime_error(key + " is no date");
    return *date;
}

Shared<BaseFeature> ReadFeature(const Json& element) {
    const auto feature = FeatureOfKind(element["type"].Text());
    feature->Read(FeatureKeys(element));
    // The bundles may be left out, but if the key is there it must hold a list.
    if (!element.Has("listBundles")) return feature;
    for (const auto& entry : ListIn(element, "listBundles")) {
        const FeatureKeys keys(entry);
        // This reference is good only until the next emplace_back, so it must not be kept beyond
        // one turn of the loop.
        const auto& bundle = feature->ListBundles.emplace_back(MakeShared<PartyBundle>());
        keys.Read("bundleName", bundle->BundleName);
        keys.Read("targetToReplace", bundle->TargetToReplace);
    }
    return feature;
}

Shared<Party> ReadParty(const std::string& text) {
    std::string problem;
    const auto file = ReadJson(text, &problem);
    if (!file) throw std::runtime_error(problem);
    std::vector<Shared<BaseFeature>> features;
    for (const auto& element : ListIn(*file, "features")) features.push_back(ReadFeature(element));

    const auto &id = (*file)["partyID"], &condition = (*file)["conditionBegin"];
    // A number will do as well as a text. The id becomes part of the settings key, so changing it
    // makes the party a new one on the device.
    if (id.IsNull() || id.IsList() || id.IsObject()) throw std::runtime_error("partyID is no single value");
    const auto party = MakeShared<Party>(id.ToText(), DateIn(*file, "startAt"), DateIn(*file, "endAt"),
                                         std::move(features), condition.IsNull() ? "" : condition.ToText());
    party->Json = text;
    // These features need the party's start or id, which are at hand only now. RefreshBg comes
    // after both have been set.
    for (const auto& feature : party->Features) {
        if (const auto daily = feature.As<SOTDFeature>()) daily->Start = party->StartAt;
        if (const auto promotion = feature.As<AlbumPromoFeature>()) {
            promotion->StartAt = party->StartAt;
            promotion->PartyId = party->Id;
            promotion->RefreshBg();
        }
    }
    return party;
}

}  // namespace

// The one place that catches, so a file is taken whole or not at all: a single bad date or feature
// costs the entire party. The log gets a shortened copy of the text.
Shared<Party> Party::ParseFromJSON(const std::string& json) {
    try {
        return ReadParty(json);
    } catch (const std::exception& failure) {
        Log::Error(std::string("Error parsing party: ") + failure.what() + ". Json: " + Shorten(json, 2000));
        return nullptr;
    }
}

Party::Party(std::string id, DateTime startAt, DateTime endAt, std::vector<Shared<BaseFeature>> features,
             std::string condition)
    : Id(std::move(id)),
      StartAt(startAt),
      EndAt(endAt),
      Features(std::move(features)),
      ConditionBegin(std::move(condition)) {}

std::string Party::Key() const { return PartyConstants::PrefPartyPrefix + Id; }

bool Party::IsActivated() const { return Settings::GetInt(Key()) == 1; }

// The party is new as long as its key has never been written, whatever value it would hold.
PartyEventArgs Party::Args() { return {Ref<Party>(this), !Settings::Has(Key())}; }

PartyEventArgs Party::Store(int isActive) {
    // Must come before SetInt, which creates the key; afterwards no party would count as new. The
    // first Activate reports true, the Deactivate that follows reports false.
    const auto args = Args();
    Settings::SetInt(Key(), isActive);
    Settings::Flush();
    return args;
}

// Stores nothing, so a party that has only been preloaded is still new when it begins.
void Party::Preload() { OnPreload.Raise(Args()); }
void Party::Activate() { OnActivate.Raise(Store(1)); }
void Party::Deactivate() { OnDeactivate.Raise(Store(0)); }

void PartyConditionChecker::CheckPartyCondition(const Party& party, DateTime now) {
    // Pending marks a check under way, and a call that arrives during it leaves at once.
    if (std::exchange(ConditionStatus, Status::Pending) == Status::Pending) return;
    // Both ends of the window belong to it. The query runs only inside the window and only if
    // there is one; a first value of 3 meets the condition, 0 does not.
    const bool isMet = now >= party.StartAt && now <= party.EndAt &&
                       (IsBlank(party.ConditionBegin) ||
                        analytics::SQLiteService::ExecuteQuery(party.ConditionBegin).GetLongValueInRow(0, 0) >= 1);
    ConditionStatus = isMet ? Status::Success : Status::Fail;
}

}  // namespace events
