#pragma once
#include <string>

#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/ConfigTools.h"

/// A build whose packed configuration has this text. Without its digest no patch outlasts a restart.
inline void PackConfig(const std::string& text, bool hasDigest = true) {
    static int builds = 0;
    const std::string folder = engine::Paths::Persistent() + "/build" + std::to_string(++builds);
    const std::string digest = Quorvane::Config::ConfigTools::GetChecksum(text);
    engine::Files::Write(folder + "/app.json", hasDigest ? R"({"configDigest":")" + digest + "\"}" : "{}");
    engine::Paths::UsePackage(folder);
    engine::Resources::Provide("Core/config.json", text);
}
