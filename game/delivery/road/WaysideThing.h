#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

enum class SfxClipType : int32_t;
namespace engine {
class ClipPlayer;
class Text3D;
}  // namespace engine

/// Something beside the way to catch or to steer clear of. A finger sets it off, or the player's vehicle that comes
/// near. It is there again when the vehicle comes round the next time.
class WaysideThing : public engine::Component {
public:
    bool takesTaps = false;
    float reach = 0;  ///< metres from the middle of the vehicle; 0: out of its way
    float depth = 0;  ///< metres before and behind a ring across the way; 0: `reach`
    float pay = 0;    ///< share of what one delivery pays, times the level's bonus; below 0: it costs
    engine::Ref<engine::Text3D> payText;          ///< tells it on the spot; optional
    float speedLeft = 1;                          ///< share of its speed that a vehicle keeps; more than 1 pushes it on
    float bumpHeight = 0;                         ///< metres that a vehicle is thrown up
    float leapHeight = 0;                         ///< metres up that it throws a road vehicle as a ramp
    bool rollsPlane = false;                      ///< once around its own length
    SfxClipType sound;                            ///< a coin
    engine::Ref<engine::ClipPlayer> whatHappens;  ///< with the clip "Anim"; none: the own one
    engine::SceneEvent<> happened;
    engine::Ref<WaysideThing> ifLetGo;  ///< happens instead, and from farther, to who lets go of the throttle

    bool isOver = false;  ///< for this round
    int inARow = 1;       ///< pays as many times as much

    WaysideThing();
    void Happen();
    /// Also when it is over; for what has no place of its own.
    void HappenAt(const engine::Vector3& place, const engine::Quaternion& rotation);
    /// Nothing of it is left to see.
    void End();

    void OnStart() override;
    void OnUpdate() override;

private:
    bool IsReachedBetween(const engine::Vector3& before, const engine::Vector3& now) const;
    bool IsReachedFrom(const engine::Vector3& place) const;
    /// Whether the player has let go for it. Until then he is asked to.
    bool IsHeeded(float distance);
    bool IsHarmless() const;
    void ComeBack();
    void Pay() const;

    engine::Vector3 vehicleWasAt;  ///< a frame ago
    bool hasLetGo = false;
};
