/*
 * Fills the place of a billboard with one of the maker's apps and switches its parts on and off
 * together.
 */
#include "game/services/world_ads/GadsmeCrossPromoObject.h"

#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "sdk/foundation/localization/LocalizedTextMesh.h"

using namespace engine;

void GadsmeCrossPromoObject::Offer(const DisplayAppEntry& app, bool shown) {
    // The app is filled in even when it isn't to be shown yet, so a later SetEnable(true) finds
    // icon and title in place. Without an app the parts are hidden, but DisplayApp still returns
    // the previous one.
    if (app) Initialize(*app);
    SetEnable(app && shown);
}

void GadsmeCrossPromoObject::Initialize(const DisplayAppCrossPromoInfo& info) {
    if (crossPromoCollider) crossPromoCollider->Host()->layer = GadsmeBinding::GadsmeLayer();
    if (overrideTransValByContentVal && crossPromoContent)
        Host()->SetPose(crossPromoContent->Position(), crossPromoContent->Rotation());
    displayApp = info.AppEnumType();
    if (icon) icon->sprite = info.AppIcon;
    if (title) title->SetTextDirectly(info.AppName);
}

// Touches only what is seen and hit; the app chosen by Initialize stays.
void GadsmeCrossPromoObject::SetEnable(bool state) {
    if (crossPromoContent) crossPromoContent->SetActive(state);
    if (crossPromoCollider) crossPromoCollider->SetEnabled(state);
    for (const auto& content : crossPromoContents)
        if (content) content->SetActive(state);
}

DESCRIBE(GadsmeCrossPromoObject, Component) {
    FIELDS(overrideTransValByContentVal, crossPromoContent, crossPromoContents, crossPromoCollider, icon, title);
}
