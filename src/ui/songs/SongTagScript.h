// The row of difficulty tags on a card whose song comes in several difficulties.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/DifficultyTag.h"
#include "ui/songs/Room.h"

namespace songcards {

class SongTagScript : public Component {
public:
    void UpdateUI(const std::vector<Shared<songs::ConfigSongDataItem>>& songs);
    void ApplyEased(float) {}

    void OnCreate() override;
    static void Describe(TypeBuilder<SongTagScript>& t);

    std::vector<Ref<DifficultyTag>> _difficultyTags;

private:
    // For the layout of the card.
    Ref<RowLayout> _layoutGroup;
    Ref<RectTransform> _levelText, _rectTransformGroup;
    float _layoutGroupMaxSpacing = 0, _layoutGroupMinSpacing = 0, _layoutElementMaxWidth = 0, _levelTextMaxWidth = 0;
    std::vector<Ref<LayoutElement>> _layoutElements;
};

}  // namespace songcards
