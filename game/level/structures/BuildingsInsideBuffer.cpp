/*
 * Hands out prepared rooms by building type, each at most once, and returns null for an unknown
 * type or a used-up list.
 */
#include "game/level/structures/BuildingsInsideBuffer.h"

using namespace engine;

SceneObject* BuildingsInsideBuffer::GetInside(BuildingType buildingType) {
    const size_t type = size_t(buildingType);
    return type < insidesBuffer.size() ? insidesBuffer[type].GetPrefabTransform() : nullptr;
}

SceneObject* BuildingsInsideBuffer::InsideBuffer::GetPrefabTransform() {
    // Reads the entry and then steps on, so two buildings never share a room.
    return bufferIndex < int(insidePrefabTrans.size()) ? insidePrefabTrans[bufferIndex++].Get() : nullptr;
}

ENUM(BuildingType, blok, house, LENGTH);
DESCRIBE(BuildingsInsideBuffer::InsideBuffer) {
    FIELDS(insidePrefabTrans);
}
DESCRIBE(BuildingsInsideBuffer, Component) {
    FIELDS(insidesBuffer);
}
