/*
 * Checks where InTwoLines breaks a name, with the invisible break shown as a bar.
 */
#include "battle/players/SeatNames.h"

#include "engine/base/Text.h"
#include "engine/testing/TestApp.h"

namespace battle {
namespace {

TEST(SeatNames, ALongWordGoesOnWhereItHasASeam) {
    std::string all;
    // Sixteen letters without a seam break after eight; ten letters, blanks, letters beyond ASCII
    // and the empty name come back unchanged.
    for (const char* name :
         {"User#8527464541", "Moonlight_Walker", "LakeLoverForEver", "abcdefghijklmnop", "ABCDEFGHIJKLMNOP",
          "__#__#__#__#__#_", "Tenletters", "Two words of mine", "音楽家音楽家", ""})
        all += engine::Replace(InTwoLines(name), "\u200B", "|") + "; ";
    EXPECT_EQ(all,
              "User#|8527464541; Moonlight_|Walker; LakeLover|ForEver; abcdefgh|ijklmnop; ABCDEFGH|IJKLMNOP; "
              "__#__#__#_|_#__#_; Tenletters; Two words of mine; 音楽家音楽家; ; ");
}

}  // namespace
}  // namespace battle
