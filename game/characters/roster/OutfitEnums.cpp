/*
 * Registers the names of the outfit enums with the engine, so that code can go through their
 * members at run time: OutfitManager::UpdateUsedOutfitItems announces the groups that it finds
 * there. OutfitManager also turns groups and items into numbers for the settings store, so their
 * numbering matters beyond this code.
 */
#include "game/characters/roster/OutfitEnums.h"

using namespace engine;

// A group missing from this list isn't reached by UpdateUsedOutfitItems, so what is worn in it
// isn't announced when a model appears.
ENUM(OutfitEnums::OutfitGroupEnum, head, elbow, chest, back, knee, bumperFront, roof, hood, spoilerBack, wheel, exhaust,
     windows, boots, gloves, backpack, helmet);
ENUM(OutfitEnums::OutfitCurrencyEnum, coins, gems);
// An item's number is saved as the worn item of its group and is part of its unlock key. Giving an
// existing item another number makes saved choices and purchases point to something else.
ENUM(OutfitEnums::OutfitItemEnum, crown, baseballCap, astronautHelmet, winterHat, motocycleHelmet, armorHelmet,
     horseHelmet, mickeyEars, elbowProtector, swimmingArmRing, baseballShirt, armorChest, pizzaAd, flaming, barrel,
     bulletproof, swimmingRing, dragonTail, capeRed, kneeProtector, bumper1, bumper2, bumper3, bumper4, bumper5,
     bumper6, bumper7, bumper8, bumper9, bumper10, roof1, roof2, roof3, roof4, roof5, roof6, roof7, roof8, roof9,
     roof10, roof11, roof12, hood1, hood2, hood3, hood4, hood5, hood6, hood7, hood8, hood9, hood10, spoilerBack1,
     spoilerBack2, spoilerBack3, spoilerBack4, spoilerBack5, spoilerBack6, spoilerBack7, spoilerBack8, spoilerBack9,
     spoilerBack10, wheels1, wheels2, wheels3, wheels4, wheels5, wheels6, wheels7, wheels8, wheels9, wheels10, exhaust1,
     exhaust2, exhaust3, exhaust4, exhaust5, exhaust6, exhaust7, exhaust8, exhaust9, exhaust10, window1, window2,
     window3, window4, window5, window6, window7, window8, window9, window10, Ed43_boots_air, Ed43_boots_anime,
     Ed43_boots_claws, Ed43_boots_dino, Ed43_boots_golden, Ed43_boots_graffiti, Ed43_boots_crocs, Ed43_boots_racing,
     Ed43_boots_scifi, Ed43_boots_sneakers, Ed43_gloves_crab, Ed43_gloves_cricket, Ed43_gloves_cross, Ed43_gloves_fan,
     Ed43_gloves_fantasy, Ed43_gloves_racing, Ed43_gloves_scifi, Ed43_gloves_skeleton, Ed43_gloves_space,
     Ed43_gloves_steampunk, Ed43_back_cat, Ed43_back_delivery, Ed43_back_explorer, Ed43_back_fridge, Ed43_back_globe,
     Ed43_back_jetpack, Ed43_back_scifi, Ed43_back_skull, Ed43_back_steampunk_wings, Ed43_back_turtle, Ed43_head_cross,
     Ed43_head_football, Ed43_head_gasmask, Ed43_head_oni, Ed43_head_pilot, Ed43_head_roman, Ed43_head_samurai,
     Ed43_head_VR, Ed43_head_warrior);

DESCRIBE(OutfitEnums, Component) {}
