#pragma once

namespace engine {
class SceneObject;
}

/// Who speaks in a bubble: it tells where the head is.
class IBubblePlacer {
public:
    /// The bubble floats above it; null without one.
    virtual engine::SceneObject* GetHead() const = 0;
    virtual bool IsHead() const = 0;

protected:
    ~IBubblePlacer() = default;
};
