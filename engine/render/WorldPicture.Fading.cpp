// How what stands before the subject, or close to the eye, fades away.
#include "engine/render/WorldPicture.h"

#include <set>

#include "engine/core/Clock.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Whether a surface lies between two places, given in its own axes.
static bool IsBetween(const Mesh& mesh, const Vector3& from, const Vector3& to) {
    const Vector3 way = to - from;
    for (const Mesh::Part& part : mesh.parts)
        for (size_t i = 0; i + 2 < part.triangles.size(); i += 3) {
            const Vector3& corner = mesh.vertices[part.triangles[i]];
            const Vector3 a = mesh.vertices[part.triangles[i + 1]] - corner;
            const Vector3 b = mesh.vertices[part.triangles[i + 2]] - corner;
            const Vector3 across = Cross(way, b), start = from - corner, side = Cross(start, a);
            const float area = Dot(a, across);
            if (area == 0) continue;
            const float u = Dot(start, across) / area, v = Dot(way, side) / area, along = Dot(b, side) / area;
            if (u >= 0 && v >= 0 && u + v <= 1 && along > 0 && along < 1) return true;
        }
    return false;
}

/// The ways to the subject and, to both sides of them, through what is close to the eye and would fill the picture.
std::vector<std::pair<Vector3, Vector3>> WorldPicture::SightLines(const Camera& camera) const {
    const Vector3 eye = camera.EyePosition(), way = subject.centre - eye;
    const Quaternion view = camera.EyeRotation();
    const Vector3 right = view * Vector3::Right * subject.radius, up = Vector3::Up * subject.radius;
    const Vector3 front = way * -std::min(0.6f * subject.radius / std::max(way.Length(), 0.01f), 1.0f);
    std::vector<std::pair<Vector3, Vector3>> lines{{eye, subject.centre + 0.15f * front}};  // also what lies on it
    for (const Vector3& place : {0.5f * up, up, 0.5f * right + 0.25f * up, -0.5f * right + 0.25f * up, right, -right})
        lines.emplace_back(eye, subject.centre + place + front);
    const float near = 0.4f * way.Length(), height = near * std::tan(camera.fieldOfView / 2 * ToRadians);
    const float width = height * float(camera.PixelWidth()) / float(std::max(camera.PixelHeight(), 1));
    for (const float aside : {-0.8f, -0.4f, 0.0f, 0.4f, 0.8f})
        for (const float rise : {-0.4f, 0.1f, 0.6f})
            lines.emplace_back(eye, eye + view * Vector3{aside * width, rise * height, near});
    return lines;
}

/// What is wider gets only a window.
static bool CanFadeAway(const Bounds& bounds) {
    return std::max(bounds.extents.x, bounds.extents.z) <= 15;
}

bool WorldPicture::IsOfSubject(const Renderer& renderer) const {
    return std::ranges::any_of(subject.parts, [&](const auto& part) { return part && renderer.Host()->IsBelow(part); });
}

/// The ground stays, and what the subject lies on.
bool WorldPicture::HidesSubject(const Renderer& renderer,
                                const std::vector<std::pair<Vector3, Vector3>>& sightLines) const {
    const Mesh* mesh = renderer.Surface();
    if (!mesh || !renderer.IsEnabled()) return false;
    const Bounds bounds = renderer.WorldBounds();
    if (!CanFadeAway(bounds) || bounds.High().y < subject.centre.y) return false;
    if (IsOfSubject(renderer)) return false;
    return std::ranges::any_of(sightLines, [&](const auto& line) {
        Bounds between{line.first, {}};
        between.Include(line.second);
        return bounds.Overlaps(between) &&
               IsBetween(*mesh, renderer.Host()->PointToLocal(line.first), renderer.Host()->PointToLocal(line.second));
    });
}

/// In a moment, and back: what only flies by stays whole. Who jumps before the subject again and again stays away.
void WorldPicture::TurnToGlass(const Camera& camera) {
    if (subject.radius <= 0) return;
    constexpr float turnTime = 0.2f, rest = -0.4f;  // seconds, and the share from which it begins
    constexpr double awayTime = 1;                  // seconds
    const double now = Clock::UnscaledTime();
    const float step = Clamp(float(now - std::exchange(lastTurn, now)) / turnTime, 0.0f, 2.0f);
    const auto sightLines = SightLines(camera);
    std::set<const SceneObject*> hiding;
    for (const Renderer* renderer : FindAll<Renderer>())
        if (HidesSubject(*renderer, sightLines)) hiding.insert(&OpenedWith(*renderer));
    for (const SceneObject* thing : hiding) {
        auto glass = std::ranges::find(glasses, thing, [](const Glass& one) { return one.thing.Get(); });
        if (glass == glasses.end()) glass = glasses.insert(glass, {thing, rest});
        glass->lastHid = now;
    }
    for (Glass& glass : glasses) {
        const bool goes = glass.lastHid == now || (glass.share > 0.5f && now - glass.lastHid < awayTime);
        glass.share = goes ? std::min(glass.share + step, 1.0f) : glass.share - step;
    }
    std::erase_if(glasses, [](const Glass& glass) { return !glass.thing || glass.share < rest; });
}

/// All that is shown below an object; false as soon as it is too big for one thing.
static bool IncludeAll(const SceneObject& object, std::optional<Bounds>& all) {
    const auto* renderer = object.Get<Renderer>();
    if (renderer && renderer->Surface() && renderer->IsEnabled()) {
        const Bounds bounds = renderer->WorldBounds();
        all ? all->Include(bounds) : void(all = bounds);
        if (std::max(all->extents.x, all->extents.z) > 6) return false;
    }
    return std::ranges::all_of(object.Children(),
                               [&](const SceneObject* child) { return !child->IsActive() || IncludeAll(*child, all); });
}

static std::optional<Bounds> BoundsOfThing(const SceneObject& object) {
    std::optional<Bounds> all;
    return IncludeAll(object, all) ? all : std::nullopt;
}

/// The whole to which a part belongs: a rival with his wheels, a duck with its beak.
const SceneObject& WorldPicture::ThingOf(const Renderer& renderer) {
    Ref<const SceneObject>& thing = things[renderer.Id()];
    if (thing) return *thing;
    thing = renderer.Host();
    while (thing->Parent() && BoundsOfThing(*thing->Parent())) thing = thing->Parent();
    return *thing;
}

/// A small figure goes as a whole, a sheep with its head and legs, also out of a flock. Of bricks in a heap only those
/// before the subject go, and of the car in which he sits the part before him.
const SceneObject& WorldPicture::OpenedWith(const Renderer& renderer) {
    constexpr float most = 2.1f;  // metres from the middle
    const auto isFigure = [](const SceneObject* thing) {
        const std::optional<Bounds> bounds = thing ? BoundsOfThing(*thing) : std::nullopt;
        return bounds && std::max({bounds->extents.x, bounds->extents.y, bounds->extents.z}) < most;
    };
    const SceneObject* thing = renderer.Host();
    while (isFigure(thing->Parent())) thing = thing->Parent();
    const bool carriesSubject =
        std::ranges::any_of(subject.parts, [&](const auto& part) { return part && part->IsBelow(thing); });
    return carriesSubject ? *renderer.Host() : *thing;
}

/// How far something between the eye and the subject has faded because it would fill the picture: a ring that was
/// missed, a post, a barrel. What goes by quickly has no time for more than its place tells.
float WorldPicture::Closeness(const Renderer& renderer, const Camera& camera) {
    if (subjectDepth <= 0) return 0;
    const auto depth = [&](const Vector3& place) { return Dot(place - camera.EyePosition(), -towardEye); };
    if (depth(renderer.WorldBounds().center) > subjectDepth) return 0;
    const Vector3 own = renderer.WorldBounds().extents;
    if (own.y < 0.1f * std::max(own.x, own.z)) return 0;  // a mat under a ring
    if (IsOfSubject(renderer)) return 0;
    const SceneObject& thing = ThingOf(renderer);
    const auto [known, isNew] = closenesses.try_emplace(thing.Id(), 0.0f);
    if (!isNew) return known->second;
    const std::optional<Bounds> bounds = BoundsOfThing(thing);
    if (!bounds) return 0;
    const Vector3& half = bounds->extents;
    const float width = std::max(half.x, half.z);
    if (half.y < 0.2f * width) return 0;  // the ground, and what lies on it
    const Vector3 place = camera.EyeRotation().Inverse() * (bounds->center - camera.EyePosition());
    const float share = place.z / subjectDepth;
    const float high = std::max(place.z, 0.25f * subjectDepth) * std::tan(camera.fieldOfView / 2 * ToRadians);
    const float wide = high * float(camera.PixelWidth()) / float(std::max(camera.PixelHeight(), 1));
    const auto covered = [](float middle, float half, float whole) {
        return std::max(std::min(middle + half, whole) - std::max(middle - half, -whole), 0.0f) / (2 * whole);
    };
    const Vector3 off = camera.EyePosition() - bounds->center;
    const bool isWithin = std::fabs(off.x) < half.x && std::fabs(off.y) < half.y && std::fabs(off.z) < half.z;
    const float filled = isWithin ? 1 : covered(place.x, width, wide) * covered(place.y, half.y, high);
    return known->second = SmoothStep(0, 1, Clamp01((0.8f - share) / 0.35f)) * Clamp01((filled - 0.05f) / 0.1f);
}

const WorldPicture::Glass* WorldPicture::GlassOf(const Renderer& renderer) const {
    if (glasses.empty() || subject.radius <= 0 || IsOfSubject(renderer)) return nullptr;
    const auto glass = std::ranges::find_if(
        glasses, [&](const Glass& one) { return one.thing && renderer.Host()->IsBelow(one.thing); });
    return glass == glasses.end() ? nullptr : &*glass;
}

/// Its own smoke may hide it as well.
WorldPicture::SubjectRole WorldPicture::RoleOf(const Item& item) const {
    if (subject.radius <= 0) return SubjectRole::None;
    if (!item.mesh && item.renderer->WorldBounds().extents.Length() == 0) return SubjectRole::Effect;
    if (IsOfSubject(*item.renderer)) return SubjectRole::Whole;
    // A window in what only touches the sight would look like a bite.
    return item.mesh && !GlassOf(*item.renderer) && CanFadeAway(item.renderer->WorldBounds()) ? SubjectRole::Whole
                                                                                              : SubjectRole::None;
}

}  // namespace engine
