// Artists and genres, as the discovery screen and the search know them.
#pragma once
#include "config/tables/GConfigDataTable.h"
#include "engine/base/Dictionary.h"

namespace config {

// A row of the discovery table. The default position is repeated as the Empty value in Describe,
// so change both together; such a row sorts behind those with lower positions.
struct ConfigArtistDiscoveryItem {
    std::string id, name;
    int position = 6969;
    std::string square_cover, lykId, region;
    static void Describe(TypeBuilder<ConfigArtistDiscoveryItem>& t);
};

class ConfigArtistDiscovery : public GConfigDataTable<ConfigArtistDiscoveryItem> {
public:
    ConfigArtistDiscovery() : GConfigDataTable("ConfigArtistDiscovery") {}

    // Relies on the index by id that OnDataLoaded builds.
    Row GetArtistById(const std::string& id) const { return FindRecordByIndex<&ConfigArtistDiscoveryItem::id>(id); }
    const Rows& GetSortedArtist();  // by position

private:
    void OnDataLoaded() override;
    Rows sortedArtist;
};

struct ConfigArtistAndGenreItem {
    int ID = 0;
    std::string ArtistName, CoverURL;
    int Priority = 0;
    int Position = 0;
    // The bound itself belongs to the genres: 20000 is a genre, 20001 an artist.
    bool IsArtist() const { return ID > 20000; }
    static void Describe(TypeBuilder<ConfigArtistAndGenreItem>& t);
};

class ConfigArtistAndGenreData : public GConfigDataTable<ConfigArtistAndGenreItem> {
public:
    // The table's name is shorter than that of the class.
    ConfigArtistAndGenreData() : GConfigDataTable("ConfigArtistData") {}

    Row GetQuestItemById(int id) const { return FindRecordByIndex<&ConfigArtistAndGenreItem::ID>(id); }
    // Loading rebuilds just the index, so call this after each load to bring both lists up to
    // date.
    void SplitArtistAndGenre();  // a double ID throws std::invalid_argument

    Dictionary<int, Row> ListArtistItem;
    Dictionary<int, Row> ListGenreItem;

private:
    void OnDataLoaded() override { RebuildIndexField<&ConfigArtistAndGenreItem::ID>(); }
};

}  // namespace config
