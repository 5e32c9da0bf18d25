/*
 * Builds scene descriptions as JSON text for the tests of the store and helps them press buttons
 * and read dots. The builders nest: StoreObjects appends the text of CurrencyPage, OnCanvas puts
 * the whole under one canvas in a SmallEconomy, and the test opens that directly or through
 * OpenWithBridge. Parts of a scene point at each other by "#" and a name, so renaming an object
 * means changing its references and the tests that look it up. The helpers at the end use what
 * they find at once and need an open scene.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/SmallEconomy.h"

/// The currency store with an offer of each kind and buttons that open it; `settings` are more fields of the panel.
inline std::string CurrencyPage(const std::string& settings = "", bool isActive = true) {
    // Both notification fields point at a child named after the button with " dot" behind it, so
    // "Get coins" gets the child "Get coins dot", and DotOn relies on the same ending. The text
    // closes with a comma, so another object has to follow it in the list.
    const auto button = [](const std::string& name, const std::string& type) {
        return R"({"name": ")" + name + R"(", "components": [{"type": "Button"}, {"type": ")" + type +
               R"(", "notificationContent": "#)" + name + R"( dot", "notificationCountText": "#)" + name +
               R"( dot"}], "children": [{"name": ")" + name + R"( dot", "components": [{"type": "UiText"}]}]}, )";
    };
    // The extra settings land directly behind the last field of the panel, so text that isn't
    // empty must begin with a comma. The page itself ends without one, which lets it stand last in
    // a list.
    return button("Get coins", "ButtonOpenCoinsStore") + button("Get gems", "ButtonOpenGemsStore") +
           R"({"name": "Currency page", "active": )" + (isActive ? "true" : "false") +
           R"(, "components": [{"type": "CoinsStorePanel", "blockInputObject": "#Blocker",
            "rewardVideoCapacityTexts": ["#Coins"], "gemsRewardVideoCapacityTexts": ["#Gems"], "notifAnim": "#Notice",
            "notifRewardTxt": "#Notice", "crossPromoOriginButton": "#App")" +
           settings + R"(}], "children": [{"name": "Blocker"},
        {"name": "Notice", "components": [{"type": "Label"}, {"type": "AnimatedObject"}]},
        {"name": "Currency panel", "rect": {"size": [400, 400]}, "components": [{"type": "GuiRectAnim"},
            {"type": "ScrollView", "content": "#List"}], "children": [
        {"name": "List", "rect": {"size": [400, 1000]}, "components": [{"type": "ListLayout",
            "padding": {"top": 30}}], "children": [
            {"name": "Top", "rect": {"size": [400, 100]}},
            {"name": "Coins", "rect": {"size": [400, 200]}, "components": [{"type": "UiText"}], "children": [
                {"name": "Coins video", "components": [{"type": "Button"}, {"type": "ButtonCoinsForRV"}]}]},
            {"name": "Gems", "rect": {"size": [400, 200]}, "components": [{"type": "UiText"}], "children": [
                {"name": "Gems video", "components": [{"type": "Button"}, {"type": "ButtonGemsForRV"}]}]},
            {"name": "Apps", "rect": {"size": [400, 200]}, "children": [{"name": "Title"}, {"name": "App",
                "components": [{"type": "Button"}, {"type": "ButtonCoinsForCP", "appNameTxt": ["#App name"],
                    "installedContentObjects": ["#Installed"], "appIcon": "#Icon"}],
                "children": [{"name": "App name", "components": [{"type": "UiText"}]}, {"name": "Installed"},
                    {"name": "Icon", "components": [{"type": "UiImage"}, {"type": "AnimatedObject"}]}]}]}]}]}]})";
}

/// The store with a page of vehicles (four of them special) and the currency store, and a button that opens it.
inline std::string StoreObjects(const std::string& settings = "", bool isPageActive = false) {
    // Here the settings go to StoreTabs; the currency page gets none. They too must begin with a
    // comma. The page is hidden unless isPageActive is set, while CurrencyPage on its own defaults
    // to an active one.
    return R"({"name": "Open", "components": [{"type": "Button"}, {"type": "ButtonOpenStoreTabs",
            "notificationContent": "#Open dot", "notificationCountText": "#Open dot"}],
            "children": [{"name": "Open dot", "components": [{"type": "UiText"}]}]},
        {"name": "Store", "components": [{"type": "StoreTabs", "inputBlockForDelay": "#Delay",
            "storeTabs": ["#Vehicle tab", "#Character tab", null, "#Currency tab"])" +
           settings + R"(}], "children": [{"name": "Delay"}]},
        {"name": "Vehicle tab", "components": [{"type": "StoreTabButton", "storeTabType": "Vehicle",
            "panelContaigner": "#Vehicle page"}]},
        {"name": "Character tab", "components": [{"type": "StoreTabButton", "storeTabType": "Character"}]},
        {"name": "Currency tab", "components": [{"type": "StoreTabButton", "storeTabType": "Currency",
            "panelContaigner": "#Currency page"}]},
        {"name": "Vehicle page", "active": false, "components": [{"type": "CarSelectPanel", "originButton": "#Card"}],
            "children": [{"name": "Vehicle panel", "components": [{"type": "GuiRectAnim"}],
                "children": [{"name": "Card", "components": [{"type": "CarSelectButton"}]}]}]}, )" +
           CurrencyPage("", isPageActive);
}

/// The main scene with these elements on its canvas.
inline SmallEconomy OnCanvas(const std::string& elements) {
    SmallEconomy economy;
    // The elements are a list of objects parted by commas, with none behind the last, because the
    // closing bracket follows at once.
    economy.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [)" + elements + "]}";
    return economy;
}

/// The same with a bridge that has remote configuration.
inline void OpenWithBridge(const SmallEconomy& economy, engine::Map<std::string, std::string> values = {}) {
    // The map is the function's own copy, so the caller's stays as it was. A version given by the
    // caller is overwritten.
    values["_GAME_VERSION_ON_STORE"] = "1.0.0";
    AnswerRemoteConfig(values);
    OpenSceneWithBridge(3, economy.Scene());
}

// Raises the event itself instead of imitating a pointer. The button has to be visible, as
// FindObject finds no hidden objects.
inline void PressButton(const std::string& name) {
    engine::FindObject(name)->Get<engine::Button>()->clicked.Raise();
}
/// The number on a button's dot; empty while it is hidden.
inline std::string DotOn(const std::string& name) {
    // The dot is searched below its button because FindObject would miss it while it is hidden.
    const engine::SceneObject* dot = engine::FindObject(name)->Find(name + " dot");
    return dot->IsActiveSelf() ? dot->Get<engine::UiText>()->Text() : "";
}
