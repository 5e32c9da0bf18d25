#pragma once
#include <algorithm>
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"
#include "game/racing/match/CarTypeEnum.h"

class CarType;
class ChunkParticles;

/// A piece of the match race's road: how fast and how high each vehicle goes on it. Levels are laid out of copies of a
/// few templates.
class ChunkType : public engine::Component {
public:
    /// What holds for some vehicles.
    struct VehicleChunkParams {
        CarTypeEnum carType{};
        std::vector<CarTypeEnum> alternativeCarTypes;  ///< the second one is the vehicle of legendary levels
        std::vector<float> alternativeCarHeight;       ///< by alternative; may be shorter
        float speedMultiplier = 0.5f;
        float targetHeight = 0;  ///< metres; below 0 a vehicle that doesn't fit sinks

        bool Contains(CarTypeEnum type) const {
            return type == carType || std::ranges::count(alternativeCarTypes, type) > 0;
        }
        float TargetHeight(CarTypeEnum type) const;
    };

    bool dontUseAsFirst = false;                    ///< never starts a level
    Refs<engine::SceneObject> randomEnableObjects;  ///< decorations; one in three shows
    float heightDownSpeedFactor = 1;                ///< of falling vehicles
    std::vector<VehicleChunkParams> vehicleParams;
    engine::Ref<engine::SceneObject> startAnchor, endAnchor;
    engine::SceneEvent<> OnStartEvent, OnStopEvent;  ///< the player's vehicle comes and goes

    engine::Vector3 StartPosition() const { return startAnchor->Position(); }
    engine::Vector3 EndPosition() const { return endAnchor->Position(); }
    /// At the beginning or further.
    bool ItsOn(const engine::Vector3& position) const { return position.x >= StartPosition().x; }
    bool ItsBehind(const engine::Vector3& position) const { return position.x >= EndPosition().x; }

    float GetSpeedMultiplier(CarTypeEnum type) const;
    float GetTargetHeight(CarTypeEnum type) const;
    float GetHeightSpeedFactor() const { return heightDownSpeedFactor; }

    /// The fastest vehicles here, whoever owns them.
    std::vector<CarTypeEnum> BestCarTypes() const;
    /// One of them that the player owns: the same all through a level.
    CarTypeEnum BestCarType();
    /// Any one of them, for the opponent: the same all through a level.
    CarTypeEnum RandomBestCarType();
    CarTypeEnum BestCarTypeTier(int tierIndex);
    /// A new level: the best vehicles are drawn anew.
    void ClearCachedValues(bool useLegendary);

    // Effects under the player's vehicle
    void StartChunk(CarType* carType);
    void StopChunk();
    void SetParticles(CarType* carType, float speedMultiplier);
    void UpdateParticles(CarType* carType);

    void OnCreate() override;

private:
    DESCRIBED;

    const VehicleChunkParams* Find(CarTypeEnum type) const;
    CarTypeEnum ChooseBestCarType() const;

    // Copies take these over from their template.
    bool forceUseLegendary = false;
    CarTypeEnum bestCarType{-1}, randomBestCarType{-1};  ///< -1: not drawn yet

    Refs<ChunkParticles> chunkParticles;
};
