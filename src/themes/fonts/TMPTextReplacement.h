// For six languages a label can be given one large font that is fetched at the start. Until that has come, a plain
// label is replaced by a TextCor with the same words and looks; whoever held the old one then holds none.
#pragma once
#include "engine/base/Static.h"
#include "engine/ui/Label.h"
#include "themes/fonts/FontAsset.h"

namespace app {
struct Message;
}
namespace navigation {
class TextCor;
}

namespace themes {

class TMPFontAssetDownloader : public Component {
public:
    static constexpr const char* FONT_ASSET_BUNDLE = "font/arialunicode";
    static inline Static<Asset<FontAsset>> fontAsset;  // none until it has come

    static bool IsSpecialFontLanguage();
    bool ShouldLoadFont() const { return IsSpecialFontLanguage(); }
    void LoadFont();

    void OnStart() override;
    static void Describe(TypeBuilder<TMPFontAssetDownloader>& t);

private:
    void CreateFontAsset(Asset<FontAsset> font);
};

struct TransferProperties {
    FontStyle fontStyle = FontStyle::Normal;
    Color color;
    Alignment alignment = Alignment::UpperLeft;
    std::string text;
    int fontSize = 0;
    int resizeMin = 0;  // 0: it does not shrink
    bool supportRichText = true, raycastTarget = false;
};

class TMPTextReplacement : public Component {
public:
    std::string customFontAfterReplaced;  // empty: the game's own
    bool shouldBoldAfterReplaced = false;
    bool dontReplaceFont = false;

    void CheckReplace();
    void Translate() { CheckReplace(); }
    bool ShouldReplace() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TMPTextReplacement>& t);

private:
    void ReplaceTextAfterChangeLanguage(const app::Message&) { CheckReplace(); }
    Routine CheckSoon();
    bool ReplaceOnlyFontAsset() const;
    void Replace();
    static TransferProperties StoreTransferProperties(const Label& text);
    void SetLegacyTextProperties(navigation::TextCor& legacyText, const TransferProperties& properties) const;

    Ref<Label> tmpText;  // none: the one beside it
};

}  // namespace themes
