#pragma once
#include <string>

#include "engine/ui/UiRect.h"

/// One straight part of the line on the tablet: a rectangle as high as the part is long.
class LinePart : public engine::Component {
public:
    /// Place x and y, length, rotation.
    static constexpr const char* ValueStringFormat = "{0};{1};{2};{3}";

    engine::Ref<engine::UiRect> rectTrans;    ///< none: the own one
    engine::Ref<engine::SceneObject> trans;   ///< a second node of the part; its scale is reset
    engine::Ref<engine::UiRect> endPos;       ///< marks the far end
    bool completed = false;                   ///< placed for good
    engine::Vector2 currentPos, currentSize;  ///< canvas units
    float currentRot = 0;                     ///< degrees, 0..360

    /// Reads the own place from the scene.
    void WakeUp();
    std::string GetStringValue() const;
    /// Shows the part as the text says; what can't be read hides it.
    void SetStringValue(const std::string& text);
    void SetPos(engine::Vector2 position, float height, float rotation);
    void SetRot(float rotation) { Host()->SetLocalAngles({0, 0, rotation}); }
    engine::Vector3 GetEndPos() const;
    engine::Vector3 GetEndWorldPos() const { return endPos->Position(); }

    void OnCreate() override { WakeUp(); }
};
