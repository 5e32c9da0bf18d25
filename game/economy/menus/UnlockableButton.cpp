/*
 * Draws the states shared by store buttons: locked or unlocked, selected or not, affordable, and
 * priced in some currency. A derived button calls Prepare once and then Draw at each refresh. The
 * last drawn states are remembered as -1, 0 or 1, so object lists are switched only when something
 * changed.
 */
#include "game/economy/menus/UnlockableButton.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/ListItems.h"

using namespace engine;

void UnlockableButton::CurrencyView::RefreshPrice(const PricedEntry& entry, bool isForMoney) {
    const bool isShown = isForMoney && entry.currency == currencyType;
    // At -1 neither answer matches, so the first draw always goes through. After that the content
    // and the price text are touched only when the view turns on or off.
    if (currentState == int(isShown)) return;
    currentState = isShown;
    SetAllActive(content, isShown);
    for (const auto& text : price)
        if (text) text->SetText(ToText(entry.price, "N0"));
}

void UnlockableButton::Prepare(int position, const PricedEntry& entry) {
    index = position;
    if (icon) icon->sprite = entry.icon;
    ShiftIdleAnimation(iconAnim, index);
    // The shadow gets the same index as the icon, to keep the two together.
    ShiftIdleAnimation(iconShadowAnim, index);
    for (CurrencyView& view : currencyViews) view.currentState = -1;  // a copy of a filled button has its state
    // Must happen before the first draw, which replaces button->graphic with the one for the
    // current state.
    if (!defaultButtonGraphics) defaultButtonGraphics = button->graphic;
    button->clicked.Subscribe(this, &UnlockableButton::ButtonClicked);
}

void UnlockableButton::Draw(const PricedEntry& entry, bool isSelected, bool isForMoney) {
    SetAllActive(availableObjects, entry.IsAvailableToBuy());
    DrawState(entry.IsUnlocked(), isSelected);
    // With isForMoney false every currency view is hidden, whatever the entry's currency.
    for (CurrencyView& view : currencyViews) view.RefreshPrice(entry, isForMoney);
}

void UnlockableButton::DrawState(bool isUnlocked, bool isSelected) {
    // Exchange returns the old state while storing the new one: -1 against 1 switches the objects,
    // 1 against 1 does nothing.
    if (std::exchange(lastUnlockedState, isUnlocked) != int(isUnlocked)) {
        SetAllActive(lockedObjects, !isUnlocked);
        SetAllActive(unlockedObjects, isUnlocked);
    }
    if (std::exchange(lastSelectedState, isSelected) != int(isSelected)) {
        SetAllActive(unselectedObjects, !isSelected);
        SetAllActive(selectedObjects, isSelected);
    }
    // Locked takes precedence over selected. A state without its own graphic gets the button's
    // default one.
    const auto& graphic = !isUnlocked  ? lockedButtonGraphics
                          : isSelected ? selectedButtonGraphics
                                       : unselectedButtonGraphics;
    button->graphic = graphic ? graphic : defaultButtonGraphics;
}

DESCRIBE(UnlockableButton::CurrencyView) {
    FIELDS(currencyType, content, price);
}
DESCRIBE(UnlockableButton, Component) {
    FIELDS(button, icon, buttonClipUnlocked, buttonClipLocked, iconAnim, iconShadowAnim, lockedButtonGraphics,
           selectedButtonGraphics, unselectedButtonGraphics, availableObjects, lockedObjects, unlockedObjects,
           selectedObjects, unselectedObjects, currencyViews);
    // Prepare keeps a value that is already set. A copy that brings this along does not mistake
    // the state graphic of its source for the button's own.
    FIELD(defaultButtonGraphics).Copied();
    OPERATIONS(RefreshButton, ButtonClicked);
}
