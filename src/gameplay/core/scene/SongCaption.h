// Tells which song is being played: its name, who wrote it, how hard it is, its cover. It reads them whenever it is
// shown; what a screen has no place for stays unset.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
}
namespace navigation {
class LoadWebImage;
}
namespace songcards {
class DifficultyTag;
}

namespace gameplay {

class SongCaption : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<SongCaption>& t);

private:
    Ref<Label> title;
    Ref<Label> artist;
    Ref<navigation::LoadWebImage> cover;
    Ref<songcards::DifficultyTag> difficulty;
};

}  // namespace gameplay
