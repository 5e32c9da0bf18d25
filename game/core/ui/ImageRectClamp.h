#pragma once
#include "engine/scene/Component.h"

/// Keeps the size of its rectangle between two limits, on all screens or only on wide or narrow ones.
class ImageRectClamp : public engine::Component {
public:
    bool setSizeWithCurrentAnchors = false;  ///< else it is anchored to the centre
    engine::Vector2 minSize, maxSize{9999, 9999};
    bool onlyWhenAspectBigger = false, onlyWhenAspectLower = false;
    float aspectTrigger = 0.67f;  ///< width by height

    /// Once.
    void ClampRect();
    /// Once more.
    void TestClamp();

    void OnEnable() override;
    void OnStart() override;

private:
    bool IsForThisScreen() const;

    bool isStarted = false, isClamped = false;
};
