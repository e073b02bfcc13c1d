#include "songs/catalogue/ConfigSongPack.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"

namespace songs {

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

const std::vector<std::string>& ConfigSongPackItem::SongIDs() {
    if (!songIDs) songIDs = ConfigSongDataItem::GetStringFromString(str_songID);
    return *songIDs;
}

const std::vector<std::string>& ConfigSongPackItem::PromoteSongIds() {
    if (!promoteSongIds) promoteSongIds = ConfigSongDataItem::GetStringFromString(str_promoteSongIds);
    return *promoteSongIds;
}

TypesPack ConfigSongPackItem::TypeP() {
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

void ConfigSongPackItem::RefreshSongDataItems() {}

Shared<ConfigSongDataItem> ConfigSongPackItem::GetSongChildByIndex(int index) {
    return index >= 0 && index < int(ChildSongItems.size()) ? ChildSongItems[index] : nullptr;
}

int ConfigSongPackItem::FindSongIndex(std::string_view songId) {
    const auto found = std::ranges::find(SongIDs(), songId);
    return found == SongIDs().end() ? -1 : int(found - SongIDs().begin());
}

void ConfigSongPackItem::ValidateSongIDs() {}

template <class Test>
ConfigSongPack::Row ConfigSongPack::First(Test test) const {
    const auto found = std::ranges::find_if(records, test);
    return found == records.end() ? Row() : *found;
}

const ConfigSongPack::Rows& ConfigSongPack::GetSortedPack() {
    SortCountry();
    return sortedPacks;
}

void ConfigSongPack::SortCountry() { sortedPacks = records; }

ConfigSongPack::Row ConfigSongPack::GetPackContanSongId(std::string_view songId) {
    return First([&](const Row& pack) { return std::ranges::count(pack->SongIDs(), songId) > 0; });
}

ConfigSongPack::Row ConfigSongPack::GetPackContainsPromoteSongId(std::string_view songId) {
    return First([&](const Row& pack) { return std::ranges::count(pack->PromoteSongIds(), songId) > 0; });
}

ConfigSongPack::Row ConfigSongPack::GetPackByPrice(std::string_view price) {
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
    std::ranges::stable_sort(packs, {}, [](const Row& pack) { return pack->position; });
    return packs;
}

ConfigSongPack::Rows ConfigSongPack::GetPacksByGroupActive(std::string_view group) { return GetAllPacksByGroup(group); }
bool ConfigSongPack::SongPackBought(int packId) { return player::PlayerDataService::Instance()->IsBoughtPack(packId); }
void ConfigSongPack::RefreshAllPacks() {
    for (const auto& pack : records) pack->RefreshSongDataItems();
}

}  // namespace songs
