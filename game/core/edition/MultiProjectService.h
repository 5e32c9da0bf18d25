#pragma once
#include "sdk/foundation/core/CoreService.h"

namespace MultiProject {

/// The edition's place among the services of the SDK; it holds nothing.
class MultiProjectService : public Quorvane::CoreService<> {
protected:
    void OnInitialize() override;
    void OnDeinitialize() override;
};

}  // namespace MultiProject
