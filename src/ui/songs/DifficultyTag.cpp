/*
 * Decides whether a difficulty deserves a tag, then writes the word, dresses it as the feature
 * flag says and picks the sprite for the lit strings. A missing song, an empty difficulty or the
 * same one as the previous song's hides the whole object. Title, surface and strings may each be
 * unset, and the rest still works.
 */
#include "ui/songs/DifficultyTag.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/songs/LabelConfig.h"

namespace songcards {

REGISTER_COMPONENT(DifficultyTag);

void DifficultyTag::Describe(TypeBuilder<DifficultyTag>& t) {
    t.Base<Component>();
    t.Fields<&DifficultyTag::strings, &DifficultyTag::title, &DifficultyTag::surface, &DifficultyTag::sprites>();
}

namespace {

// As the flag says, where it is on; else it stays as the card has it.
void Dress(Label& title, const Ref<Image>& surface, std::string_view difficulty) {
    const auto& flag = app::Singleton::FeatureConfig()->SongDifficulty;
    if (!flag.IsEnabled()) return;
    const auto looks = flag.Config();
    using enum config::FontStyle;
    const bool isBold = looks.songTagFontStyle == Bold || looks.songTagFontStyle == BoldAndItalic;
    title.fontStyle = isBold ? FontStyle::Bold : FontStyle::Normal;
    // Hidden first, so that a difficulty without a matching look, or without a readable
    // background, does not keep the surface of an earlier one.
    if (surface) surface->Object()->SetActive(false);
    for (const auto& look : looks.songTagConfigData) {
        if (!EqualIgnoringCase(look.title, difficulty)) continue;
        // A colour that cannot be read leaves the title's as it is.
        title.color = Color::FromHtml(look.titleColor).value_or(title.color);
        const auto plain = look.gradientColors.empty() ? "" : look.gradientColors.front();
        const auto behind = Color::FromHtml(look.backgroundColor.empty() ? plain : look.backgroundColor);
        if (!surface || !behind) return;
        surface->color = *behind;
        surface->Object()->SetActive(true);
        title.alignment = Alignment::MiddleCenter;
    }
}

}  // namespace

void DifficultyTag::Initialize(const Song& song, const Song& previous) {
    const bool isTold = song && !song->difficulty.empty() && (!previous || previous->difficulty != song->difficulty);
    SetActive(isTold);
    if (!isTold) return;
    if (title) {
        title->SetTextKey(song->difficulty);
        Dress(*title, surface, song->difficulty);
    }
    if (!strings) return;
    // Capped at the sprites there are: of four, 2 shows sprites[1], 6 shows sprites[3], and 0
    // hides the image.
    const auto lit = std::min<size_t>(LabelConfig::GetStrings(song->difficulty), sprites.size());
    strings->Object()->SetActive(lit > 0);
    if (lit > 0) strings->sprite = sprites[lit - 1];
}

}  // namespace songcards
