#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UiImage;
class UiText;
}  // namespace engine

/// An image or text that looks different in hard mode.
class ExtremeModeObject : public engine::Component {
public:
    bool swapSprite = false;
    engine::Ref<engine::Sprite> extremeOnSprite, extremeOffSprite;
    engine::Ref<engine::UiImage> myImage;  ///< none: the own object's
    bool swapTextColor = false;
    engine::Color extremeOnColor, extremeOffColor;
    engine::Ref<engine::UiText> myText;  ///< none: the own object's
    bool DEBUG = false;                  ///< logs every step

    void OnEnable() override;
    void OnDisable() override;

private:
    void HandleExtrmeModeChange();
    void LogStep(const char* step) const;
};
