/*
 * Declares the placement that puts a square video ad on its boards, answering the base class's
 * questions from one held ad and drawing into one texture.
 */
#pragma once
#include "engine/ui/UiTexture.h"
#include "game/economy/offers/CrossPromoPlacement.h"
#include "sdk/crosspromo/views/EmbeddedSquare.h"

/// A square on the boards in which another app of the maker plays its video.
class CrosspromoController : public CrossPromoPlacement {
public:
    Boards boardsWithCrosspromoVideo;
    engine::Ref<engine::UiTexture> rawImage;  ///< shows the video

    CrosspromoController() : CrossPromoPlacement(AdUnit::EmbeddedSquare) {}

    void ClickedOnXpig();

    void OnCreate() override;
    void OnDestroy() override;

private:
    using EmbeddedSquare = Quorvane::CrossPromo::EmbeddedSquare;

    const Boards& ItsBoards() const override { return boardsWithCrosspromoVideo; }
    bool IsSwitchedOn() const override;
    bool HoldsAd() const override { return currentAd != nullptr; }
    void ShowContent(CrossPromoService& service) override;
    void DropAd() override;
    void AdShown();
    void AdHidden();

    // Made in OnCreate, lent to rawImage and the ad, and released in OnDestroy after the ad is
    // dropped.
    engine::Ref<engine::RenderTexture> renderTexture;
    // Null while no ad is held; HoldsAd reads this alone.
    std::shared_ptr<EmbeddedSquare> currentAd;
};
