/*
 * Loads .json files as scenes, templates or data assets, with a loader for each class that is
 * asked for. A root key tells the kinds apart: "scene", "template" or "asset". LoadObjects builds
 * an ObjectFile, LoadTemplate takes the original object out of such a file, and LoadAsset fills an
 * asset class field by field. Content::Check runs the same reading over a folder but returns the
 * faults instead of logging them.
 */
#include "engine/scene/SceneFiles.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneWork.h"
#include "engine/scene/TreeCopy.h"
#include "engine/scene/TreeReader.h"
#include "engine/storage/Resources.h"

namespace engine {

ObjectFile::~ObjectFile() {
    for (SceneObject* root : roots) SceneWork::Delete(root);
    // An original that is in a scene is left to that scene.
    if (original && !original->GetScene()) SceneWork::Delete(original);
}

namespace {

/// A scene may lay its objects over those of another one: copies of these. Without settings it has that one's too.
std::vector<SceneObject*> CopyBase(const FileValue& scene, std::string& settings) {
    const FileValue path = scene["over"];
    if (!path) return {};
    const auto* base = Resources::Find<ObjectFile>(path.Text());
    if (!base || !base->isScene) {
        path.Fault("there is no scene " + path.Text());
        return {};
    }
    // Settings pass down a chain: if C lies over B and B over A, and only A has settings, B takes
    // them from A and C from B.
    if (!scene["settings"]) settings = base->settings;
    // Copies, so that laying objects over them leaves the base file unchanged.
    return TreeCopy(base->roots).roots;
}

/// Reads the frame of a file with objects; null when it is of another kind.
ObjectFile* ReadObjects(TreeReader& reader, const std::string& path) {
    const FileValue root = reader.Root();
    if (!root["scene"] && !root["template"]) return nullptr;
    auto* file = Make<ObjectFile>();
    file->isScene = bool(root["scene"]);
    // Must come before CopyBase, which may replace these settings with those of the base.
    file->settings = FileReader::Write(root["settings"]);
    if (file->isScene)
        file->roots = reader.ReadObjects(root["objects"], CopyBase(root, file->settings));
    else if ((file->original = reader.ReadTemplate(root["objects"], path)))
        file->roots = TreeCopy({file->original}).roots;
    for (size_t i = 0; i < root.Count(); ++i) {
        const std::string& key = root.Key(i);
        // An unexpected key adds a fault but doesn't reject the file. "template" inside a scene is
        // one such key.
        if (key != (file->isScene ? "scene" : "template") && key != "over" && key != "objects" && key != "settings")
            root.At(i).Fault("a file of objects has no " + key);
    }
    return file;
}

/// Reads a data asset; null when the file holds nothing of the class wanted.
Asset* ReadAsset(FileReader& reader, const Type& wanted) {
    const FileValue root = reader.Root();
    const Type* type = root["asset"] ? Types::FindBelow(Types::Of<Asset>(), root["asset"].Text()) : nullptr;
    if (root["asset"] && !type) root["asset"].Fault("there is no asset class " + root["asset"].Text());
    // A known class that isn't the wanted one gives null without a fault; only an unknown class
    // name is reported.
    if (!type || !type->Is(wanted)) return nullptr;
    std::unique_ptr<Asset> asset(static_cast<Asset*>(type->NewObject()));
    if (!asset) return nullptr;
    FileReader::ReadFields(root, dynamic_cast<void*>(asset.get()), *type, {"asset"});
    // Taken before the move, which leaves `asset` empty.
    Asset* made = asset.get();
    KeepAsset(std::move(asset));
    return made;
}

Object* LoadObjects(const PackedFile& file, const Type&) {
    TreeReader reader(file.content, file.place);
    ObjectFile* objects = ReadObjects(reader, file.path);
    reader.LogFaults();
    return objects;
}
RESOURCE_READER(ObjectFile, LoadObjects, ".json");

Object* LoadAsset(const PackedFile& file, const Type& wanted) {
    FileReader reader(file.content, file.place);
    Asset* asset = ReadAsset(reader, wanted);
    reader.LogFaults();
    return asset;
}
RESOURCE_READER(Asset, LoadAsset, ".json");

Object* LoadTemplate(const PackedFile& file, const Type&) {
    auto* objects = Resources::Find<ObjectFile>(file.path);
    if (!objects || objects->isScene || objects->roots.empty()) return nullptr;
    // The roots of a template are copies of the original made at load, so a new original can be
    // copied back from them.
    if (!objects->original) objects->original = TreeCopy(objects->roots).roots.front();  // the first was destroyed
    return objects->original;
}
RESOURCE_READER(SceneObject, LoadTemplate, ".json");

}  // namespace

std::vector<std::string> Content::Check(const std::string& folder) {
    std::vector<std::string> faults;
    for (const std::string& path : Resources::List(folder)) {
        if (!path.ends_with(".json")) continue;
        const auto* file = Resources::Find<TextFile>(path);
        // A file whose text can't be found is read as empty text.
        TreeReader reader(file ? file->text : "", Resources::PlaceOf(path));
        if (reader.Root()["asset"])
            ReadAsset(reader, Types::Of<Asset>());
        else
            ReadObjects(reader, path);
        faults.insert(faults.end(), reader.Faults().begin(), reader.Faults().end());
    }
    return faults;
}

}  // namespace engine

DESCRIBE(engine::Asset, engine::Object) {
    type.isAbstract = true;
    FIELD(name);
}
// No fields are described, because ReadObjects fills this class, not ReadFields.
DESCRIBE(engine::ObjectFile, engine::Asset) {}
