/*
 * Links each Static into one list as it is constructed; ResetAll walks it, newest first.
 */
#include "engine/core/Static.h"

namespace engine::detail {

static StaticBase* firstStatic = nullptr;

StaticBase::StaticBase() : next(firstStatic) {
    firstStatic = this;
}

void StaticBase::ResetAll() {
    for (StaticBase* entry = firstStatic; entry; entry = entry->next) entry->Reset();
}

}  // namespace engine::detail
