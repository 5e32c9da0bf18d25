#pragma once
#include "sdk/crosspromo/icons/InteractiveIconsUiSingleDisplay.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

/// What surrounds several icons: to be seen as long as one of them is.
class IconContainer : public engine::Component {
public:
    engine::Ref<engine::UiGroup> group;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    using Icon = InteractiveIconsUiSingleDisplay;

    void OnShown(Icon*) { SetShown(*group, true); }
    void OnHidden(Icon*);

    std::vector<engine::Ref<Icon>> Icons;
};

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
