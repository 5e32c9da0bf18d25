#pragma once
#include <atomic>

#include "engine/core/Task.h"
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::CrossPromo {

/// The page with all other apps over the whole screen.
class MoreGames : public IAd, public std::enable_shared_from_this<MoreGames> {
public:
    MoreGames();

    const std::string& Uid() const { return uid; }
    bool IsDestroyed() const { return isDestroyed; }
    bool IsDownloaded() const;

    std::shared_ptr<IAdInfo> DisplayedAdInfo() override;  ///< an empty one: the page has none
    void Show() override;
    void Click() override { Clicked.Raise(); }
    void Hide() override {}
    void Destroy() override { isDestroyed = true; }
    void Impress() override {}
    void AddTrackingParam(const std::string& key, const std::string& value) override;

    // For the controller, on any thread.
    void OnShown();
    void OnShowFailed();
    void OnHidden();

private:
    engine::Task<> ShowPage();

    const std::string uid;
    std::atomic<bool> isDestroyed = false;
};

}  // namespace Quorvane::CrossPromo
