#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "sdk/foundation/core/IRemoteConfigHandler.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::WebConfigurator {

/// Takes the patch of the SDK's configuration from the configuration server and from a remote value, once the SDK has
/// started. Where both change a setting, the remote value wins. Of a side that gives no answer the last patch counts.
class WebConfiguratorAndFirebaseRemoteConfigHandler
    : public Initialization::IRemoteConfigHandler,
      public std::enable_shared_from_this<WebConfiguratorAndFirebaseRemoteConfigHandler> {
public:
    static constexpr const char* FirebaseDiffCacheKey = "firebaseConfigDiffHandlerCache";

    bool IsAwaitable() const override { return false; }
    void Initialize(std::function<void()> configDownloadedCallback) override;
    void Deinitialize(std::function<void()> callback) override;

    /// Of the remote value; kept between runs.
    std::string LastDownloadedFirebaseConfigDiff();
    void SetLastDownloadedFirebaseConfigDiff(const std::string& diff);

private:
    using SharedValues = Firebase::IFirebaseRemoteConfigService::SharedValues;

    void Start();
    void StartWithRemoteValues(Firebase::IFirebaseRemoteConfigService& remoteConfig);
    void OnRemoteValues(SharedValues values, std::vector<std::string> changedNames);
    void FinishFirebasePart();
    void OnConfigDiffDownloaded(std::string diff);
    void OnWebDownloadFinished(bool success);
    void ApplyMergedDiff();
    std::string GetMergedDiff();
    void CheckEnd();

    static inline engine::Static<engine::Event<>> finished;

    bool webConfigDownloadedFinished = false, firebaseConfigDownloadedFinished = false, wasInitialized = false;
    std::string firebaseDiffKey;
    std::optional<std::string> lastFirebaseConfigDiff;  ///< nothing until it was asked for
};

}  // namespace Quorvane::WebConfigurator
