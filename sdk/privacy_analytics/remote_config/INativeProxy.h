#pragma once
#include <memory>

#include "sdk/privacy_analytics/remote_config/IFirebaseFetchCallbacksHandler.h"

namespace Quorvane::Firebase {

/// Hears from the phone.
template <class TResult>
class INativeProxy {
public:
    virtual ~INativeProxy() = default;

    virtual void Build(std::weak_ptr<IFirebaseFetchCallbacksHandler<TResult>> handler) = 0;
};

/// Of a phone that reports nothing by itself.
class DummyProxy : public INativeProxy<std::string> {
public:
    void Build(std::weak_ptr<IFirebaseFetchCallbacksHandler<std::string>>) override {}
};

}  // namespace Quorvane::Firebase
