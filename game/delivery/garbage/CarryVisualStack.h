#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

struct CarriedTrashItem;

/// The carried items as a pile in front of the collector's eyes: they fly into rows, and in an arc to the truck.
class CarryVisualStack : public engine::Component {
public:
    engine::Vector3 stackBaseLocalPosition{0, -0.65f, 1.25f};  ///< centre of the first row
    // Metres
    float maxRowWidth = 1.05f;
    int maxRows = 3;  ///< the last one takes all that follow
    float carriedItemsScaleMultiplier = 0.35f;
    float fallbackBoundsSize = 0.2f;  ///< of an item that nobody sees
    float overlapX = 0.08f;           ///< of neighbours in a row
    float rowHeightStep = 0.22f, rowForwardStep = -0.08f;
    bool useRandomStackRotation = false;
    float randomRotation = 8;  ///< degrees
    // Seconds
    float flyToStackDuration = 0.28f, unloadDuration = 0.32f;
    float layoutMoveSpeed = 14;
    engine::Curve flyCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    std::string carriedVisualLayerName = "CarryVisual";
    bool setCarriedVisualLayer = true;

    void AddExistingItemVisual(std::shared_ptr<CarriedTrashItem> item);
    void RemoveItemVisualToTarget(const CarriedTrashItem& carriedItem, engine::SceneObject* target);
    void RemoveLastItemVisualToTarget(engine::SceneObject* target);
    void RemoveVisualAtIndexToTarget(int visualIndex, engine::SceneObject* target);
    void ReturnAllItemVisualsToOriginalPositions();

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    struct VisualItem {
        std::shared_ptr<CarriedTrashItem> item;
        engine::Ref<engine::SceneObject> transform;
        engine::Vector3 targetLocalPosition;
        engine::Quaternion targetLocalRotation;
        engine::Vector3 boundsSize;
        bool isRemovedFromStack = false;  ///< its flight into the pile ends
    };
    using Visual = std::shared_ptr<VisualItem>;
    using Row = std::vector<VisualItem*>;

    engine::Vector3 CalculateLocalBoundsSize(const engine::SceneObject* visual) const;
    void RecalculateLayout();
    std::vector<Row> BuildRows() const;
    void PlaceRow(const Row& row, int index) const;
    engine::Quaternion Twist(int row, int column) const;

    float Eased(float share) const { return flyCurve.keys.empty() ? share : flyCurve.Evaluate(share); }
    // They run on the mode's controller, since the pile may be hidden or gone meanwhile.
    static void StartFlight(engine::Routine flight);
    static engine::Routine FlyToStack(engine::Ref<CarryVisualStack> stack, Visual visual,
                                      engine::Quaternion startRotation);
    static engine::Routine ThrowToTarget(engine::Ref<CarryVisualStack> stack, Visual visual,
                                         engine::Ref<engine::SceneObject> target);

    int carriedVisualLayer = -1;
    std::vector<Visual> visuals;  ///< in the order of picking up
};
