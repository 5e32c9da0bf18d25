/*
 * Switches one tab of the store between selected and not, together with the panels below its page
 * root. Init collects those panels and has to run before the first switch, because Draw works on
 * the lists it fills. Show and Hide both go through Switch, which drops repeated requests and
 * draws at once or after a delay. A click only asks StoreTabs, which hides the old tab and shows
 * this one.
 */
#include "game/economy/store/StoreTabButton.h"

#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/store/StoreTabs.h"

using namespace engine;

/// Hidden ones take their objects off the screen.
template <class Anim>
static void HideNow(const std::vector<Ref<Anim>>& panels) {
    for (const auto& panel : panels) panel->disableObjectOnHide = true;
    HideAllImmediately(panels);
}

void StoreTabButton::Init() {
    // A null entry adds false, so the indices stay equal to those of tabAnims when Draw restores
    // the looping.
    for (const auto& anim : tabAnims) tabAnimsLoop.push_back(anim && anim->Loop());
    if (panelContaigner) {
        panelContaigner->SetActive(true);
        const auto panels = panelContaigner->AllBelow<GuiRectAnim>();
        const auto images = panelContaigner->AllBelow<GuiImageAnim>();
        guiAnims.assign(panels.begin(), panels.end());
        guiImageAnims.assign(images.begin(), images.end());
        HideNow(guiAnims);
        HideNow(guiImageAnims);
    }
    // Switch ignores a request for the state it already has, so Hide would draw nothing if this
    // were still false.
    tabState = true;
    Hide();
}

void StoreTabButton::Switch(bool on, float delay, bool withoutAnim) {
    if (std::exchange(tabState, on) == on) return;
    // Kept in a field because ShowPanel and HidePanel, which run after the delay, take no
    // arguments.
    switchWithoutAnim = withoutAnim;
    CancelCalls(&StoreTabButton::ShowPanel);
    CancelCalls(&StoreTabButton::HidePanel);
    if (delay > 0.01f)
        CallAfter(delay, on ? &StoreTabButton::ShowPanel : &StoreTabButton::HidePanel);
    else
        Draw(on);
}

void StoreTabButton::Draw(bool on) {
    SetAllActive(enabledTabObjects, on);
    SetAllActive(disabledTabObjects, !on);
    for (const auto& image : tabImages)
        if (image) image->color = on ? Color::White : inactiveIconColor;
    for (size_t i = 0; i < tabAnims.size(); ++i) {
        AnimatedObject* anim = tabAnims[i];
        if (!anim) continue;
        anim->SetLoop(on && tabAnimsLoop[i]);
        if (switchWithoutAnim)
            on ? anim->SetEndPosition() : anim->SetStartPosition();
        else
            anim->Enable(!on, 0);
    }
    const auto draw = [&](const auto& panels) {
        if (switchWithoutAnim)
            on ? ShowAllImmediately(panels) : HideAllImmediately(panels);
        else
            on ? ShowAll(panels) : HideAll(panels);
    };
    draw(guiAnims);
    draw(guiImageAnims);
}

void StoreTabButton::Clicked() {
    StoreTabs* store = StoreTabs::Instance();
    if (!store) return;
    PlaySfx(store->SwitchTabSound());
    store->ShowStoreTab(storeTabType, CoinsStoreTypeEnum::None, 0);
}

DESCRIBE(StoreTabButton, StoreTabNotification) {
    FIELDS(enabledTabObjects, disabledTabObjects, inactiveIconColor, tabImages, tabAnims, panelContaigner);
    OPERATIONS(Clicked);
}
