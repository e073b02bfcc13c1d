#include "assets/loading/Resources2.h"

namespace assets {

std::string Resources2::PackagedCover(std::string_view address) {
    const auto name = address.substr(address.rfind('/') + 1);
    return name.empty() ? std::string() : "covers/" + std::string(name.substr(0, name.rfind('.')));
}

std::string Resources2::Text(const std::string& path) {
    const auto packaged = path.empty() ? std::string() : Files::Packaged(path);
    return packaged.empty() ? std::string() : Files::Read(packaged).bytes;
}

}  // namespace assets
