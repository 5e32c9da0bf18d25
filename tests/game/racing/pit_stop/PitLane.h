#pragma once
#include "game/racing/pit_stop/PitStopArea.h"
#include "game/racing/pit_stop/PitStopPositions.h"
#include "tests/support/TrackRace.h"

/// A spot at a share of the road, with so many groups to click.
inline PitStopSpot* PlaceSpot(float position, int groups, const std::function<void(PitStopSpot&)>& settings = {}) {
    return Placed<PitStopSpot>(engine::SceneObject::Create("Spot"), [&](PitStopSpot& spot) {
        spot.position = position;
        spot.OnClickAnimations.resize(groups);
        if (settings) settings(spot);
    });
}

/// To be made when all racers stand.
inline PitStopPositions* PlaceLane(const std::vector<PitStopSpot*>& spots) {
    return Placed<PitStopPositions>(engine::SceneObject::Create("Lane"), [&](PitStopPositions& lane) {
        for (PitStopSpot* spot : spots) lane.positions.emplace_back(spot);
    });
}
