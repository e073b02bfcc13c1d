#include "engine/device/ShareSheet.h"

#include "engine/base/Text.h"
#include "engine/data/Files.h"

namespace engine {
namespace {

std::string HomeOfPlayer() {
    const char* home = std::getenv("HOME");
    return home ? home : "";
}

// Desktops write down what they call it, in their own language: XDG_PICTURES_DIR="$HOME/Bilder"
std::string PicturesOfPlayer() {
    const auto home = HomeOfPlayer();
    if (home.empty()) return Files::Persistent("pictures");
    constexpr std::string_view name = "XDG_PICTURES_DIR=\"";
    const char* settings = std::getenv("XDG_CONFIG_HOME");
    const auto folders = Files::Read((settings && *settings ? settings : home + "/.config") + "/user-dirs.dirs");
    for (const auto& line : Split(folders.bytes, '\n')) {
        if (!line.starts_with(name) || !line.ends_with('"')) continue;
        const auto folder = Replace(line.substr(name.size(), line.size() - name.size() - 1), "$HOME", home);
        if (folder.starts_with('/')) return folder;
    }
    return home + "/Pictures";
}

class PictureFolder : public ShareSheet, public StandIn {
public:
    explicit PictureFolder(bool seesMachine) : seesMachine(seesMachine) {}

    Task<std::optional<std::string>> Offer(std::string png, std::string name) override {
        const auto self = shared_from_this();
        Note("Offer " + name);
        co_await Delay();
        const auto start = (seesMachine ? PicturesOfPlayer() : Files::Persistent("pictures")) + "/" + name;
        auto file = start + ".png";
        for (int number = 2; Files::Exists(file); ++number) file = start + " " + ToText(number) + ".png";
        if (failing || png.empty() || !Files::Write(file, png)) co_return std::nullopt;
        const auto home = HomeOfPlayer();
        co_return !home.empty() && file.starts_with(home + "/") ? "~" + file.substr(home.size()) : file;
    }

private:
    const bool seesMachine;
};

}  // namespace

std::shared_ptr<ShareSheet> ShareSheet::OfThisMachine() { return std::make_shared<PictureFolder>(true); }
std::shared_ptr<ShareSheet> ShareSheet::MakeStandIn() { return std::make_shared<PictureFolder>(false); }

}  // namespace engine
