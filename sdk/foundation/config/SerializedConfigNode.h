#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/IGenericDataProvider.h"

namespace Quorvane::Config {

/// Settings with fields of several possible classes: their values are stored in a tree, kept as JSON text.
class SerializedConfigNode : public ConfigNode, public Serialization::Json::IGenericDataProvider {
public:
    std::shared_ptr<PropertyTree> GenericData() override;
    void MarkDirty() override;
    void UpdateIfDirty() override;
    std::shared_ptr<PropertyTree> GetGenericData(std::string_view path) override;
    std::shared_ptr<PropertyTree> GetOrCreateGenericData(std::string_view path) override;

    void OnWillSerialize() override { UpdateIfDirty(); }

protected:
    std::string serializedGenericData;

private:
    std::shared_ptr<PropertyTree> genericData;  // read from the text on first use
    bool isDirty = false;
};

}  // namespace Quorvane::Config
