#pragma once
#include <vector>

#include "game/characters/roster/PricedEntry.h"
#include "game/core/audio/SfxManager.h"

class AnimatedObject;
namespace engine {
class Button;
class UiGraphic;
class UiImage;
class UiText;
}  // namespace engine

/// A button on a store page for something that the player unlocks and then uses: what can be had, the price, and what
/// is in use look different.
class UnlockableButton : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using ClipType = SfxManager::ClipType;
    using PricedEntry = Game::Character::PricedEntry;

    /// The price, when it is one in this currency.
    struct CurrencyView {
        OutfitEnums::OutfitCurrencyEnum currencyType{};
        Objects content;
        std::vector<engine::Ref<engine::UiText>> price;
        int currentState = -1;  ///< as last drawn: 1 shown, 0 hidden

        void RefreshPrice(const PricedEntry& entry, bool isForMoney);
    };

    engine::Ref<engine::Button> button;
    engine::Ref<engine::UiImage> icon;
    // The flag's clip means none.
    ClipType buttonClipUnlocked = ClipType::bounceCartoon, buttonClipLocked = ClipType::fanfare;
    engine::Ref<AnimatedObject> iconAnim, iconShadowAnim;
    /// Where the button shows presses; none: its own graphic.
    engine::Ref<engine::UiGraphic> lockedButtonGraphics, selectedButtonGraphics, unselectedButtonGraphics;
    Objects availableObjects;  ///< locked, but can be had now
    Objects lockedObjects, unlockedObjects, selectedObjects, unselectedObjects;
    std::vector<CurrencyView> currencyViews;

    virtual void RefreshButton() = 0;
    virtual void ButtonClicked() = 0;

protected:
    /// Before the first refresh.
    void Prepare(int position, const PricedEntry& entry);
    void Draw(const PricedEntry& entry, bool isSelected, bool isForMoney = true);

    int index = -1;

private:
    DESCRIBED;

    void DrawState(bool isUnlocked, bool isSelected);

    engine::Ref<engine::UiGraphic> defaultButtonGraphics;  ///< the button's own
    int lastUnlockedState = -1, lastSelectedState = -1;    ///< as last drawn
};
