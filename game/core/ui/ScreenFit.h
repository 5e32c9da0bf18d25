#pragma once
#include "engine/scene/Component.h"

// Parts of a canvas that suit wide screens and narrow ones.

/// Fits its size to the shape of the screen.
class AspectObject : public engine::Component {
public:
    engine::Vector3 scaleMultiplier{1, 1, 1};
    float minScale = 0, maxScale = 1;

    void OnUpdate() override;

private:
    engine::Vector2 lastScreen;
};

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

/// Has a self-sizing group laid out anew whenever it appears, and hides a title with nothing under it.
class EnableContentSizeFitterOnCreation : public engine::Component {
public:
    bool refreshOnEnable = false;
    engine::Ref<engine::SceneObject> titleObject;

    void OnCreate() override;
    void OnEnable() override;

private:
    void SetLayout(bool on) const;
    void ShowTitle() const;
    engine::Routine Refresh();
};
