/*
 * Reads the names and versions of the mediation's adapters from a JSON text in the package's
 * resources; without that text, or with an empty one, the list is empty and no JSON is parsed.
 */
#include "sdk/ads/mediation/MediationAdapterVersionInfo.h"

#include "engine/core/Describe.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::Advertisements::Mediation {

std::vector<MediationAdapterVersionInfo> MediationAdapterVersionInfo::AdapterList() {
    using Serialization::Json::Json;
    const auto* file = engine::Resources::Find<engine::TextFile>(ResourcePath);
    if (!file || file->text.empty()) return {};
    return Json::DeserializeFromString<std::vector<MediationAdapterVersionInfo>>(file->text);
}

DESCRIBE(MediationAdapterVersionInfo) {
    FIELDS(name, version);
}

}  // namespace Quorvane::Advertisements::Mediation
