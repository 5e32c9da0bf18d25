/*
 * Fills the x places of a fixed pattern with hexadecimal digits drawn from the given generator.
 */
#include "engine/math/Guid.h"

namespace engine {

std::string NewGuid(Random& random) {
    std::string guid = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& place : guid)
        if (place == 'x') place = "0123456789abcdef"[random.Range(0, 16)];
    return guid;
}

}  // namespace engine
