#pragma once
#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Ref.h"
#include "engine/core/Static.h"
#include "game/core/edition/MultiProjectTypeEnum.h"

namespace MultiProject {

/// The data asset that says which edition this build is. Everything that differs between editions asks here.
class MultiProjectTypeConfig : public engine::Asset {
public:
    static constexpr const char* configName = "MultiProjectTypeConfig";
    static constexpr EditionSet ChineseProjectTypes{MultiProjectTypeEnum::Edition07};

    MultiProjectTypeEnum projectType = MultiProjectTypeEnum::Unknown;

    /// Loaded on first use; a missing asset is looked for again.
    static MultiProjectTypeConfig* Instance();
    static MultiProjectTypeEnum MultiProjectType() {
        const MultiProjectTypeConfig* config = instance.Get();
        return config ? config->projectType : LoadProjectType();
    }
    static bool ItsProjectType(EditionSet editions) { return editions.Has(MultiProjectType()); }
    static bool ItsChineseBuild() { return ItsProjectType(ChineseProjectTypes); }

    /// The edition's name in bold, built once.
    const std::string& ProjectName();
    /// For the authoring tools; a running game keeps its edition.
    void UpdateProjectType(MultiProjectTypeEnum) {}

private:
    static MultiProjectTypeEnum LoadProjectType();

    static engine::Static<engine::Ref<MultiProjectTypeConfig>> instance;
    bool _pnReady = false;
    std::string _pn;
};

}  // namespace MultiProject
