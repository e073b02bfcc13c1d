#include "ui/songs/DifficultyTag.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/songs/LabelConfig.h"

namespace songcards {

REGISTER_COMPONENT(DifficultyTag);

void DifficultyTag::Describe(TypeBuilder<DifficultyTag>& t) {
    t.Base<Component>();
    t.Fields<&DifficultyTag::strings, &DifficultyTag::title, &DifficultyTag::sprites>();
}

void DifficultyTag::Initialize(const Song& song, const Song& previous) {
    const bool isTold = song && !song->difficulty.empty() && (!previous || previous->difficulty != song->difficulty);
    SetActive(isTold);
    if (!isTold) return;
    if (title) title->SetTextKey(song->difficulty);
    if (!strings) return;
    const auto lit = std::min<size_t>(LabelConfig::GetStrings(song->difficulty), sprites.size());
    strings->Object()->SetActive(lit > 0);
    if (lit > 0) strings->sprite = sprites[lit - 1];
}

}  // namespace songcards
