/*
 * Turns the device's language name into a two-letter code by looking through a fixed table.
 */
#include "social/identity/LanguageHelper.h"

#include "engine/device/Device.h"

namespace social {

std::string LanguageHelper::Get2LetterISOCodeFromSystemLanguage() {
    // Hebrew "IW" and Indonesian "IN" are the older ISO codes, today "HE" and "ID"; whoever
    // compares these codes must expect the old ones.
    static constexpr std::pair<const char*, const char*> Codes[] = {
        {"Afrikaans", "AF"},  {"Arabic", "AR"},        {"Basque", "EU"},   {"Belarusian", "BY"}, {"Bulgarian", "BG"},
        {"Catalan", "CA"},    {"Chinese", "ZH"},       {"Czech", "CS"},    {"Danish", "DA"},     {"Dutch", "NL"},
        {"English", "EN"},    {"Estonian", "ET"},      {"Faroese", "FO"},  {"Finnish", "FI"},    {"French", "FR"},
        {"German", "DE"},     {"Greek", "EL"},         {"Hebrew", "IW"},   {"Hungarian", "HU"},  {"Icelandic", "IS"},
        {"Indonesian", "IN"}, {"Italian", "IT"},       {"Japanese", "JA"}, {"Korean", "KO"},     {"Latvian", "LV"},
        {"Lithuanian", "LT"}, {"Norwegian", "NO"},     {"Polish", "PL"},   {"Portuguese", "PT"}, {"Romanian", "RO"},
        {"Russian", "RU"},    {"SerboCroatian", "SH"}, {"Slovak", "SK"},   {"Slovenian", "SL"},  {"Spanish", "ES"},
        {"Swedish", "SV"},    {"Thai", "TH"},          {"Turkish", "TR"},  {"Ukrainian", "UK"},  {"Vietnamese", "VI"}};
    // The name must match exactly, capitals included: "German" gives "DE", while "german" or
    // "Hindi" falls through to "EN".
    for (const auto& [language, code] : Codes)
        if (engine::Device().language == language) return code;
    return "EN";
}

}  // namespace social
