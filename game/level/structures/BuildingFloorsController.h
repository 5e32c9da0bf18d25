#pragma once
#include "engine/physics/Collider.h"
#include "game/level/structures/BuildingsInsideBuffer.h"

/// A building that the vehicle can drive into: its inside appears, and a camera films the crash.
class BuildingFloorsController : public engine::Component {
public:
    BuildingType myBuildingType = BuildingType::blok;

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ShowInside();
};
