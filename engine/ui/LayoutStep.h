#pragma once

namespace engine {

class SceneObject;

/// Lays out the lists that changed, tells components about new sizes and holds scroll positions.
class LayoutStep {
public:
    static void Run();
    /// Only the lists and fitted rectangles on an object and below it; null: all.
    static void Arrange(const SceneObject* top);

private:
    static bool TellNewSizes();
    static void HoldScrollPositions();
};

}  // namespace engine
