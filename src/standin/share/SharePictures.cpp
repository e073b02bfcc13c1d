// Draws the picture of a shared result: "standin/share/picture.form" with the request's texts in it. The program
// rsvg-convert paints it; linked in, its library would weigh on every start of the server.
#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <deque>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "standin/Service.h"

namespace standin {

namespace {

constexpr size_t PicturesKept = 20, MostRows = 4;

// The keys are the values of typeScene that Share accepts; the titles go into the picture and into
// the description.
const std::map<std::string, std::string> KindTitles = {
    {"normalResultScore", "I played"},
    {"friendLeaderboard", "Among my friends"},
    {"globalLeaderboard", "In the world"},
    {"friendSongLeaderboard", "Among my friends"},
    {"globalSongLeaderboard", "In the world"},
    {"multiplayerResult", "We played"},
    {"rankUp", "I have moved up"},
    {"challengeResult", "I took the challenge"},
};

// All but plain letters as references, so that neither XML nor the form reads anything into a player's text.
std::string SvgText(std::string_view text, int mostCharacters) {
    // Cut to 400 bytes before anything else, so that a huge text costs little.
    const auto shown = Shorten(text.substr(0, 400), mostCharacters);
    std::string escaped;
    for (size_t at = 0; at < shown.size();) {
        const char32_t code = NextCodePoint(shown, at);
        // A brace becomes a reference to character 123, so a player named {rows} cannot match a
        // placeholder when Share fills the form. Control characters, U+FFFE and U+FFFF are
        // dropped, as XML forbids most of them even as references.
        if (code >= ' ' && code != 0xFFFE && code != 0xFFFF) escaped += "&#" + ToText(int(code)) + ";";
    }
    return escaped;
}

// The text goes in as it is, so the caller has to escape what comes from a request.
std::string Text(int x, int y, int size, const char* anchor, const char* colour, const std::string& escaped) {
    return Format(R"(<text x="{0}" y="{1}" font-size="{2}" font-weight="bold" text-anchor="{3}" fill="{4}">{5}</text>)",
                  x, y, size, anchor, colour, escaped);
}

std::string Card(int y, int height, bool isLit) {
    return Format(R"(<rect x="75" y="{0}" width="930" height="{1}" rx="45" fill="{2}"/>)", y, height,
                  isLit ? "url(#paper)" : "#4B201E");
}

std::string DrawRows(const Json& request) {
    auto rows = request["rawDataUser"].Items();
    // Keeps the first four in the order they were sent, before the sort by rank.
    rows.resize(std::min(rows.size(), MostRows));
    const auto score = [](const Json& row) { return Format("{0:N0}", row["score"].Int()); };
    if (rows.size() == 1)
        return Card(345, 420, true) + Text(540, 585, 186, "middle", "#12303B", score(rows[0])) +
               Text(540, 690, 54, "middle", "#4B6468", SvgText(rows[0]["name"].Text(), 16));

    // A duel's rows have no ranks, and come in their order.
    const bool hasScores = std::ranges::any_of(rows, [](const Json& row) { return row["score"].Int() > 0; });
    // Must be stable: rows without a rank count as 0 alike and so stay in the order they came in.
    std::ranges::stable_sort(rows, {}, [](const Json& row) { return row["rank"].Int(); });
    std::string drawn;
    // A row takes 136, a card of 120 and a gap of 16, and half of that per row sets the block
    // around 585: two rows start at 449, four at 313.
    int y = 585 - int(rows.size()) * 68, place = 0;
    for (const auto& row : rows) {
        const bool isMe = row["me"].Bool();
        const char* colour = isMe ? "#12303B" : "#FFF4DF";
        // Where no rank was sent the rows are counted, so those of a duel get 1 and 2.
        const int rank = row["rank"].Int() > 0 ? row["rank"].Int() : ++place;
        // One positive score makes all rows show scores; otherwise they all show crowns, so the
        // column does not mix the two.
        drawn += Card(y, 120, isMe) + Text(165, y + 77, 48, "middle", colour, ToText(rank)) +
                 Text(255, y + 77, 48, "start", colour, SvgText(row["name"].Text(), 16)) +
                 Text(960, y + 77, 48, "end", colour, hasScores ? score(row) : ToText(row["totalCrown"].Int()) + " ♛");
        y += 136;
    }
    return drawn;
}

// Empty when it cannot be painted.
std::string Paint(const std::string& svg) {
    // Files in memory need nobody to feed or drain them while the painter runs, as pipes would.
    // The close-on-exec flag does not pass to the copies that adddup2 makes, so the painter keeps
    // those as its input and output.
    const int in = memfd_create("drawing", MFD_CLOEXEC), out = memfd_create("picture", MFD_CLOEXEC);
    std::string png;
    // pwrite leaves the file's offset at 0, where the painter, which shares it, begins to read;
    // after a plain write it would be at the end at once.
    if (in >= 0 && out >= 0 && pwrite(in, svg.data(), svg.size(), 0) == std::ssize(svg)) {
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_adddup2(&files, in, STDIN_FILENO);
        posix_spawn_file_actions_adddup2(&files, out, STDOUT_FILENO);
        char program[] = "rsvg-convert", format[] = "--format=png";
        char* arguments[] = {program, format, nullptr};
        pid_t painter = 0;
        // Stays -1 when the painter cannot be started, and so counts as a failure below.
        int status = -1;
        if (posix_spawnp(&painter, program, &files, nullptr, arguments, environ) == 0)
            while (waitpid(painter, &status, 0) < 0 && errno == EINTR) {
            }
        posix_spawn_file_actions_destroy(&files);
        // After a failure png stays empty, the read of 0 bytes succeeds and the empty text is
        // returned. pread names its offset because the painter and lseek have moved the shared
        // one.
        if (status == 0) png.resize(size_t(std::max<off_t>(lseek(out, 0, SEEK_END), 0)));
        if (pread(out, png.data(), png.size(), 0) != std::ssize(png)) png.clear();
    }
    for (const int file : {in, out})
        if (file >= 0) close(file);
    return png;
}

}  // namespace

class SharePictures : public Service {
    void Routes(Router& r) override {
        r.Post("/shareResult", [this](const Call& call) { return Share(call); });
        r.Get("/pictures/{name}", [this](const Call& call) {
            const auto picture = std::ranges::find(pictures, call.Part("name"), &Picture::name);
            if (picture == pictures.end()) return Answer::Text("no such picture", 404);
            return Answer{200, {{"Content-Type", "image/png"}}, picture->png};
        });
    }

    Answer Share(const Call& call) {
        const auto request = ReadJson(call.Form("data")).value_or(Json());
        const auto kind = KindTitles.find(request["typeScene"].Text());
        if (kind == KindTitles.end()) return Answer::Text("no such kind of share", 400);

        auto headline = request["songName"].Text(kind->first == "multiplayerResult" ? "A duel" : "Ranking");
        if (kind->first == "challengeResult") headline = Replace(headline, "_", " ");
        auto svg = Files::Read(Files::Packaged("standin/share/picture.form")).bytes;
        // The size goes by the whole headline, before SvgText shortens it to 28: 18 characters
        // still get 66, 19 get 45.
        for (const auto& [name, text] : Fields{{"{kind}", kind->second},
                                               {"{headlineSize}", CharacterCount(headline) > 18 ? "45" : "66"},
                                               {"{headline}", SvgText(headline, 28)},
                                               {"{rows}", DrawRows(request)}})
            svg = Replace(svg, name, text);
        auto png = Paint(svg);
        if (png.empty()) return Answer::Text("rsvg-convert has painted nothing", 500);

        // The counter keeps two names apart even when both draw the same random number.
        const auto name = Format("{0}-{1}.png", Random().Int(0, 1'000'000'000), ++count);
        pictures.push_back({name, std::move(png)});
        // The 21st picture pushes out the first, whose address is then answered with 404.
        if (pictures.size() > PicturesKept) pictures.pop_front();
        const auto address = "https://share.invalid/pictures/" + name;
        // The headline goes out here without SvgText's references, which are meant for XML and not
        // for JSON.
        return Answer::Of(Json::Object({{"image", address},
                                        {"link", address},
                                        {"title", "Lampfall"},
                                        {"description", kind->second + ": " + headline}}));
    }

    struct Picture {
        std::string name, png;
    };
    // Held in memory alone, the oldest first, so a restart forgets them.
    std::deque<Picture> pictures;
    int count = 0;
};
REGISTER_SERVICE("share", SharePictures);

}  // namespace standin
