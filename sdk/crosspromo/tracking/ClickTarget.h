#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/net/Http.h"
#include "engine/scene/Routine.h"
#include "sdk/crosspromo/tracking/IClickTarget.h"
#include "sdk/crosspromo/waterfall/CachedRequests.h"

namespace Quorvane::CrossPromo {

/// Calls the tracking addresses of a click and follows them to a store; what then opens is up to the derived class.
/// Made by `std::make_shared`. Main thread only.
class ClickTarget : public IClickTarget, public std::enable_shared_from_this<ClickTarget> {
public:
    static inline engine::Static<engine::Event<std::shared_ptr<IAdInfo>>> Click;

    void Initialize() override {}
    void Deinitialize() override {}
    int32_t Priority() const override { return 0; }
    /// Both only tell of the click. One on an app of a page is not dealt with by that: false.
    engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) override;
    engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                    std::vector<std::string> trackingEndpoints) override;

    /// Calls one address and those that it leads to. Gives the store's, which is not called itself; empty without one.
    engine::Task<std::string> HandleRedirectClickEvent(std::string url);
    /// Calls what could not be called before, each once more; for the host component.
    engine::Routine FireCachedRequests();

protected:
    /// Whether the address belongs to a store that can be opened.
    virtual bool MatchStoreUrl(const std::string& url) const = 0;
    /// Calls each address in turn; the first store found, or empty.
    engine::Task<std::string> SendClicks(std::vector<std::string> urls);
    /// The same with the ad's own addresses, which hear of its first click only, whichever target deals with it.
    engine::Task<std::string> SendClicks(std::shared_ptr<IAdInfo> adInfo);
    /// False for none, and for those that would open the phone's own files or run a script.
    static bool CanOpen(const std::string& url);

private:
    static constexpr int MaxHops = 10;

    std::string NextHop(const engine::HttpAnswer& answer, const std::string& url) const;
    void ReplayCachedRequests();
    static engine::Routine FireCachedRequests(std::shared_ptr<ClickTarget> self);

    CachedRequests cachedRequests;
    engine::RoutineHandle replay;
};

}  // namespace Quorvane::CrossPromo
