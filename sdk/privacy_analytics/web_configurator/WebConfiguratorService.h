#pragma once
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::WebConfigurator {

/// Will bring in what the maker's server changes in the configuration; nothing asks the server yet.
class WebConfiguratorService : public CoreService<> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::WebConfigurator

namespace Quorvane::WebConfigurator::Testing {

/// Will send the changes in force back to that server, for testers.
class UploadConfigDiffService : public CoreService<> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::WebConfigurator::Testing
