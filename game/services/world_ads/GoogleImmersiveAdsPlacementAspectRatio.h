#pragma once

/// The shape of an ad.
struct GoogleImmersiveAdsPlacementAspectRatio {
    int width = 6, height = 5;

    float AspectRatio() const { return float(width) / float(height); }
};
