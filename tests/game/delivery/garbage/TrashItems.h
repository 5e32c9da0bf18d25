/*
 * Builds the two things that the garbage tests work with: pieces of trash to pick up and the zone
 * where a truck takes them in.
 */
#pragma once
#include <string>

#include "engine/render/MeshRenderer.h"
#include "game/delivery/garbage/CarryInventory.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

/// A box of 1 m that lies there, with its name as its id.
inline TrashPickup* AddTrash(const std::string& name, const engine::Vector3& place, const std::string& find = "") {
    auto* object = engine::SceneObject::Create(name);
    // Kept inactive until the id and the find are set, because on activation the pickup looks up
    // its id and may switch itself off again.
    object->SetActive(false);
    object->SetPosition(place);
    object->Add<engine::BoxCollider>();
    object->Add<engine::Body>()->useGravity = false;
    auto* trash = object->Add<TrashPickup>();
    trash->trashId = name;
    trash->pawnShopItemId = find;
    object->SetActive(true);
    return trash;
}

inline TruckLoadZone* AddLoadZone(const engine::Vector3& place, int capacity, engine::SceneObject* truck = nullptr) {
    auto* zone = Thing("LoadZone", truck).Box(1, 1, 1).Place()->Add<TruckLoadZone>();
    zone->Host()->SetPosition(place);
    zone->maxLoadCapacity = capacity;
    // The zone is its own unloading point, so no further object is needed.
    zone->unloadTargetPoint = zone->Host();
    return zone;
}
