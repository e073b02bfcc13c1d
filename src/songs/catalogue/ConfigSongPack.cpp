/*
 * Turns the rows of the pack table into albums with songs and decides which packs are on offer. A
 * pack starts with ids as text; they are split at the first request, then looked up in the main
 * catalogue, which must be loaded before songs can be attached. Lookups walk the table and take
 * the first match. The turn of the popular packs is kept in Settings, so asking for the active
 * ones can also change which one is current.
 */
#include "songs/catalogue/ConfigSongPack.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace songs {

using config::GameConst;

namespace {

int PositionOf(const ConfigSongPack::Row& pack) { return pack->position; }

}  // namespace

void Describe(EnumBuilder<TypesPack>& e) {
    using enum TypesPack;
    e.Values<NONE, CASH, DIAMOND, FREE, VIP>();
}

// In the order of the table's columns.
void ConfigSongPackItem::Describe(TypeBuilder<ConfigSongPackItem>& t) {
    using C = ConfigSongPackItem;
    t.Fields<&C::id, &C::position, &C::albumName, &C::description, &C::backgroundUrl, &C::priceIAP>();
    t.Field<&C::priceDiamond>().Empty("0");
    t.Fields<&C::eventName, &C::str_songID, &C::str_typeP>();
    t.Field<&C::trialTime>().Empty("0");
    t.Field<&C::group_pack>().Empty("NORMAL");
    t.Field<&C::countDownTime>().Empty("3");
    t.Field<&C::priceET>().Empty("0");
    t.Fields<&C::coverimage, &C::trialimage, &C::backgroundUrlspecial, &C::country, &C::str_promoteSongIds>();
}

// Split once. FindSongs and ValidateSongIDs shorten this list later, while str_songID keeps the
// full text.
const std::vector<std::string>& ConfigSongPackItem::SongIDs() {
    if (!songIDs) songIDs = ConfigSongDataItem::GetStringFromString(str_songID);
    return *songIDs;
}

const std::vector<std::string>& ConfigSongPackItem::PromoteSongIds() {
    if (!promoteSongIds) promoteSongIds = ConfigSongDataItem::GetStringFromString(str_promoteSongIds);
    return *promoteSongIds;
}

TypesPack ConfigSongPackItem::TypeP() {
    // NONE also means "not read yet", so the text is looked up at the first call. An unknown text
    // throws.
    if (typeP == TypesPack::NONE) {
        const auto number = TypeOf<TypesPack>().NumberOf(str_typeP);
        if (!number) throw std::invalid_argument("no kind of pack is called " + str_typeP);
        typeP = TypesPack(*number);
    }
    return typeP;
}

const std::vector<std::string>& ConfigSongPackItem::ListCountrySupport() {
    if (listCountrySupport.empty()) listCountrySupport = Split(country, ';');
    return listCountrySupport;
}

// Rebuilds ids and songs side by side, so that one index fits both: ids 5, x and 9 without a song
// 9 leave only 5 in each. Dropped ids are not tried again by a later call. What is stored for a
// song is up to take.
template <class Take>
void ConfigSongPackItem::FindSongs(Take take) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    if (!catalogue) return;  // the songs are not missing, only not yet there
    std::vector<std::string> found;
    ChildSongItems.clear();
    for (const auto& id : SongIDs()) {
        const auto number = ParseInt(id);
        const auto song = number ? catalogue->GetSongDataItemById(*number) : nullptr;
        if (!song) continue;
        found.push_back(id);
        ChildSongItems.push_back(take(song));
    }
    songIDs = found;
}

void ConfigSongPackItem::RefreshSongDataItems() {
    FindSongs([this](const Song& song) {
        // The catalogue's row is shared, so with a song in two packs it keeps the id of the last
        // one; packid goes to the copy, of which each pack has its own.
        song->fakePackid = id;
        const auto copy = song->Clone();
        copy->packid = id;
        return copy;
    });
}

Shared<ConfigSongDataItem> ConfigSongPackItem::GetSongChildByIndex(int index) {
    // Filled at the first request with the catalogue's own rows, not with copies as in
    // RefreshSongDataItems. The favourites pack is left as it is.
    if (ChildSongItems.empty() && id != config::GameConst::FAVORITE_PACK_ID) FindSongs(std::identity());
    return index >= 0 && index < int(ChildSongItems.size()) ? ChildSongItems[index] : nullptr;
}

int ConfigSongPackItem::FindSongIndex(std::string_view songId) {
    if (songId.empty()) return -1;
    const auto placeIn = [](const auto& list, auto test) {
        const auto found = std::ranges::find_if(list, test);
        return found == list.end() ? -1 : int(found - list.begin());
    };
    if (ChildSongItems.empty()) return placeIn(SongIDs(), [&](const std::string& id) { return id == songId; });
    // A text that is no number becomes -1, and the test for number >= 0 keeps it from matching a
    // song whose id is -1.
    const int number = ParseInt(songId).value_or(-1);
    return placeIn(ChildSongItems,
                   [&](const Song& song) { return song->lykID == songId || (number >= 0 && song->id == number); });
}

void ConfigSongPackItem::ValidateSongIDs() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    if (id == config::GameConst::FAVORITE_PACK_ID || !catalogue) return;
    // Called for its effect: it fills songIDs, which is used below without a check.
    SongIDs();
    const auto isMissing = [&](const std::string& id) {
        const auto number = ParseInt(id);
        return !number || !catalogue->GetSongDataItemById(*number);
    };
    if (std::erase_if(*songIDs, isMissing))
        app::LogV2::LogWarning(Format("Number of songs changed in Album : {0} ---> {1}", albumName, songIDs->size()));
}

template <class Test>
ConfigSongPack::Row ConfigSongPack::First(Test test) const {
    const auto found = std::ranges::find_if(records, test);
    return found == records.end() ? Row() : *found;
}

const ConfigSongPack::Rows& ConfigSongPack::GetSortedPack() {
    SortCountry();
    return sortedPacks;
}

void ConfigSongPack::SortCountry() {
    // Sorted once and then kept. The partition is stable, so both halves stay in table order.
    if (!sortedPacks.empty()) return;
    sortedPacks = records;
    const auto country = ConfigSongData::PlayerCountry();
    std::ranges::stable_partition(sortedPacks,
                                  [&](const Row& pack) { return pack->country == "GL" || pack->country == country; });
}

ConfigSongPack::Row ConfigSongPack::GetPackContanSongId(std::string_view songId) {
    return First([&](const Row& pack) { return std::ranges::count(pack->SongIDs(), songId) > 0; });
}

ConfigSongPack::Row ConfigSongPack::GetPackContainsPromoteSongId(std::string_view songId) {
    return First([&](const Row& pack) { return std::ranges::count(pack->PromoteSongIds(), songId) > 0; });
}

ConfigSongPack::Row ConfigSongPack::GetPackByPrice(std::string_view price) {
    // Prices are compared as texts: "0.9" does not find "0.90".
    return First([&](const Row& pack) { return pack->priceIAP == price; });
}

ConfigSongPack::Row ConfigSongPack::GetPackById(int id) {
    return First([&](const Row& pack) { return pack->id == id; });
}

ConfigSongPack::Row ConfigSongPack::GetPackById(std::string_view id) {
    const auto number = ParseInt(id);
    return number ? GetPackById(*number) : nullptr;
}

ConfigSongPack::Rows ConfigSongPack::GetAllPacksByGroup(std::string_view group) {
    Rows packs;
    for (const auto& pack : records)
        if (pack->group_pack == group) packs.push_back(pack);
    std::ranges::stable_sort(packs, {}, PositionOf);
    return packs;
}

// Popular packs take turns: each is current for some days, and then the next one by its position is. What is kept about
// it: the position of the current one, a pack that is just being bought, and when the current one's days began.
ConfigSongPack::Rows ConfigSongPack::GetPacksByGroupActive(std::string_view group) {
    constexpr const char* currentKey = GameConst::INDEX_CURR_SONG_POPULAR;
    constexpr const char* buyingKey = GameConst::SONGIN_BUY_COMMING;
    constexpr const char* startKey = GameConst::TIME_LEFT_FOR_QUEST;
    constexpr int day = 24 * 60 * 60;

    const int now = int(DateTime::UtcNow().UnixSeconds());
    const int current = Settings::GetInt(currentKey, -1);
    const int buying = Settings::GetInt(buyingKey, -1);
    // Without a stored start the default is now, and nothing has elapsed.
    const int elapsed = now - Settings::GetInt(startKey, now);
    const int hoursToNext = config::ConfigManager::Instance()->configsFrb->timeNextSongPopular;

    // Cut from the whole table before the group is picked; a table of three rows or fewer leaves
    // nothing.
    Rows ofGroup(records.begin(), records.end() - std::min(Count(), 3));  // the last three take no part
    std::erase_if(ofGroup, [&](const Row& pack) { return pack->group_pack != group; });
    const auto isBought = [&](const Row& pack) { return SongPackBought(pack->id); };

    Rows active;
    for (const auto& pack : ofGroup) {
        // Bought packs are out, except the one just being bought, and so are those whose turn has
        // passed.
        if ((isBought(pack) && pack->id != buying) || pack->position < current) continue;
        const bool isInItsDays = elapsed < int(pack->countDownTime) * day;
        // With 3 days and 12 hours to the next, the current pack stays until 302400 seconds have
        // elapsed, which is 3.5 days.
        const bool isBeforeTheNext = int((hoursToNext / 24.0f + pack->countDownTime) * day) - elapsed > 0;
        // Only the current pack can run out; those behind it stay and wait for their turn.
        if (isInItsDays || isBeforeTheNext || pack->position != current) active.push_back(pack);
    }
    if (std::ranges::all_of(ofGroup, isBought)) active.clear();

    // Forgetting the current position lets the packs before it take part again, as far as they are
    // not bought.
    if (active.empty()) {  // a new round
        Settings::SetInt(currentKey, -1);
        std::ranges::copy_if(ofGroup, std::back_inserter(active), std::not_fn(isBought));
        if (!active.empty()) Settings::SetInt(startKey, now);
    }
    std::ranges::stable_sort(active, {}, PositionOf);
    // The lowest position becomes current: when 4 has run out and 5 and 6 remain, 5 takes over and
    // its days begin now. Settings are written before the announcement, so that listeners read the
    // new state.
    if (!active.empty() && active[0]->position != Settings::GetInt(currentKey, -1)) {
        Settings::SetInt(currentKey, active[0]->position);
        Settings::SetInt(startKey, now);
        Settings::SetInt(buyingKey, -1);
        Settings::SetInt(GameConst::HINT_UNLOCK_POPULAR, -1);
        app::MessageBus::Announce(app::MessageBusType::OnChangePopular);
    }
    Settings::Flush();
    return active;
}

bool ConfigSongPack::SongPackBought(int packId) { return player::PlayerDataService::Instance()->IsBoughtPack(packId); }
// Needs the main catalogue; until that is loaded, the packs stay as they are.
void ConfigSongPack::RefreshAllPacks() {
    for (const auto& pack : records) pack->RefreshSongDataItems();
}

}  // namespace songs
