/*
 * Registers a component that exposes one text field and one operation, which hides its own object.
 */
#include "devtools/screens/GMSongListFilter.h"

namespace devtools {

void GMSongListFilter::Describe(TypeBuilder<GMSongListFilter>& t) {
    t.Base<Component>();
    t.Fields<&GMSongListFilter::ip>();
    t.Operations<&GMSongListFilter::Hide>();
}
REGISTER_COMPONENT(GMSongListFilter);

}  // namespace devtools
