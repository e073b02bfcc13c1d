/*
 * Holds three small trials that share one screen. The first runs a packaged file through a cipher
 * and hands the bytes to listeners. The second breaks a sentence into lines by measuring it in a
 * label, then finds the place in the line above a given character. The third steps a field through
 * validations: the demo writes the chosen rule into an InputRules component beside the field,
 * which filters the text at each change.
 */
#include "devtools/harnesses/TextHarnesses.h"

#include "assets/files/FileUtilities.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "songs/charts/CryptoHelper.h"

namespace devtools {

DEVELOPER_ENTRY("Tools/Files, labels and fields", From::Anywhere, [] { ShowPage("developer/texts"); });

// ---- data files

REGISTER_COMPONENT(EncodeDecode);

void EncodeDecode::Describe(TypeBuilder<EncodeDecode>& t) {
    using E = EncodeDecode;
    t.Base<Component>();
    t.Field<&E::fileText>();
    t.Operations<&E::Decode, &E::EndCode, &E::DecodeMidi, &E::SetFile>();
}

void EncodeDecode::Decode() { Convert(fileText, assets::FileUtilities::DecodeData); }
void EncodeDecode::EndCode() { Convert(fileText, assets::FileUtilities::EncodeData); }
void EncodeDecode::DecodeMidi() {
    // Only the name under which the result is reported changes: "encrypted/a.txt" becomes "mid/a".
    // The bytes are still read from fileText.
    Convert(Replace(Replace(fileText, "encrypted", "mid"), ".txt", ""), DeCryptMidiFile);
}

std::string EncodeDecode::DeCryptMidiFile(std::string_view bytesToBeDecrypted) {
    return songs::CryptoHelper::DeCryptMidiFile(bytesToBeDecrypted);
}

// The given name is only a label for the result. A file that cannot be read ends in a warning,
// without raising OnResult; if the conversion throws, neither the log line nor the event follows.
void EncodeDecode::Convert(const std::string& name, std::string (*convert)(std::string_view)) {
    const auto file = Files::Read(Files::Packaged(fileText));
    if (!file) return Log::Warning("No packaged file is called " + fileText);
    const auto bytes = convert(file.bytes);
    Log::Info(Format("{0}: {1} bytes, not saved", name, bytes.size()));
    OnResult.Raise(name, bytes);
}

// ---- the label

REGISTER_COMPONENT(TestNUI);

void TestNUI::Describe(TypeBuilder<TestNUI>& t) {
    t.Base<Component>();
    t.Fields<&TestNUI::lbtext, &TestNUI::spr, &TestNUI::maxCharacter>();
}

void TestNUI::OnStart() {
    constexpr int Position = 30;
    const std::string sentence = "Nine lamps float down to the harbor";
    const int length = static_cast<int>(sentence.size());
    // Whole-number division: 35 characters at 10 to a line give 3, so the height is 84. The first
    // test also keeps a maxCharacter of zero from being divided by.
    if (maxCharacter > 0 && length > maxCharacter) lbtext->Transform()->SetHeight(float(length / maxCharacter * 28));

    // Measures the characters from begin up to but not including end. It does so by putting them
    // into the label, so the label's text is lost and must be set again at the end.
    const auto widthOf = [&](int begin, int end) {
        lbtext->SetText(sentence.substr(begin, end - begin));
        return lbtext->PreferredWidth();
    };
    // A blank becomes the line's end where the next word would not fit, so all places stay what they were.
    auto wrapped = sentence;
    int begin = 0, ownLine = 0, lineAbove = -1;
    for (int blank = 0; blank < length; ++blank) {
        // The last word has no blank after it, so find returns npos and the sentence's length is
        // taken instead.
        const int wordEnd = static_cast<int>(std::min(sentence.find(' ', blank + 1), sentence.size()));
        // Widths are measured only at blanks. If "Nine lamps float down" is too wide, the blank at
        // 16 becomes the break and the next line begins at 17.
        if (sentence[blank] != ' ' || widthOf(begin, wordEnd) <= lbtext->Transform()->Width()) continue;
        wrapped[blank] = '\n';
        begin = blank + 1;
        // Keeps the start of the line holding Position and of the one above it. With breaks at 16
        // and 28 the starts are 17 and 29; both are at most 30, so ownLine ends as 29 and
        // lineAbove as 17.
        if (begin <= Position) lineAbove = std::exchange(ownLine, begin);
    }
    // If Position is in the first line, lineAbove is still -1 and ownLine 0. The loop below then
    // never runs, so substr is not given a negative start.
    int above = std::max(lineAbove, 0);
    // The loop walks along the line above until the middle between two neighbouring places reaches
    // x; comparing their sum with 2 * x saves the halving. In the example it starts at 17 and,
    // with x the width of "h", stops at 18.
    const float x = widthOf(ownLine, Position);
    while (above < ownLine - 1 && widthOf(lineAbove, above) + widthOf(lineAbove, above + 1) < 2 * x) ++above;

    lbtext->SetText(wrapped);
    const auto size = lbtext->TextBounds().Size();
    Log::Error(Format("size: ({0:F1}, {1:F1})", size.x, size.y));
    Log::Error("text: " + wrapped);
    Log::Error(Format("line indfex: {0}", above));
}

// ---- the field

void Describe(EnumBuilder<Validation>& e) {
    using enum Validation;
    e.Values<None, Integer, Decimal, Alphanumeric, UserName, PersonName, FileName>();
}

void Describe(EnumBuilder<KeyboardKind>& e) {
    using enum KeyboardKind;
    e.Values<Default, Ascii, NumbersAndPunctuation, Address, Digits, Phone, NameAndPhone, Email>();
}

REGISTER_COMPONENT(InputRules);

void InputRules::Describe(TypeBuilder<InputRules>& t) {
    t.Base<Component>();
    t.Fields<&InputRules::validation, &InputRules::keyboard>();
}

void InputRules::OnCreate() {
    const auto field = GetComponent<InputField>();
    // The rule is read at each change, so a new validation takes effect with the next change; text
    // already in the field is not filtered when the rule is switched.
    field->OnChanged.Add(this, [this, field](std::string text) {
        if (const auto allowed = Allowed(text, validation); allowed != text) field->SetTextQuiet(allowed);
    });
}

// Decides character by character, looking at what has been kept so far and not at the raw text.
// Under Integer "x-5" therefore becomes "-5": the x is dropped, and the minus still comes first.
std::string InputRules::Allowed(std::string_view text, Validation validation) {
    std::string kept;
    for (const char c : text) {
        // Setting bit 32 folds ASCII capitals onto small letters, so one range covers both. Bytes
        // of non-ASCII characters count as neither digit nor letter.
        const bool isDigit = c >= '0' && c <= '9', isLetter = (c | 32) >= 'a' && (c | 32) <= 'z';
        const bool isNumeric = isDigit || (c == '-' && kept.empty());
        const bool beginsWord = kept.empty() || kept.back() == ' ';
        switch (validation) {
            case Validation::None:
                kept += c;
                break;
            case Validation::Integer:
                if (isNumeric) kept += c;
                break;
            case Validation::Decimal:
                // Only the first point is kept: "-1.5.2" becomes "-1.52".
                if (isNumeric || (c == '.' && kept.find('.') == kept.npos)) kept += c;
                break;
            case Validation::Alphanumeric:
                if (isDigit || isLetter) kept += c;
                break;
            case Validation::UserName:
                if (isDigit || isLetter) kept += isLetter ? char(c | 32) : c;
                break;
            case Validation::PersonName:
                // Capitalizes after a blank or at the start, and lowers the rest. An apostrophe
                // begins no new word, so "O'Neil" becomes "O'neil".
                if (isLetter) kept += char(beginsWord ? c & ~32 : c | 32);
                // No blank or apostrophe may lead, follow a blank or follow an apostrophe.
                // beginsWord is true for an empty text, so back() is reached only when there is a
                // character.
                if ((c == ' ' || c == '\'') && !beginsWord && kept.back() != '\'') kept += c;
                break;
            case Validation::FileName:
                if (std::string_view("/\\:*?\"<>|").find(c) == kept.npos) kept += c;
                break;
        }
    }
    return kept;
}

REGISTER_COMPONENT(DemoInputText);

void DemoInputText::Describe(TypeBuilder<DemoInputText>& t) {
    using D = DemoInputText;
    t.Base<Component>();
    t.Fields<&D::input, &D::lbValidation, &D::lbMobileKeyBoard>();
    t.Operations<&D::ChangeValidation, &D::ChangeKeyBoard>();
}

void DemoInputText::ChangeValidation() {
    // Starting from -1, the first press gives 0. The 7 must equal the number of enumerators, which
    // are cast from their position.
    val = (val + 1) % 7;
    input->Object()->GetOrAddComponent<InputRules>()->validation = Validation(val);
    lbValidation->SetText(ToText(Validation(val)));
}

void DemoInputText::ChangeKeyBoard() {
    // The same stepping with the eight keyboard kinds; the choice is stored and named in the
    // label.
    keyBoard = (keyBoard + 1) % 8;
    input->Object()->GetOrAddComponent<InputRules>()->keyboard = KeyboardKind(keyBoard);
    lbMobileKeyBoard->SetText(ToText(KeyboardKind(keyBoard)));
}

}  // namespace devtools
