// A label that follows the font of the player's language, and can cut what is too long. A bold one takes the game's
// bold font, except in the languages that keep their own.
#pragma once
#include "engine/base/Static.h"
#include "engine/ui/Label.h"
#include "ui/navigation/Room.h"

namespace app {
struct Message;
}

namespace navigation {

class TextCor : public Label {
public:
    static constexpr std::string_view LocalizeSetToNormal[] = {"japanese", "korean", "chinese (simplified)",
                                                               "chinese (traditional)"};
    static inline Static<std::string> currentFont;  // of all that are made from now on; empty: their own

    int limitChar = 0;  // above 3: a longer text is cut to so many characters, with its "..."

    using Label::SetText;
    void SetText(const std::string& text) override;
    bool isSetToFontBold() const;
    void OnChangeFont(const std::string& newFont);
    void LimitCharTest() { SetText("Limit CharLimit CharLimit CharLimit Char"); }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TextCor>& t);

private:
    void FollowLanguage();
    void OnLanguageChanged(const app::Message&) { FollowLanguage(); }

    struct {
        std::string font;
        FontStyle fontStyle = FontStyle::Normal;
    } savedStyle;
};

}  // namespace navigation
