#include "Score.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>
#include <sstream>

namespace songs {
namespace {

// Music begins this long after its file does: what is heard before the first tile is lost anyway.
constexpr double LeadIn = 0.75;

struct Sign {
    std::string text;
    std::vector<Sign> group;  // [c d e]: they share its steps
    int steps = 1;
};

struct Line {
    char kind = 0;
    int number = 0;
    std::vector<std::vector<Sign>> bars;
};

struct Settings {
    double pace = 0;   // steps a minute
    int bar = 0;       // steps a bar
    int beat = 0;      // steps a beat
    double touch = 1;  // how much of its length a note sounds
    std::map<char, int> key;
};

struct System {
    Settings settings;
    std::vector<Line> lines;
    bool Has(char kind) const {
        return std::any_of(lines.begin(), lines.end(), [&](const Line& line) { return line.kind == kind; });
    }
};

// The letters that a major key raises or lowers.
bool SetKey(const std::string& name, std::map<char, int>& key) {
    const std::string sharps = "fcgdaeb", flats = "beadgcf";
    const std::vector<std::string> sharpKeys{"c", "g", "d", "a", "e", "b", "f#", "c#"};
    const std::vector<std::string> flatKeys{"c", "f", "bb", "eb", "ab", "db", "gb", "cb"};
    key.clear();
    for (size_t i = 0; i < 8; ++i) {
        if (name != sharpKeys[i] && name != flatKeys[i]) continue;
        const bool sharp = name == sharpKeys[i];
        for (size_t n = 0; n < i; ++n) key[(sharp ? sharps : flats)[n]] = sharp ? 1 : -1;
        return true;
    }
    return false;
}

// Closer together than on a stage: what is soft has to be heard on a phone.
const std::map<std::string, double> Dynamics{{"ppp", 42}, {"pp", 50}, {"p", 59},  {"mp", 67},
                                             {"mf", 76},  {"f", 87},  {"ff", 99}, {"fff", 110}};

// A value that marks set at steps; after '>' it glides to the next mark.
class Curve {
public:
    explicit Curve(double start) { marks.push_back({-1e9, start, false}); }
    void Set(double step, double value) { marks.push_back({step, value, false}); }
    void Glide(double step) { marks.push_back({step, At(step), true}); }
    double At(double step) const {
        size_t i = marks.size() - 1;
        while (i > 0 && marks[i].step > step) --i;
        if (!marks[i].glides || i + 1 == marks.size()) return marks[i].value;
        const Mark &from = marks[i], &to = marks[i + 1];
        return from.value + (to.value - from.value) * (step - from.step) / (to.step - from.step);
    }

private:
    struct Mark {
        double step, value;
        bool glides;
    };
    std::vector<Mark> marks;
};

bool IsLane(char sign) { return sign >= '1' && sign <= '4'; }
bool IsFlick(const std::string& text) { return text.size() == 1 && std::string("^v<>").find(text[0]) != text.npos; }

// "/2/3": each lane lies beside the one before.
bool ReadPath(const std::string& text, Tile& tile) {
    int lane = tile.lane;
    for (size_t i = 0; i < text.size(); i += 2) {
        if (lane == 0 || text[i] != '/' || !IsLane(text[i + 1]) || std::abs(text[i + 1] - '0' - lane) != 1)
            return false;
        tile.path.push_back(lane = text[i + 1] - '0');
    }
    tile.toLane = lane;
    return true;
}

// A sign of the chart: its lane, "o" or "W", then what is special about it.
bool ReadTile(const std::string& text, Tile& tile) {
    if (text.empty()) return false;
    const std::string more = text.substr(1);
    if (IsFlick(more)) tile.flick = more[0];
    if (text[0] == 'W') {
        tile.kind = IsFlick(more) ? TileKind::WideFlick : more == "*" ? TileKind::Rapid : TileKind::WideTap;
        return more.empty() || tile.kind != TileKind::WideTap;
    }
    if (text[0] != 'o' && !IsLane(text[0])) return false;
    tile.lane = text[0] == 'o' ? 0 : text[0] - '0';
    if (more.starts_with('~')) {
        tile.kind = TileKind::Slide;
        if (more.size() == 2 && IsLane(more[1])) tile.toLane = more[1] - '0';
        return more.size() == 1 || (tile.toLane > 0 && tile.toLane != tile.lane);
    }
    if (more.starts_with('*')) {
        tile.kind = TileKind::Big;
        tile.taps = std::atoi(more.c_str() + 1);
        return tile.taps > 1;
    }
    if (more.starts_with('/')) {
        tile.kind = TileKind::Trace;
        return more.size() == 1 || ReadPath(more, tile);
    }
    if (more == "!") tile.kind = TileKind::Pair;
    if (more == "%") tile.kind = TileKind::Wavy;
    if (IsFlick(more)) tile.kind = TileKind::Flick;
    return more.empty() || tile.kind != TileKind::Tap;
}

class Reader {
public:
    explicit Reader(const std::string& file) { piece.file = file; }

    Piece Read(const std::string& text) {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            ++number;
            line = line.substr(0, line.find("//"));
            while (!line.empty() && std::isspace(static_cast<unsigned char>(line.back()))) line.pop_back();
            if (line.empty())
                open = false;
            else if (const size_t mark = line.find('|'); mark != line.npos)
                ReadLine(line.substr(0, mark), line.substr(mark + 1));
            else
                ReadSetting(line);
        }
        if (order.empty()) order = names;
        Check();
        if (faults.empty()) Play();
        if (faults.empty()) return std::move(piece);
        std::string all;
        for (const auto& fault : faults) all += (all.empty() ? "" : "\n") + fault;
        throw Fault(all);
    }

private:
    template <typename... Parts>
    void Complain(Place place, fmt::format_string<Parts...> text, Parts&&... parts) {
        const std::string bar = place.bar > 0 ? fmt::format(", bar {}", place.bar) : "";
        faults.push_back(fmt::format("{}:{}{}: ", piece.file, place.line, bar) +
                         fmt::format(text, std::forward<Parts>(parts)...));
    }

    // ---- what stands in the file

    void ReadSetting(const std::string& line) {
        std::istringstream words(line);
        std::string name, value;
        words >> name;
        open = false;
        const auto number = [&] {
            double given = 0;
            if (!(words >> given) || given <= 0) Complain({this->number}, "\"{}\" needs a number", name);
            return given;
        };
        if (name == "pace") {
            now.pace = number();
        } else if (name == "bar") {
            now.bar = int(number());
            now.beat = 0;
        } else if (name == "beat") {
            now.beat = int(number());
        } else if (name == "unit") {
            piece.unit = number() / 1000;
        } else if (name == "touch") {
            now.touch = std::min(number() / 100, 1.0);
        } else if (name == "key") {
            words >> value;
            if (!SetKey(value, now.key)) Complain({this->number}, "\"{}\" is no major key", value);
        } else if (name == "tail") {
            piece.tail = number();
        } else if (name == "moods") {
            while (words >> value) ReadMood(value);
        } else if (name == "strong") {
            do piece.strongBars.push_back(int(number()));
            while (words && !words.eof());
        } else if (name == "loop") {
            piece.loops = true;
        } else if (name == "follow") {
            follows = true;
        } else if (name == "part") {
            words >> value;
            names.push_back(value);
            parts[value];
        } else if (name == "play") {
            while (words >> value) order.push_back(value);
        } else {
            Complain({this->number}, "\"{}\" is no setting", name);
        }
    }

    void ReadMood(const std::string& text) {
        std::istringstream parts(text);
        int bar = 0, mood = -1;
        char colon = 0;
        parts >> bar >> colon >> mood;
        if (!parts || colon != ':' || bar < 1 || mood < 0 || mood > 4)
            return Complain({number}, "\"{}\" is no bar with a mood from 0 to 4", text);
        piece.moods[bar] = mood;
    }

    void ReadLine(const std::string& head, const std::string& body) {
        if (names.empty()) names.push_back("");
        auto& systems = parts[names.back()];
        if (!open) systems.push_back({now, {}});
        open = true;

        const char kind = head.empty() ? ' ' : head[0];
        if (std::string("RLDTPCS").find(kind) == std::string::npos)
            return Complain({number}, "a line begins with R, L, D, T, P, C or S");
        Line line{kind, number, {}};
        size_t from = 0;
        while (from <= body.size()) {
            const size_t to = std::min(body.find('|', from), body.size());
            const std::string bar = body.substr(from, to - from);
            if (to == body.size() && bar.find_first_not_of(' ') == bar.npos) break;
            size_t at = 0;
            line.bars.push_back(ReadSigns(bar, at, int(line.bars.size()) + 1));
            from = to + 1;
        }
        systems.back().lines.push_back(std::move(line));
    }

    std::vector<Sign> ReadSigns(const std::string& bar, size_t& at, int barNumber) {
        std::vector<Sign> signs;
        while (at < bar.size()) {
            if (std::isspace(static_cast<unsigned char>(bar[at]))) {
                ++at;
                continue;
            }
            if (bar[at] == ']') return signs;
            Sign sign;
            if (bar[at] == '[') {
                sign.group = ReadSigns(bar, ++at, barNumber);
                if (at == bar.size()) Complain({number, barNumber}, "\"[\" is never closed");
                ++at;
            }
            while (at < bar.size() && !std::isspace(static_cast<unsigned char>(bar[at])) && bar[at] != ']')
                sign.text += bar[at++];
            if (const size_t colon = sign.text.find(':'); colon != sign.text.npos) {
                sign.steps = std::atoi(sign.text.c_str() + colon + 1);
                if (sign.steps < 1) Complain({number, barNumber}, "\"{}\" lasts no step", sign.text);
                sign.text.resize(colon);
            }
            signs.push_back(std::move(sign));
        }
        return signs;
    }

    static int Steps(const std::vector<Sign>& bar) {
        int steps = 0;
        for (const auto& sign : bar) steps += sign.steps;
        return steps;
    }
    static bool IsRest(const std::vector<Sign>& bar) { return bar.size() == 1 && bar[0].text == "."; }
    static bool IsAll(const std::vector<Sign>& bar) { return bar.size() == 1 && bar[0].text == "="; }

    void Check() {
        for (const auto& name : order)
            if (!parts.contains(name)) Complain({number}, "there is no part \"{}\"", name);
        for (const auto& [name, systems] : parts)
            for (const auto& system : systems) CheckSystem(system);
    }

    void CheckSystem(const System& system) {
        const auto& first = system.lines[0];
        if (system.settings.pace <= 0 || system.settings.bar <= 0)
            return Complain({first.number}, "\"pace\" and \"bar\" have to come before the first notes");
        for (const auto& line : system.lines) {
            if (line.bars.size() != first.bars.size())
                Complain({line.number}, "{} bars instead of {}", line.bars.size(), first.bars.size());
            const bool marks = line.kind == 'D' || line.kind == 'T' || line.kind == 'P';
            for (size_t i = 0; i < line.bars.size(); ++i) {
                const auto& bar = line.bars[i];
                const int steps = Steps(bar), wanted = system.settings.bar;
                if (marks ? steps <= wanted : steps == wanted || IsRest(bar)) continue;
                if (line.kind == 'C' && (bar.empty() || IsAll(bar))) continue;
                if (line.kind == 'S' && bar.empty()) continue;
                Complain({line.number, int(i) + 1}, "{} steps instead of {}", steps, wanted);
            }
        }
    }

    // ---- what is played, first in steps

    struct Voice {
        int octave = -1;
        std::vector<size_t> held;  // notes that "-" makes longer
        bool tile = false;         // a tile is held
    };
    struct Strike {
        double start, end;
        double touch;
        int key;
        double weight;  // for its loudness, beside the dynamics
        int measure;
        bool leads, followed, accent;
        int place;  // weight of its place in the bar
        Place at;
    };

    void Play() {
        for (const auto& name : order)
            for (const auto& system : parts[name]) PlaySystem(system);
        if (strikes.empty()) return Complain({number}, "nothing sounds");
        if (!faults.empty()) return;
        Time();
    }

    void PlaySystem(const System& system) {
        std::map<char, int> seen;
        const double begin = steps;
        const size_t bars = system.lines[0].bars.size();
        for (const auto& line : system.lines) {
            const int index = seen[line.kind]++;
            Voice& voice = voices[{line.kind, index}];
            voice.octave = -1;
            for (size_t i = 0; i < bars; ++i) {
                const double at = begin + double(i) * system.settings.bar;
                const Place place{line.number, int(i) + 1};
                measure = measures + int(i) + 1;
                settings = &system.settings;
                barStart = at;
                const auto tiles = TilesOf(system, i);
                followed = tiles == Tiles::Everything || (tiles == Tiles::Melody && line.kind == 'R' && index == 0);
                if (line.bars[i].empty() || IsAll(line.bars[i])) continue;
                if (IsRest(line.bars[i]) && line.kind != 'D' && line.kind != 'T') {
                    voice.held.clear();
                    voice.tile = false;
                    continue;
                }
                PlaySigns(line.kind, index, voice, line.bars[i], at, 1, place);
            }
        }
        measures += int(bars);
        for (size_t i = 0; i < bars * size_t(system.settings.bar); ++i) paces.push_back(system.settings.pace);
        steps += double(bars) * system.settings.bar;
    }

    // What the bar's tiles go with, where nobody wrote them.
    enum class Tiles { Written, Melody, Everything };
    static Tiles TilesOf(const System& system, size_t bar) {
        for (const auto& line : system.lines)
            if (line.kind == 'C' && !line.bars[bar].empty())
                return IsAll(line.bars[bar]) ? Tiles::Everything : Tiles::Written;
        return Tiles::Melody;
    }

    void PlaySigns(char kind, int index, Voice& voice, const std::vector<Sign>& signs, double at, double length,
                   Place place) {
        for (const auto& sign : signs) {
            const double end = at + sign.steps * length;
            if (!sign.group.empty())
                PlaySigns(kind, index, voice, sign.group, at, (end - at) / Steps(sign.group), place);
            else if (kind == 'R' || kind == 'L')
                PlayNotes(kind, index, voice, sign.text, at, end, place);
            else if (kind == 'C' || kind == 'S')
                PlayTile(kind, voice, sign.text, at, end, place);
            else
                Mark(kind, sign.text, at, place);
            at = end;
        }
    }

    int PlaceInBar(double at) const {
        const double step = at - barStart;
        const int beat = settings->beat > 0 ? settings->beat : settings->bar;
        if (step == 0) return 4;
        if (step != std::floor(step)) return 0;
        if (int(step) % beat == 0) return 3;
        if (beat % 2 == 0 && int(step) % (beat / 2) == 0) return 2;
        return 1;
    }

    void PlayNotes(char hand, int index, Voice& voice, std::string text, double at, double end, Place place) {
        if (text == "-") {
            if (voice.held.empty()) Complain(place, "nothing is held at \"-\"");
            for (const size_t i : voice.held) strikes[i].end = end;
            return;
        }
        voice.held.clear();
        if (text == ".") return;
        const bool accent = text.ends_with('!');
        if (accent) text.pop_back();

        std::vector<int> keys;
        int octave = -1;  // the chord's first one is what the next sign goes on with
        for (size_t i = 0; i <= text.size();) {
            const size_t to = std::min(text.find('+', i), text.size());
            const int key = Key(voice, text.substr(i, to - i));
            if (key < 21 || key > 108) return Complain(place, "\"{}\" is no note", text);
            if (std::count(keys.begin(), keys.end(), key) > 0) return Complain(place, "\"{}\" has a note twice", text);
            if (keys.empty()) octave = voice.octave;
            keys.push_back(key);
            i = to + 1;
        }
        voice.octave = octave;
        const int top = *std::max_element(keys.begin(), keys.end());
        if (top - *std::min_element(keys.begin(), keys.end()) > 16) Complain(place, "no hand reaches \"{}\"", text);
        for (const int key : keys) {
            const bool leads = hand == 'R' && index == 0 && key == top;
            // The fuller a chord, the softer each of its notes: the melody stands out.
            const double balance = leads ? 7 : (hand == 'R' ? -5 : -7) - 3 * double(keys.size() - 1);
            const int where = PlaceInBar(at);
            voice.held.push_back(strikes.size());
            strikes.push_back({at, end, settings->touch, key, balance + (where >= 3 ? where : 0) + (accent ? 12 : 0),
                               measure, leads, followed && key == top, accent, where, place});
        }
    }

    int Key(Voice& voice, const std::string& text) const {
        static const std::string letters = "c d ef g a b";
        size_t i = 0;
        const size_t letter = text.empty() || text[0] == ' ' ? letters.npos : letters.find(text[i++]);
        if (letter == letters.npos) return -1;
        int key = int(letter);
        const auto signature = settings->key.find(text[0]);
        const int usual = signature == settings->key.end() ? 0 : signature->second;
        const size_t marks = i;
        for (; i < text.size() && (text[i] == '#' || text[i] == 'b' || text[i] == 'n'); ++i)
            key += text[i] == '#' ? 1 : text[i] == 'b' ? -1 : 0;
        if (i == marks) key += usual;
        if (i < text.size()) {
            if (i + 1 != text.size() || !std::isdigit(static_cast<unsigned char>(text[i]))) return -1;
            voice.octave = text[i] - '0';
        }
        return voice.octave < 0 ? -1 : 12 * (voice.octave + 1) + key;
    }

    void PlayTile(char line, Voice& voice, const std::string& text, double at, double end, Place place) {
        auto& tiles = line == 'S' ? piece.secondVoice : piece.tiles;
        if (text == "-") {
            if (!voice.tile) return Complain(place, "no tile is held at \"-\"");
            tiles.back().end = end;
            return;
        }
        voice.tile = false;
        if (text == ".") return;
        if (line == 'S' && text != "1" && text != "4") return Complain(place, "a second voice is on string 1 or 4");
        Tile tile;
        tile.start = at;
        tile.end = end;
        tile.place = place;
        tile.measure = measure;
        tile.weight = PlaceInBar(at);
        if (!ReadTile(text, tile)) return Complain(place, "\"{}\" is no tile", text);
        tiles.push_back(tile);
        voice.tile = true;
    }

    void Mark(char kind, const std::string& text, double at, Place place) {
        if (text == "." || text == "-") return;
        if (kind == 'P') {
            if (text != "x" && text != "o") return Complain(place, "the pedal knows \"x\" and \"o\"");
            pedals.push_back({at, text == "x"});
        } else if (text == ">") {
            (kind == 'D' ? loudness : tempo).Glide(at);
        } else if (kind == 'D') {
            const auto found = Dynamics.find(text);
            if (found == Dynamics.end()) return Complain(place, "\"{}\" is no dynamic", text);
            loudness.Set(at, found->second);
        } else {
            const int percent = std::atoi(text.c_str());
            if (percent < 10 || percent > 300) return Complain(place, "\"{}\" is no tempo in percent", text);
            tempo.Set(at, percent);
        }
    }

    // ---- then in seconds

    void Time() {
        times.push_back(piece.loops ? 0 : LeadIn);
        for (size_t i = 0; i < paces.size(); ++i)
            times.push_back(times.back() + 60 / paces[i] * 100 / tempo.At(double(i) + 0.5));
        piece.end = times.back();
        if (follows)
            for (size_t i = 0; i < paces.size(); ++i)
                piece.paces.push_back({times[i], (times[1] - times[0]) / (times[i + 1] - times[i])});

        for (const auto& strike : strikes) {
            const double height = std::clamp((strike.key - 66) / 6.0, -4.0, 4.0);
            const double velocity = loudness.At(strike.start) + strike.weight + height;
            const double end = strike.start + (strike.end - strike.start) * strike.touch;
            piece.notes.push_back({At(strike.start), At(end), strike.key, int(std::clamp(velocity, 12.0, 126.0)),
                                   strike.measure, strike.leads});
            if (!strike.followed) continue;
            Tile tile;
            tile.start = strike.start;
            tile.end = strike.end;
            tile.kind = strike.accent ? TileKind::Pair : TileKind::Tap;
            tile.weight = strike.place;
            tile.followsMelody = true;
            tile.place = strike.at;
            tile.measure = strike.measure;
            piece.tiles.push_back(tile);
        }
        std::stable_sort(piece.notes.begin(), piece.notes.end(),
                         [](const Note& a, const Note& b) { return a.start < b.start; });

        TimeTiles(piece.tiles);
        TimeTiles(piece.secondVoice);

        // The foot comes back just after the new harmony has begun.
        for (const auto& pedal : pedals) {
            const double time = At(pedal.step);
            if (pedal.down) piece.pedals.push_back({time, false});
            piece.pedals.push_back({pedal.down ? time + 0.06 : time, pedal.down});
        }
        std::stable_sort(piece.pedals.begin(), piece.pedals.end(),
                         [](const Pedal& a, const Pedal& b) { return a.time < b.time; });
    }

    void TimeTiles(std::vector<Tile>& tiles) {
        for (auto& tile : tiles) {
            bool leads = false;
            for (const auto& strike : strikes) {
                if (std::abs(strike.start - tile.start) > 1e-6 || leads > strike.leads) continue;
                tile.key = strike.leads > leads ? strike.key : std::max(tile.key, strike.key);
                leads = strike.leads;
            }
            if (tile.key == 0) Complain(tile.place, "a tile stands where nothing is struck");
            tile.start = At(tile.start);
            tile.end = At(tile.end);
        }
        std::stable_sort(tiles.begin(), tiles.end(), [](const Tile& a, const Tile& b) { return a.start < b.start; });
        if (piece.unit <= 0) tiles.clear();
    }

    double At(double step) const {
        const size_t i = std::min(size_t(step), times.size() - 2);
        return times[i] + (step - double(i)) * (times[i + 1] - times[i]);
    }

    Piece piece;
    std::vector<std::string> faults;
    int number = 0;
    bool open = false;  // lines go on in the last system
    bool follows = false;
    Settings now;
    std::map<std::string, std::vector<System>> parts;
    std::vector<std::string> names, order;

    std::map<std::pair<char, int>, Voice> voices;
    std::vector<Strike> strikes;
    struct Foot {
        double step;
        bool down;
    };
    std::vector<Foot> pedals;
    std::vector<double> paces, times;
    Curve loudness{64}, tempo{100};
    const Settings* settings = nullptr;
    double steps = 0, barStart = 0;
    int measure = 0, measures = 0;
    bool followed = false;
};

}  // namespace

double Piece::UnitAt(double time) const {
    const auto next = std::upper_bound(paces.begin(), paces.end(), time + 1e-6,
                                       [](double moment, const Pace& pace) { return moment < pace.time; });
    return next == paces.begin() ? unit : unit / std::prev(next)->factor;
}

Piece ReadScore(const std::string& file, const std::string& text) { return Reader(file).Read(text); }

std::string KeyName(int key) {
    static const char* const names[] = {"C", "Db", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"};
    return fmt::format("{}{}", names[key % 12], key / 12 - 1);
}

std::string Overview(const Piece& piece) {
    std::string text;
    for (int measure = 1; measure <= piece.notes.back().measure; ++measure) {
        std::map<int, double> weights;
        std::string melody;
        double start = 1e9;
        for (const Note& note : piece.notes) {
            if (note.measure != measure) continue;
            start = std::min(start, note.start);
            if (note.leads)
                melody += KeyName(note.key) + " ";
            else
                weights[note.key % 12] -= note.end - note.start;
        }
        std::vector<std::pair<double, std::string>> order;
        for (const auto& [key, weight] : weights) order.emplace_back(weight, KeyName(key));
        std::sort(order.begin(), order.end());
        std::string harmony;
        for (const auto& [weight, name] : order) harmony += name.substr(0, name.size() - 2) + " ";
        text += fmt::format("{:3} {:6.2f}s  {:24} {}\n", measure, start, harmony, melody);
    }
    return text;
}

}  // namespace songs
