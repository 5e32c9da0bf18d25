#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Ref.h"
#include "sdk/foundation/config/ConfigNode.h"

/// Checks of settings and assets before a build is made.
namespace Quorvane::Tools::ConfigurationValidator {

enum class ValidationSeverity { Info, Warning, Error };

struct ValidationResult {
    ValidationSeverity Severity;
    std::string Message;
};

/// What the build consists of.
struct ValidationContext {
    std::vector<engine::Ref<engine::Asset>> NonConfigDataAssets;
    std::vector<std::shared_ptr<Config::ConfigNode>> UsedConfigNodes;
};

/// Settings or an asset that check themselves.
class IPreBuildValidatedDataAsset {
public:
    virtual ~IPreBuildValidatedDataAsset() = default;
    virtual std::vector<ValidationResult> ValidatePrebuild(const ValidationContext& context) const = 0;
};

/// A check over the whole build.
class IConfigurationValidationExtension {
public:
    virtual ~IConfigurationValidationExtension() = default;
    virtual std::vector<ValidationResult> Validate(const ValidationContext& context) = 0;
};

}  // namespace Quorvane::Tools::ConfigurationValidator
