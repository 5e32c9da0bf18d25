#pragma once
#include "game/delivery/garbage/TrashPickup.h"

/// One item in the collector's hands; the thing itself is what is seen there.
struct CarriedTrashItem {
    explicit CarriedTrashItem(TrashPickup* trash)
        : sourceTrash(trash),
          heldTransform(trash->Host()),
          heldRotationOffset(trash->heldRotationOffset),
          value(trash->value) {}

    engine::Ref<TrashPickup> sourceTrash;
    engine::Ref<engine::SceneObject> heldTransform;
    engine::Vector3 heldRotationOffset;  ///< degrees
    int value;
};
