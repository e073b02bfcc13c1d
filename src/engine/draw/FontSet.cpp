/*
 * Turns a font name, a weight and a language into an ordered list of patterns, and these into
 * numbered faces. Faces builds and keeps the list, FaceFor walks it until a face has the
 * character, and FindFace asks fontconfig for the file behind a pattern. What a face covers is
 * known from that answer alone, so Open loads outlines and shaping tables only for faces that are
 * really used. The version grows when the language changes or a font is added, and tells texts to
 * lay themselves out anew.
 */
#include "engine/draw/FontSet.h"

#include <set>

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Localization.h"
#include "engine/draw/FontFacePrivate.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {
namespace {

Static<std::string> playersLanguage;
Static<std::map<std::string, FontSet::Addition, std::less<>>> additions;

constexpr std::string_view FilePrefix = "file:";

const FcChar8* Characters(const std::string& text) { return reinterpret_cast<const FcChar8*>(text.c_str()); }

// The text found belongs to the pattern, so it is copied here, before the caller destroys the
// pattern.
std::string TextIn(const FcPattern* pattern, const char* property) {
    FcChar8* text = nullptr;
    return FcPatternGetString(pattern, property, 0, &text) == FcResultMatch ? reinterpret_cast<char*>(text) : "";
}

// Like that of BestFace, the answer is to be destroyed by the caller, and may be null.
FcPattern* FaceInFile(const std::string& path) {
#if __has_feature(address_sanitizer)
    const __lsan::ScopedDisabler leaks;  // a character set holds its pages by offsets, which the checker cannot follow
#endif
    int count = 0;
    return FcFreeTypeQuery(Characters(path), 0, nullptr, &count);
}

FT_Library Outlines() {
    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        return opened;
    }();
    return library;
}

FcConfig* FontFiles() {
    static FcConfig* const files = [] {
#if __has_feature(address_sanitizer)
        const __lsan::ScopedDisabler leaks;  // fontconfig loses 288 bytes while it reads its settings
#endif
        return FcInitLoadConfigAndFonts();
    }();
    return files;
}

// The system answers every question, with some other family when it lacks the one that was asked for.
FcPattern* BestFace(const std::string& pattern) {
    FcPattern* wanted = FcNameParse(Characters(pattern));
    if (!wanted) return nullptr;
    // The settings' rules come first and the defaults fill what is still open; FcFontMatch expects
    // both to have been applied.
    FcConfigSubstitute(FontFiles(), wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result = FcResultNoMatch;
    FcPattern* match = FcFontMatch(FontFiles(), wanted, &result);
    FcPatternDestroy(wanted);
    return match;
}

}  // namespace

// The character set is released too, since FindFace took a hold of its own on it.
FontFace::~FontFace() {
    if (shapes) hb_font_destroy(shapes);
    if (outlines) FT_Done_Face(outlines);
    if (covers) FcCharSetDestroy(covers);
}

struct FontSet::Font {
    std::string name, regular, bold;
    float digitWidth, boldDigitWidth;
};

struct FontSet::Choices {
    std::vector<Font> fonts;
    std::map<std::string, std::vector<std::string>, std::less<>> languages;
    std::vector<std::string> others;
    std::string spriteFolder;

    // A missing or damaged file is logged and leaves the lists empty; texts then get by with the
    // system's sans.
    Choices() {
        const auto file = Files::Read(Files::Packaged("settings/fonts.json"));
        std::string problem = file.message;
        const Json choices = file ? ReadJson(file.bytes, &problem).value_or(Json()) : Json();
        if (choices.IsNull()) Log::Error("Fonts: " + problem);

        for (const Json& font : choices["fonts"].Items())
            fonts.push_back({font["name"].Text(), font["regular"].Text(), font["bold"].Text(),
                             static_cast<float>(font["digitWidth"].Number(0.6)),
                             static_cast<float>(font["boldDigitWidth"].Number(0.6))});
        // FindFont falls back on the first font, so there must be at least one.
        if (fonts.empty()) fonts.push_back({"", "sans", "sans:bold", 0.6f, 0.6f});
        for (const auto& [language, faces] : choices["languages"].Members()) languages[language] = Patterns(faces);
        others = Patterns(choices["others"]);
        spriteFolder = choices["sprites"].Text();
    }

    static std::vector<std::string> Patterns(const Json& faces) {
        std::vector<std::string> patterns;
        for (const Json& face : faces.Items()) patterns.push_back(face.Text());
        return patterns;
    }
};

// Outlives all texts.
FontSet& FontSet::Shared() {
    static auto& set = *new FontSet;
    return set;
}

FontSet::FontSet() : choices(std::make_unique<Choices>()) {
    playersLanguage = Localization::Language();
    Localization::OnChanged.Add(this, &FontSet::FollowLanguage);
}
FontSet::~FontSet() = default;

// A call that finds the language unchanged leaves the version alone and spares all texts a new
// layout.
void FontSet::FollowLanguage() {
    const std::string now = Localization::Language();
    if (*playersLanguage == now) return;
    playersLanguage = now;
    ++version;
}

const std::string& FontSet::Language() const { return *playersLanguage; }

void FontSet::Prepare(std::string_view name) {
    const auto own = choices->languages.find(name);
    // The patterns begin with the font's own, followed by those of the language. With two families
    // for the language that makes three to open in each weight; the faces for other characters
    // wait until they are needed.
    const size_t count = own == choices->languages.end() ? 1 : 1 + own->second.size();
    for (const bool bold : {false, true}) {
        const FaceList& list = Faces("", bold, name);
        for (size_t i = 0; i < count; ++i) Open(FindFace(list.patterns[i]));
    }
}

void FontSet::Add(const std::string& font, Addition addition) {
    (*additions)[font] = std::move(addition);
    // The number becomes part of the keys in Faces, so lists made before this addition are not
    // found again for fonts that have one.
    lastAddition = ++version;
}

std::vector<std::string> FontSet::SystemFiles() {
    std::set<std::string> files;
    if (const FcFontSet* all = FcConfigGetFonts(FontFiles(), FcSetSystem))
        for (int i = 0; i < all->nfont; ++i) files.insert(TextIn(all->fonts[i], FC_FILE));
    return {files.begin(), files.end()};
}

std::string FontSet::FamilyInFile(const std::string& path) {
    FcPattern* face = FaceInFile(path);
    if (!face) return "";
    auto family = TextIn(face, FC_FAMILY);
    FcPatternDestroy(face);
    return family;
}

std::string FontSet::FilePattern(const std::string& path) { return std::string(FilePrefix) + path; }

FontSet::FaceList& FontSet::Faces(std::string_view font, bool bold, std::string_view name) {
    // The line breaks keep the parts apart: bold "title" in "ja" gives "title\nja\nb", and with an
    // addition made at version 7 a 7 follows. Lists are not erased, so references to them stay
    // good.
    std::string key = std::string(font) + '\n' + std::string(name) + (bold ? "\nb" : "\n");
    const auto added = additions->find(font);
    const Addition* addition = added == additions->end() ? nullptr : &added->second;
    if (addition) key += std::to_string(lastAddition);
    if (const auto known = lists.find(key); known != lists.end()) return known->second;

    // A name known only from an addition gets the first font of the list here, whose faces stand
    // in where the addition names none.
    const Font& chosen = FindFont(font);
    FaceList list{{bold ? chosen.bold : chosen.regular}, {}};
    if (addition && !addition->regular.empty()) list.patterns.front() = bold ? addition->bold : addition->regular;
    const auto add = [&](const std::vector<std::string>& families) {
        for (const auto& family : families) list.patterns.push_back(bold ? family + ":bold" : family);
    };
    if (const auto own = choices->languages.find(name); own != choices->languages.end()) add(own->second);
    add(choices->others);
    // Added fallbacks go in as they are, without ":bold"; behind a "file:" pattern it would be
    // taken for a part of the path.
    if (addition) list.patterns.insert(list.patterns.end(), addition->fallbacks.begin(), addition->fallbacks.end());
    // Looked up at once, because FaceFor counts on a first face to fall back on.
    list.found.push_back(FindFace(list.patterns.front()));
    return lists.emplace(std::move(key), std::move(list)).first->second;
}

// The found faces grow in step with the patterns, so face i is looked up when i equals their
// number. A character that no face has makes it look up the whole list once; later ones only ask
// the sets already known.
FontSet::FaceNumber FontSet::FaceFor(FaceList& list, char32_t character) {
    for (size_t i = 0; i < list.patterns.size(); ++i) {
        if (i == list.found.size()) list.found.push_back(FindFace(list.patterns[i]));
        if (Covers(list.found[i], character)) return list.found[i];
    }
    return list.found.front();
}

const FontSet::Font& FontSet::FindFont(std::string_view name) const {
    for (const Font& font : choices->fonts)
        if (font.name == name) return font;
    return choices->fonts.front();
}

float FontSet::DigitWidth(std::string_view font, bool bold) const {
    const Font& chosen = FindFont(font);
    return bold ? chosen.boldDigitWidth : chosen.digitWidth;
}

// A name with a slash is a path already. Otherwise the folder is put before it with nothing
// between, so the setting has to end in its own slash.
std::string FontSet::SpritePath(const std::string& name) const {
    return name.find('/') == std::string::npos ? choices->spriteFolder + name : name;
}

// Answers are kept by pattern. Two patterns that lead to the same file and index share one number,
// and so one opened face. Where nothing matches, a face without file or characters is kept, so the
// search is not repeated.
FontSet::FaceNumber FontSet::FindFace(const std::string& pattern) {
    if (const auto known = found.find(pattern); known != found.end()) return known->second;

    auto face = std::make_unique<FontFace>();
    const bool isFile = pattern.starts_with(FilePrefix);
    if (FcPattern* match = isFile ? FaceInFile(pattern.substr(FilePrefix.size())) : BestFace(pattern)) {
        FcCharSet* covers = nullptr;
        face->file = TextIn(match, FC_FILE);
        FcPatternGetInteger(match, FC_INDEX, 0, &face->index);
        // The set belongs to the pattern, which is destroyed next; without a copy the face would
        // point at freed memory.
        if (FcPatternGetCharSet(match, FC_CHARSET, 0, &covers) == FcResultMatch) face->covers = FcCharSetCopy(covers);
        FcPatternDestroy(match);
    }

    for (size_t i = 0; i < faces.size(); ++i)
        if (faces[i]->file == face->file && faces[i]->index == face->index)
            return found[pattern] = static_cast<FaceNumber>(i);
    faces.push_back(std::move(face));
    // The number is the place in the vector, so faces may only be added at the end. Each is held
    // by pointer and keeps its address when the vector grows.
    return found[pattern] = static_cast<FaceNumber>(faces.size() - 1);
}

bool FontSet::Covers(FaceNumber face, char32_t character) const {
    const FcCharSet* covers = faces[face]->covers;
    return covers && FcCharSetHasChar(covers, character);
}

FontFace& FontSet::Open(FaceNumber number) {
    FontFace& face = *faces[number];
    // The shaping font marks a face as opened. HarfBuzz gives an empty one even for a file it
    // cannot read, so a damaged file is tried only once.
    if (face.shapes) return face;
    if (FT_New_Face(Outlines(), face.file.c_str(), face.index, &face.outlines) != 0) face.outlines = nullptr;

    hb_blob_t* bytes = hb_blob_create_from_file(face.file.c_str());
    hb_face_t* tables = hb_face_create(bytes, static_cast<unsigned>(face.index));
    face.shapes = hb_font_create(tables);
    // The font holds on to its tables and these to the bytes, so both can be let go here.
    hb_face_destroy(tables);
    hb_blob_destroy(bytes);

    if (face.outlines && face.outlines->units_per_EM > 0) {
        const auto em = static_cast<float>(face.outlines->units_per_EM);
        face.ascent = static_cast<float>(face.outlines->ascender) / em;
        // The file counts the descender downwards as a negative number. With 2048 units to the em,
        // -512 becomes 0.25. Without outlines the defaults stay.
        face.descent = static_cast<float>(-face.outlines->descender) / em;
    }
    return face;
}

}  // namespace engine
