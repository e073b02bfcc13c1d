/*
 * Lists the packaged atlases from their JSON at first use, and reads a sheet's pixels only when a
 * sprite of it is wanted. ListAll fills files and, by lower-case name, places; Find and Read look
 * there, let Load map and check the sheet, and have Make build the sprites. Find, Read, NamesIn
 * and ListAgain take the one lock, and the helpers they call rely on it being held. The readers
 * near the end offer sprites, textures and atlases to Assets.
 */
#include "engine/draw/AtlasFiles.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/scene/Assets.h"

namespace engine {

namespace {

constexpr size_t headBytes = 12;

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return lower;
}

float Number(const Json& list, int index) { return static_cast<float>(list[index].Number()); }

// The low byte comes first, so the loop starts at the last one: 2, 1, 0, 0 gives 1 * 256 + 2 =
// 258.
uint32_t WholeNumber(std::string_view bytes, size_t at) {
    uint32_t number = 0;
    for (size_t i = 4; i-- > 0;) number = number << 8 | static_cast<uint8_t>(bytes[at + i]);
    return number;
}

struct Texels {
    int width = 0, height = 0;
    std::shared_ptr<uint8_t[]> pixels;
};

// As they lie in the file: the first window waits for them, and copying takes longer than all else.
Texels MapTexels(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts = {};
    const auto size = file >= 0 && fstat(file, &facts) == 0 ? static_cast<size_t>(facts.st_size) : 0;
    void* const start = size > headBytes ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    if (file >= 0) close(file);
    if (start == MAP_FAILED) return {};
    const std::shared_ptr<uint8_t[]> all(static_cast<uint8_t*>(start), [size](uint8_t* begin) { munmap(begin, size); });

    const std::string_view head(reinterpret_cast<const char*>(all.get()), headBytes);
    const uint64_t width = WholeNumber(head, 4), height = WholeNumber(head, 8);
    // The limits are tested before the product, and the size must fit exactly: a sheet of 4 x 2
    // has 12 + 4 * 2 * 4 = 44 bytes. A return here drops the last holder and so unmaps the file.
    if (!head.starts_with("ATL1") || width == 0 || height == 0 || width > 8192 || height > 8192 ||
        size != headBytes + width * height * 4)
        return {};
    // Points behind the head but shares ownership of the whole mapping, which therefore lasts as
    // long as someone holds the pixels.
    return {static_cast<int>(width), static_cast<int>(height), {all, all.get() + headBytes}};
}

}  // namespace

// Outlives everything that is destroyed when the program ends.
AtlasFiles& AtlasFiles::Get() {
    static auto& all = *new AtlasFiles;
    return all;
}

AtlasFiles::AtlasFiles() { ListAll(); }

void AtlasFiles::ListAgain() {
    AtlasFiles& all = Get();
    std::scoped_lock guard(all.lock);
    // Places point into files, so both are emptied under the same lock.
    all.places.clear();
    all.files.clear();
    all.ListAll();
}

void AtlasFiles::ListAll() {
    for (const std::string& name : Files::PackagedBelow("atlases")) {
        const std::string path = Files::Packaged(name);
        if (!path.ends_with(".json")) continue;
        // A deque doesn't move its elements when it grows at the end; places relies on that for
        // its File pointers.
        files.push_back({.path = path.substr(0, path.size() - 5), .entries = {}, .sheet = {}});
        List(files.back());
    }
}

void AtlasFiles::List(File& file) {
    std::string problem;
    const auto json = ReadJson(Files::Read(file.path + ".json").bytes, &problem);
    if (!json) Log::Error(file.path + ".json: " + problem);
    if (!json) return;
    for (const auto& [name, sprite] : (*json)["sprites"].Members()) {
        const Json &texels = sprite["texels"], &size = sprite["size"], &pivot = sprite["pivot"],
                   &border = sprite["border"];
        file.entries.push_back({.name = name,
                                .texels = {Number(texels, 0), Number(texels, 1), Number(texels, 2), Number(texels, 3)},
                                .size = {Number(size, 0), Number(size, 1)},
                                .pivot = {Number(pivot, 0), Number(pivot, 1)},
                                .border = {Number(border, 0), Number(border, 1), Number(border, 2), Number(border, 3)},
                                .thumbnail = {}});
        // The first atlas that lists a name keeps it for Find; a later one's sprite is still
        // reached through Read. The index, unlike a pointer, stays right while entries grows.
        places.try_emplace(LowerCase(name), Place{&file, file.entries.size() - 1});
    }
}

bool AtlasFiles::Load(File& file) {
    // Success and damage are both remembered, so a bad atlas is mapped and logged just once until
    // ListAgain.
    if (file.sheet || file.isDamaged) return !file.isDamaged;
    const Texels texels = MapTexels(file.path + ".rgba");
    const Rect whole{0, 0, static_cast<float>(texels.width), static_cast<float>(texels.height)};
    // One bad entry condemns the whole atlas. Texels must lie within the sheet: on 4 x 2, those of
    // 1, 0, 4, 2 are cut to a width of 3 and no longer equal themselves.
    file.isDamaged = !texels.pixels || std::any_of(file.entries.begin(), file.entries.end(), [&](const Entry& entry) {
        return entry.texels.Empty() || entry.size.x <= 0 || entry.size.y <= 0 ||
               whole.Intersection(entry.texels) != entry.texels;
    });
    if (file.isDamaged) {
        Log::Error(file.path + ".rgba is damaged or does not go with its list");
        return false;
    }
    for (Entry& entry : file.entries)
        entry.thumbnail = MakeThumbnail(texels.pixels.get(), texels.width, static_cast<int>(entry.texels.x),
                                        static_cast<int>(entry.texels.y), static_cast<int>(entry.texels.width),
                                        static_cast<int>(entry.texels.height));
    file.sheet = Shared<Sheet>::Make(texels.width, texels.height, texels.pixels);
    return true;
}

// Needs a sheet, so Load must have succeeded. The part is a share of it: texels 1, 0, 2, 1 on 4 x
// 2 become 0.25, 0, 0.5, 0.5. Each call makes a new texture and sprite on the same sheet.
Asset<Sprite> AtlasFiles::Make(File& file, const Entry& entry) {
    const auto width = static_cast<float>(file.sheet->Width()), height = static_cast<float>(file.sheet->Height());
    const Rect& texels = entry.texels;
    const Rect part{texels.x / width, texels.y / height, texels.width / width, texels.height / height};
    Asset<Texture> texture(new Texture(file.sheet, part, entry.size, entry.thumbnail));
    texture->SetName(entry.name);
    Asset<Sprite> sprite = Sprite::Make(texture, entry.pivot, entry.border);
    sprite->SetName(entry.name);
    return sprite;
}

Asset<Sprite> AtlasFiles::Find(std::string_view name) {
    AtlasFiles& all = Get();
    std::scoped_lock guard(all.lock);
    const auto found = all.places.find(LowerCase(name));
    if (found == all.places.end() || !all.Load(*found->second.file)) return nullptr;
    return all.Make(*found->second.file, found->second.file->entries[found->second.entry]);
}

std::vector<std::string> AtlasFiles::NamesIn(std::string_view folder) {
    AtlasFiles& all = Get();
    std::scoped_lock guard(all.lock);
    // The slash ends the folder's name: for "icons", "icons/star" counts, "icons/old/star" and
    // "iconset/star" don't.
    const std::string start = LowerCase(folder) + "/";
    std::vector<std::string> names;
    for (const auto& [name, place] : all.places)
        if (name.starts_with(start) && name.find('/', start.size()) == name.npos)
            names.push_back(place.file->entries[place.entry].name);
    std::ranges::sort(names);
    return names;
}

Asset<Atlas> AtlasFiles::Read(std::string_view atlasName) {
    AtlasFiles& all = Get();
    std::scoped_lock guard(all.lock);
    for (File& file : all.files) {
        // The slash keeps "lamps" from matching "streetlamps"; a damaged atlas is passed over and
        // the search goes on.
        if (!LowerCase(file.path).ends_with("/" + LowerCase(atlasName)) || !all.Load(file)) continue;
        Asset<Atlas> atlas(new Atlas);
        for (const Entry& entry : file.entries) atlas->sprites.emplace_back(entry.name, all.Make(file, entry));
        return atlas;
    }
    return nullptr;
}

namespace {

// A sprite of an atlas, or a picture file of its own.
Asset<AssetObject> ReadSprite(const std::string& path) {
    // An atlas wins over a picture file with the same name; one that is damaged lets the file step
    // in.
    if (auto sprite = AtlasFiles::Find(path)) return sprite;
    const std::string file = Files::Packaged(path, {".png", ".jpg", ".jpeg"});
    return file.empty() ? nullptr : Sprite::Make(Texture::Read(Files::Read(file).bytes));
}
Asset<AssetObject> ReadTexture(const std::string& path) {
    const auto sprite = ReadSprite(path).As<Sprite>();
    return sprite ? sprite->GetTexture() : nullptr;
}
Asset<AssetObject> ReadAtlas(const std::string& path) { return AtlasFiles::Read(path); }

// Find and Read take the lock themselves, which lets these readers use them from AnyThread.
const AssetReader sprites(&TypeOf<Sprite>, &ReadSprite, AssetReader::AnyThread);
const AssetReader textures(&TypeOf<Texture>, &ReadTexture, AssetReader::AnyThread);
const AssetReader atlases(&TypeOf<Atlas>, &ReadAtlas, AssetReader::AnyThread);

}  // namespace

Asset<Sprite> Atlas::Find(std::string_view name) const {
    const std::string wanted = LowerCase(name);
    for (const auto& [own, sprite] : sprites)
        if (LowerCase(own) == wanted) return sprite;
    return nullptr;
}

std::vector<std::string> Atlas::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, sprite] : sprites) names.push_back(name);
    return names;
}

void Atlas::Describe(TypeBuilder<Atlas>& t) { t.Base<AssetObject>(); }

}  // namespace engine
