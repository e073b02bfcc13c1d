// A song as the content service tells of it, with the files that it has.
#pragma once
#include "content/Room.h"

namespace content {

struct SongParameter {
    std::string key, value;
};

struct SongArtist {
    std::string id, name;
};

struct SongContent {
    std::string id, name, slot_id, content_url, file_type, content_type;
};

struct SongData {
    std::string id, name;
    std::string version;  // "Original", or what kind of cover it is
    std::string length;   // "Full", or something shorter
    std::vector<SongArtist> artists;
    std::vector<std::string> genres;
    std::vector<std::optional<SongParameter>> song_parameters;  // the cells of its line in a song list
    std::vector<SongContent> contents;
};

}  // namespace content
