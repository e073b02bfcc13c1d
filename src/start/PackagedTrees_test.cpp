#include <filesystem>

#include "engine/data/PackagedRoots.h"
#include "engine/scene/TreeReader.h"
#include "engine/testing/TestApp.h"

namespace engine {
namespace {

// A class, field, picture or reference that a file names wrongly shows here, also on a screen that no other test opens.
TEST(PackagedTrees, EverySceneAndTemplateIsReadWithoutComplaint) {
    TestApp app;
    int read = 0;
    for (const auto& root : PackagedRoots())
        for (const auto folder : {"/scenes", "/templates"}) {
            std::error_code absent;
            for (const auto& entry : std::filesystem::recursive_directory_iterator(root + folder, absent)) {
                if (entry.path().extension() != ".json") continue;
                LogLines log;
                if (const auto json = ReadTreeFile(entry.path())) DestroyNow(BuildTree(*json, entry.path(), true));
                EXPECT_THAT(log.Texts(), testing::IsEmpty());
                ++read;
            }
        }
    EXPECT_GT(read, 0);
}

}  // namespace
}  // namespace engine
