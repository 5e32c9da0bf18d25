#pragma once
#include "engine/scene/Component.h"

/// Whoever drives along the very edge of the road scrapes on it and gets slower. Stands on the player's racer.
class EdgeScrape : public engine::Component {
public:
    float edge = 0.93f;  ///< share of the steering's range from which on it scrapes
    float loss = 0.45f;  ///< share of the speed in each second

    void OnUpdate() override;

private:
    bool IsScraping() const;

    float scraped = 0;  ///< seconds since the last loss
};
