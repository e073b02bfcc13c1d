// A genre as discovery shows it, from the packaged list "genre_config".
#pragma once
#include "config/Room.h"

namespace config {

struct GenreDataModel {
    std::string genre;
    std::string name;
    std::string path;
    int pos = 0;
    static void Describe(TypeBuilder<GenreDataModel>& t) {
        t.Fields<&GenreDataModel::genre, &GenreDataModel::name, &GenreDataModel::path, &GenreDataModel::pos>();
    }
};

}  // namespace config
