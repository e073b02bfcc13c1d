/*
 * Chains variables as they are constructed, newest first, onto a head that constinit readies
 * before them all.
 */
#include "engine/base/Static.h"

namespace engine {

namespace {
constinit StaticBase* last = nullptr;
}

StaticBase::StaticBase() : next(last) { last = this; }

void StaticBase::ResetAll() {
    for (auto* variable = last; variable; variable = variable->next) variable->Reset();
}

}  // namespace engine
