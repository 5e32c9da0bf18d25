#pragma once
#include "sdk/crosspromo/core/AdQueue.h"
#include "sdk/crosspromo/core/IAdUnitController.h"

namespace Quorvane::CrossPromo {

/// A unit whose ads wait in queues, one for each placement.
class AdUnitControllerBase : public IAdUnitController {
public:
    bool IsAvailable() const override { return isAvailable; }
    bool IsAdAvailableForPlacement(const std::string& placement) override;
    void AdvanceQueue(const std::string& placement) override;
    void Initialize() override {}
    void Deinitialize() override {}
    std::shared_ptr<IAd> GetAdForPlacement(const std::string&) override { return nullptr; }
    void SetWaterfallsData(std::vector<WaterfallEntry> entries) override;

    virtual AdUnit SupportedAdUnit() const = 0;
    /// From the settings, read anew each time; empty without them.
    virtual std::string DefaultPlacement() const;

protected:
    /// The placement's, else that of the default placement; null without both.
    std::shared_ptr<AdQueue> FindQueue(const std::string& placement) const;
    /// Every queue loads its next ad. Any thread; the work is done on the main thread.
    void QueueNextAdsForDownload();

private:
    using Queues = engine::Map<std::string, std::shared_ptr<AdQueue>>;

    // By placement, main thread only. Other threads hand it over there, where it may outlive the controller.
    const std::shared_ptr<Queues> queues = std::make_shared<Queues>();
    bool isAvailable = false;
};

}  // namespace Quorvane::CrossPromo
