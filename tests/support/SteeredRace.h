#pragma once
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"
#include "tests/support/TrackRace.h"

/// A track race whose vehicle is steered by finger. It soon drives 43 m/s.
/// `SteeredRace race; race.Start(); Finger().At(1000, 500).Down();`
struct SteeredRace {
    TrackRace race;
    Screen screen;
    TransformMoveOnInput* steering;

    explicit SteeredRace(const std::function<void(TransformMoveOnInput&)>& settings = {},
                         std::vector<engine::ClipTrack> tracks = TrackRace::StraightRoad())
        : race((SmallEconomy().Open(), TrackRace({}, std::move(tracks)))) {
        race.game = GameManager::Instance();
        RearWheelDrive* car = SmallEconomy::Roster().CarScript();
        car->SetEnabled(false);
        car->rigid->kinematic = true;
        engine::SceneObject* vehicle = car->Host();
        vehicle->layer = RearWheelDrive::CarLayerValue();
        vehicle->Add<engine::BoxCollider>();
        steering = Placed<TransformMoveOnInput>(vehicle, [&](auto& move) {
            if (settings) settings(move);
        });
    }

    void Start() {
        race.Start();
        RunFor(2);
    }
    /// Metres to the right of the road's middle.
    float Place() const { return steering->Host()->LocalPosition().x; }
};
