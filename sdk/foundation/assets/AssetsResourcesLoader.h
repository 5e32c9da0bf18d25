#pragma once
#include <functional>
#include <memory>
#include <string>

#include "sdk/foundation/assets/AssetRequest.h"
#include "sdk/foundation/web/TargetDirectory.h"

namespace Quorvane::Assets {

/// Turns files into what the requests ask for.
class AssetsResourcesLoader {
public:
    struct Download {
        std::string url, relativeSavePath;
        uint32_t version = 0;
        int timeout = 0;  ///< milliseconds
    };

    /// `ended`: the file has come and is being loaded, or it won't come.
    static void DownloadResourceFromRemoteAndLoad(const std::shared_ptr<AssetRequest>& request, const Download& source,
                                                  std::function<void()> ended = {});
    static void LoadResourceFromFile(const std::shared_ptr<AssetRequest>& request, const std::string& relativePath,
                                     Utility::TargetDirectory targetDirectory);
    /// Requests whose files are being loaded fail: the SDK stops.
    static void EndLoading();
};

}  // namespace Quorvane::Assets
