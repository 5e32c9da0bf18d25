#pragma once
#include <optional>

#include "sdk/ads/core/AdEvents.h"
#include "sdk/ads/core/AdUnitControllerBase.h"
#include "sdk/ads/core/IAdvertisementsService.h"

namespace Quorvane::Advertisements {

/// Makes one controller for each kind of ad that has a controller class. The first use starts it.
class AdvertisementsService : public IAdvertisementsService, public engine::Object {
public:
    /// Stays true after a stop.
    bool IsInitialized() const override { return isInitialized; }
    /// An error of a unit comes out: the units before it work, those after it are missing.
    void Initialize() override;
    void Deinitialize() override;

    using IAdvertisementsService::GetAdUnitController;
    IAdUnitControllerBase* GetAdUnitController(const engine::Type& adResultType) override;

    /// A new one as the settings name it; throws when none can be made.
    std::shared_ptr<ISelector> GetSelector(const engine::Type& adResultType);

    /// Tells the controllers that handle this event, then the subscribers of `FullscreenAdShown`.
    template <class AdEvent>
    void RaiseEvent() {
        if (units)
            for (const Unit& unit : *units)
                if (auto* handler = dynamic_cast<Events::IAdEventHandler<AdEvent>*>(unit.controller.get()))
                    handler->OnAdEvent(AdEvent());
        if constexpr (std::is_same_v<AdEvent, Events::FullscreenAdShownEvent>) TellFullscreenAdShown(true);
        if constexpr (std::is_same_v<AdEvent, Events::FullscreenAdHiddenEvent>) TellFullscreenAdShown(false);
    }

    /// The kinds of ads that have a controller class.
    static std::vector<const engine::Type*> GetAdResultTypes();

private:
    struct Unit {
        const engine::Type* adResultType;
        std::shared_ptr<AdUnitControllerBase> controller;
    };

    void AddUnit(const engine::Type& adResultType);
    void TellFullscreenAdShown(bool isShown);

    std::optional<std::vector<Unit>> units;  ///< none before the first start
    bool isInitialized = false;
};

}  // namespace Quorvane::Advertisements
