#pragma once
#include <string>

#include "engine/scene/SceneObject.h"
#include "game/core/edition/MultiProjectTypeConfig.h"

/// The running edition and the named groups of editions.
class ProjectTypeHelper {
public:
    static MultiProject::MultiProjectTypeEnum Type() {
        return MultiProject::MultiProjectTypeConfig::MultiProjectType();
    }
    static bool Is(EditionSet editions) { return editions.Has(Type()); }

    // What an edition is, for `Is`. A rule of one edition names that edition.

    /// Riders who tumble. The deliveries, where nobody does, count among them.
    static constexpr EditionSet RagdollGroup{Edition20, Edition21, Edition23, Edition24, Edition25, Edition27,
                                             Edition28, Edition29, Edition31, Edition36, Edition34, Edition37,
                                             Edition39, Edition44, Edition46, Edition48};
    /// Gliders and flying karts.
    static constexpr EditionSet FlyingGroup{Edition04, Edition06, Edition11, Edition17, Edition33};
    /// Karts, runners and boxers.
    static constexpr EditionSet RacingGroup{Edition41, Edition45, Edition35, Edition47, Edition42,
                                            Edition43, Edition40, Edition49, Edition38};
    /// Vehicles on ramps.
    static constexpr EditionSet VehicleGroup{
        Edition00, Edition01, Edition02, Edition03, Edition05, Edition07, Edition08, Edition09, Edition10, Edition12,
        Edition13, Edition14, Edition15, Edition16, Edition18, Edition19, Edition22, Edition26, Edition30, Edition32};
    static constexpr EditionSet RampGroup{Edition00, Edition16};
    static constexpr EditionSet PlaneGroup{Edition30, Edition13};
    static constexpr EditionSet DeliveryGroup{Edition34, Edition37, Edition39, Edition44, Edition46, Edition48};
    static constexpr EditionSet SeatedGliders{Edition04, Edition06, Edition11};  ///< who start in a vehicle
    static constexpr EditionSet GliderGroup{Edition04, Edition06, Edition11, Edition17};
    static constexpr EditionSet CarGroup2D{Edition05, Edition08};  ///< cars seen from the side
    static constexpr EditionSet RunnerRace{Edition42};

    static bool IsRagdollGroup() { return Is(RagdollGroup); }
    static bool IsFlyingGroup() { return Is(FlyingGroup); }
    static bool IsRacingGroup() { return Is(RacingGroup); }
    static bool IsRampGroup() { return Is(RampGroup); }
    static bool IsPlaneGroup() { return Is(PlaneGroup); }
};

class DunmirHelper {
public:
    static bool IsMultiProjectType(MultiProject::MultiProjectTypeEnum edition) {
        return edition == ProjectTypeHelper::Type();
    }
    /// Inactive objects included.
    static void SetTagRecursively(engine::SceneObject& root, const std::string& tag) {
        root.tag = tag;
        for (engine::SceneObject* child : root.Children()) SetTagRecursively(*child, tag);
    }
};
