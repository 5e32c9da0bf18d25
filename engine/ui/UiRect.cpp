/*
 * Keeps a rectangle's size and position in step with its parent's rectangle, and maps screen
 * points to its own coordinates. Measure finds the anchor area from the parent's size, which
 * settles the parent first. Settle then moves the object along with its anchor point, while
 * PositionWritten takes the position as given and adapts the offset. Size settles before it
 * answers, so it never uses an outdated anchor area. Screen tests get a line of sight from the
 * canvas above and meet it with the rectangle's plane.
 */
#include "engine/ui/UiRect.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/FitSize.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiText.h"

namespace engine {

namespace {
/// The plain comparison of vectors allows for noise; a written position must stay to the bit.
bool IsSame(Vector2 a, Vector2 b) {
    return a.x == b.x && a.y == b.y;
}
}  // namespace

void UiRect::OnAttached() {
    Host()->SetDriver(this);
    // Turns the position that the object already has into the offset, so gaining a rectangle
    // doesn't move it.
    PositionWritten();
    Transform::CountChange();
}

UiRect::~UiRect() {
    // Clears only the own entry, as otherwise UiRect::Of would hand out a destroyed rectangle.
    if (Host() && Host()->Driver() == this) Host()->SetDriver(nullptr);
}

const UiParts& UiRect::Parts() {
    const std::vector<Component*>& components = Host()->Components();
    std::pair<size_t, uint64_t> now{components.size(), 0};
    // Count and sum stand for the set of components, so the searches below run again only when one
    // of the two has changed.
    for (const Component* component : components) now.second += component->Id();
    if (now != partsAsOf) {
        partsAsOf = now;
        parts = {GetAll<UiGraphic>(), Get<UiText>(),     Get<UiControl>(),  Get<ScrollView>(),
                 Get<UiGroup>(),      Get<ListLayout>(), Get<LayoutItem>(), Get<FitSize>()};
    }
    return parts;
}

void UiRect::Measure() {
    // Without a parent that counts, the anchor area is zero and the extra size is the whole size.
    const UiRect* parent = canvas && canvas->Drive() ? nullptr : ParentRect();
    const Vector2 parentSize = parent ? parent->Size() : Vector2();
    const Vector2 parentPivot = parent ? parent->pivot : Vector2();
    anchorSize = parentSize * (anchorHigh - anchorLow);
    // The parent's coordinates start at its pivot. With a parent 200 wide, anchors 0 to 0.5 and
    // both pivots 0.5, the area is 100 wide and the point lies at -100 + 50 = -50.
    anchorPoint = parentSize * (anchorLow - parentPivot) + anchorSize * pivot;
}

void UiRect::Settle() {
    const Vector2 before = anchorPoint;
    Measure();
    // Written only if the point moved, since adding the offset again could change the position's
    // last bits.
    if (!IsSame(before, anchorPoint)) Host()->PlaceLocal({anchorPoint + offset, Host()->StandingPosition().z});
}

void UiRect::PositionWritten() {
    Measure();
    offset = Host()->StandingPosition().XY() - anchorPoint;
}

void UiRect::ParentChanged(Keep kept) {
    if (kept == Keep::Local) return;
    // Taken before PositionWritten measures against the new parent. An anchor area of 100 with 20
    // extra makes 120; if the new area is 50, the extra size becomes 70.
    const Vector2 size = anchorSize + extraSize;
    PositionWritten();
    extraSize = size - anchorSize;
}

void UiRect::SetAnchors(Vector2 low, Vector2 high) {
    anchorLow = low;
    anchorHigh = high;
    Transform::CountChange();
}

void UiRect::SetPivot(Vector2 share) {
    pivot = share;
    Transform::CountChange();
}

void UiRect::SetAnchorOffset(Vector2 now) {
    // The anchor point must be up to date before the new offset is added to it.
    Settle();
    offset = now;
    Host()->PlaceLocal({anchorPoint + offset, Host()->StandingPosition().z});
}

Vector2 UiRect::ExtraSize() const {
    // A canvas on the same object does its driving first, so the size read is the one after it.
    if (canvas) canvas->Drive();
    return extraSize;
}

void UiRect::SetExtraSize(Vector2 now) {
    extraSize = now;
    Transform::CountChange();
}

Vector2 UiRect::Size() const {
    // Settle isn't const, so it is reached through the host's driver, which is this rectangle.
    Host()->Driver()->Settle();
    return anchorSize + extraSize;
}

void UiRect::SetSize(Vector2 now) {
    // Brings the anchor size up to date: 120 wanted over an area of 100 stores 20.
    Settle();
    SetExtraSize(now - anchorSize);
}

Rect UiRect::Area() const {
    const Vector2 whole = Size();
    // A pivot of 0.25 and a width of 200 give -50 to 150.
    return {-pivot.x * whole.x, -pivot.y * whole.y, whole.x, whole.y};
}

std::array<Vector3, 4> UiRect::WorldCorners() const {
    const Rect area = Area();
    const auto toWorld = [&](float x, float y) { return Host()->PointToWorld({x, y, 0}); };
    return {toWorld(area.x, area.y), toWorld(area.x, area.Top()), toWorld(area.Right(), area.Top()),
            toWorld(area.Right(), area.y)};
}

std::optional<Vector2> UiRect::Meet(const Ray& sight) const {
    const Matrix3 toLocal = Host()->LinearToWorld().Inverse();
    // The matrix has no translation, so the own position is subtracted first.
    const Vector3 origin = toLocal * (sight.origin - Position());
    const Vector3 direction = toLocal * sight.direction;
    const float distance = -origin.z / direction.z;
    // Written as a negation so that NaN fails too, which comes of a line within the plane. A
    // parallel line gives infinity, and a plane behind the origin a negative distance.
    if (!(distance >= 0) || std::isinf(distance)) return std::nullopt;
    return (origin + direction * distance).XY();
}

bool UiRect::FromScreen(Vector2 point, Vector2& out) const {
    Canvas* above = Canvas::Above(Host());
    const std::optional<Ray> sight = above ? above->SightThrough(point) : std::nullopt;
    const std::optional<Vector2> met = sight ? Meet(*sight) : std::nullopt;
    // On a miss the caller's value stays untouched.
    if (met) out = *met;
    return met.has_value();
}

bool UiRect::ContainsScreen(Vector2 point) const {
    Canvas* above = Canvas::Above(Host());
    const std::optional<Ray> sight = above ? above->SightThrough(point) : std::nullopt;
    return sight && IsMetBy(*sight);
}

bool UiRect::IsMetBy(const Ray& sight) const {
    const std::optional<Vector2> met = Meet(sight);
    if (!met) return false;
    const Rect area = Area();
    const float noise = (area.width + area.height) * 1e-5f;  // a finger on the very edge of the screen still counts
    return Rect{area.x - noise, area.y - noise, area.width + 2 * noise, area.height + 2 * noise}.Contains(*met);
}

Vector2 UiRect::ToScreen() const {
    const Vector3 place = Position();
    Canvas* above = Canvas::Above(Host());
    const std::optional<Matrix4> toPixels = above ? above->ToPixels() : std::nullopt;
    // Without a canvas or its matrix, the world position passes for pixels unchanged.
    if (!toPixels) return place.XY();
    const Vector4 pixel = *toPixels * Vector4{place.x, place.y, place.z, 1};
    return {pixel.x / pixel.w, pixel.y / pixel.w};
}

DESCRIBE(UiRect, Component) {
    FIELD(anchorLow).Copied();
    FIELD(anchorHigh).Copied();
    FIELD(pivot).Copied();
    FIELD(extraSize).Copied();
    FIELD(offset).Copied();
    FIELD(anchorPoint).Copied();
}

}  // namespace engine
