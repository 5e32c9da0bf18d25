/*
 * Answers which edition is running from a configuration asset, found by name on first use and then
 * kept in a static reference. Without the asset the edition is Unknown, so callers need no null
 * check.
 */
#include "game/core/edition/MultiProjectTypeConfig.h"

#include "engine/core/Describe.h"
#include "engine/storage/Resources.h"

namespace MultiProject {

engine::Static<engine::Ref<MultiProjectTypeConfig>> MultiProjectTypeConfig::instance;

MultiProjectTypeConfig* MultiProjectTypeConfig::Instance() {
    // While the asset is not found, each call searches again.
    if (!instance) instance = engine::Resources::Find<MultiProjectTypeConfig>(configName);
    return instance;
}

MultiProjectTypeEnum MultiProjectTypeConfig::LoadProjectType() {
    const MultiProjectTypeConfig* config = Instance();
    return config ? config->projectType : MultiProjectTypeEnum::Unknown;
}

const std::string& MultiProjectTypeConfig::ProjectName() {
    // Built once and then handed out by reference; a projectType changed after the first call no
    // longer shows in the name.
    if (!_pnReady) {
        _pn = "<b>" + engine::NameOf(projectType) + "</b>";
        _pnReady = true;
    }
    return _pn;
}

ENUM(MultiProjectTypeEnum, Edition00, Edition01, Edition02, Edition03, Edition04, Edition05, Edition06, Edition07,
     Edition08, Edition09, Edition10, Edition11, Edition12, Edition13, Edition14, Edition15, Edition16, Edition17,
     Edition18, Edition19, Edition20, Edition21, Edition22, Edition23, Edition24, Edition25, Edition26, Edition27,
     Edition28, Edition29, Edition30, Edition31, Edition32, Edition33, Edition34, Edition35, Edition36, Edition37,
     Edition38, Edition39, Edition40, Edition41, Edition42, Edition43, Edition44, Edition45, Edition46, Edition47,
     Edition48, Edition49, Unknown);

DESCRIBE(MultiProjectTypeConfig, engine::Asset) {
    FIELDS(projectType);
}

}  // namespace MultiProject
