// Albums, artists and genres in one form: a name, a picture and songs of the main catalogue. They are gathered anew
// for each question, so they are as fresh as the tables. One without any song is not among them.
#pragma once
#include "player/profile/DiscoveryBackup.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "ui/songs/Room.h"

namespace songcards {

using player::DiscoveryKind;

struct Collection {
    DiscoveryKind kind = DiscoveryKind::ALBUM;
    std::string id, name;
    std::string picture;  // an address; may be empty
    int place = 0;        // among its kind, from 1
    std::vector<Shared<songs::ConfigSongDataItem>> songs;
    Shared<songs::ConfigSongPackItem> album;

    bool IsForSale() const;  // an album for diamonds that the player does not have
};

std::optional<DiscoveryKind> KindCalled(std::string_view name);  // "ALBUM", "ARTIST" or "GENRE"
const char* SectionOf(DiscoveryKind kind);                       // "album", "artist" or "genre"

std::vector<Collection> CollectionsOf(DiscoveryKind kind);  // in the order in which they are shown
std::optional<Collection> FindCollection(DiscoveryKind kind, std::string_view id);
// The songs of a difficulty are found as a genre of this id, which stands on no shelf.
std::string DifficultyCollectionId(std::string_view difficulty);

}  // namespace songcards
