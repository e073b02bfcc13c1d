/*
 * Turns marked-up text into glyphs and measured lines. The constructor cuts the characters into
 * runs of one face, direction and script, has HarfBuzz shape each or puts a sprite in its place,
 * then sums up the widths and marks where lines may end. Break and RunsFromLeft only read these
 * results, so the same text can be broken at another width without shaping it again. Widths are
 * shares of the text's size, and characters are counted through the whole text, not within a run.
 */
#include "engine/draw/ShapedText.h"

#include <fribidi.h>
#include <hb.h>
#include <unicode/uchar.h>

#include <numeric>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/FontFacePrivate.h"
#include "engine/draw/FontSet.h"
#include "engine/draw/TextLayout.h"
#include "engine/scene/Assets.h"

namespace engine {
namespace {

bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
// The no-break space is left out on purpose of width: it counts as filled room and is not dropped
// at a line's end.
bool IsBlank(char32_t c) { return c == ' ' || c == '\n' || c == 0x3000; }

// What has no look of its own, or belongs to the character before it.
bool Follows(char32_t c) {
    // Examples are the combining accent U+0301 and the zero width joiner U+200D.
    const auto character = static_cast<UChar32>(c);
    return (U_GET_GC_MASK(character) & U_GC_M_MASK) != 0 ||
           u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// For each character the depth of nested directions. Each paragraph goes the way of its first letter.
std::vector<uint8_t> FindLevels(const std::u32string& text) {
    std::vector<uint8_t> levels(text.size());
    // No letter below U+0590 runs from right to left, so such text stays at level 0 without asking
    // FriBidi.
    if (std::none_of(text.begin(), text.end(), [](char32_t c) { return c >= 0x590; })) return levels;

    std::vector<FriBidiCharType> types;
    std::vector<FriBidiBracketType> brackets;
    std::vector<FriBidiLevel> found;
    for (size_t start = 0; start < text.size();) {
        // A paragraph includes its line feed: "ab\ncd" gives 0 to 3 and 3 to 5. Where none is
        // left, find returns its largest value and the text's size limits it.
        const size_t end = std::min(text.find(U'\n', start), text.size() - 1) + 1;
        const auto length = static_cast<FriBidiStrIndex>(end - start);
        const auto* characters = reinterpret_cast<const FriBidiChar*>(text.data() + start);
        types.resize(end - start);
        brackets.resize(end - start);
        found.resize(end - start);
        fribidi_get_bidi_types(characters, length, types.data());
        fribidi_get_bracket_types(characters, length, types.data(), brackets.data());
        FriBidiParType direction = FRIBIDI_PAR_ON;
        // FriBidi returns 0 on failure; the paragraph then keeps level 0, from left to right.
        if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, found.data()) > 0)
            std::copy(found.begin(), found.end(), levels.begin() + static_cast<std::ptrdiff_t>(start));
        start = end;
    }
    return levels;
}

bool IsKorean(char32_t c) { return c >= 0xAC00 && c <= 0xD7A3; }

}  // namespace

ShapedText::ShapedText(std::string_view text, const TextStyle& style)
    : markup(ReadMarkup(text, style.bold, style.tags)), letterSpacing(style.letterSpacing) {
    const size_t count = markup.characters.size();
    // One entry more than characters, so that the place behind the last one has a width and an end
    // too.
    widthBefore.assign(count + 1, 0);
    endBefore.assign(count + 1, End::Never);
    FindRuns(style);
    for (Run& run : runs)
        if (run.isSprite)
            PlaceSprite(run);
        else
            Shape(run, style);
    // Until here entry i + 1 holds the width of character i alone; now each holds all that lies
    // before it: 0, 0.5, 0.6 becomes 0, 0.5, 1.1.
    std::partial_sum(widthBefore.begin(), widthBefore.end(), widthBefore.begin());
    // Comes after shaping, because it overwrites the InWord marks left there with stronger ones.
    FindEnds();
}

void ShapedText::FindRuns(const TextStyle& style) {
    FontSet& fonts = FontSet::Shared();
    const std::string& language = style.language.empty() ? fonts.Language() : style.language;
    FontSet::FaceList* faces[2] = {};  // regular and bold
    const auto facesFor = [&](bool bold) -> FontSet::FaceList& {
        if (!faces[bold]) faces[bold] = &fonts.Faces(style.font, bold, language);
        return *faces[bold];
    };
    const FontFace& main = fonts.Open(facesFor(style.bold).found.front());
    // Taken from the first face alone, so a character from a fallback face does not change the
    // line's height.
    ascent = main.ascent;
    descent = main.descent;

    const std::u32string& text = markup.characters;
    const std::vector<uint8_t> levels = FindLevels(text);
    hb_unicode_funcs_t* properties = hb_unicode_funcs_get_default();
    for (uint32_t i = 0; i < text.size(); ++i) {
        const TextMarkup::Look& look = markup.LookOf(i);
        FontSet::FaceList& list = facesFor(look.bold);
        Run* last = runs.empty() ? nullptr : &runs.back();
        const bool sameWeight = last && !last->isSprite && markup.LookOf(i - 1).bold == look.bold;

        Run next{i, i + 1, 0, 0, 0, list.found.front(), levels[i], !look.sprite.empty()};
        const bool follows = Follows(text[i]);
        // An accent stays in the face of its letter, or the two could not be shaped together. A
        // blank stays if the face has it, which avoids needless runs.
        if (sameWeight && (follows || (IsBlank(text[i]) && fonts.Covers(last->face, text[i])))) {
            next.face = last->face;
        } else if (!next.isSprite && !follows && !IsBlank(text[i])) {
            next.face = fonts.FaceFor(list, text[i]);
        }
        next.script = hb_unicode_script(properties, text[i]);
        // Digits, blanks and punctuation fit into a run of any script.
        const bool anyScript = next.script == HB_SCRIPT_COMMON || next.script == HB_SCRIPT_INHERITED;
        const bool lastAnyScript = last && last->script == HB_SCRIPT_COMMON;
        if (last && !next.isSprite && !last->isSprite && last->face == next.face && last->level == next.level &&
            sameWeight && (anyScript || lastAnyScript || last->script == next.script)) {
            last->end = i + 1;
            // A run that began with such characters takes the first real script: in "(abc" the
            // bracket's run becomes Latin.
            if (lastAnyScript && !anyScript) last->script = next.script;
            continue;
        }
        // Stored as one value, so that lastAnyScript needs to test for COMMON alone.
        if (anyScript) next.script = HB_SCRIPT_COMMON;
        runs.push_back(next);
    }
}

// As high as the text's size. One that does not exist takes no room.
void ShapedText::PlaceSprite(Run& run) {
    const std::string& name = markup.LookOf(run.start).sprite;
    auto sprite = Assets::Load<Sprite>(FontSet::Shared().SpritePath(name));
    // An empty range of glyphs, which stays so if the sprite is missing.
    run.firstGlyph = run.lastGlyph = static_cast<uint32_t>(glyphs.size());
    if (!sprite || sprite->PixelSize().y <= 0) {
        Log::Warning(Format("A text names the sprite \"{0}\", which is not there", name));
        return;
    }
    // The height counts as 1: a sprite of 64 x 32 pixels is 2 wide.
    const float width = sprite->PixelSize().x / sprite->PixelSize().y;
    glyphs.push_back({static_cast<uint32_t>(sprites.size()), run.start, 0, true, width, 0, 0});
    sprites.push_back(std::move(sprite));
    widthBefore[run.end] = width;
    endBefore[run.start] = End::InWord;
    ++run.lastGlyph;
}

// Leaves the width of each character behind it in widthBefore, to be summed up when all runs are shaped.
void ShapedText::Shape(Run& run, const TextStyle& style) {
    run.firstGlyph = static_cast<uint32_t>(glyphs.size());
    // One buffer serves all calls, so two threads must not shape at the same time.
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // HarfBuzz gets the whole text with the run's place in it. It thus sees the neighbours, which
    // matters for joined scripts, and its clusters are places in the whole text.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(markup.characters.data()),
                        static_cast<int>(markup.characters.size()), run.start, static_cast<int>(run.end - run.start));
    // Odd levels run from right to left.
    hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, static_cast<hb_script_t>(run.script));
    hb_buffer_set_language(buffer, hb_language_from_string("en", -1));
    // Turns off common ligatures for spaced text, where an "fi" drawn as one glyph would stay
    // tight among letters set apart.
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)};
    hb_font_t* font = FontSet::Shared().Open(run.face).shapes;
    hb_shape(font, buffer, &apart, letterSpacing != 0 ? 1 : 0);

    // Font units to shares of the size: at 1000 units per em an advance of 500 becomes 0.5.
    const float em = 1.0f / static_cast<float>(hb_face_get_upem(hb_font_get_face(font)));
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    const float digitCell = FontSet::Shared().DigitWidth(style.font, markup.LookOf(run.start).bold);
    for (unsigned i = 0; i < count; ++i) {
        Glyph glyph{infos[i].codepoint,
                    infos[i].cluster,
                    run.face,
                    false,
                    static_cast<float>(places[i].x_advance) * em,
                    static_cast<float>(places[i].x_offset) * em,
                    static_cast<float>(places[i].y_offset) * em};
        const char32_t character = markup.characters[glyph.character];
        if (character == '\n') {
            glyph.advance = 0;
        } else if (style.evenDigits && character >= '0' && character <= '9') {
            const float own = static_cast<float>(hb_font_get_glyph_h_advance(font, glyph.number)) * em;
            // Centres the digit in a cell of equal width: with a cell of 0.6 and a digit of 0.5 it
            // moves right by 0.05.
            glyph.right = (digitCell - own) / 2;
            glyph.advance = digitCell;
        }
        // A character may have several glyphs; the spacing is added once, behind the last.
        const bool lastOfCharacter = i + 1 == count || infos[i + 1].cluster != infos[i].cluster;
        if (lastOfCharacter) glyph.advance += letterSpacing;
        // Booked by character, since glyphs of a right-to-left run come last character first. A
        // ligature's whole width goes to its first character.
        widthBefore[glyph.character + 1] += glyph.advance;
        // The other characters of a cluster keep Never, so cutting a word does not split a
        // ligature or part a letter from its accent.
        endBefore[glyph.character] = End::InWord;
        glyphs.push_back(glyph);
    }
    run.lastGlyph = static_cast<uint32_t>(glyphs.size());
}

void ShapedText::FindEnds() {
    const std::u32string& text = markup.characters;
    std::string bytes;
    std::vector<uint32_t> characterAt;  // for each byte
    for (uint32_t i = 0; i < text.size(); ++i) {
        AppendCodePoint(bytes, text[i]);
        // Line breaks are reported in bytes, so each byte gets its character: "é a" gives 0, 0, 1,
        // 2, and a break at byte 3 is one before character 2.
        characterAt.resize(bytes.size(), i);
    }
    for (const int place : LineBreaks(bytes)) {
        const uint32_t next = characterAt[static_cast<size_t>(place)];
        if (next == 0) continue;
        // Korean is parted at its blanks, though every syllable could end a line.
        if (IsKorean(text[next - 1]) && IsKorean(text[next])) continue;
        if (next > 1 && text[next - 2] == '.' && text[next - 1] == ' ' && IsDigit(text[next])) continue;  // "No. 1"
        endBefore[next] = End::Allowed;
    }
    // Done after the allowed places, so that a line feed wins over them.
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] == '\n') endBefore[i + 1] = End::Forced;
    endBefore.front() = End::Never;
}

ShapedText::Line ShapedText::LineOf(uint32_t start, uint32_t end) const {
    while (end > start && IsBlank(markup.characters[end - 1])) --end;
    const float width = widthBefore[end] - widthBefore[start];
    // The spacing behind the last character is taken off: two letters of 0.5 with a spacing of 0.1
    // sum up to 1.2 but measure 1.1. A line of blanks alone has width 0.
    return {start, end, end > start ? width - letterSpacing : 0, false};
}

std::vector<ShapedText::Line> ShapedText::Break(float width) const {
    std::vector<Line> lines;
    const auto count = static_cast<uint32_t>(markup.characters.size());
    if (count == 0) return lines;
    // The small surplus keeps rounding from breaking a text at exactly its own width. A width of 0
    // or less means no limit.
    const float limit = width > 0 ? width * 1.0001f : std::numeric_limits<float>::infinity();

    uint32_t start = 0, filled = 0;    // of this line; what follows filled is blank
    uint32_t allowed = 0, inWord = 0;  // the last places where it could end, 0 being none
    for (uint32_t at = 1; at <= count; ++at) {
        if (!IsBlank(markup.characters[at - 1])) filled = at;
        // The text's end can end a line in any case.
        const End end = at == count ? std::max(endBefore[at], End::Allowed) : endBefore[at];
        if (end == End::Never) continue;
        // Measured up to filled, so trailing blanks may stick out. With no earlier place to end,
        // even a too wide character is kept, so each cut moves forward.
        if (filled > start && widthBefore[filled] - widthBefore[start] - letterSpacing > limit && (allowed || inWord)) {
            // With letters and blanks 1 wide and a width of 5, "aa bb cc" overflows at place 7 and
            // goes back to the allowed place 6; the lines read "aa bb" and "cc". A word is cut
            // only if no such place exists.
            const uint32_t last = allowed ? allowed : inWord;
            lines.push_back(LineOf(start, last));
            lines.back().cutsWord = !allowed;
            start = last;
            allowed = inWord = 0;
            at = start;  // what follows is measured anew, as a line of its own
            continue;
        }
        if (end == End::Forced) {
            lines.push_back(LineOf(start, at));
            start = at;
            allowed = inWord = 0;
        } else {
            (end == End::Allowed ? allowed : inWord) = at;
        }
    }
    // A line feed at the very end opens one more, empty line: "a\n" gives two.
    if (start < count || endBefore[count] == End::Forced) lines.push_back(LineOf(start, count));
    return lines;
}

// Runs stand in reading order; each stretch that is nested deeper than its surroundings is turned round.
std::vector<const ShapedText::Run*> ShapedText::RunsFromLeft(const Line& line) const {
    std::vector<const Run*> order;
    uint8_t deepest = 0;
    for (const Run& run : runs)
        if (run.start < line.end && run.end > line.start) {
            // The run is given whole, even if only part of it lies in this line.
            order.push_back(&run);
            deepest = std::max(deepest, run.level);
        }
    // From the deepest level outwards: runs A B C D at levels 0 1 2 1 first turn C alone, then B C
    // D together, and end as A D C B. Glyphs within a run already stand from left to right.
    for (int level = deepest; level > 0; --level)
        for (size_t i = 0; i < order.size(); ++i) {
            size_t end = i;
            while (end < order.size() && order[end]->level >= level) ++end;
            std::reverse(order.data() + i, order.data() + end);
            i = std::max(i, end);
        }
    return order;
}

}  // namespace engine
