/*
 * Stands in for an ad unit's controller by returning one fixed ad, whichever placement is asked
 * for. OfferAd wraps the ad and hands it to the cross-promotion service, which Core must already
 * be able to supply.
 */
#pragma once
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"

/// An ad unit of the cross-promotion that has the same ad for every placement.
struct OfferedAd : Quorvane::CrossPromo::IAdUnitController {
    std::shared_ptr<Quorvane::CrossPromo::IAd> ad;

    explicit OfferedAd(std::shared_ptr<Quorvane::CrossPromo::IAd> ad) : ad(std::move(ad)) {}

    // A null ad makes the unit unavailable, for every placement as well.
    bool IsAvailable() const override { return ad != nullptr; }
    void Initialize() override {}
    void Deinitialize() override {}
    std::shared_ptr<Quorvane::CrossPromo::IAd> GetAdForPlacement(const std::string&) override { return ad; }
    void SetWaterfallsData(std::vector<Quorvane::CrossPromo::WaterfallEntry>) override {}
    bool IsAdAvailableForPlacement(const std::string&) override { return IsAvailable(); }
    // Nothing advances, so the same ad is offered again.
    void AdvanceQueue(const std::string&) override {}
};

inline void OfferAd(Quorvane::CrossPromo::AdUnit unit, std::shared_ptr<Quorvane::CrossPromo::IAd> ad) {
    Core::GetService<Quorvane::CrossPromo::CrossPromoService>()->SetAdUnitController(
        unit, std::make_shared<OfferedAd>(std::move(ad)));
}
