#pragma once
#include <string>

#include "engine/core/Enums.h"
#include "engine/storage/Resources.h"
#include "game/core/edition/MultiProjectTypeEnum.h"

/// Makes the running build one of this edition.
inline void PlayEdition(MultiProject::MultiProjectTypeEnum edition) {
    engine::Resources::Provide(
        "MultiProjectTypeConfig.json",
        R"({"asset": "MultiProjectTypeConfig", "projectType": ")" + engine::NameOf(edition) + "\"}");
}
