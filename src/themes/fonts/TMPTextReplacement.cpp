/*
 * Gives a label a different font, or puts another label in its place, when the language is one of
 * six. The two components meet in the static fontAsset: the downloader fills it, and CheckReplace
 * tries it first through ReplaceOnlyFontAsset. While it is empty, Replace copies the label's
 * properties, destroys the label and adds a TextCor after a delay. The check runs shortly after
 * the component is enabled and again at a change of language, and it leaves a TextCor as it is.
 */
#include "themes/fonts/TMPTextReplacement.h"

#include "app/MessageBus.h"
#include "assets/loading/Resources2.h"
#include "engine/data/Localization.h"
#include "engine/motion/After.h"
#include "engine/scene/Scenes.h"
#include "ui/navigation/widgets/texts/TextCor.h"

namespace themes {

namespace {

constexpr float ReplaceDelay = 0.05f;

}  // namespace

bool TMPFontAssetDownloader::IsSpecialFontLanguage() {
    static constexpr std::string_view languages[] = {
        "Japanese", "Korean", "Chinese (Simplified)", "Chinese (Traditional)", "Vietnamese", "Hindi"};
    // Names are compared whole, so "Chinese" without the bracketed script does not match.
    return std::ranges::count(languages, Localization::Language()) > 0;
}

void TMPFontAssetDownloader::OnStart() {
    if (ShouldLoadFont()) LoadFont();
}

void TMPFontAssetDownloader::LoadFont() {
    assets::Resources2::Load_AssetBundle<FontAsset>(FONT_ASSET_BUNDLE,
                                                    {this, &TMPFontAssetDownloader::CreateFontAsset});
}

void TMPFontAssetDownloader::CreateFontAsset(Asset<FontAsset> font) {
    // Labels take their font by name, so the loaded faces are copied into the asset that goes by
    // the loaded font's name. fontAsset is set last, so ReplaceOnlyFontAsset finds it either empty
    // or filled.
    const auto made = FontAsset::Named(font->Name());
    made->regular = font->regular;
    made->bold = font->bold;
    made->ReadFontAssetDefinition();
    fontAsset = made;
}

void TMPFontAssetDownloader::Describe(TypeBuilder<TMPFontAssetDownloader>& t) {
    t.Base<Component>();
    t.Operation<&TMPFontAssetDownloader::LoadFont>();
}
REGISTER_COMPONENT(TMPFontAssetDownloader);

void TMPTextReplacement::OnEnable() {
    RunRoutine(CheckSoon());
    app::MessageBus::Subscribe(app::MessageBusType::LanguageChanged,
                               {this, &TMPTextReplacement::ReplaceTextAfterChangeLanguage});
}

void TMPTextReplacement::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::LanguageChanged,
                                 {this, &TMPTextReplacement::ReplaceTextAfterChangeLanguage});
}

Routine TMPTextReplacement::CheckSoon() {
    // Enabling waits 0.05 s before the check, while a change of language goes to CheckReplace at
    // once.
    co_await Seconds(ReplaceDelay);
    CheckReplace();
}

bool TMPTextReplacement::ShouldReplace() const {
    return !dontReplaceFont && TMPFontAssetDownloader::IsSpecialFontLanguage();
}

void TMPTextReplacement::CheckReplace() {
    // Looked up again whenever the reference is empty, as it is once Replace has destroyed the
    // label.
    if (!tmpText) tmpText = GetComponent<Label>();
    // Replace itself makes a TextCor, so this test keeps a replaced label from being replaced
    // again.
    if (!tmpText || tmpText.As<navigation::TextCor>() || !ShouldReplace()) return;
    if (!ReplaceOnlyFontAsset()) Replace();
}

bool TMPTextReplacement::ReplaceOnlyFontAsset() const {
    const auto font = *TMPFontAssetDownloader::fontAsset;
    // False sends CheckReplace on to Replace.
    if (!font) return false;
    tmpText->font = font->Name();
    if (shouldBoldAfterReplaced) tmpText->fontStyle = FontStyle::Bold;
    return true;
}

void TMPTextReplacement::Replace() {
    // Copied before Destroy, because the TextCor is filled in later, when the old label can no
    // longer be read.
    const auto properties = StoreTransferProperties(*tmpText);
    Destroy(Ref<Component>(tmpText));
    AfterReal(this, ReplaceDelay, [this, properties] {
        SetLegacyTextProperties(*Object()->AddComponent<navigation::TextCor>(), properties);
    });
}

TransferProperties TMPTextReplacement::StoreTransferProperties(const Label& text) {
    // The text goes through Localization::Get here, so the TextCor receives the result of that
    // lookup. Both sizes become whole numbers on the way.
    return {.fontStyle = text.fontStyle,
            .color = text.color,
            .alignment = text.alignment,
            .text = Localization::Get(text.Text()),
            .fontSize = ToInt(text.fontSize),
            .resizeMin = ToInt(text.smallestSize),
            .supportRichText = text.richText,
            .raycastTarget = text.raycastTarget};
}

// A label shrinks from its size down to its smallest one, so the size stays the largest.
void TMPTextReplacement::SetLegacyTextProperties(navigation::TextCor& legacyText,
                                                 const TransferProperties& properties) const {
    legacyText.SetText(properties.text);
    if (!customFontAfterReplaced.empty()) legacyText.font = customFontAfterReplaced;
    // The bold setting wins over the copied style, so an italic label turns bold and loses its
    // italics.
    legacyText.fontStyle = shouldBoldAfterReplaced ? FontStyle::Bold : properties.fontStyle;
    legacyText.fontSize = static_cast<float>(properties.fontSize);
    legacyText.smallestSize = static_cast<float>(properties.resizeMin);
    legacyText.alignment = properties.alignment;
    legacyText.richText = properties.supportRichText;
    legacyText.raycastTarget = properties.raycastTarget;
    legacyText.color = properties.color;
}

void TMPTextReplacement::Describe(TypeBuilder<TMPTextReplacement>& t) {
    using T = TMPTextReplacement;
    t.Base<Component>();
    t.Fields<&T::tmpText, &T::customFontAfterReplaced, &T::shouldBoldAfterReplaced, &T::dontReplaceFont>();
    t.Operations<&T::CheckReplace, &T::Translate>();
}
REGISTER_COMPONENT(TMPTextReplacement);

}  // namespace themes
