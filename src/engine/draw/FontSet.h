// The faces that texts are drawn with, and those that stand in for characters they lack. data/settings/fonts.json
// lists them; the system only finds their files. One set serves the whole program and opens a face when the first
// text needs it. Labels know nothing of it: they name a font and a language in their TextStyle.
// Main thread only.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

struct FontFace;

class FontSet : public Tracked {
public:
    static FontSet& Shared();

    FontSet();
    ~FontSet() override;

    // That of all texts that name none: the player's. It decides which face draws the characters that several
    // languages share.
    const std::string& Language() const;
    // Grows whenever texts have to be laid out anew.
    unsigned Version() const { return version; }

    // Opens a language's faces ahead of its first text, which would else take 4 to 16 ms longer: call it before play.
    void Prepare(std::string_view language);

    // A font beside those of the list, or more faces for one of them. Faces are patterns, as in the list.
    struct Addition {
        std::string regular, bold;           // empty: those of the list
        std::vector<std::string> fallbacks;  // asked after all others
    };
    void Add(const std::string& font, Addition addition);      // in place of an earlier one of that name
    static std::vector<std::string> SystemFiles();             // sorted
    static std::string FamilyInFile(const std::string& path);  // empty for what is no font
    static std::string FilePattern(const std::string& path);   // of the first face in it

    // What text layout and glyphs ask. A face is known by its number, which never changes.
    using FaceNumber = uint16_t;
    // The faces for a text, first the font's own; they are looked for as its characters ask for them. An empty or
    // unknown font is the first of the list.
    struct FaceList {
        std::vector<std::string> patterns;
        std::vector<FaceNumber> found;  // of the first patterns
    };
    FaceList& Faces(std::string_view font, bool bold, std::string_view language);
    // The first that has the character, else the font's own.
    FaceNumber FaceFor(FaceList& list, char32_t character);
    bool Covers(FaceNumber face, char32_t character) const;
    FontFace& Open(FaceNumber face);
    // Of the cell that each digit of a running number stands in, as a share of the text's size.
    float DigitWidth(std::string_view font, bool bold) const;
    // Where the sprite lies that a text calls by this name.
    std::string SpritePath(const std::string& name) const;

private:
    void FollowLanguage();
    struct Choices;
    struct Font;
    const Font& FindFont(std::string_view font) const;
    FaceNumber FindFace(const std::string& pattern);

    std::unique_ptr<Choices> choices;
    std::vector<std::unique_ptr<FontFace>> faces;
    std::unordered_map<std::string, FaceNumber> found;
    std::unordered_map<std::string, FaceList> lists;
    unsigned version = 1;
    unsigned lastAddition = 0;  // the version that it made
};

}  // namespace engine
