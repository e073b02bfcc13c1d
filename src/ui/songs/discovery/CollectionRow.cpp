/*
 * Fills tiles with collections and hides the tiles that are left over. CollectionRow::Show hands
 * each active tile one collection, and the tile keeps just its kind and id. A tap passes these to
 * the DiscoveryScrollview above it, which looks the collection up again, so a tile holds no songs
 * that could grow stale.
 */
#include "ui/songs/discovery/CollectionRow.h"

#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/discovery/DiscoveryScrollview.h"

namespace songcards {

REGISTER_COMPONENT(CollectionTile);
REGISTER_COMPONENT(CollectionRow);

namespace {

// A long name is shown by its last real word: "Strauss" of "Johann Strauss II".
std::string ShortName(const std::string& name) {
    // Sizes are in bytes. Names of up to 8 bytes stay whole, and words under 3 bytes are dropped.
    // If no word is left, the full name is used.
    constexpr size_t longest = 8, shortestWord = 3;
    auto words = Split(name, ' ');
    std::erase_if(words, [](const std::string& word) { return word.size() < shortestWord; });
    return name.size() <= longest || words.empty() ? name : words.back();
}

std::string FirstLetter(const std::string& name) {
    // Takes the first byte and then the UTF-8 continuation bytes after it, those of the form
    // 10xxxxxx. "É" is C3 89, so end goes from 1 to 2 and the letter is not cut in half. An empty
    // name gives an empty text.
    size_t end = std::min<size_t>(1, name.size());
    while (end < name.size() && (name[end] & 0xC0) == 0x80) ++end;
    return name.substr(0, end);
}

}  // namespace

std::string SongCountText(const Collection& collection) {
    const auto count = static_cast<int>(collection.songs.size());
    return Format(Localization::Get(count == 1 ? "discover.one_song" : "discover.songs"), count);
}

void CollectionTile::Describe(TypeBuilder<CollectionTile>& t) {
    using C = CollectionTile;
    t.Base<Component>();
    t.Fields<&C::picture, &C::title, &C::skies, &C::initial, &C::count, &C::price, &C::priceTag>();
    t.Operation<&C::OnClick>();
}

void CollectionTile::Show(const Collection& collection) {
    kind = collection.kind;
    id = collection.id;
    const auto name = kind == DiscoveryKind::ARTIST ? ShortName(collection.name) : collection.name;
    title->SetText(name);
    // Places count from 1, so with 3 skies place 4 gets index 3 % 3 = 0, the first again. It is
    // set before the picture is loaded below.
    if (!skies.empty()) picture->defaultSprite = skies[static_cast<size_t>(collection.place - 1) % skies.size()];
    picture->UpdateImageURL(collection.picture);
    if (collection.picture.empty()) picture->LoadDefaultImg();
    if (initial) initial->SetText(collection.picture.empty() ? FirstLetter(name) : "");
    // A template with a count must also have price and priceTag, which are used below without a
    // check.
    if (!count) return;
    const bool isForSale = collection.IsForSale();
    priceTag->SetActive(isForSale);
    count->SetText(isForSale ? "" : SongCountText(collection));
    // The album is there, because IsForSale is false without one.
    if (isForSale) price->SetText(collection.album->priceDiamond);
}

void CollectionTile::OnClick() { Object()->GetInParents<DiscoveryScrollview>()->OpenSongs(kind, id); }

void CollectionRow::Show(std::span<const Collection> collections) const {
    for (int place = 0; place < Room(); ++place) {
        const auto tile = Object()->Child(place);
        // With room for 3 and 2 collections, the third tile is switched off and the index below
        // stays in range. Collections beyond the room are ignored.
        tile->SetActive(place < std::ssize(collections));
        if (tile->IsActive()) tile->GetComponent<CollectionTile>()->Show(collections[static_cast<size_t>(place)]);
    }
}

}  // namespace songcards
