/*
 * Keeps a group visible while at least one icon display below it is. The displays are collected
 * once, on creation, so those added later are not followed.
 */
#include "sdk/crosspromo/icons/IconContainer.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

void IconContainer::OnCreate() {
    const auto found = AllBelow<Icon>();
    Icons.assign(found.begin(), found.end());
}

void IconContainer::OnEnable() {
    for (Icon* icon : Icons) {
        if (!icon) continue;
        icon->Shown.Subscribe(this, &IconContainer::OnShown);
        icon->Hidden.Subscribe(this, &IconContainer::OnHidden);
    }
}

void IconContainer::OnDisable() {
    for (Icon* icon : Icons) {
        if (!icon) continue;
        icon->Shown.Unsubscribe(this, &IconContainer::OnShown);
        icon->Hidden.Unsubscribe(this, &IconContainer::OnHidden);
    }
}

void IconContainer::OnHidden(Icon*) {
    // The display that has just raised Hidden is asked as well, so its IsVisible() must be false
    // by then, or the group stays.
    if (std::ranges::none_of(Icons, [](const Icon* icon) { return icon && icon->IsVisible(); }))
        SetShown(*group, false);
}

DESCRIBE(IconContainer, engine::Component) {
    FIELDS(group);
}

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
