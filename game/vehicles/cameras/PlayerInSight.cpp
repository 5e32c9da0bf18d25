#include "game/vehicles/cameras/PlayerInSight.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

constexpr float steepest = 55;  // degrees of height from which he is still seen with what lies around him

/// Around the player by a turn about the upright, then up; the view turns with it, so that he keeps his place in it.
static Quaternion Around(float aside, float up, const Quaternion& view) {
    const Quaternion turn = Quaternion::AxisAngle(Vector3::Up, aside);
    return Quaternion::AxisAngle(turn * (view * Vector3::Right), up) * turn;
}

/// What belongs to the player: the vehicle, or who was thrown off it.
static std::vector<SceneObject*> PartsOf(SceneObject* player) {
    std::vector<SceneObject*> parts{player};
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (rider && rider->ragdollEnabled)
        parts.insert(parts.end(), {rider->Host(), rider->ragdollObject});
    else if (vehicle)
        parts.push_back(vehicle->Host());
    std::erase(parts, nullptr);
    return parts;
}

void PlayerInSight::Look(Camera& camera, SceneObject& player, CameraMove::State phase) {
    using State = CameraMove::State;
    const bool isOver =
        GameManager::win || phase == State::closeToTarget || phase == State::landing || phase == State::finish;
    const bool isInAir = phase == State::jump || phase == State::flying;
    const std::vector<SceneObject*> parts = PartsOf(&player);
    if (measured != &player || subject.parts.size() != parts.size()) Measure(player, parts);
    weight = MoveToward(weight, isOver ? 1.0f : 0.0f, Clock::UnscaledFrameTime() / easeTime / 2);
    subject.centre = player.PointToWorld(centre);
    if (GameManager::triggerResetInvoked) {  // he sinks, the eye doesn't
        if (!surface) surface = subject.centre.y;
        subject.centre.y = std::max(subject.centre.y, *surface);
    }
    if (isOver)
        for (SceneObject* object : insideOnly)
            if (object) object->SetActive(false);
    camera.subject = isOver || isInAir ? subject : Camera::Subject();
    if (weight <= 0) return camera.ResetEye();

    const float share = SmoothStep(0, 1, weight);
    Vector3 offset = camera.Position() - subject.centre;
    const float distance = std::max(offset.Length(), 0.01f);
    const Vector3 behind = camera.Rotation() * -Vector3::Forward;
    if (Dot(offset, behind) <= 0) offset = behind * distance;  // the rules look out of the vehicle
    offset *= Lerp(1, FittingDistance(camera, distance) / distance, share);
    const float height = 90 - AngleBetween(Vector3::Up, offset);
    const Quaternion view = Around(0, std::min(steepest - height, 0.0f) * share, camera.Rotation()) * camera.Rotation();
    offset = view * camera.Rotation().Inverse() * offset;
    if (Clock::UnscaledTime() >= nextSearch) FindStep(offset, view, FittingDistance(camera, 0));
    EaseStep();
    const Quaternion around = Around(step.aside * share, step.up * share, view);
    const Vector3 eye = subject.centre + around * offset * Lerp(1, nearness, share);
    const Quaternion turn = around * view;
    camera.LookFrom(eye, Slerp(turn, TurnToPlayer(camera, eye, turn), share));
}

void PlayerInSight::Measure(SceneObject& player, const std::vector<SceneObject*>& parts) {
    measured = &player;
    subject.parts.assign(parts.begin(), parts.end());
    std::optional<Bounds> bounds;
    for (const SceneObject* part : parts) {
        if (!player.IsBelow(part)) continue;  // a rider may sit far from the vehicle that he left
        for (const Collider* collider : part->AllBelow<Collider>()) {
            if (collider->isTrigger || !collider->IsEnabled()) continue;
            const Bounds one = collider->WorldBounds();
            bounds ? bounds->Include(one) : void(bounds = one);
        }
    }
    if (!bounds) bounds = Bounds{player.Position(), Vector3::One};
    subject.radius = Clamp(bounds->extents.Length() * 0.8f, 0.9f, 5.0f);
    centre = player.PointToLocal(bounds->center);
    if (centre.Length() > subject.radius) centre = {};
}

/// A small player far away is seen from nearer, a big one from farther off.
float PlayerInSight::FittingDistance(const Camera& camera, float distance) const {
    const float atFullHeight = subject.radius / std::tan(camera.fieldOfView / 2 * ToRadians);
    return Clamp(distance, atFullHeight / mostShare, atFullHeight / leastShare);
}

/// The least turn from which the player can be seen. When there is none, the eye comes before what hides him.
void PlayerInSight::FindStep(const Vector3& offset, const Quaternion& view, float nearest) {
    nextSearch = Clock::UnscaledTime() + 0.1;
    const float height = 90 - AngleBetween(Vector3::Up, offset);
    float leastCost = std::numeric_limits<float>::max();
    for (const float up : {0.0f, 20.0f, 40.0f}) {
        if (up > 0 && height + up > 75) continue;  // not from straight above
        for (const float aside : {0.0f, 25.0f, -25.0f, 50.0f, -50.0f, 80.0f, -80.0f, 120.0f, -120.0f}) {
            const float change = std::fabs(aside - goal.aside) + std::fabs(up - goal.up);
            float cost = std::fabs(aside) + up + change / 2;
            if (cost >= leastCost) continue;
            const float free = FreeShare(Around(aside, up, view) * offset);
            if (free < 1) cost += 60 + 240 * (1 - free);
            if (cost >= leastCost) continue;
            leastCost = cost;
            goal = {aside, up};
            nearnessGoal = std::max(free, std::min(1.0f, nearest / offset.Length()));
        }
    }
}

void PlayerInSight::EaseStep() {
    const float frameTime = Clock::UnscaledFrameTime();
    step.aside = SmoothDamp(step.aside, goal.aside, stepSpeed.aside, easeTime, frameTime);
    step.up = SmoothDamp(step.up, goal.up, stepSpeed.up, easeTime, frameTime);
    nearness = SmoothDamp(nearness, nearnessGoal, nearnessSpeed, easeTime, frameTime);
}

float PlayerInSight::FreeShare(const Vector3& offset) const {
    const float length = offset.Length();
    for (const Hit& hit :
         Physics::RayAll(subject.centre, offset / length, length, Physics::Visible(), Triggers::Ignore))
        if (IsInTheWay(hit)) return hit.distance / length;
    return 1;
}

/// Crumbs fly by or open.
bool PlayerInSight::IsInTheWay(const Hit& hit) const {
    const auto isPart = [&](const Ref<SceneObject>& part) { return part && hit.collider->Host()->IsBelow(part); };
    if (std::ranges::any_of(subject.parts, isPart)) return false;
    return !hit.body || hit.collider->WorldBounds().extents.Length() > 0.8f;
}

/// By no more than brings the player into the middle part of the picture.
Quaternion PlayerInSight::TurnToPlayer(const Camera& camera, const Vector3& eye, const Quaternion& turn) const {
    const Vector3 way = turn.Inverse() * (subject.centre - eye);
    const float height = std::tan(camera.fieldOfView / 2 * ToRadians);
    const float width = height * float(camera.PixelWidth()) / float(std::max(camera.PixelHeight(), 1));
    const float depth = std::max(way.z, 0.01f);
    const Vector3 place{Clamp(way.x / depth, -width * middle.x, width * middle.x),
                        Clamp(way.y / depth, -height * middle.y, height * middle.y), 1};
    return turn * Quaternion::Look(way) * Quaternion::Look(place).Inverse();
}

DESCRIBE(PlayerInSight, Component) {
    FIELDS(leastShare, mostShare, middle, easeTime, insideOnly);
}
