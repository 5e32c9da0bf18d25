#pragma once
#include <bit>
#include <cstdint>
#include <string_view>

namespace engine {

/// A number that changes when any of the values put into it does: for noticing changes of plain fields.
class Fingerprint {
public:
    Fingerprint& Add(uint64_t part) {
        value = (value ^ part) * 0x9E3779B97F4A7C15u;
        value ^= value >> 32;
        return *this;
    }
    Fingerprint& Add(float part) { return Add(uint64_t(std::bit_cast<uint32_t>(part))); }
    Fingerprint& Add(std::string_view part) { return Add(uint64_t(std::hash<std::string_view>()(part))); }

    uint64_t value = 1;
};

}  // namespace engine
