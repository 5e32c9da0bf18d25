/*
 * Binds the common fetch logic of the base to Java: the proxy brings reports in, and the bridge
 * carries calls out.
 */
#pragma once
#include "sdk/privacy_analytics/remote_config/AndroidNativeProxy.h"
#include "sdk/privacy_analytics/remote_config/NativeFirebaseRemoteConfig.h"

namespace Quorvane::Firebase::Android {

/// Remote values of the phone's own library, which also reports later changes.
class AndroidFirebaseRemoteConfig : public NativeFirebaseRemoteConfig<AndroidFetchData, AndroidNativeProxy> {
public:
    static constexpr int64_t MinimumFetchInterval = 3600;  // seconds

    void OnValuesUpdated(const AndroidFetchData& data) override;

protected:
    void OnInitialize(AndroidNativeProxy& proxy) override;
    // Lets go of the Java object; OnInitialize gets it anew on the next start.
    void OnDeinitialize() override { bridge = {}; }
    void NativeFetchCall() override;
    bool ParseDataFromResult(const AndroidFetchData& data) override;

private:
    void Fetch();

    // Set by OnInitialize, which must run before a fetch can reach Java.
    engine::JavaRef bridge;
};

}  // namespace Quorvane::Firebase::Android
