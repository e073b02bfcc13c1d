// Small things for trying by hand, together on one screen of the panel: the ciphers of data files, the wrapping of a
// label, and what a field lets through.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

// Enciphers or opens a packaged file. The package cannot be written to: the result only stands in OnResult and, by its
// name and size, in the log.
class EncodeDecode : public Component {
public:
    std::string fileText;  // the name of a packaged file
    Event<const std::string& /* name */, const std::string& /* bytes */> OnResult;

    void Decode();
    void EndCode();
    void DecodeMidi();
    void SetFile(const std::string& name) { fileText = name; }
    static std::string DeCryptMidiFile(std::string_view bytesToBeDecrypted);  // throws std::runtime_error

    static void Describe(TypeBuilder<EncodeDecode>& t);

private:
    void Convert(const std::string& name, std::string (*convert)(std::string_view));
};

// Wraps a sentence, and logs how.
class TestNUI : public Component {
public:
    Ref<Label> lbtext;
    Ref<Image> spr;
    int maxCharacter = 10;

    void OnStart() override;
    static void Describe(TypeBuilder<TestNUI>& t);
};

enum class Validation { None, Integer, Decimal, Alphanumeric, UserName, PersonName, FileName };
enum class KeyboardKind { Default, Ascii, NumbersAndPunctuation, Address, Digits, Phone, NameAndPhone, Email };
void Describe(EnumBuilder<Validation>& e);
void Describe(EnumBuilder<KeyboardKind>& e);

// Beside an InputField: takes out of its text what the validation does not allow. The keyboard's kind is only kept.
class InputRules : public Component {
public:
    Validation validation = Validation::None;
    KeyboardKind keyboard = KeyboardKind::Default;

    static std::string Allowed(std::string_view text, Validation validation);

    void OnCreate() override;
    static void Describe(TypeBuilder<InputRules>& t);
};

// Steps through the validations and the keyboards of a field.
class DemoInputText : public Component {
public:
    Ref<InputField> input;
    Ref<Label> lbValidation, lbMobileKeyBoard;

    void ChangeValidation();
    void ChangeKeyBoard();

    static void Describe(TypeBuilder<DemoInputText>& t);

private:
    int val = -1, keyBoard = -1;
};

}  // namespace devtools
