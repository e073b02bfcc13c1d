/*
 * Reads the screen size count times per frame, count being adjustable from text.
 */
#include "devtools/probes/TestPerformance.h"

#include "engine/draw/Screen.h"

namespace devtools {

void TestPerformance::OnChangeCount(std::string val) { count = ParseInt(val).value_or(count); }

void TestPerformance::OnFrame() {
    [[maybe_unused]] volatile int read = 0;  // or the compiler would spare us the work
    // With count at zero or below, the loop does not run.
    for (int i = 0; i < count; ++i) read = Screen::Width() + Screen::Height();
}

void TestPerformance::Describe(TypeBuilder<TestPerformance>& t) {
    t.Base<Component>();
    t.Field<&TestPerformance::count>();
    t.Operation<&TestPerformance::OnChangeCount>();
}
REGISTER_COMPONENT(TestPerformance);

}  // namespace devtools
