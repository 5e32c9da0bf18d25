/*
 * Builds object trees from file entries in two passes. The first finds or creates the objects,
 * applies their plain keys, adds or removes components and queues the component entries; on the
 * way it notes which objects can be named by id or name. The second pass, `ReadValues`, fills the
 * component fields, so a reference can lead to an object that stands further down in the file.
 * Entries can also be laid over objects that exist already, from a template or from given roots,
 * and then change only what they mention.
 */
#include "engine/scene/TreeReader.h"

#include <algorithm>

#include "engine/scene/Layers.h"
#include "engine/scene/MissingComponent.h"
#include "engine/scene/SceneFiles.h"
#include "engine/scene/SceneWork.h"
#include "engine/scene/TreeCopy.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SmallLetters.h"

namespace engine {

namespace {
std::unordered_map<std::string, FileValue::ReadKey>& ObjectKeys() {
    // Created at first use, so keys can be added while other statics are still being initialized,
    // and never deleted, so it outlasts them.
    static auto* keys = new std::unordered_map<std::string, FileValue::ReadKey>;
    return *keys;
}

/// The first of these that no earlier entry has met.
template <class T, class Fits>
T* TakeNext(const std::vector<T*>& all, std::vector<T*>& taken, Fits fits) {
    // Two entries named "Wheel" thus meet the first and the second child of that name, in order,
    // and not the same one twice.
    for (T* one : all)
        if (fits(*one) && std::ranges::find(taken, one) == taken.end()) {
            taken.push_back(one);
            return one;
        }
    return nullptr;
}

/// A template whose values are being read: templates may refer to each other in circles.
class Unfinished {
public:
    // The live instances form a chain through the stack, innermost first. They must end in reverse
    // order of their creation, which local variables do.
    Unfinished(std::string path, SceneObject* made) : path(std::move(path)), made(made), outer(last) { last = this; }
    Unfinished(const Unfinished&) = delete;
    ~Unfinished() { last = outer; }

    static SceneObject* Find(std::string asked) {
        // Only the asked path loses its ending: "Lamp.json" is compared as "Lamp". The path given
        // to the constructor has to come without it.
        if (asked.ends_with(".json")) asked.resize(asked.size() - 5);
        for (const Unfinished* one = last; one; one = one->outer)
            if (SmallLetters(one->path) == SmallLetters(asked)) return one->made;
        return nullptr;
    }

private:
    static inline const Unfinished* last = nullptr;
    const std::string path;
    SceneObject* const made;
    const Unfinished* const outer;
};
}  // namespace

// The result lets a call stand as the initializer of a static variable. A key added twice keeps
// the later function.
bool FileValue::AddObjectKey(std::string key, ReadKey read) {
    ObjectKeys()[std::move(key)] = read;
    return true;
}

std::vector<SceneObject*> TreeReader::ReadObjects(const FileValue& list, std::vector<SceneObject*> roots) {
    for (SceneObject* root : roots) {
        // Makes the given objects reachable by "#name", like those that come from templates.
        placed[root->name].push_back(root);
        ListPlaced(*root);
    }
    const std::vector<SceneObject*> added = LayOver(roots, list, nullptr);
    // `LayOver` returns only what it created; the roots it changed are in the list already.
    roots.insert(roots.end(), added.begin(), added.end());
    ReadValues();
    return roots;
}

SceneObject* TreeReader::ReadTemplate(const FileValue& list, std::string path) {
    if (list.Count() != 1) {
        Root().Fault("a template has exactly one object");
        return nullptr;
    }
    SceneObject* root = ReadObject(list.At(0), nullptr);
    // Has to exist before the values are read: a field that leads back to this template then gets
    // the unfinished root instead of starting the same load again.
    const Unfinished self(std::move(path), root);
    ReadValues();
    return root;
}

SceneObject* TreeReader::FindTemplate(const std::string& path) {
    SceneObject* unfinished = Unfinished::Find(path);
    return unfinished ? unfinished : Resources::Find<SceneObject>(path);
}

SceneObject* TreeReader::ReadObject(const FileValue& entry, SceneObject* parent) {
    SceneObject* object = PlaceTemplate(entry);
    // Also reached when the template was not found, so the entry's own keys and children are still
    // read.
    if (!object) object = SceneWork::NewObject("");
    if (parent) SceneWork::HangQuietly(*object, parent);
    Lay(entry, *object);
    return object;
}

SceneObject* TreeReader::PlaceTemplate(const FileValue& entry) {
    const FileValue path = entry["template"];
    if (!path) return nullptr;
    const auto* file = Resources::Find<ObjectFile>(path.Text());
    // A scene, or a file with several roots, can't be placed as one object.
    if (!file || file->isScene || file->roots.size() != 1) {
        path.Fault("there is no template " + path.Text());
        return nullptr;
    }
    // A copy, so that laying the entry over it leaves the loaded template unchanged. The root
    // itself is not listed in `placed`; `Lay` enters it in `own`.
    SceneObject* object = TreeCopy(file->roots).roots.front();
    ListPlaced(*object);
    return object;
}

void TreeReader::ListPlaced(const SceneObject& above) {
    for (SceneObject* child : above.Children()) {
        placed[child->name].push_back(child);
        ListPlaced(*child);
    }
}

void TreeReader::Lay(const FileValue& entry, SceneObject& object) {
    if (!entry.IsObject()) return entry.Fault("this is no object");
    for (size_t i = 0; i < entry.Count(); ++i) ReadKey(entry.Key(i), entry.At(i), object);
    // Comes after the keys, because the name may have been set by one of them. Without an id the
    // object answers to its name.
    own[entry["id"] ? entry["id"].Text() : object.name.Text()].push_back(&object);
    ReadComponents(entry["components"], object);
    // The result can be dropped: `ReadObject` has already hung the new children below this object.
    LayOver(object.Children(), entry["children"], &object);
}

/// Reads a T and hands it on when it fits.
template <class T, class Use>
static void ReadThen(const FileValue& value, Use use) {
    // A value that can't be read leaves the object as it was.
    T read{};
    if (value.Read(read)) use(read);
}

// The fixed keys are tried before the added ones, so an added "name" would not be reached. A
// single number as scale counts for all axes: 2 gives (2, 2, 2). The four keys at the end are
// handled elsewhere and only kept from being reported.
void TreeReader::ReadKey(const std::string& key, const FileValue& value, SceneObject& object) {
    if (key == "name")
        ReadThen<std::string>(value, [&](auto& name) { object.name = name; });
    else if (key == "tag")
        value.Read(object.tag);
    else if (key == "layer")
        ReadLayer(value, object);
    else if (key == "active")
        ReadThen<bool>(value, [&](bool on) { SceneWork::SetActiveQuietly(object, on); });
    else if (key == "at")
        ReadThen<Vector3>(value, [&](auto& position) { object.SetLocalPosition(position); });
    else if (key == "turn")
        ReadThen<Quaternion>(value, [&](auto& rotation) { object.SetLocalRotation(rotation); });
    else if (key == "scale" && value.IsNumber())
        object.SetLocalScale(Vector3::One * float(value.Number()));
    else if (key == "scale")
        ReadThen<Vector3>(value, [&](auto& scale) { object.SetLocalScale(scale); });
    else if (const auto other = ObjectKeys().find(key); other != ObjectKeys().end())
        other->second(value, object);
    else if (key != "id" && key != "template" && key != "components" && key != "children")
        value.Fault("an object has no " + key);
}

void TreeReader::ReadLayer(const FileValue& value, SceneObject& object) {
    // Either a whole number or a layer name; 0 to 31 are accepted.
    const int layer = value.IsWhole() ? int(value.Whole()) : Layers::Number(value.Text());
    if (layer >= 0 && layer < 32)
        object.layer = layer;
    else
        value.Fault("there is no such layer");
}

void TreeReader::ReadComponents(const FileValue& list, SceneObject& object) {
    // Counts for this object alone, so several entries of one type are matched to its components
    // in order.
    std::vector<Component*> taken;
    for (size_t i = 0; i < list.Count(); ++i) {
        const FileValue entry = list.At(i);
        const Type* type = Types::FindBelow(Types::Of<Component>(), entry["type"].Text());
        const bool isKnown = type && !type->isAbstract;
        if (!isKnown) {
            (entry["type"] ? entry["type"] : entry).Fault("there is no component " + entry["type"].Text());
            // The entry still gets a component, but its fields are not read.
            type = &Types::Of<MissingComponent>();
        }
        // The type has to match exactly; a component of a derived class is passed over.
        Component* component =
            TakeNext(object.Components(), taken, [&](Component& c) { return &SceneWork::TypeOf(c) == type; });
        if (entry["removed"].Flag()) {
            std::erase(taken, component);  // a new one may come to lie at its address
            component ? SceneWork::Delete(component) : entry.Fault("there is no such component to remove");
            continue;
        }
        // Marked as taken, so a second entry of the same type creates another component instead of
        // changing this one.
        if (!component) taken.push_back(component = SceneWork::AddQuietly(object, *type));
        if (!isKnown || !component) continue;
        if (entry["enabled"])
            ReadThen<bool>(entry["enabled"], [&](bool on) { SceneWork::SetEnabledQuietly(*component, on); });
        // Only queued: objects that the fields refer to may not exist yet.
        entries.push_back({component, entry});
    }
}

std::vector<SceneObject*> TreeReader::LayOver(const std::vector<SceneObject*>& present, const FileValue& list,
                                              SceneObject* parent) {
    std::vector<SceneObject*> taken, added;
    for (size_t i = 0; i < list.Count(); ++i) {
        const FileValue entry = list.At(i);
        SceneObject* known = nullptr;
        // An entry with a template creates a new object even if one of its name is present. With
        // "Lamp" present, entries "Lamp" and "Window" change the first and add the second.
        if (!entry["template"] && !present.empty())
            known = TakeNext(present, taken, [&](SceneObject& one) { return one.name == entry["name"].Text(); });
        if (known)
            Lay(entry, *known);
        else
            added.push_back(ReadObject(entry, parent));
    }
    return added;
}

void TreeReader::ReadValues() {
    for (const Entry& entry : entries) {
        // This is the object that a plain "#" means in the fields read next.
        current = entry.component->Host();
        ReadFields(entry.value, dynamic_cast<void*>(entry.component), SceneWork::TypeOf(*entry.component),
                   {"type", "enabled"});
    }
}

SceneObject* TreeReader::FindObject(std::string_view reference, const FileValue& asked) {
    // "#Car/Wheel" gives the id "#Car" and the path "Wheel" below it. Without a slash the minimum
    // turns "not found" into the full length, and the whole reference is the id.
    const size_t slash = std::min(reference.find('/'), reference.size());
    const std::string id(reference.substr(0, slash));
    SceneObject* object = id == "#" ? current : nullptr;
    if (id.size() > 1 && id.front() == '#') {
        const std::string name = id.substr(1);
        // Ids and names from the entries win over those of placed objects, so an object inside a
        // template can't hide one that the file names.
        const auto& found = own.contains(name) ? own[name] : placed[name];
        // Reported, but the first one is used all the same.
        if (found.size() > 1) asked.Fault("several objects answer to " + id);
        object = found.empty() ? nullptr : found.front();
    }
    if (object && slash < reference.size()) object = object->Find(reference.substr(slash + 1));
    // Also reached by a reference without "#" in front, as no object was looked up for it.
    if (!object) asked.Fault("there is no object " + std::string(reference));
    return object;
}

}  // namespace engine

DESCRIBE(engine::MissingComponent, engine::Component) {}
