/*
 * Turns touches of a unit's body into a call to the TrainKinematicRigid above it, with the
 * position of what touched it. Trigger and contact events share one filter, which drops touches in
 * the first second of a level.
 */
#include "game/delivery/vehicle/TrainCollisionListener.h"

#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "game/core/flow/GameManager.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/vehicle/TrainKinematicRigid.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void TrainCollisionListener::OnCreate() {
    // Looked up once at creation; without such a parent every touch is ignored.
    myTrainKinematicRigid = Above<TrainKinematicRigid>();
    myTrainContainer = Above<TrainContainer>();
}

void TrainCollisionListener::OnTriggerEnter(Collider& other) {
    Touched(*other.Host());
}
void TrainCollisionListener::OnContactEnter(const Contact& contact) {
    Touched(*contact.other->Host());
}

void TrainCollisionListener::Touched(SceneObject& other) {
    // Whatever stands too close when the level begins still finds its place.
    if (Clock::LevelTime() < 1 || !myTrainKinematicRigid) return;
    if (myTrainKinematicRigid->activeOnlyInGameplay && !GameManager::wasInGameplay) return;
    // Either mark is enough: the component on the object itself, or the car layer.
    if (other.Get<AffectOnKinematicRigids>() || other.layer == VehicleLayers::CarLayerValue())
        myTrainKinematicRigid->EnableRigid(other.Position());
}

DESCRIBE(TrainCollisionListener, Component) {}
