// Files name classes by their short names alone, so no two of the game's may share one.
#include "engine/base/Log.h"
#include "engine/base/Type.h"

namespace engine {
namespace {

TEST(RegisteredTypes, AreKnownByOneNameEach) {
    const LogLines lines;
    Type::CheckAll();
    EXPECT_EQ(lines.Texts(), std::vector<std::string>());
}

}  // namespace
}  // namespace engine
