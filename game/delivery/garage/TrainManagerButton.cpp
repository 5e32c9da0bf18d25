/*
 * Switches an entry of the board between its owned and not-owned look, finding the owned parts by
 * child position when they are not linked.
 */
#include "game/delivery/garage/TrainManagerButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/OptionalParts.h"

using namespace engine;

void TrainManagerButton::SetOwnedState(bool isOwned) {
    if (buttonName && !ownedObject) ownedObject = buttonName->Host()->Child(2);
    if (buttonName && !usedOwned) usedOwned = buttonName->Host()->Child(3);
    // Only x changes: -100 for an owned kind, 160 for one still to be bought.
    if (auto* icon = railcarIcon ? railcarIcon->Area() : nullptr)
        icon->SetAnchorOffset(isOwned ? Vector2(-100, 10) : Vector2(160, 10));
    SetActive(ownedObject, isOwned);
    SetActive(usedOwned, isOwned);
    SetActive(notOwnedObject, !isOwned);
}

DESCRIBE(TrainManagerButton, Component) {
    FIELDS(buttonName, buttonAdd, buttonDec, railcarIcon, railcarName, railcarOwnedCounter, railcarUsedCounter,
           ownedObject, usedOwned, notOwnedObject);
}
