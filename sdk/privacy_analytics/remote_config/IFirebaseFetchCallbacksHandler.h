#pragma once
#include <string>

namespace Quorvane::Firebase {

/// Takes what a phone reports of its remote values. Main thread.
template <class TResult>
class IFirebaseFetchCallbacksHandler {
public:
    virtual void OnInitializeSucceeded() = 0;
    virtual void OnFetchSucceeded(const TResult& result) = 0;
    /// The error may be empty.
    virtual void OnFetchFailed(const std::string& error) = 0;
    virtual void OnValuesUpdated(const TResult& result) = 0;

protected:
    ~IFirebaseFetchCallbacksHandler() = default;
};

}  // namespace Quorvane::Firebase
