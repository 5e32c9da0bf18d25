#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiGraphic;
class UiImage;
class UiText;
}  // namespace engine

namespace UI::CarSelect {

/// Colours of some graphics on usable and on locked cards.
struct ColorState {
    engine::Color normalColor = engine::Color::White;
    engine::Color lockedColor{0.75f, 0.75f, 0.75f, 1};
    bool useIapColors = false;  ///< special entries have colours of their own
    engine::Color iapNormalColor = engine::Color::White;
    engine::Color iapLockedColor{0.75f, 0.75f, 0.75f, 1};
    std::vector<engine::Ref<engine::UiGraphic>> images;

    void SetColor(bool state, bool itsIAP) const;
    void SetColor(const engine::Color& color) const;
};

/// The bar of one ability on a vehicle's card.
class CarValueBar : public engine::Component {
public:
    float minProgressBarValue = 0, maxProgressBarValue = 1;  ///< fill of the worst and the best
    std::vector<engine::Ref<engine::UiImage>> progressBar;
    std::vector<engine::Ref<engine::UiText>> progressText;
    std::vector<ColorState> coloredImages;

    /// 0..1
    void RefreshBar(float progress);
    void RefreshState(bool state, bool itsIAP);
};

}  // namespace UI::CarSelect
