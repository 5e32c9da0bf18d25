#pragma once
#include <cstdint>
#include <initializer_list>

namespace MultiProject {

/// The edition of a build. The values never change: they are compared and stored.
enum class MultiProjectTypeEnum : int32_t {
    Edition00,     ///< Big Bounce: from drum to drum, testers' build
    Edition01,     ///< Ramp Jump: cars off ramps, the plainest of them
    Edition02,     ///< Scrap Jump: cars into the shredder
    Edition03,     ///< Long Leap: campers over canyons, ramps drawn by the player
    Edition04,     ///< Cloud Rider: a rider who glides
    Edition05,     ///< Side Jump: a car seen from the side, in two dimensions
    Edition06,     ///< Sky Pillow: a rider who glides from pillow to pillow
    Edition07,     ///< Lake Leap: cars onto jetties
    Edition08,     ///< Car Sling: cars thrown by a slingshot
    Edition09,     ///< Wild Ride: a dummy thrown out of its car
    Edition10,     ///< Switch Race: a match race, vehicles changed on the way
    Edition11,     ///< Captain Bolt: a flying hero
    Edition12,     ///< Snow Hop: cars over snow
    Edition13,     ///< Paper Sky: paper planes
    Edition14,     ///< Dune Dash: cars through the desert
    Edition15,     ///< Soft Wheels: cars with soft bodies
    Edition16,     ///< Brick Day: cars into walls and dominoes
    Edition17,     ///< Far Flier: a rider who glides from island to island
    Edition18,     ///< Brick Night: Brick Day's sister in the dark
    Edition19,     ///< Red Ramp: cars over lava
    Edition20,     ///< Crash Rider: riders who tumble off their vehicle
    Edition21,     ///< Tumble Tim: riders down a hill
    Edition22,     ///< Leaf Leap: cars through an autumn wood
    Edition23,     ///< Stair Dare: riders down an airport's stairs
    Edition24,     ///< Boing Bay: riders on trampolines and jellyfish
    Edition25,     ///< Crash Clinic: riders, and a doctor who mends them
    Edition26,     ///< Ice Hopper: cars over ice floes
    Edition27,     ///< Pin Party: riders into pins
    Edition28,     ///< Oops A Daisy: riders among flowers
    Edition29,     ///< Bony Bob: a skeleton that loses its bones
    Edition30,     ///< Tail Wind: planes in a storm
    Edition31,     ///< Cold Feet: riders in a chute of ice
    Edition32,     ///< Home Roll: furniture and houses on wheels
    Edition33,     ///< Cloud Karts: flying karts
    Edition34,     ///< Cargo Train: a train that delivers
    Edition35,     ///< Moon Karts: karts
    Edition36,     ///< Rattle Ramp: Bony Bob's sister on a xylophone
    Edition37,     ///< Big Rig: a truck that delivers
    Edition38,     ///< Big Gloves: a boxing match
    Edition39,     ///< Town Bus: a bus and its passengers
    Edition40,     ///< Leaf Bugs: karts
    Edition41,     ///< Farm Karts: karts
    Edition42,     ///< Sky Run: runners on foot
    Edition43,     ///< Bay Karts: karts
    Edition44,     ///< Plane Taxi: a plane and its passengers
    Edition45,     ///< Candy Karts: karts
    Edition46,     ///< Little Ferry: a ferry and its passengers
    Edition47,     ///< Kart Race: the karts that the others build on
    Edition48,     ///< Trash Truck: a truck that collects rubbish
    Edition49,     ///< Dusk Karts: karts
    Unknown = 999  ///< no edition setting could be read
};

/// A list of editions as one bit each: membership is one test.
class EditionSet {
public:
    constexpr EditionSet() = default;
    constexpr EditionSet(std::initializer_list<MultiProjectTypeEnum> editions) {
        for (MultiProjectTypeEnum edition : editions) bits |= Bit(edition);
    }
    constexpr bool Has(MultiProjectTypeEnum edition) const { return bits & Bit(edition); }
    constexpr EditionSet operator|(EditionSet other) const {
        other.bits |= bits;
        return other;
    }
    constexpr EditionSet Without(EditionSet other) const {
        other.bits = bits & ~other.bits;
        return other;
    }

private:
    /// None for a number without a name, which an asset may carry.
    static constexpr uint64_t Bit(MultiProjectTypeEnum edition) {
        if (edition == MultiProjectTypeEnum::Unknown) return uint64_t(1) << 63;
        return uint32_t(edition) <= uint32_t(MultiProjectTypeEnum::Edition49) ? uint64_t(1) << int32_t(edition) : 0;
    }
    uint64_t bits = 0;
};

}  // namespace MultiProject

using MultiProject::EditionSet;
// Editions are named at hundreds of places; what each one is stands beside its enumerator.
using MultiProject::MultiProjectTypeEnum::Edition00;
using MultiProject::MultiProjectTypeEnum::Edition01;
using MultiProject::MultiProjectTypeEnum::Edition02;
using MultiProject::MultiProjectTypeEnum::Edition03;
using MultiProject::MultiProjectTypeEnum::Edition04;
using MultiProject::MultiProjectTypeEnum::Edition05;
using MultiProject::MultiProjectTypeEnum::Edition06;
using MultiProject::MultiProjectTypeEnum::Edition07;
using MultiProject::MultiProjectTypeEnum::Edition08;
using MultiProject::MultiProjectTypeEnum::Edition09;
using MultiProject::MultiProjectTypeEnum::Edition10;
using MultiProject::MultiProjectTypeEnum::Edition11;
using MultiProject::MultiProjectTypeEnum::Edition12;
using MultiProject::MultiProjectTypeEnum::Edition13;
using MultiProject::MultiProjectTypeEnum::Edition14;
using MultiProject::MultiProjectTypeEnum::Edition15;
using MultiProject::MultiProjectTypeEnum::Edition16;
using MultiProject::MultiProjectTypeEnum::Edition17;
using MultiProject::MultiProjectTypeEnum::Edition18;
using MultiProject::MultiProjectTypeEnum::Edition19;
using MultiProject::MultiProjectTypeEnum::Edition20;
using MultiProject::MultiProjectTypeEnum::Edition21;
using MultiProject::MultiProjectTypeEnum::Edition22;
using MultiProject::MultiProjectTypeEnum::Edition23;
using MultiProject::MultiProjectTypeEnum::Edition24;
using MultiProject::MultiProjectTypeEnum::Edition25;
using MultiProject::MultiProjectTypeEnum::Edition26;
using MultiProject::MultiProjectTypeEnum::Edition27;
using MultiProject::MultiProjectTypeEnum::Edition28;
using MultiProject::MultiProjectTypeEnum::Edition29;
using MultiProject::MultiProjectTypeEnum::Edition30;
using MultiProject::MultiProjectTypeEnum::Edition31;
using MultiProject::MultiProjectTypeEnum::Edition32;
using MultiProject::MultiProjectTypeEnum::Edition33;
using MultiProject::MultiProjectTypeEnum::Edition34;
using MultiProject::MultiProjectTypeEnum::Edition35;
using MultiProject::MultiProjectTypeEnum::Edition36;
using MultiProject::MultiProjectTypeEnum::Edition37;
using MultiProject::MultiProjectTypeEnum::Edition38;
using MultiProject::MultiProjectTypeEnum::Edition39;
using MultiProject::MultiProjectTypeEnum::Edition40;
using MultiProject::MultiProjectTypeEnum::Edition41;
using MultiProject::MultiProjectTypeEnum::Edition42;
using MultiProject::MultiProjectTypeEnum::Edition43;
using MultiProject::MultiProjectTypeEnum::Edition44;
using MultiProject::MultiProjectTypeEnum::Edition45;
using MultiProject::MultiProjectTypeEnum::Edition46;
using MultiProject::MultiProjectTypeEnum::Edition47;
using MultiProject::MultiProjectTypeEnum::Edition48;
using MultiProject::MultiProjectTypeEnum::Edition49;
