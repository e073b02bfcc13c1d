// The packaged atlases: which sprite lies where. An atlas is two files: atlases/NAME.json lists its sprites, and
// atlases/NAME.rgba is "ATL1", width and height (32 bits, the low byte first) and the pixels as Picture has them.
// A sheet stays once a sprite of it has been asked for. Any thread.
#pragma once
#include "engine/draw/Atlas.h"

namespace engine {

class AtlasFiles {
public:
    // None when no atlas has the sprite, or its files are damaged, which is logged.
    static Asset<Sprite> Find(std::string_view name);
    static Asset<Atlas> Read(std::string_view atlasName);
    // Of the sprites that lie directly in this folder ("icons"), in any atlas; no sheet is read for it.
    static std::vector<std::string> NamesIn(std::string_view folder);
    // Packaged atlases are listed lazily; this lists them anew. Sprites in use keep what they show.
    static void ListAgain();

private:
    struct Entry {
        std::string name;
        Rect texels;  // from the upper left
        Vector2 size, pivot;
        SpriteBorder border;
        Picture thumbnail;
    };
    struct File {
        std::string path;  // without extension
        std::vector<Entry> entries;
        Shared<Sheet> sheet;
        bool isDamaged = false;
    };
    struct Place {
        File* file;
        size_t entry;
    };

    static AtlasFiles& Get();
    AtlasFiles();
    void ListAll();
    void List(File& file);
    bool Load(File& file);
    Asset<Sprite> Make(File& file, const Entry& entry);

    std::mutex lock;
    std::deque<File> files;
    std::unordered_map<std::string, Place> places;  // by name in lower case
};

}  // namespace engine
