/*
 * Hides all renderers below an object, gives them a common material and waits for the vehicle or
 * its rider to come near along z. Then it shows them and raises the material's alpha, so that one
 * colour change per frame fades them all.
 */
#include "game/level/culling/ShowChildsAtDistance.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/SharedMaterial.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void ShowChildsAtDistance::OnStart() {
    for (Renderer* renderer : AllBelow<Renderer>()) {
        rends.emplace_back(renderer);
        renderer->SetEnabled(false);
    }
    myMat = ShareMaterial(rends);
    if (!myMat) return SetEnabled(false);
    c0 = c1 = myMat->GetColor("_Color");
    c0.a = 0;
    myMat->SetColor("_Color", c0);
    // Read only once, so the object is expected to stay where it is along z.
    myPosZ = Position().z;
}

void ShowChildsAtDistance::OnUpdate() {
    if (show) return FadeIn();
    // The search is repeated in each frame until there is a vehicle, or a rider with a body when
    // that is what counts.
    if (!targetTrans) return FindTarget();
    if (std::fabs(myPosZ - targetTrans->Position().z) >= showAtDistanceZ) return;
    show = true;
    for (Renderer* renderer : rends)
        if (renderer) renderer->SetEnabled(true);
}

void ShowChildsAtDistance::FadeIn() {
    // At a speed of 0.5 the fade takes 2 seconds, after which the component switches itself off.
    factor += Clock::FrameTime() * showSpeed;
    if (myMat) myMat->SetColor("_Color", Lerp(c0, c1, factor));
    if (factor > 1) SetEnabled(false);
}

void ShowChildsAtDistance::FindTarget() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return;
    const RagdollController* rider = vehicle->ragdollController;
    if (!useRagdoll)
        targetTrans = vehicle->Host();
    else if (rider && rider->ragdollMainRigid)
        targetTrans = rider->ragdollMainRigid->Host();
}

DESCRIBE(ShowChildsAtDistance, Component) {
    FIELDS(useRagdoll, showAtDistanceZ, showSpeed);
}
