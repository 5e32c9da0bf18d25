#pragma once
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/INativeProxy.h"
#include "sdk/privacy_analytics/remote_config/RemoteConfigClient.h"

namespace Quorvane::Firebase {

/// Remote values of one kind of phone, which reports them as TFetchData through a TProxy.
template <class TFetchData, std::derived_from<INativeProxy<TFetchData>> TProxy>
class NativeFirebaseRemoteConfig : public RemoteConfigClient, public IFirebaseFetchCallbacksHandler<TFetchData> {
public:
    void OnInitializeSucceeded() override { ReportInitialized(); }
    void OnFetchSucceeded(const TFetchData& data) override {
        Log::InfoFormat("{0} {1}.", PreLog, "OnFetchSucceeded");
        EndFetch(ParseDataFromResult(data));
    }
    void OnFetchFailed(const std::string& error) override {
        Log::ErrorFormat("{0} {1}.", PreLog, "OnFetchFailed");
        if (!error.empty()) Log::Error(error);
        EndFetch(false);
    }
    void OnValuesUpdated(const TFetchData&) override {}

protected:
    /// A phone that has to get ready calls `OnInitializeSucceeded` later.
    virtual void OnInitialize(TProxy&) { OnInitializeSucceeded(); }
    /// Puts the data into `remoteConfig`; false when the fetch has failed after all.
    virtual bool ParseDataFromResult(const TFetchData& data) = 0;

private:
    void InitializeNative() final {
        TProxy proxy;
        proxy.Build(std::shared_ptr<IFirebaseFetchCallbacksHandler<TFetchData>>(shared_from_this(), this));
        OnInitialize(proxy);
    }
};

}  // namespace Quorvane::Firebase
