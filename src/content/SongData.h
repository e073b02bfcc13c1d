// Songs and artists as the content service tells of them, with the files that they have. The fields bear the names of
// the members in its answers.
#pragma once
#include "content/Room.h"

namespace content {

struct SongParam {
    std::string key, value;

    friend bool operator==(const SongParam&, const SongParam&) = default;
    static void Describe(TypeBuilder<SongParam>& t);
};

// One file of a song. Its slot tells what it is for: the music, the chart, the cover.
struct Content {
    std::string id, name;
    std::string content_url;  // below the media base address
    std::string file_type, content_type, slot_id;
    static void Describe(TypeBuilder<Content>& t);
};

struct ArtistContent {
    std::string id, content_url, file_type, content_type, slot_id;
    static void Describe(TypeBuilder<ArtistContent>& t);
};

struct Artist {
    std::string id, name, romanized_name;
    int spotifyPopularity = 0;
    std::vector<std::string> genres;
    std::vector<ArtistContent> contents;
    static void Describe(TypeBuilder<Artist>& t);
};

struct SongName {
    std::string name, romanized_name;
    static void Describe(TypeBuilder<SongName>& t);
};

// A song that a search has found.
struct SongData {
    std::vector<Artist> artist, artists;
    SongName song_name;
    int bit_rates = 0;
    int speed = 0;
    std::string duration, file_type, id, name, thumbnail_url;
    std::string version;  // "Original", or what kind of cover it is
    std::string length;   // "Full", or something shorter
    std::vector<std::string> genres;
    bool disable_offline_cache = false;  // its files must be downloaded each time
    std::vector<SongParam> song_params;  // the cells of its line in a song list
    std::vector<Content> contents;
    static void Describe(TypeBuilder<SongData>& t);
};

struct ParamConfig {
    std::string id;  // of a song
    std::vector<SongParam> song_params;
    static void Describe(TypeBuilder<ParamConfig>& t);
};

// Parameters that take the place of those which the service gives.
struct SongParamConfig {
    std::vector<ParamConfig> configs;
    static void Describe(TypeBuilder<SongParamConfig>& t);
};

}  // namespace content
