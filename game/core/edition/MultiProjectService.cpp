/*
 * A service that does nothing but write one log line when it is initialized and another when it is
 * deinitialized.
 */
#include "game/core/edition/MultiProjectService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"

namespace MultiProject {

void MultiProjectService::OnInitialize() {
    Quorvane::Log::Info("MultiProjectService is initialized.");
}
void MultiProjectService::OnDeinitialize() {
    Quorvane::Log::Info("MultiProjectService is deinitialized.");
}

DESCRIBE(MultiProjectService, Quorvane::ICoreService) {}

}  // namespace MultiProject
