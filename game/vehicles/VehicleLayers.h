#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Layers.h"

/// The layers and tags by which the player's vehicle and its rider are told from everything else.
struct VehicleLayers {
    static constexpr const char* hitPointAddedTag = "hitPointAdded";  ///< has given its points
    static constexpr const char* ignoreHitCarTag = "IgnoreHitCar";    ///< neither touched nor noticed
    static constexpr const char* mainCameraTag = "MainCamera";        ///< the same

    static int DefaultLayerValue() { return LayerValue(_defaultLayerValue, "Default"); }
    static int CarLayerValue() { return LayerValue(_carLayerValue, "Car"); }
    static int Ragdoll0LayerValue() { return LayerValue(_ragdoll0LayerValue, "Ragdoll0"); }
    static int Ragdoll1LayerValue() { return LayerValue(_ragdoll1LayerValue, "Ragdoll1"); }
    static int WaterLayerValue() { return LayerValue(_waterLayerValue, "Water"); }
    /// The vehicle's or its rider's: touching those gives no points, sounds or impacts.
    static bool IsOwnLayer(int layer) {
        return layer == CarLayerValue() || layer == Ragdoll0LayerValue() || layer == Ragdoll1LayerValue();
    }

private:
    static int LayerValue(engine::Static<int>& cache, const char* name) {
        if (cache < 0) cache = engine::Layers::Number(name);
        return cache;
    }

    static inline engine::Static<int> _defaultLayerValue{-1}, _carLayerValue{-1}, _ragdoll0LayerValue{-1},
        _ragdoll1LayerValue{-1}, _waterLayerValue{-1};
};
