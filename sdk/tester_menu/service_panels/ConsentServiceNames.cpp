/*
 * Finds the display name of a consent service in a table that is parsed from a text resource and
 * then kept. If the resource is missing or empty, the empty table is kept as well, so the warning
 * is logged once per object and each lookup gives null.
 */
#include "sdk/tester_menu/service_panels/ConsentServiceNames.h"

#include <sstream>

#include "engine/storage/Resources.h"
#include "engine/text/Trimmed.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Privacy::TesterGUIFoldouts {

const std::string* ConsentServiceNames::Find(const std::string& serviceIdentifier) {
    if (!serviceNameById) serviceNameById = LoadServiceMap();
    return serviceNameById->Find(serviceIdentifier);
}

ConsentServiceNames::Names ConsentServiceNames::LoadServiceMap() {
    Names names;
    const auto* file = engine::Resources::Find<engine::TextFile>(ServiceMapResourcePath);
    if (!file || file->text.empty()) {
        Log::WarningFormat("[ConsentFoldout] Service map not found or empty: Resources/{0}.map",
                           ServiceMapResourcePath);
        return names;
    }
    std::istringstream lines(file->text);
    for (std::string line; std::getline(lines, line);) {
        line = engine::Trimmed(line);
        const size_t bar = line.find('|');
        if (line.starts_with('#') || bar == std::string::npos) continue;
        // The first bar splits the line: "a1 | Foo|Bar" gives the id a1 and the name Foo|Bar.
        const std::string id = engine::Trimmed(line.substr(0, bar)), name = engine::Trimmed(line.substr(bar + 1));
        // A later line with the same id replaces the earlier name.
        if (!id.empty() && !name.empty()) names[id] = name;
    }
    return names;
}

}  // namespace Quorvane::Privacy::TesterGUIFoldouts
