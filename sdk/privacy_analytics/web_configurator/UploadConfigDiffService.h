#pragma once
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::WebConfigurator::Testing {

/// Sends the stored patch of the configuration back to the configuration server, for testers.
class UploadConfigDiffService : public CoreService<> {
public:
    static constexpr const char* UploadConfigDiffEndpoint = "test/upload-config-diff";

    /// Nothing happens without the service.
    static void UploadWhenRunning();
    void SendRequestUploadConfigDiff();
    static std::string GetTargetDiffPath();

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::WebConfigurator::Testing
