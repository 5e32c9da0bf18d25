/*
 * Times reading JSON in two stages, each against a yardstick. Parsing text into a property tree
 * may take no longer than nlohmann's parser needs for the same text. Filling described structures
 * from a finished tree may take at most twice as long as ReadByHand, which copies the same fields
 * with plain calls. The texts are generated before the clock starts, so their making isn't
 * counted.
 */
#include <nlohmann/json.hpp>

#include "benchmarks/Compare.h"
#include "engine/core/Describe.h"
#include "sdk/foundation/config/Json.h"

using Quorvane::PropertyTree;
using Quorvane::Serialization::Json::Json;

namespace {

struct Variant {
    std::string identifier;
    int requiredVersion = 0;
    std::string serverRelativePath;
};
struct Resource {
    std::string identifier;
    float weight = 0;
    bool isOptional = false;
    Variant defaultVariant;
    std::vector<int> levels;
};
struct Settings {
    std::vector<Resource> resources;
};
DESCRIBE(Variant) {
    FIELDS(identifier, requiredVersion, serverRelativePath);
}
DESCRIBE(Resource) {
    FIELDS(identifier, weight, isOptional, defaultVariant, levels);
}
DESCRIBE(Settings) {
    FIELDS(resources);
}

std::string ResourcesText(int count) {
    std::string text = R"({"resources":[)";
    // Entry 7 gets the weight 7.25, the version 7 and the levels 1, 2 and 7. A comma goes before
    // each entry but the first, so a count of zero still gives a valid, empty list.
    for (int i = 0; i < count; ++i) {
        const std::string number = std::to_string(i);
        text += (i ? ",\n" : "\n") + std::string(R"({"identifier": "banner_)") + number + R"(", "weight": )" + number +
                R"(.25, "isOptional": true, "defaultVariant": {"identifier": "", "requiredVersion": )" + number +
                R"(, "serverRelativePath": "banners/large/banner_)" + number + R"("}, "levels": [1, 2, )" + number +
                "]}";
    }
    return text + "]}";
}

/// Half settings, half texts in several languages, as the packed configuration has them.
const std::string& Configuration() {
    // Built on the first call and kept, so the returned reference stays valid and later calls cost
    // nothing.
    static const std::string made = [] {
        std::string text = R"({"CoreAssets": )" + ResourcesText(2600) + R"(, "localization": {)";
        for (const char* language : {"english", "polish", "arabic", "german"}) {
            // An opening brace at the end means that no language has been written yet, so no comma
            // is due.
            text += (text.back() == '{' ? "\"" : ", \"") + std::string(language) + "\": {";
            // The raw literal keeps its backslashes, so the parsers have escaped quotes to resolve
            // in each of the 8,000 texts.
            for (int i = 0; i < 2000; ++i)
                text += (i ? ",\n\"" : "\n\"") + std::string("button_text_") + std::to_string(i) +
                        R"(": "Press {0} to jump over \"the bus\" once more")";
            text += "}";
        }
        return text + "}}";
    }();
    return made;
}

void ReadJsonText(benchmark::State& state) {
    const std::string& text = Configuration();
    state.counters["bytes"] = double(text.size());
    // The results are temporaries that die inside the timed call, so both sides also pay for
    // freeing what they built.
    Compare(
        state, 1, [&] { return TimeOf([&] { benchmark::DoNotOptimize(Json::GetPropertyTreeFromJson(text)); }); },
        [&] { return TimeOf([&] { benchmark::DoNotOptimize(nlohmann::json::parse(text)); }); });
}
COMPARES(ReadJsonText);

Settings ReadByHand(const PropertyTree& tree) {
    Settings settings;
    // Arrays are trees too: objects in them come as subtrees, plain numbers as properties. The
    // keys aren't needed here.
    for (const auto& [index, entry] : tree.GetPropertyTree("resources")->PropertyTrees()) {
        Resource& resource = settings.resources.emplace_back();
        resource.identifier = entry->GetProperty("identifier")->Value();
        // Values are held as text, so each number is converted here. Nothing checks for absent
        // entries: this reader fits only texts shaped like those of ResourcesText.
        resource.weight = std::stof(entry->GetProperty("weight")->Value());
        resource.isOptional = entry->GetProperty("isOptional")->Value() == "true";
        const auto variant = entry->GetPropertyTree("defaultVariant");
        resource.defaultVariant.identifier = variant->GetProperty("identifier")->Value();
        resource.defaultVariant.requiredVersion = std::stoi(variant->GetProperty("requiredVersion")->Value());
        resource.defaultVariant.serverRelativePath = variant->GetProperty("serverRelativePath")->Value();
        for (const auto& [place, level] : entry->GetPropertyTree("levels")->Properties())
            resource.levels.push_back(std::stoi(level->Value()));
    }
    return settings;
}

void ReadJsonObjects(benchmark::State& state) {
    // Parsed once, outside the timed calls, so that only the filling of the objects is compared.
    const auto tree = Json::GetPropertyTreeFromJson(ResourcesText(5000));
    Compare(
        state, 2,
        [&] { return TimeOf([&] { benchmark::DoNotOptimize(Json::DeserializeFromPropertyTree<Settings>(tree)); }); },
        [&] { return TimeOf([&] { benchmark::DoNotOptimize(ReadByHand(*tree)); }); });
}
COMPARES(ReadJsonObjects);

}  // namespace
