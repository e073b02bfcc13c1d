#include "engine/device/ShareSheet.h"

#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/device/Storage.h"

namespace engine {
namespace {

std::string HomeOfPlayer() {
    const char* home = std::getenv("HOME");
    return home ? home : "";
}

std::string PicturesOfPlayer() {
    // Without a home folder the pictures go to the save folder.
    if (HomeOfPlayer().empty()) return Files::Persistent("pictures");
    const auto named = Storage::FolderOfUser("PICTURES");
    return named.empty() ? HomeOfPlayer() + "/Pictures" : named;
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
        // With "moon.png" taken it tries "moon 2.png", then "moon 3.png", so no earlier picture is
        // overwritten.
        for (int number = 2; Files::Exists(file); ++number) file = start + " " + ToText(number) + ".png";
        if (failing || png.empty() || !Files::Write(file, png)) co_return std::nullopt;
        const auto home = HomeOfPlayer();
        // With the home "/home/me", "/home/me/Pictures/moon.png" is told as "~/Pictures/moon.png";
        // the added slash keeps "/home/me2" from matching.
        co_return !home.empty() && file.starts_with(home + "/") ? "~" + file.substr(home.size()) : file;
    }

private:
    const bool seesMachine;
};

}  // namespace

std::shared_ptr<ShareSheet> ShareSheet::OfThisMachine() { return std::make_shared<PictureFolder>(true); }
std::shared_ptr<ShareSheet> ShareSheet::MakeStandIn() { return std::make_shared<PictureFolder>(false); }

}  // namespace engine
