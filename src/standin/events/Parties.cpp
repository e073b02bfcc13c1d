// Parties and their news, for whichever month is asked: "/party/feast-2031-04.json" is the form
// data/standin/events/feast.form with that month's dates, album and season filled in. Albums take turns.
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/TableReader.h"
#include "standin/Service.h"

namespace standin {

// Filled splits a file name into form and month, and puts the values of ValuesOf into the form's
// text. Nothing is stored: the same name gives the same event as long as the packaged files stay
// the same.
class Parties : public Service {
    void Routes(Router& r) override {
        for (const char* pattern : {"/party/{file}", "/news/{file}"})
            r.Get(pattern, [](const Call& call) { return Filled(call.Part("file")); });
    }

    static Answer Filled(const std::string& file) {
        // The ending has 13 characters, so "feast-2031-04.json" with its 18 gives end 5 and the
        // form "feast". The minimum keeps a shorter name from wrapping the unsigned difference.
        const auto end = file.size() - std::min(file.size(), std::string_view("-2031-04.json").size());
        const auto form = file.substr(0, end);
        const auto path = Files::Packaged("standin/events/" + form + ".form");
        const auto first = DateTime::Parse(file.substr(end + 1, 7) + "-01T00:00:00");
        // Building the name again from its parts checks what was skipped so far, the dash and
        // ".json": "feast_2031-04.json" has a good month but is refused.
        if (path.empty() || !first || file != form + ToText(*first, "-yyyy-MM") + ".json")
            return Answer::Text("There is no such event.", 404);
        auto text = Files::Read(path).bytes;
        for (const auto& [name, value] : ValuesOf(*first)) text = Replace(text, "{" + name + "}", value);
        return Answer::Of(ReadJson(text).value());
    }

    static Fields ValuesOf(DateTime first) {
        static constexpr std::pair<const char*, const char*> looks[] = {
            {"winter", "#0B1A33"}, {"spring", "#241425"}, {"summer", "#082B47"}, {"autumn", "#2B0D18"}};
        // December, January and February give 0, March to May 1, and so on: 12 % 12 / 3 is 0, 11 %
        // 12 / 3 is 3.
        const auto& [look, water] = looks[first.Month() % 12 / 3];
        Fields values{{"month", ToText(first, "yyyy-MM")},
                      {"first", ToText(first, "s")},
                      {"eighth", ToText(first.AddDays(7), "s")},
                      {"next", ToText(first.AddMonths(1), "s")},
                      {"look", look},
                      {"water", water}};
        const auto albums = Albums();
        // Counts months without a gap at the new year: December 2031 is 24384, January 2032 is
        // 24385. So each month takes the next album, and after the last comes the first.
        for (const auto& [column, cell] : albums.at(size_t(first.Year() * 12 + first.Month()) % albums.size())) {
            // Written as JSON, a quotation mark in a cell is escaped and can't break the form. The
            // outer quotes are cut off, as the value goes inside a string there.
            const auto quoted = Json(cell).Write();
            values.emplace_back("album." + column, quoted.substr(1, quoted.size() - 2));
        }
        return values;
    }

    static std::vector<Fields> Albums() {
        const auto text = Files::Read(Files::Packaged("albums")).bytes;
        TableReader table(text);
        std::vector<std::string> columns;
        // The first row names the columns, and those names become the "album." placeholders. A row
        // with fewer cells just lacks the last ones.
        if (table.Next()) columns.assign(table.Cells().begin(), table.Cells().end());
        std::vector<Fields> albums;
        while (table.Next()) {
            auto& album = albums.emplace_back();
            for (size_t i = 0; i < std::min(columns.size(), table.Cells().size()); ++i)
                album.emplace_back(columns[i], table.Cells()[i]);
        }
        return albums;
    }
};
REGISTER_SERVICE("events", Parties);

}  // namespace standin
