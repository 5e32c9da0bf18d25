/*
 * Sets up one store card from either a roster entry or a match race vehicle type: picture, title,
 * prices, value bars and the decorations of its kind. Both Init versions connect the button, but
 * only the roster one fills entry, which many helpers read. Decorations are first shown or hidden,
 * and CleanUp later puts away those of other kinds. The panel calls Init once for each card, then
 * CleanUp for roster cards, before it draws the lock state.
 */
#include "game/economy/vehicle_store/CarSelectButton.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloRarityBadge.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/roster/CarParameterValues.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/economy/vehicle_store/CarValueBar.h"
#include "game/racing/match/CarTypeController.h"
#include "game/services/bridge/LocalizeString.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace UI::CarSelect {

static void WriteAll(const CarSelectButton::Texts& texts, int value) {
    for (const auto& text : texts)
        if (text) text->SetText(ToText(value, "N0"));
}

// Hiding wins: with disableObject set, the position, angles and scale are not applied.
void PlacementValues::SetNewValues() const {
    if (!target) return;
    if (disableObject) return target->SetActive(false);
    target->SetLocalPosition(newLocalPosition);
    target->SetLocalAngles(newLocalRotation);
    target->SetLocalScale(newLocalScale);
}

void CarSelectButton::ObjectsPerProduct::DisableObjects() const {
    SetAllActive(iapObjects, false);
}

void CarSelectButton::ObjectsPerProduct::CleanUp() const {
    PutAway<CarSelectPanel>(iapObjects);
}

void CarSelectButton::ObjectsPerProduct::EnableForProduct(SceneObject* icon, const CarSettings& entry) const {
    // The kind is checked along with the type, so a social entry cannot match a group through its
    // crossPromoType.
    const bool isForEntry = (entry.ItsSocial() && socialType == entry.socialType) ||
                            (entry.ItsCrossPromo() && crossPromoType == entry.crossPromoType);
    if (!isForEntry) return CleanUp();
    SetIconPos(icon);
    SetAllActive(iapObjects, true);
    OnEnableObjects.Raise();
}

// Adds to the present positions, so each call moves things further; it must run once per card.
// With the default shift, an icon at x 10 goes to 85.
void CarSelectButton::ObjectsPerProduct::SetIconPos(SceneObject* icon) const {
    if (icon) icon->SetLocalPosition(icon->LocalPosition() + iconPosDiff);
    for (const auto& object : iapObjects)
        if (object && !object->IsBelow(icon)) object->SetLocalPosition(object->LocalPosition() + iconPosDiff);
}

SceneObject* CarSelectButton::IconTrans() const {
    return carImage ? carImage->Host() : nullptr;
}

// Meant for a fresh card: a second call would shift the title and icon of special entries again.
void CarSelectButton::Init(int rosterIndex, int positionInKind, const CarSettings& settings) {
    index = rosterIndex;
    displayIndex = positionInKind;
    // Stored before the steps below, because the title, the decorations and the gem check all read
    // it.
    entry = settings;
    if (button) button->clicked.Subscribe(this, &CarSelectButton::ButtonClicked);
    if (carImage && entry->sprite) carImage->sprite = entry->sprite;
    // Roster cards use carImage alone.
    if (carImageTall) carImageTall->SetEnabled(false);
    // The index is passed along so that neighbouring cards can differ in their idle animation.
    ShiftIdleAnimation(iconAnim, index);
    ShiftIdleAnimation(iconShadowAnim, index);
    if (title) WriteTitle();
    for (int i = 0; i < int(valueBars.size()); ++i)
        if (valueBars[i]) valueBars[i]->RefreshBar(CarParameterValues::GetValuePercent(index, i));
    DecorateForKind();
    if (IsForGems()) RefreshGemsPrice();
    if (ProjectTypeHelper::Is({Edition42})) ShowRarity();
    HideTimerObject();
}

void CarSelectButton::Init(CarTypeEnum type, Sprite* sprite) {
    carType = type;
    // With no roster here, the type's number serves as index, and the panel can find the card by
    // it when scrolling.
    index = displayIndex = int(type);
    if (button) button->clicked.Subscribe(this, &CarSelectButton::ButtonClicked);
    if (carImage) carImage->sprite = sprite;
    if (carImageTall) {
        // Types in carTypeEnumTall use the tall picture and hide the normal one. On a card without
        // a tall image, carImage serves every type.
        const bool isTall = std::ranges::count(carTypeEnumTall, type) > 0;
        carImageTall->sprite = sprite;
        carImageTall->SetEnabled(isTall);
        if (carImage) carImage->SetEnabled(!isTall);
    }
    // Kept for BuyCarByCoins, so the amount charged is the one written on the card.
    coinsPrice = CarTypeController::Instance()->GetCoinsPrice(type);
    WriteAll(iapPrices, coinsPrice);
    SetAllActive(crossPromoObjects, false);
    SetAllActive(socialObjects, false);
    SetAllActive(gemsObjects, false);
    for (const ObjectsPerProduct& group : iapObjectsPerProduct) group.DisableObjects();
}

void CarSelectButton::WriteTitle() {
    const std::string& key = entry->displayNameKey;
    // An entry without a name key gets a number. A Label is given the key itself; a plain text is
    // translated once, here, and keeps that wording.
    if (key.empty())
        WriteNumberAsTitle();
    else if (auto* label = dynamic_cast<Quorvane::UI::Label*>(title.Get()))
        label->SetLocalizedStringKey(key);  // it follows the language
    else
        title->SetText(Utils::Localizations::LocalizeString::GetLocalize(key, key));
    // Special entries with a coin or boost bonus have their title moved by titleOffsetForIAP, on
    // top of its present offset.
    if (entry->ItsIAP() && (entry->addMoreCoins || entry->CanAddMoreBoost()))
        title->Area()->SetAnchorOffset(title->Area()->AnchorOffset() + titleOffsetForIAP);
}

void CarSelectButton::WriteNumberAsTitle() {
    // Cross-promotion cards are sorted by their promotion order, so they are numbered by it as
    // well; the rest use their position within their kind.
    const int position = entry->ItsCrossPromo()
                             ? NewCarCounterManager::Instance()->CrossPromoOrderIndex(entry->crossPromoType)
                             : displayIndex;
    // Positions start at 0, so the first normal card with a plain text title reads "CAR: 1".
    const std::string number = std::to_string(position + 1);
    auto* label = dynamic_cast<Quorvane::UI::Label*>(title.Get());
    if (!label) return title->SetText((entry->ItsIAP() ? "RARE: " : "CAR: ") + number);
    // Only special entries replace the key; other labels keep their own and just receive the
    // number as parameter 0.
    if (entry->ItsIAP()) label->SetLocalizedStringKey(CarRareTitleLocalKey);
    label->SetParameter(0, number);
}

void CarSelectButton::DecorateForKind() {
    SetAllActive(gemsObjects, IsForGems());
    SetAllActive(socialObjects, entry->ItsSocial());
    SetAllActive(crossPromoObjects, entry->ItsCrossPromo());
    // All groups are switched off first, so a card that is not special ends with none showing. For
    // a special one, the second loop shows the matching groups and puts the others away.
    for (const ObjectsPerProduct& group : iapObjectsPerProduct) group.DisableObjects();
    if (!entry->ItsIAP()) return;
    for (const ObjectsPerProduct& group : iapObjectsPerProduct) group.EnableForProduct(IconTrans(), *entry);
}

// Needs Init first, and does nothing for a match race card, whose entry is empty.
void CarSelectButton::CleanUp() {
    if (!entry) return;
    if (!IsForGems()) PutAway<CarSelectPanel>(gemsObjects);
    if (!entry->ItsSocial()) PutAway<CarSelectPanel>(socialObjects);
    if (!entry->ItsCrossPromo()) PutAway<CarSelectPanel>(crossPromoObjects);
}

void CarSelectButton::RefreshGemsPrice() const {
    // Gem prices go by the position among gem entries, so displayIndex must be set before this
    // runs.
    if (!ProjectTypeHelper::Is({Edition10}))
        WriteAll(gemsPrices, NewCarCounterManager::Instance()->GetUnlockGemsValue(displayIndex));
}

void CarSelectButton::ShowRarity() const {
    auto* race = CorvalloManager::Instance();
    // Without the race manager the card keeps the look it was built with.
    if (!race) return;
    if (imageToChangeRarityColor) imageToChangeRarityColor->color = race->GetRarityColor(index);
    if (rarityBadge) rarityBadge->SetRarityBadge(race->GetRarityAdvantage(index), race->GetRarity(index));
}

// Call after Init, so that these placements have the last word over any shifts made there.
void CarSelectButton::InitForFirstChoosePopup() {
    for (const PlacementValues& placement : objectsForFirstChoosePopup) placement.SetNewValues();
}

DESCRIBE(PlacementValues) {
    FIELDS(target, disableObject, newLocalPosition, newLocalRotation, newLocalScale);
}

DESCRIBE(CarSelectButton::ObjectsPerProduct) {
    FIELDS(OnEnableObjects, socialType, crossPromoType, iconPosDiff, iapObjects);
}

DESCRIBE(CarSelectButton, Component) {
    FIELDS(ButtonClickedEvent, title, titleOffsetForIAP, button, refreshContentAfterClick, carImage, carImageTall,
           iconAnim, iconShadowAnim, buttonClip, buttonClipPitchMinMax, unlockColor, lockedColor, lockedObjects,
           unlockedObjects, lockedGemsContent, lockedSocialContent, lockedCrossPromoContent, videoCountTxt,
           lockedContent, unlockedContent, temporaryLockedContent, temporaryUnlockedContent, valueBars, gemsPrices,
           gemsObjects, iapPrices, iapObjectsPerProduct, socialObjects, crossPromoObjects, selectedObjects,
           unselectedObjects, timerObject, whenTimerDisabledObject, timerTxt, carTypeEnumTall,
           objectsForFirstChoosePopup, imageToChangeRarityColor, rarityBadge);
    OPERATIONS(ButtonClicked, TryCarByVideo, BuyCarByVideo, BuyCarByCoins, BuyCarByGems, BuyCarByCrossPromo);
}

}  // namespace UI::CarSelect
