/*
 * Numbers the kinds of effect, with LENGTH after the last real one.
 */
#pragma once
#include <cstdint>

namespace Effects {

enum class EffectTypeEnum : int32_t { WaterSplash, LENGTH };

}  // namespace Effects
