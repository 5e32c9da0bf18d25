/*
 * Applies typed characters to a text up to the first Enter. It works on code points, so that a
 * backspace never leaves half a character's encoding behind.
 */
#include "engine/ui/Typing.h"

#include "engine/input/TypedText.h"
#include "engine/text/Text.h"

namespace engine {

Typing::Typing(std::string before) : text(std::move(before)) {
    if (TypedText::Now().empty()) return;
    std::u32string points = ToPoints(text);
    for (const char32_t typed : ToPoints(TypedText::Now())) {
        if ((isOver = typed == TypedText::Enter)) break;
        if (typed != TypedText::Backspace)
            points += typed;
        else if (!points.empty())
            points.pop_back();
    }
    text = FromPoints(points);
}

}  // namespace engine
