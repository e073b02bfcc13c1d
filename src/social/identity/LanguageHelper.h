// The device's language in two capitals, as our servers write it: Hebrew is "IW", and what they don't know is "EN".
#pragma once
#include <string>

namespace social {

class LanguageHelper {
public:
    static std::string Get2LetterISOCodeFromSystemLanguage();
};

}  // namespace social
