#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/characters/roster/CharacterContaigner.h"
#include "game/characters/roster/PricedEntry.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/services/promotion/DisplayAppEnumType.h"

namespace Game::Character {

/// The catalogue of playable characters: which are unlocked, which one is selected, and its loaded model.
/// A scene without one plays without choosing a character.
class CharacterManager : public Utils::SceneSingleton<CharacterManager> {
public:
    /// One character: bought like any priced entry, or unlocked by a visit to the store page of a promoted app.
    class CharaterParameters : public PricedEntry {
    public:
        std::string name;       ///< of its template below "Characters/"
        std::string prefsName;  ///< who it is: by this the choice and the unlock are stored
        DisplayAppEnumType crossPromoType = DisplayAppEnumType::NONE;  ///< the app; its rank becomes the price
        bool addMoreCoins = false;                                     ///< runs with it pay a bonus

        bool ItsCrossPromo() const { return crossPromoType != DisplayAppEnumType::NONE; }
        bool CanUseCrossPromo() const;
        bool IsCrossPromoAvailable() const { return CanUseCrossPromo(); }
        bool IsSelected() const;
        bool IsAvailableToBuy() const override;
        /// Of a promoted app: opens the page. The unlock follows when the visit counts.
        bool TryUnlock() const override;
        void UnlockByCrossPromo() const;

        bool operator==(const CharaterParameters& other) const { return prefsName == other.prefsName; }

    private:
        std::string UnlockKey() const override;
        void TellUnlocked() const override;
    };
    using Entries = std::vector<CharaterParameters>;

    static constexpr const char* TemplatePathScheme = "Characters/{0}";

    static inline engine::Static<engine::Event<const CharaterParameters&>> CharacterUnlockedEvent;
    /// False for the one before, then true for the new one.
    static inline engine::Static<engine::Event<const CharaterParameters&, bool>> CharacterSelectedStateEvent;
    /// The selected character's model has been loaded and fitted.
    static inline engine::Static<engine::Event<CharacterContaigner*>> CharacterLoadedEvent;

    Entries characters;          ///< in the scene's order until first used
    bool useAfterUnlock = true;  ///< what was just unlocked is selected
    std::vector<DisplayAppEnumType> crossPromoOrder;

    // For EDITOR_FillPrices.
    std::string outfitTypes = "coins,coins,coins,coins,gems";
    std::string coinsPrices = "0, 0, 2000, 10000, 25000, 75000, 100000, 215000";
    std::string gemsPrices = "100, 800, 1500, 3250, 7000, 15000";

    const CharaterParameters* CurrentCharacterParameters = nullptr;  ///< in the catalogue; none until one is selected
    bool IsCharacterContaignerLoaded = false;
    engine::Ref<CharacterContaigner> CurrentCharacterContaigner;

    /// In the order of the store. Entries stay where they are from the first call on.
    Entries& Characters();
    /// The last choice that is unlocked; null only when there are no characters.
    const CharaterParameters* GetSelectedCharacter();
    bool IsCharacterSelected(const CharaterParameters& entry);
    /// Entries of the catalogue, locked ones too: for a look. False for the current one, unless forced.
    bool SelectCharacter(const CharaterParameters& entry, bool force = false);
    bool SelectDefaultOrLastCharacter();
    bool TryUnlockCharacter(const CharaterParameters& entry);
    void UnlockCharacterByCrossPromo(DisplayAppEnumType app);
    bool CanAddMoreCoins();
    /// An absent app joins the order at its end.
    int CrossPromoOrderIndex(DisplayAppEnumType app);

    // From the loader.
    void CharacterLoaded(CharacterContaigner* container);
    void CharacterLoadedFail();

    /// Gives the characters currencies and prices from the three lists, in their present order.
    void EDITOR_FillPrices();

    void OnCreate() override;

private:
    void Prepare();

    bool itemsNeedSort = true;
    StoredValue SelectedCharacterPrefsName{"char_s", ""};
    StoredValue LastSelectedUnlockedCharacter{"char_lsu", ""};
};

}  // namespace Game::Character
