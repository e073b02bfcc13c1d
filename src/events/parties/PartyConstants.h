// Names that the party system shares with remote config, the settings and the save folder.
#pragma once
#include "engine/data/Files.h"
#include "events/Room.h"

namespace events {

struct PartyConstants {
    using Name = const char*;

    // Remote values that list the addresses of party files.
    static constexpr Name RemotePartyIDs = "PARTY_EVENT";
    static constexpr Name RemotePartyIDs_test = "PARTY_EVENT_Staging";
    static constexpr Name RemotePartyIDs_dev = "PARTY_EVENT_Test";

    static constexpr Name PrefPartyPrefix = "party_active_";
    static constexpr Name LocalPartyPrefix = "party_fakedata_";
    static constexpr Name PrefPartyCheat = "party_cheat_enable";
    static constexpr Name PrefPartyCheatTime = "party_cheat_timespan";
    static constexpr Name PrefPartyTestConfig = "party_test_config";

    static constexpr Name TypeSfx = "Sfx", TypeResult = "Result", TypeLoading = "Loading", TypeAP = "Ap",
                          TypeMainMenu = "Main_menu", TypeSOTD = "Sotd", TypeAlbum = "Discover_album",
                          TypeCrossPromo = "CrossPromo";

    static std::string PartyCachePath() { return Files::Persistent("partyList"); }
    static std::string PartyDataDirectory() { return Files::Persistent("Party"); }
    static std::string CachedAssetListPath() { return Files::Persistent("partyPreloadAssetList"); }
};

}  // namespace events
