#pragma once
#include <set>
#include <string>

#include "engine/core/Static.h"
#include "engine/physics/Collider.h"
#include "game/level/structures/BuildingsInsideBuffer.h"

/// A building that the vehicle can drive into: its inside appears, and a camera films the crash.
class BuildingFloorsController : public engine::Component {
public:
    static inline engine::Static<std::set<std::string>> filmedLevels;  ///< since the game started

    BuildingType myBuildingType = BuildingType::blok;
    float filmSeconds = 5;
    bool filmsOnce = false;  ///< only the first crash in each level; later runs drive on at full speed

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ShowInside();
    void Film();
};
