// How hard a song is: some of four strings are lit, and a word beside them.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace songcards {

class DifficultyTag : public Component {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    // Tags of one card stand side by side; one that would only repeat the one before it stays hidden.
    void Initialize(const Song& song, const Song& previous = nullptr);
    void SetActive(bool on) { Object()->SetActive(on); }

    static void Describe(TypeBuilder<DifficultyTag>& t);

private:
    Ref<Image> strings;
    Ref<Label> title;
    Ref<Image> surface;                  // inactive; behind a title that has a colour of its own
    std::vector<Asset<Sprite>> sprites;  // with one string lit, with two, ...
};

}  // namespace songcards
