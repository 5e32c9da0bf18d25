#pragma once
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/FileReader.h"

namespace engine {

/// Reads the objects of a scene or template file as quiet trees: first all objects, then all values, so that every
/// reference finds what it names.
class TreeReader : public FileReader {
public:
    using FileReader::FileReader;

    /// The objects of a scene; `base` are those of the scene that it is laid over.
    std::vector<SceneObject*> ReadObjects(const FileValue& entries, std::vector<SceneObject*> base = {});
    /// The one object of a template file. Others may refer to it while its values are being read. Null with a fault.
    SceneObject* ReadTemplate(const FileValue& entries, std::string path);
    /// Null when there is none under that path.
    static SceneObject* FindTemplate(const std::string& path);
    SceneObject* FindObject(std::string_view reference, const FileValue& asked) override;

private:
    SceneObject* ReadObject(const FileValue& entry, SceneObject* parent);
    /// A copy of the template that an entry names; null when it names none.
    SceneObject* PlaceTemplate(const FileValue& entry);
    /// Everything that an entry says about its object, which may be there already as a part of a placed template.
    void Lay(const FileValue& entry, SceneObject& object);
    void ReadKey(const std::string& key, const FileValue& value, SceneObject& object);
    void ReadLayer(const FileValue& value, SceneObject& object);
    void ReadComponents(const FileValue& entries, SceneObject& object);
    /// All below an object that the file itself doesn't write out.
    void ListPlaced(const SceneObject& above);
    /// Lays entries on the present objects of those names; what is new goes below the parent and is given back.
    std::vector<SceneObject*> LayOver(const std::vector<SceneObject*>& present, const FileValue& entries,
                                      SceneObject* parent);
    void ReadValues();

    struct Entry {
        Component* component;
        FileValue value;
    };
    std::vector<Entry> entries;
    /// By id or name: the objects that the file itself speaks of, and those that came with templates or the base.
    std::unordered_map<std::string, std::vector<SceneObject*>> own, placed;
    SceneObject* current = nullptr;  ///< whose values are being read
};

}  // namespace engine
