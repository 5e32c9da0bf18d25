/*
 * Gives fixed numbers to the places where things are worn, the currencies and the items. Places
 * and currencies count up from 0 without gaps, while items are spread over blocks of 50 so that a
 * kind can grow without moving the next one.
 */
#pragma once
#include "engine/scene/Component.h"

/// Names of what can be worn. The numbers are stored: they never change.
class OutfitEnums : public engine::Component {
public:
    /// Where an item is worn; one item at a time in each place.
    enum class OutfitGroupEnum : int32_t {
        // Values follow from the order alone, from head = 0 to helmet = 15. A new place belongs at
        // the end, as one put in between would shift all that follow.
        head,
        elbow,
        chest,
        back,
        knee,
        bumperFront,
        roof,
        hood,
        spoilerBack,
        wheel,
        exhaust,
        windows,
        boots,
        gloves,
        backpack,
        helmet
    };

    // Coins are 0, so a value-initialized currency means coins.
    enum class OutfitCurrencyEnum : int32_t { coins, gems };

    /// A block of 50 numbers for each kind of item.
    enum class OutfitItemEnum : int32_t {
        // The block number matches the value of a place: 0 / 50 = 0 is head, dragonTail is 150 /
        // 50 = 3, back, and Ed43_gloves_crab is 650 / 50 = 13, gloves. OutfitItemsPanel still
        // takes the place from the item's groupType, not from this number.
        crown = 0, baseballCap, astronautHelmet, winterHat, motocycleHelmet, armorHelmet, horseHelmet, mickeyEars,
        elbowProtector = 50, swimmingArmRing,
        baseballShirt = 100, armorChest, pizzaAd, flaming, barrel, bulletproof, swimmingRing,
        dragonTail = 150, capeRed,
        kneeProtector = 200,
        bumper1 = 250, bumper2, bumper3, bumper4, bumper5, bumper6, bumper7, bumper8, bumper9, bumper10,
        // The digit in the name is one more than the offset in the block: roof1 is 300 and roof12
        // is 311. A new item goes after the last of its block, here at 312, and must stay below
        // 350.
        roof1 = 300, roof2, roof3, roof4, roof5, roof6, roof7, roof8, roof9, roof10, roof11, roof12,
        hood1 = 350, hood2, hood3, hood4, hood5, hood6, hood7, hood8, hood9, hood10,
        spoilerBack1 = 400, spoilerBack2, spoilerBack3, spoilerBack4, spoilerBack5, spoilerBack6, spoilerBack7,
        spoilerBack8, spoilerBack9, spoilerBack10,
        wheels1 = 450, wheels2, wheels3, wheels4, wheels5, wheels6, wheels7, wheels8, wheels9, wheels10,
        exhaust1 = 500, exhaust2, exhaust3, exhaust4, exhaust5, exhaust6, exhaust7, exhaust8, exhaust9, exhaust10,
        window1 = 550, window2, window3, window4, window5, window6, window7, window8, window9, window10,
        Ed43_boots_air = 600, Ed43_boots_anime, Ed43_boots_claws, Ed43_boots_dino, Ed43_boots_golden,
        Ed43_boots_graffiti, Ed43_boots_crocs, Ed43_boots_racing, Ed43_boots_scifi, Ed43_boots_sneakers,
        Ed43_gloves_crab = 650, Ed43_gloves_cricket, Ed43_gloves_cross, Ed43_gloves_fan, Ed43_gloves_fantasy,
        Ed43_gloves_racing, Ed43_gloves_scifi, Ed43_gloves_skeleton, Ed43_gloves_space, Ed43_gloves_steampunk,
        Ed43_back_cat = 700, Ed43_back_delivery, Ed43_back_explorer, Ed43_back_fridge, Ed43_back_globe,
        Ed43_back_jetpack, Ed43_back_scifi, Ed43_back_skull, Ed43_back_steampunk_wings, Ed43_back_turtle,
        Ed43_head_cross = 750, Ed43_head_football, Ed43_head_gasmask, Ed43_head_oni, Ed43_head_pilot,
        Ed43_head_roman, Ed43_head_samurai, Ed43_head_VR, Ed43_head_warrior
    };
};
