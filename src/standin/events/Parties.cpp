// Parties and their news, for whichever month is asked: "/party/feast-2031-04.json" is the form
// data/standin/events/feast.form with that month's dates, album and season filled in. Albums take turns.
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/TableReader.h"
#include "standin/Service.h"

namespace standin {

class Parties : public Service {
    void Routes(Router& r) override {
        r.Get("/party/{file}", [](const Call& call) { return Filled(call.Part("file"), {"album", "feast", "all"}); });
        r.Get("/news/{file}", [](const Call& call) { return Filled(call.Part("file"), {"news-album", "news-feast"}); });
    }

    static Answer Filled(const std::string& file, const std::vector<std::string>& forms) {
        for (const auto& form : forms) {
            if (!file.starts_with(form + "-") || !file.ends_with(".json")) continue;
            const auto month = file.substr(form.size() + 1, file.size() - form.size() - 6);
            const auto first = DateTime::Parse(month + "-01T00:00:00");
            if (!first || ToText(*first, "yyyy-MM") != month) break;
            auto text = Files::Read(Files::Packaged("standin/events/" + form + ".form")).bytes;
            for (const auto& [name, value] : ValuesOf(*first)) text = Replace(text, "{" + name + "}", value);
            return Answer::Of(ReadJson(text).value());
        }
        return Answer::Text("There is no such event.", 404);
    }

    static Fields ValuesOf(DateTime first) {
        static constexpr std::pair<const char*, const char*> looks[] = {
            {"winter", "#0B1A33"}, {"spring", "#241425"}, {"summer", "#082B47"}, {"autumn", "#2B0D18"}};
        const auto& [look, water] = looks[first.Month() % 12 / 3];
        Fields values{{"month", ToText(first, "yyyy-MM")},
                      {"first", ToText(first, "s")},
                      {"eighth", ToText(first.AddDays(7), "s")},
                      {"next", ToText(first.AddMonths(1), "s")},
                      {"look", look},
                      {"water", water}};
        const auto albums = Albums();
        for (const auto& [column, cell] : albums.at(size_t(first.Year() * 12 + first.Month()) % albums.size())) {
            const auto quoted = Json(cell).Write();
            values.emplace_back("album." + column, quoted.substr(1, quoted.size() - 2));
        }
        return values;
    }

    static std::vector<Fields> Albums() {
        const auto text = Files::Read(Files::Packaged("albums")).bytes;
        TableReader table(text);
        std::vector<std::string> columns;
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
