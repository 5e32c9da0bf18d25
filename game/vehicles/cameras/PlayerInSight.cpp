#include "game/vehicles/cameras/PlayerInSight.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/EnableAllColliders.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

// Degrees of height from which he is seen together with what lies before him.
constexpr float lowest = 9, steepest = 32;
constexpr float sway = 12;        // degrees to both sides of the goal, for a camera that circles
constexpr float turnTime = 0.5f;  // seconds
constexpr float eyeRoom = 0.5f;   // metres

/// Around the player by a turn about the upright, then up; the view turns with it, so that he keeps his place in it.
static Quaternion Around(float aside, float up, const Quaternion& view) {
    const Quaternion turn = Quaternion::AxisAngle(Vector3::Up, aside);
    return Quaternion::AxisAngle(turn * (view * Vector3::Right), up) * turn;
}

static float DegreesTo(const Vector3& way) {
    return std::atan2(way.x, way.z) / ToRadians;
}

/// What the player wants to hit. Races lead anywhere.
static std::optional<Vector3> FindGoal() {
    if (GameplayAnimController::Instance()) return {};
    if (const SceneTarget* target = SceneTarget::Ins) return target->Position();
    const auto* finish = FindFirst<FinishTarget>();
    return finish ? std::optional(finish->Position()) : std::nullopt;
}

/// From the player to the goal, also back to it when he is through. Close to it the picture looks along the course.
static float HeadingTo(const Vector3& goal, const Vector3& player) {
    const Vector3 way = goal - player;
    if (way.z < -12) return DegreesTo(way);
    const float ahead = std::max(way.z, 0.0f);
    return DegreesTo({way.x * Clamp01(ahead / 10), 0, ahead + 10});
}

/// What belongs to the player: the vehicle, or who was thrown off it.
static std::vector<SceneObject*> PartsOf(SceneObject* player) {
    std::vector<SceneObject*> parts{player};
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (rider && rider->ragdollEnabled)
        parts.insert(parts.end(), {rider->Host(), rider->ragdollObject});
    else if (vehicle && !RagdollSimpleController::ThrownAtGoal())
        parts.push_back(vehicle->Host());
    std::erase(parts, nullptr);
    return parts;
}

void PlayerInSight::Look(Camera& camera, SceneObject& player, CameraMove::State phase) {
    using State = CameraMove::State;
    const bool isOver = GameManager::win || phase == State::finish;
    const bool isAfterJump =
        phase == State::jump || phase == State::flying || phase == State::closeToTarget || phase == State::landing;
    FollowSubject(player);
    weight = MoveToward(weight, isOver ? 1.0f : 0.0f, Clock::UnscaledFrameTime() / easeTime / 2);
    if (weight == 1)  // the eye has left the vehicle
        for (SceneObject* object : insideOnly)
            if (object) object->SetActive(false);
    camera.subject = subject;
    camera.subject.opensThings = isOver || isAfterJump;
    if (!isOver)  // the load that has left the vehicle flies on before the eye
        for (const auto* load : FindAll<EnableAllColliders>()) camera.subject.parts.emplace_back(load->Host());
    if (weight < 1 && isOver && IsWithinThings(camera.Position())) weight = 1;
    if (weight > 0) return PlaceEye(camera);
    heading.reset();
    camera.ResetEye();
}

void PlayerInSight::FollowSubject(SceneObject& player) {
    const std::vector<SceneObject*> parts = PartsOf(&player);
    if (measured != &player || subject.parts.size() != parts.size()) Measure(player, parts);
    subject.centre = player.PointToWorld(centre);
    if (!GameManager::triggerResetInvoked) return;
    if (!surface) surface = subject.centre.y;  // he sinks, the eye doesn't
    subject.centre.y = std::max(subject.centre.y, *surface);
}

void PlayerInSight::PlaceEye(Camera& camera) {
    MakeRoomForPage();
    const float share = SmoothStep(0, 1, weight);
    Vector3 offset = camera.Position() - subject.centre;
    const float distance = std::max(offset.Length(), 0.01f);
    const Vector3 behind = camera.Rotation() * -Vector3::Forward;
    if (Dot(offset, behind) <= 0) offset = behind * distance;  // the rules look out of the vehicle
    offset *= Lerp(1, FittingDistance(camera, distance) / distance, share);
    const float height = 90 - AngleBetween(Vector3::Up, offset);
    const float turnToGoal = TurnToGoal(camera.Rotation());
    const float rise = Clamp(height, lowest, Highest(camera.fieldOfView)) - height;
    const Quaternion view = Around(turnToGoal * share, rise * share, camera.Rotation()) * camera.Rotation();
    offset = view * camera.Rotation().Inverse() * offset;
    if (Clock::UnscaledTime() >= nextSearch) FindStep(offset, view, FittingDistance(camera, 0));
    EaseStep();
    const Quaternion around = Around(step.aside * share, step.up * share, view);
    offset = around * offset;
    if (share == 1) ComeOutOfThings(offset);
    const Vector3 eye = subject.centre + offset * Lerp(1, nearness, share);
    const Quaternion turn = around * view;
    camera.LookFrom(eye, Slerp(turn, TurnToPlayer(camera, eye, turn), share));
}

/// Degrees of height from which he is seen at most.
float PlayerInSight::Highest(float fieldOfView) const {
    // The nearer the picture, the lower it looks: else it shows only the ground around him. Who won lies among the
    // goal's pieces, which are looked over.
    const float alone = GameManager::win ? steepest : Clamp(fieldOfView * 0.55f, lowest, steepest);
    // Above the page there is room for little more than him: what lies behind him has to come down into it.
    return Lerp(alone, std::min(alone, GameManager::win ? 18.0f : 13.0f), Clamp01((1 - band) * 2));
}

/// Degrees by which the picture has to turn so that the goal lies behind the player. A camera that circles only sways.
float PlayerInSight::TurnToGoal(const Quaternion& view) {
    const float now = DegreesTo(view * (Vector3::Forward + Vector3::Up));  // from above, up in the picture is ahead
    if (!heading) {
        heading = now;
        finish = FindGoal();
    }
    if (!finish) return 0;
    const float toGoal = HeadingTo(*finish, subject.centre);
    const float wanted = toGoal + sway * std::sin((now - toGoal) * ToRadians);
    heading = SmoothDampAngle(*heading, wanted, headingSpeed, turnTime, Clock::UnscaledFrameTime());
    return AngleDifference(now, *heading);
}

void PlayerInSight::Measure(SceneObject& player, const std::vector<SceneObject*>& parts) {
    measured = &player;
    subject.parts.assign(parts.begin(), parts.end());
    const auto include = [](std::optional<Bounds>& all, const Bounds& one) {
        all ? all->Include(one) : void(all = one);
    };
    std::optional<Bounds> bounds, own;  // of everything, of the body that is followed
    for (const SceneObject* part : parts) {
        if (!player.IsBelow(part)) continue;  // a rider may sit far from the vehicle that he left
        for (const Collider* collider : part->AllBelow<Collider>()) {
            if (collider->isTrigger || !collider->IsEnabled()) continue;
            include(bounds, collider->WorldBounds());
            const Body* body = collider->AttachedBody();
            if (body && body->Host() == &player) include(own, collider->WorldBounds());
        }
    }
    subject.radius = Clamp(bounds ? bounds->extents.Length() * 0.8f : 1, 0.9f, 5.0f);
    centre = own ? player.PointToLocal(own->center) : Vector3();
    if (centre.Length() > subject.radius) centre = {};
}

/// A small player far away is seen from nearer, a big one from farther off.
float PlayerInSight::FittingDistance(const Camera& camera, float distance) const {
    const float atFullHeight = subject.radius / std::tan(camera.fieldOfView / 2 * ToRadians);
    const float room = Lerp((band - counters) * 0.8f, 1, std::max(band - 0.5f, 0.0f) * 2);
    const float most = Clamp(room, 0.1f, mostShare), least = std::min(leastShare, most);
    return Clamp(distance, atFullHeight / most, atFullHeight / least);
}

/// He is seen above the sums of his run.
void PlayerInSight::MakeRoomForPage() {
    const auto* page = ResultScreenManager::Instance();
    band = SmoothDamp(band, page ? page->FreeHeight() : 1, bandSpeed, easeTime, Clock::UnscaledFrameTime());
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
            float cost = std::fabs(aside) + up + (change > 0 ? 10 + change / 4 : 0);
            if (cost >= leastCost) continue;
            const Quaternion around = Around(aside, up, view);
            const float free = FreeShare({}, around * offset);
            if (free < 1) cost += 60 + 240 * (1 - free);
            if (cost >= leastCost) continue;
            cost += Clutter(around * offset, around * view);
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

/// On its way around the player the eye may meet something, or be met by it.
void PlayerInSight::ComeOutOfThings(const Vector3& offset) {
    if (!IsWithinThings(subject.centre + offset * nearness)) return;
    const float length = offset.Length();
    const float free = FreeShare({}, offset) - eyeRoom / length;
    if (free * length < 2 || free >= nearness) return;
    nearness = free;
    nearnessSpeed = 0;
}

bool PlayerInSight::IsWithinThings(const Vector3& place) const {
    const Physics::Sphere around{place, eyeRoom};
    return std::ranges::any_of(Physics::Overlap(around, Physics::Visible(), Triggers::Ignore),
                               [this](const Collider* thing) { return IsInTheWay(*thing); });
}

/// Of the way between two places, both seen from the player.
float PlayerInSight::FreeShare(const Vector3& from, const Vector3& to) const {
    const float length = (to - from).Length();
    for (const Hit& hit :
         Physics::RayAll(subject.centre + from, (to - from) / length, length, Physics::Visible(), Triggers::Ignore))
        if (IsInTheWay(*hit.collider)) return hit.distance / length;
    return 1;
}

/// What covers his sides, or much of the picture because it stands close to the eye.
float PlayerInSight::Clutter(const Vector3& offset, const Quaternion& view) const {
    const Vector3 right = view * Vector3::Right * subject.radius, up = view * Vector3::Up * subject.radius;
    float cost = 0;
    for (const Vector3& side : {right, -right, up})
        if (FreeShare(side * 0.6f, offset) < 1) cost += 25;
    for (const Vector3& beside : {right, -right, up, -up})
        if (FreeShare(offset, Lerp(offset, beside * 2, 0.6f)) < 1) cost += 20;
    return cost;
}

/// Crumbs fly by or open.
bool PlayerInSight::IsInTheWay(const Collider& thing) const {
    const auto isPart = [&](const Ref<SceneObject>& part) { return part && thing.Host()->IsBelow(part); };
    if (std::ranges::any_of(subject.parts, isPart)) return false;
    return !thing.AttachedBody() || thing.WorldBounds().extents.Length() > 0.8f;
}

/// By no more than brings the player into the middle part of the picture, and with a level horizon.
Quaternion PlayerInSight::TurnToPlayer(const Camera& camera, const Vector3& eye, const Quaternion& turn) const {
    const float height = std::tan(camera.fieldOfView / 2 * ToRadians);
    const float width = height * float(camera.PixelWidth()) / float(std::max(camera.PixelHeight(), 1));
    // Between the page and the counters; without a page that is the middle part.
    const float beside = Clamp01((1 - band) * 2), centre = (1 - band - counters) * beside;
    const float low = Lerp(-middle.y, centre, beside), high = Lerp(middle.y, centre, beside);
    const float side = width * Lerp(middle.x, 0.1f, beside);
    const auto turnFrom = [&](const Quaternion& view) {
        const Vector3 way = view.Inverse() * (subject.centre - eye);
        const float depth = std::max(way.z, 0.01f);
        const Vector3 place{Clamp(way.x / depth, -side, side), Clamp(way.y / depth, height * low, height * high), 1};
        const Quaternion free = view * Quaternion::Look(way) * Quaternion::Look(place).Inverse();
        // From steeply above there is no horizon, and a levelled picture would turn him out of his place.
        return Slerp(free, Quaternion::Look(free * Vector3::Forward), Clamp01((free * Vector3::Up).y * 4 - 1));
    };
    return turnFrom(turnFrom(turn));  // in a picture that was levelled he has another place
}

DESCRIBE(PlayerInSight, Component) {
    FIELDS(leastShare, mostShare, middle, easeTime, counters, insideOnly);
}
