/*
 * Names the row kinds for the enum's description; values 3 to 6 and 8 have no kind.
 */
#include "ui/navigation/widgets/lists/SongListCells.h"

namespace navigation {

void Describe(EnumBuilder<TypeCell>& e) {
    using enum TypeCell;
    e.Values<Header, SongSotd, SongNormal, SOTDBanner, LevelJourneyMark>();
}

}  // namespace navigation
