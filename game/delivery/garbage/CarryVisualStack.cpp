/*
 * Keeps the seen pile of carried items and arranges it in centred rows. Adding or removing an item
 * changes the list of visuals, then RecalculateLayout measures the items, splits them into rows
 * and sets target poses. The items reach those targets in two ways: a flight brings in a new one,
 * and OnLateUpdate eases the items in the list toward their places. A visual is shared with its
 * flights, so it outlives its removal from the list, and isRemovedFromStack tells a flight to
 * stop.
 */
#include "game/delivery/garbage/CarryVisualStack.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Renderer.h"
#include "game/delivery/garbage/CarriedTrashItem.h"

using namespace engine;

void CarryVisualStack::OnCreate() {
    carriedVisualLayer = Layers::Number(carriedVisualLayerName);
    if (setCarriedVisualLayer && carriedVisualLayer < 0)
        Log::Warning("CarryVisualStack: Layer not found: " + carriedVisualLayerName);
}

static void MoveToLayer(SceneObject& object, int layer) {
    object.layer = layer;
    for (SceneObject* child : object.Children()) MoveToLayer(*child, layer);
}

// Items come and go

void CarryVisualStack::AddExistingItemVisual(std::shared_ptr<CarriedTrashItem> item) {
    SceneObject* held = item ? item->heldTransform.Get() : nullptr;
    if (!held) return;
    if (setCarriedVisualLayer && carriedVisualLayer >= 0) MoveToLayer(*held, carriedVisualLayer);
    // Taken before the item is turned to its held rotation, so that the flight starts from the
    // rotation last seen.
    const Quaternion rotation = held->Rotation();
    held->SetParent(Host());
    auto visual = std::make_shared<VisualItem>();
    visual->item = std::move(item);
    visual->transform = held;
    visual->targetLocalRotation = Quaternion::Euler(visual->item->heldRotationOffset);
    held->SetLocalRotation(visual->targetLocalRotation);
    held->SetLocalScale(held->LocalScale() * carriedItemsScaleMultiplier);
    visuals.push_back(visual);
    // Comes after turning and scaling, as both change the measured size, and before the flight,
    // which needs the target position.
    RecalculateLayout();
    StartFlight(FlyToStack(this, visual, rotation));
}

void CarryVisualStack::RemoveItemVisualToTarget(const CarriedTrashItem& carriedItem, SceneObject* target) {
    const auto isOfItem = [&](const Visual& visual) {
        // Matches the item itself or another record of the same trash.
        return visual->item.get() == &carriedItem || visual->item->sourceTrash == carriedItem.sourceTrash;
    };
    const auto found = std::ranges::find_if(visuals, isOfItem);
    if (found != visuals.end()) return RemoveVisualAtIndexToTarget(int(found - visuals.begin()), target);
    Log::Warning("CarryVisualStack: nie znaleziono wizualizacji usuwanego śmiecia.");
    // No visual is left to throw, so the trash is put away without a flight.
    if (carriedItem.sourceTrash) carriedItem.sourceTrash->RestoreAfterUnloadAndHide();
}

void CarryVisualStack::RemoveLastItemVisualToTarget(SceneObject* target) {
    // An empty pile gives index -1, which the range check in the next method turns away.
    RemoveVisualAtIndexToTarget(int(visuals.size()) - 1, target);
}

void CarryVisualStack::RemoveVisualAtIndexToTarget(int visualIndex, SceneObject* target) {
    if (visualIndex < 0 || visualIndex >= int(visuals.size())) return;
    const Visual visual = visuals[size_t(visualIndex)];
    visuals.erase(visuals.begin() + visualIndex);
    // Stops a flight into the pile that may still be under way; otherwise it and the throw would
    // both move the item.
    visual->isRemovedFromStack = true;
    if (visual->transform) {
        // Released from the host, so that the throw is not dragged along by the collector's
        // movement.
        visual->transform->SetParent(nullptr);
        StartFlight(ThrowToTarget(this, visual, target));
    }
    // Closes the gap that the item left.
    RecalculateLayout();
}

void CarryVisualStack::ReturnAllItemVisualsToOriginalPositions() {
    // Goes from the last item to the first over a copy, so the loop holds even if the list changes
    // while trash is being restored.
    for (const Visual& visual : std::vector(visuals.rbegin(), visuals.rend())) {
        visual->isRemovedFromStack = true;
        if (visual->transform) visual->transform->SetParent(nullptr);
        if (TrashPickup* trash = visual->item->sourceTrash) trash->RestoreAfterCarryToOriginalPosition();
    }
    visuals.clear();
}

// The pile

Vector3 CarryVisualStack::CalculateLocalBoundsSize(const SceneObject* visual) const {
    static constexpr float Least = 0.08f;
    const auto renderers = visual ? visual->AllBelow<Renderer>(Inactive::Include) : std::vector<Renderer*>();
    if (renderers.empty()) return Vector3::One * fallbackBoundsSize;
    Bounds bounds = renderers.front()->WorldBounds();
    // Joins the boxes of the renderers below the object, inactive ones included. They are world
    // boxes, so the size depends on the present rotation and scale.
    for (const Renderer* renderer : renderers) bounds.Include(renderer->WorldBounds());
    const Vector3 size = bounds.Size();
    // Very thin items still take up some room, so that neighbours do not fall into one place.
    return {std::max(size.x, Least), std::max(size.y, Least), std::max(size.z, Least)};
}

void CarryVisualStack::RecalculateLayout() {
    // Sizes are measured afresh for the whole pile, since BuildRows and PlaceRow both rely on
    // them.
    for (const Visual& visual : visuals) visual->boundsSize = CalculateLocalBoundsSize(visual->transform);
    const std::vector<Row> rows = BuildRows();
    for (size_t i = 0; i < rows.size(); ++i) PlaceRow(rows[i], int(i));
}

// Fills rows in the order of picking up. With widths of 0.4, an overlap of 0.1 and a limit of 0.8,
// two items take 0.7; a third would make 1.0 and opens a new row. Once maxRows is reached, the
// last row takes the rest, however wide. An empty pile gives one empty row.
std::vector<CarryVisualStack::Row> CarryVisualStack::BuildRows() const {
    std::vector<Row> rows(1);
    float rowWidth = 0;
    for (const Visual& visual : visuals) {
        const float width = visual->boundsSize.x;
        const bool isTooWide = !rows.back().empty() && rowWidth + (width - overlapX) > maxRowWidth;
        if (isTooWide && int(rows.size()) < maxRows) {
            rows.emplace_back();
            rowWidth = 0;
        }
        rowWidth += rows.back().empty() ? width : width - overlapX;
        rows.back().push_back(visual.get());
    }
    return rows;
}

void CarryVisualStack::PlaceRow(const Row& row, int index) const {
    // Neighbours overlap once fewer than there are items. The cast comes before the subtraction,
    // so an empty row does not wrap around.
    float width = -overlapX * float(int(row.size()) - 1);
    for (const VisualItem* visual : row) width += visual->boundsSize.x;
    // Centres the row: two items of 0.4 with an overlap of 0.1 are 0.7 wide, start at -0.35 and
    // have their middles at -0.15 and 0.15.
    float left = -width / 2;
    for (size_t column = 0; column < row.size(); ++column) {
        VisualItem& visual = *row[column];
        const Vector3 offset(left + visual.boundsSize.x / 2, float(index) * rowHeightStep,
                             float(index) * rowForwardStep);
        visual.targetLocalPosition = stackBaseLocalPosition + offset;
        visual.targetLocalRotation = Quaternion::Euler(visual.item->heldRotationOffset);
        if (useRandomStackRotation) visual.targetLocalRotation = visual.targetLocalRotation * Twist(index, int(column));
        left += visual.boundsSize.x - overlapX;
    }
}

Quaternion CarryVisualStack::Twist(int row, int column) const {
    // Looks random and stays the same for a place in the pile.
    return Quaternion::Euler(0, std::cos(float(column + 2) * 0.91f) * randomRotation,
                             std::sin(float(column + 1) * 1.37f + float(row)) * randomRotation);
}

void CarryVisualStack::OnLateUpdate() {
    // A share of the way still left, so movement slows near the target: speed 10 and a frame of
    // 0.02 s cover a fifth of it.
    const float share = Clock::FrameTime() * layoutMoveSpeed;
    for (const Visual& visual : visuals) {
        SceneObject* held = visual->transform;
        if (!held) continue;
        held->SetLocalPose(Lerp(held->LocalPosition(), visual->targetLocalPosition, share),
                           Slerp(held->LocalRotation(), visual->targetLocalRotation, share));
    }
}

DESCRIBE(CarryVisualStack, Component) {
    FIELDS(stackBaseLocalPosition, maxRowWidth, maxRows, carriedItemsScaleMultiplier, fallbackBoundsSize, overlapX,
           rowHeightStep, rowForwardStep, useRandomStackRotation, randomRotation, flyToStackDuration, unloadDuration,
           layoutMoveSpeed, flyCurve, carriedVisualLayerName, setCarriedVisualLayer);
}
