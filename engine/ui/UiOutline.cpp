/*
 * Registers the outline's fields, which UiText::Draw reads when drawing.
 */
#include "engine/ui/UiOutline.h"

#include "engine/ui/UiRect.h"

DESCRIBE(engine::UiOutline, engine::Component) {
    FIELDS(color, distance);
    NEEDS(engine::UiRect);
}
