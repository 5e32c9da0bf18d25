#pragma once
#include <string_view>
#include <vector>

#include "engine/math/Color.h"
#include "engine/text/Font.h"

namespace engine {

/// One character with the look that the tags around it give.
struct StyledCharacter {
    char32_t character;
    int size;
    FontStyle style;
    Color color;
};

/// Takes the tags out of a text. With `hasTags` off everything is shown as it stands.
std::vector<StyledCharacter> ReadRichText(std::string_view text, const StyledCharacter& plain, bool hasTags);

}  // namespace engine
