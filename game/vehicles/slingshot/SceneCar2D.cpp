#include "game/vehicles/slingshot/SceneCar2D.h"

#include "engine/math/Random.h"
#include "engine/physics2d/Contact2D.h"
#include "game/core/outline/UniversalOutlineEffect.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/camera_2d/CameraMove2D.h"
#include "game/vehicles/slingshot/SceneContainer2D.h"

using namespace engine;

void SceneCar2D::OnStart() {
    for (Body2D* rigid : AllBelow<Body2D>()) myRigids.push_back(rigid);
    const auto shapes = GetAll<Collider2D>();
    const auto trigger = std::ranges::find_if(shapes, &Collider2D::isTrigger);
    if (trigger != shapes.end()) myTrigger = *trigger;
}

/// The body of what can break a car; null for everything else.
static const Body2D* HitterOf(const Collider2D& shape, const SceneCar2D* hit) {
    if (const auto* shot = shape.Above<CarSlingshotController>()) return shot->carRigid;
    if (const auto* container = shape.Above<SceneContainer2D>()) {
        const auto* body = container->Get<Body2D>();
        return body && body->type != Body2D::Type::Kinematic ? body : nullptr;
    }
    const auto* other = shape.Above<SceneCar2D>();
    return other && other != hit ? other->Get<Body2D>() : nullptr;
}

void SceneCar2D::OnPhysicsStep() {
    if (const auto* body = Get<Body2D>()) velocityBefore = body->Velocity();
}

void SceneCar2D::OnTriggerEnter2D(Collider2D& other) {
    TakeHit(other, {});
}

/// What comes fast is inside the trigger only when the hit has stopped it already.
void SceneCar2D::OnContactEnter2D(const Contact2D& contact) {
    TakeHit(*contact.other, contact.relativeVelocity + velocityBefore);
}

void SceneCar2D::TakeHit(const Collider2D& shape, Vector2 before) {
    if (!myTrigger || !myTrigger->IsEnabled()) return;
    const Body2D* hitter = HitterOf(shape, this);
    if (!hitter) return;
    const float speed = std::max(hitter->Velocity().Length(), before.Length());
    if (speed <= triggerVelocity) return;
    DestroyCar();
    myTrigger->SetEnabled(false);
    ComeApart(speed);
}

/// Fast hits throw off every piece, slower ones some.
void SceneCar2D::ComeApart(float hitSpeed) const {
    for (Body2D* rigid : myRigids) {
        if (!rigid || rigid->type != Body2D::Type::Kinematic) continue;
        if (Random::Shared().Range(TruncateToInt(hitSpeed), 60) <= 30) continue;
        rigid->type = Body2D::Type::Dynamic;
        rigid->Host()->SetParent(nullptr);
    }
    for (WheelJoint2D* joint : GetAll<WheelJoint2D>()) {
        if (Body2D* wheel = joint->connectedBody) wheel->drag = wheel->angularDrag = 0.5f;
        joint->SetEnabled(false);
    }
}

void SceneCar2D::DestroyCar() {
    if (isDestroyed) return;
    isDestroyed = true;
    LookBroken();
    if (burst) burst->SetActive(true);
    OnCarDestroy.Raise();
    auto* camera = CameraMove2D::Instance();
    if (camera && IsFarFromShot()) camera->SetCloseUp(Host());
}

/// What is left to be hit must be told from the wrecks at a glance.
void SceneCar2D::LookBroken() const {
    if (!wreckMaterial) return;
    std::vector<Renderer*> outlined;
    for (Renderer* renderer : AllBelow<Renderer>())
        if (OutlineRegistry::IsOutlined(*renderer)) outlined.push_back(renderer);
    for (Renderer* renderer : outlined) renderer->SetMaterials({wreckMaterial});
    // One by one: a full scan would be refused while another one runs, as when two cars break at once.
    if (UniversalOutlineEffect::IsInitialized()) UniversalOutlineEffect::Instance()->UnregisterRenderers(outlined);
}

bool SceneCar2D::IsFarFromShot() const {
    auto* slingshot = SlingshotController::Instance();
    const CarSlingshotController* shot = slingshot ? slingshot->CurrentCar() : nullptr;
    return shot && Distance(shot->Position().XY(), Position().XY()) > 25;
}

DESCRIBE(SceneCar2D, Component) {
    FIELDS(triggerVelocity, wreckMaterial, burst);
    OPERATIONS(DestroyCar);
}
