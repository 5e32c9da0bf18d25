#pragma once
#include <array>

#include "engine/core/Static.h"
#include "engine/physics2d/Body2D.h"
#include "engine/physics2d/Collider2D.h"
#include "game/level/Refs.h"

class Car2D;

/// A part of a 2D car's body. While it is attached its shape is a volume that notices hits; when its hits are spent, or
/// when the car says so, it comes off, takes its neighbours along and uncovers what lay beneath.
class Part2D_CPI : public engine::Component {
public:
    static constexpr const char* carLayerName = "car2D";
    static constexpr const char* carPartLayerName = "carPart2D";

    /// The first hit of a new car tears a part off, however many it could take.
    static inline engine::Static<bool> itsFirstCollision{true};

    std::array<int, 2> detachMinMaxRandom{2, 5};  ///< least and most hits that it takes
    Refs<Part2D_CPI> partConnected;               ///< come off together with it
    Refs<Part2D_CPI> partToEnabled;               ///< lie under it: not to be hit before it has come off
    int detachCount = 5;                          ///< hits left

    /// Of a part that is loose.
    void SetVelocity(engine::Vector2 velocity) const;
    /// On a part that is attached and moves by itself.
    void AddForce(engine::Vector2 force, engine::ForceMode forceMode) const;
    /// Tears it off, with a spread of the car's velocity. `inverseForceX`: it flies back, spinning.
    void EnableRigid(bool addForce, bool inverseForceX);
    bool CanDetach() const;
    bool IsDetached() const { return !IsEnabled(); }
    /// After so many seconds of real time.
    void EnableCollider(float delay);
    void DisableCollider() const;

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;

private:
    void SetUp();
    bool HasCarJumped() const;
    void ThrowOff(bool addForce, bool inverseForceX) const;
    engine::Routine SwitchColliderOn(float delay);

    bool awaked = false;
    bool waitingForEnable = false;  ///< its shape is due to be switched on
    double nextDetachTime = 0;      ///< game time of the next hit that counts
    engine::Ref<engine::PolygonCollider2D> polyColl2D;
    engine::Ref<engine::Body2D> rigid2D;
    engine::Ref<Car2D> myCar;
};
