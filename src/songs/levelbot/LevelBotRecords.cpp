/*
 * Holds the notes and song facts of a level and reads the small texts packed into them. Broken
 * structure, such as a part without '=', throws std::invalid_argument, which the generator turns
 * into a null table. A number that cannot be read is milder in most places: it becomes 0 or its
 * entry is dropped.
 */
#include "songs/levelbot/LevelBotRecords.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace songs::LevelBot {

namespace {

// Its place in the list; the length of the list for any other.
int PlaceOfName(std::initializer_list<std::string_view> names, std::string_view name) {
    // Callers cast the result to an enum, so each list must keep the order of its enum, with the
    // value for "none of these" right behind the last name. The comparison minds case.
    return int(std::ranges::find(names, name) - names.begin());
}

std::pair<std::string, std::string> NameAndValue(std::string_view part) {
    auto sides = Split(Trim(part), '=');
    if (sides.size() < 2) throw std::invalid_argument("a part has no '='");
    return {std::move(sides[0]), std::move(sides[1])};
}

}  // namespace

NoteData::NoteData(float time, float duration, float power, int confidence, int priority, int midi, std::string extra,
                   NoteChannel channel)
    : INoteData{time},
      Duration(duration),
      Power(power),
      Confidence(confidence),
      Priority(priority),
      Midi(midi),
      Extra(std::move(extra)),
      Channel(channel) {}

// Needs notes in ascending time. Finds a note at or after `time` whose forerunner is at or before
// it: with notes at 1, 2, 3 and 4, a time of 2.5 gives index 2. Times before the first note or
// after the last, and an empty list, give -1.
int NoteData::BinarySearchIndexAfterNoteTime(const Onsets& notes, float time) {
    for (int low = 0, high = int(notes.size()) - 1; low <= high;) {
        const int middle = (low + high) / 2;
        // The first note is its own forerunner here, so it matches only a time equal to its own.
        if (notes[middle]->Time >= time && notes[std::max(middle - 1, 0)]->Time <= time) return middle;
        if (time < notes[middle]->Time)
            high = middle - 1;
        else
            low = middle + 1;
    }
    return -1;
}

BeatData::BeatData(float time, float duration, float power, int confidence, int label, int priority)
    : NoteData(time, duration, power, confidence, priority, 0, "", NoteChannel::Beat), Label(label) {}

Shared<NoteData> BeatData::DeepCopy() const { return MakeShared<BeatData>(Time, Duration, Power, Confidence, Label); }

DrumData::DrumData(float time, float duration, float power, int confidence, std::string extra)
    : NoteData(time, duration, power, confidence, 0, 0, std::move(extra), NoteChannel::Drum) {}

Shared<NoteData> DrumData::DeepCopy() const {
    const auto copy = MakeShared<DrumData>(Time, Duration, Power, Confidence, Extra);
    // The constructor does not parse Extra, so the drums have to be copied as well.
    copy->Drums = Drums;
    return copy;
}

void DrumData::ProcessExtraLabelToDrum() {
    // Cleared first, so that a second call does not double the list.
    Drums.clear();
    if (IsBlank(Extra)) return;
    for (const auto& entry : Split(Extra, '|')) {
        // Must stand before substr(2), which would throw std::out_of_range for one character, and
        // the generator's cache does not catch that.
        if (entry.size() == 1) throw std::invalid_argument("a drum has no code");
        if (entry.empty()) continue;
        if (const auto value = ParseFloat(entry.substr(2))) Drums.emplace_back(GetDrumType(entry.substr(0, 2)), *value);
    }
}

DrumType DrumData::GetDrumType(std::string_view code) {
    return DrumType(PlaceOfName({"BD", "CL", "SD", "TD", "HC", "HO", "CR", "CC"}, code));
}

std::optional<std::vector<SongGenre>> SongGenre::ParseSongGenreStringToObject(std::string_view text) {
    // A text without a comma gives no genres, so "Pop=1" alone counts as none.
    if (text.find(',') == text.npos || text.find('=') == text.npos) return std::nullopt;
    std::vector<SongGenre> genres;
    for (const auto& part : Split(Trim(text), ',')) {
        const auto [name, value] = NameAndValue(part);
        const int genre = PlaceOfName({"Blues", "Classical", "Country", "Electronic", "Folk", "Hip-Hop", "Instrumental",
                                       "Jazz", "Pop", "Rock", "RnB", "Spoken"},
                                      name);
        // Shares become percent: 0.5 gives 50, and an unreadable one 0.
        genres.push_back({GenreEnum(genre), ParseFloat(value).value_or(0) * 100});
    }
    return genres;
}

SongMood::SongMood(std::string_view text) {
    const auto parts = Split(Trim(text), ',');
    // Any other number of parts leaves all members as they start. The parts are told apart by
    // position; their names are not looked at.
    if (parts.size() != 4) return;
    ArousalValue = ParseFloat(NameAndValue(parts[0]).second).value_or(0);
    ValenceValue = ParseFloat(NameAndValue(parts[1]).second).value_or(0);
    const auto arousal = Lower(NameAndValue(parts[2]).second), valence = Lower(NameAndValue(parts[3]).second);
    // "calm" here and "sad" below leave the member at its starting value; unknown words give
    // Neutral.
    if (arousal != "calm") ArousalType = arousal == "energetic" ? ArousalEnum::Energetic : ArousalEnum::Neutral;
    if (valence != "sad") ValenceType = valence == "happy" ? ValenceEnum::Happy : ValenceEnum::Neutral;
}

std::vector<float> LevelBotUtil::SimpleArrayJSONParse(std::string_view text) {
    const std::invalid_argument wrong("Wrong Simple JSON Format!");
    std::vector<float> numbers;
    if (IsBlank(text)) return numbers;
    const auto open = text.find('['), close = text.rfind(']');
    // Covers a missing '[' too, since npos is greater than any position of ']'.
    if (close == text.npos || close < open) throw wrong;
    for (const auto& entry : Split(Lower(text.substr(open + 1, close - open - 1)), ',')) {
        if (entry.empty()) continue;
        const auto number = ParseFloat(entry);
        // Unlike genres and moods, a bad number here throws; only empty entries are passed over.
        if (!number) throw wrong;
        numbers.push_back(*number);
    }
    return numbers;
}

}  // namespace songs::LevelBot
