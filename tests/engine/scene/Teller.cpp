/*
 * Defines the shared story and opens Teller's door and Call to scene files.
 */
#include "tests/engine/scene/Teller.h"

engine::Static<std::vector<std::string>> story;

DESCRIBE(Teller, engine::Component) {
    FIELD(door);
    OPERATIONS(Call);
}
