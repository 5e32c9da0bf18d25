#pragma once
#include <memory>

namespace Quorvane::Web {

/// A request that stays alive while it is under way, whoever holds it. Made with `make_shared`. Any thread.
class KeptRequest : public std::enable_shared_from_this<KeptRequest> {
public:
    KeptRequest() = default;
    KeptRequest(const KeptRequest&) = delete;
    virtual ~KeptRequest() = default;

protected:
    /// Until `Release` or the end of the process life.
    void Keep();
    void Release();

    /// To be captured by callbacks of the network: nothing happens once the request is gone.
    template <class Request>
    static std::weak_ptr<Request> Weak(Request* request) {
        return std::static_pointer_cast<Request>(request->shared_from_this());
    }
};

}  // namespace Quorvane::Web
