#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

enum class BuildingType : int32_t { blok, house, LENGTH };

/// Rooms that wait, hidden, to be put into buildings that the vehicle drives into.
class BuildingsInsideBuffer : public Utils::SceneSingleton<BuildingsInsideBuffer> {
public:
    struct InsideBuffer {
        Refs<engine::SceneObject> insidePrefabTrans;
        int bufferIndex = 0;  ///< the next one to hand out

        /// Null when all are used up.
        engine::SceneObject* GetPrefabTransform();
    };

    std::vector<InsideBuffer> insidesBuffer;  ///< by building type

    engine::SceneObject* GetInside(BuildingType buildingType);
};
