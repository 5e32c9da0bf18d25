#pragma once
#include <cstdint>
#include <initializer_list>

namespace MultiProject {

/// The edition of a build. The values never change: they are compared and stored.
enum class MultiProjectTypeEnum : int32_t {
    Edition00, Edition01, Edition02, Edition03, Edition04, Edition05, Edition06, Edition07, Edition08, Edition09,
    Edition10, Edition11, Edition12, Edition13, Edition14, Edition15, Edition16, Edition17, Edition18, Edition19,
    Edition20, Edition21, Edition22, Edition23, Edition24, Edition25, Edition26, Edition27, Edition28, Edition29,
    Edition30, Edition31, Edition32, Edition33, Edition34, Edition35, Edition36, Edition37, Edition38, Edition39,
    Edition40, Edition41, Edition42, Edition43, Edition44, Edition45, Edition46, Edition47, Edition48, Edition49,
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
// Editions are named at hundreds of places, where `Edition16` alone says enough.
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
