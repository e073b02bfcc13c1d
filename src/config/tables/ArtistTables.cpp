/*
 * Describes the rows of the artist tables and derives sorted and split lists from them. The sorted
 * list is made at the first question after loading, the split one when SplitArtistAndGenre is
 * called.
 */
#include "config/tables/ArtistTables.h"

namespace config {

void ConfigArtistDiscoveryItem::Describe(TypeBuilder<ConfigArtistDiscoveryItem>& t) {
    using C = ConfigArtistDiscoveryItem;
    t.Fields<&C::id, &C::name>();
    t.Field<&C::position>().Empty("6969");
    t.Fields<&C::square_cover, &C::lykId, &C::region>();
}

void ConfigArtistDiscovery::OnDataLoaded() {
    // The sorted list is renewed when its size differs, so a reload with equally many rows would
    // otherwise keep the old ones.
    sortedArtist.clear();
    RebuildIndexField<&ConfigArtistDiscoveryItem::id>();
}

const ConfigArtistDiscovery::Rows& ConfigArtistDiscovery::GetSortedArtist() {
    if (sortedArtist.size() != records.size()) {
        sortedArtist = records;
        // Rows with equal positions keep the order of the table.
        std::ranges::stable_sort(sortedArtist, {}, [](const Row& row) { return row->position; });
    }
    return sortedArtist;
}

void ConfigArtistAndGenreItem::Describe(TypeBuilder<ConfigArtistAndGenreItem>& t) {
    using C = ConfigArtistAndGenreItem;
    t.Fields<&C::ID, &C::ArtistName, &C::CoverURL>();
    t.Field<&C::Priority>().Empty("0");
    t.Field<&C::Position>().Empty("0");
}

void ConfigArtistAndGenreData::SplitArtistAndGenre() {
    ListArtistItem.Clear();
    ListGenreItem.Clear();
    for (const auto& row : records) (row->IsArtist() ? ListArtistItem : ListGenreItem).Add(row->ID, row);
}

}  // namespace config
