#include "app/LogV2Helper.h"

namespace app {

void LogV2Helper::OnStart() { LogV2::Init(); }

void LogV2Helper::Describe(TypeBuilder<LogV2Helper>& t) {
    t.Base<Component>();
    t.Field<&LogV2Helper::NGTLog>();
}
REGISTER_COMPONENT(LogV2Helper);

}  // namespace app
