/*
 * Fills every x of a template with a random hexadecimal digit; the fixed 4 and 8 mark a version 4
 * UUID.
 */
#include "sdk/crosspromo/core/AdId.h"

#include "engine/math/Random.h"

namespace Quorvane::CrossPromo {

std::string NewAdId() {
    std::string id = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& place : id)
        if (place == 'x') place = "0123456789abcdef"[engine::Random::Shared().Range(0, 16)];
    return id;
}

}  // namespace Quorvane::CrossPromo
