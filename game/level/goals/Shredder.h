#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/Refs.h"

/// What all shredders do: each swallowed object hangs under a holder of its own that slides to the end point and is
/// squashed on the way. The first holder is for the vehicle or rider, the others for what falls in after it.
class Shredder : public engine::Component {
public:
    std::vector<SfxManager::ClipType> clipsOnTrigger;  ///< one of them sounds at the hit
    engine::Vector2 clipsPitchRandom{0.9f, 1.1f};
    engine::Ref<engine::SceneObject> shredderEndPosition;  ///< beside the shredder, below the same parent
    int shredderObjectCount = 21;                          ///< holders
    engine::Vector3 shredderEndScale{1, 0.15f, 1};
    engine::Vector3 shredderPosSpeed{0.4f, 0.4f, 2};  ///< share of the way per second, by axis
    float shredderScaleSpeed = 0.4f;

    bool isShreddingEnabled = false;      ///< the first one is in
    int currentShreddingCount = 1;        ///< next free holder
    std::vector<char> isShreddingParent;  ///< the holder still moves
    Refs<engine::SceneObject> shredderParents;
    bool canAddPoints = true;

    /// Swallows a loose object.
    void ShreddIt(engine::Collider& other);

    void OnUpdate() override;
    void OnTriggerStay(engine::Collider& other) override { ShreddIt(other); }

protected:
    void MakeHolders();
    /// Into the first holder.
    void Swallow(engine::Body& first);
    /// Close and flat enough to stop.
    virtual bool HasArrived(float distance, const engine::Vector3& scale) const = 0;
    virtual void HolderStopped(int index) = 0;

private:
    void Hang(engine::SceneObject& object, int holder);
};
