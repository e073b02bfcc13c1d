/*
 * Checks the built-in roots and those from GAME_DATA, which belongs to the whole process and is
 * therefore cleared before and after.
 */
#include "engine/data/PackagedRoots.h"

#include <cstdlib>

namespace engine {
namespace {

TEST(PackagedRoots, BuiltFilesComeBeforeSources) {
    unsetenv("GAME_DATA");
    const auto roots = PackagedRoots();
    ASSERT_EQ(roots.size(), 3u);
    EXPECT_TRUE(roots[0].ends_with("/build/data"));
    EXPECT_TRUE(roots[2].ends_with("/data/text"));

    // Neither the double colon nor the last one makes a root.
    setenv("GAME_DATA", "/a::/b:", 1);
    EXPECT_EQ(PackagedRoots(), (std::vector<std::string>{"/a", "/b"}));
    unsetenv("GAME_DATA");
}

}  // namespace
}  // namespace engine
