/*
 * Builds the table of classes that the engine can look up, create and call by name. Writer
 * functions are collected first; the first question runs them all, names every class, fills it,
 * and then merges in what its parents have. Offsets are added up on the way, so one pointer to the
 * whole object reaches inherited fields, operations and base parts. Entries are never freed, so
 * pointers to them stay valid, and Type's own methods work on the finished lists without the
 * registry.
 */
#include "engine/core/Types.h"

#include <cxxabi.h>

#include <algorithm>
#include <deque>
#include <mutex>
#include <shared_mutex>
#include <unordered_set>

#include "engine/core/Describe.h"
#include "engine/core/Log.h"

namespace engine {

namespace {
// Made on first use, so static initialisers in other files can register in whatever order they
// run.
std::vector<Description (*)()>& Pending() {
    static auto* pending = new std::vector<Description (*)()>;
    return *pending;
}
std::vector<std::string>& Order() {
    static auto* order = new std::vector<std::string>;
    return *order;
}
}  // namespace

static bool isRegistryBuilt = false;

void Description::Add(Description (*write)()) {
    if (isRegistryBuilt) Log::Error("the type registry was asked before all classes were described");
    Pending().push_back(write);
}
void detail::SetTypeOrder(std::vector<std::string> names) {
    Order().insert(Order().end(), names.begin(), names.end());
}

/// Built on the first question; classes that nobody described are added when asked for.
class TypeRegistry {
public:
    static TypeRegistry& Get() {
        static auto* registry = new TypeRegistry;
        return *registry;
    }

    const Type& Of(const std::type_info& cpp) {
        {
            std::shared_lock reading(lock);
            if (const auto found = byCpp.find(cpp); found != byCpp.end()) return *found->second;
        }
        // Another thread may have added the class between the two locks; Entry looks again, so
        // both get the same one.
        std::unique_lock writing(lock);
        return *Entry(cpp);
    }

    // Knows described classes only; an entry that Of made for an undescribed class isn't found by
    // name.
    const Type* Find(std::string_view fullName) {
        std::shared_lock reading(lock);
        const auto found = byName.find(std::string(fullName));
        return found == byName.end() ? nullptr : found->second;
    }

    // A second call for the same class changes nothing. Parents must be described before, since
    // only this one description is at hand: an undescribed parent becomes an ancestor but brings
    // no fields. `write` runs under the exclusive lock, so it must not ask the registry.
    void Ensure(const std::type_info& cpp, Description (*write)()) {
        std::unique_lock writing(lock);
        Type& type = *Entry(cpp);
        if (inherited.contains(&type)) return;
        Description description = write();
        Name(type, description);
        Fill(type, description);
        Inherit(type, {{&type, &description}});
        SortByDiscovery();
    }

    const std::vector<const Type*>& InDiscoveryOrder() const { return described; }
    const std::vector<const Type*>& WithShortName(std::string_view name) {
        static const std::vector<const Type*> none;
        std::shared_lock reading(lock);
        const auto found = byShortName.find(std::string(name));
        return found == byShortName.end() ? none : found->second;
    }

private:
    using Descriptions = std::unordered_map<const Type*, const Description*>;

    TypeRegistry() {
        isRegistryBuilt = true;
        std::deque<Description> all;
        for (const auto write : Pending()) all.push_back(write());
        Descriptions descriptions;
        for (const Description& description : all) {
            Type& type = *Entry(*description.cpp);
            Name(type, description);
            descriptions[&type] = &description;
        }
        // Inherit reads the interface flag and needs of parents, which may come later in the list,
        // so all classes are filled before the first one inherits.
        for (Description& description : all) Fill(*byCpp.at(*description.cpp), description);
        for (const Description& description : all) Inherit(*byCpp.at(*description.cpp), descriptions);
        SortByDiscovery();
    }

    // Callers hold the exclusive lock, except the constructor, which runs before others can see
    // the registry.
    Type* Entry(const std::type_info& cpp) {
        Type*& entry = byCpp[cpp];
        if (!entry) {
            entry = new Type;
            entry->cpp = &cpp;
            SetNames(*entry, Types::ReadableName(cpp));
        }
        return entry;
    }

    static void SetNames(Type& type, std::string readable) {
        // The erased text is 23 characters long.
        for (size_t at; (at = readable.find("(anonymous namespace)::")) != std::string::npos;) readable.erase(at, 23);
        for (size_t at; (at = readable.find("::")) != std::string::npos; readable[at] = '.') readable.erase(at, 1);
        type.fullName = readable;
        // Only dots before the template arguments separate namespaces: "engine::Vec<a::B>" becomes
        // "engine.Vec<a.B>" with the short name "Vec<a.B>".
        const size_t end = std::min(readable.find('<'), readable.size());
        const size_t dot = readable.rfind('.', end);
        type.name = dot == std::string::npos ? readable : readable.substr(dot + 1);
    }

    /// "../../engine/scene/Copy.cpp" is in engine_scene.
    static std::string ModuleOf(std::string_view file) {
        while (file.starts_with("../")) file.remove_prefix(3);
        // Without a slash the whole file name stays as the module.
        std::string module(file.substr(0, std::min(file.rfind('/'), file.size())));
        std::ranges::replace(module, '/', '_');
        return module;
    }

    void Name(Type& type, const Description& description) {
        if (!description.name.empty()) SetNames(type, description.name);
        type.module = ModuleOf(description.file);
        // Assigned, while former names are only added where free, so a current name wins over a
        // former one in either order.
        byName[type.fullName] = &type;
        byShortName[type.name].push_back(&type);
        for (const std::string& former : description.formerNames) byName.try_emplace(former, &type);
        described.push_back(&type);
    }

    void Fill(Type& type, Description& description) {
        type.isAbstract = description.isAbstract;
        type.isInterface = description.isInterface;
        // Marks and maker are moved out of the description; Inherit later reads only its fields,
        // operations and parents.
        type.marks = std::move(description.marks);
        type.callbacks = description.callbacks;
        type.make = std::move(description.make);
        type.own = description.own;
        type.toObject = description.toObject;
        for (const std::type_info* needed : description.needs) type.needs.push_back(Entry(*needed));
    }

    /// Bases are filled first, so that every class has its whole list of fields, operations and ancestors.
    void Inherit(Type& type, const Descriptions& descriptions) {
        const auto own = descriptions.find(&type);
        // Each class is merged once, however many children ask for it. One without a description
        // isn't marked, so Ensure can still complete it later.
        if (own == descriptions.end() || !inherited.insert(&type).second) return;
        // Own entries come first, so a lookup by name finds them before a parent's of the same
        // name.
        type.fields = own->second->fields;
        type.operations = own->second->operations;
        for (const Description::Parent& parent : own->second->parents) {
            Type& above = *Entry(*parent.cpp);
            Inherit(above, descriptions);
            // The first parent that is no interface becomes the base; further ones still count as
            // ancestors and pass on their members.
            if (above.isInterface)
                type.interfaces.push_back(&above);
            else if (!type.base)
                type.base = &above;
            // An ancestor reached by two paths keeps the offset of the first. A parent at 16 with
            // its own ancestor at 8 gives 24.
            type.ancestors.try_emplace(&above, parent.offset);
            for (const auto& [ancestor, offset] : above.ancestors)
                type.ancestors.try_emplace(ancestor, parent.offset + offset);
            type.needs.insert(type.needs.end(), above.needs.begin(), above.needs.end());
            for (Field field : above.fields) {
                field.offset += parent.offset;
                type.fields.push_back(std::move(field));
            }
            for (const Operation& operation : above.operations) {
                Operation moved = operation;
                // The parent's function expects a pointer to its own part, so the object pointer
                // is shifted first. Over several levels these wrappers nest and the shifts add up.
                moved.run = [run = operation.run, by = parent.offset](void* object, void* const* arguments) {
                    run(static_cast<char*>(object) + by, arguments);
                };
                type.operations.push_back(std::move(moved));
            }
        }
    }

    void SortByDiscovery() {
        std::unordered_map<std::string_view, size_t> listed;
        // A repeated name keeps its first place. Unlisted classes share the place after the last:
        // with B, A listed, the classes A, B, C, D sort as B, A, C, D.
        for (const std::string& name : Order()) listed.try_emplace(name, listed.size());
        const auto place = [&](const Type* type) {
            const auto found = listed.find(type->fullName);
            return std::pair(found == listed.end() ? listed.size() : found->second, std::string_view(type->fullName));
        };
        std::ranges::sort(described, {}, place);
    }

    std::shared_mutex lock;
    std::unordered_map<std::type_index, Type*> byCpp;
    std::unordered_map<std::string, Type*> byName;
    std::unordered_map<std::string, std::vector<const Type*>> byShortName;
    std::vector<const Type*> described;
    std::unordered_set<const Type*> inherited;
};

const Type& Types::Of(const std::type_info& cpp) {
    return TypeRegistry::Get().Of(cpp);
}
const Type* Types::Find(std::string_view fullName) {
    return TypeRegistry::Get().Find(fullName);
}

void Types::Ensure(const std::type_info& cpp, Description (*write)()) {
    TypeRegistry::Get().Ensure(cpp, write);
}

// A full or former name goes first. Otherwise short names count only below `base`, so a namesake
// elsewhere doesn't make the name ambiguous.
const Type* Types::FindBelow(const Type& base, std::string_view name) {
    const Type* found = Find(name);
    if (found && found->Is(base)) return found;
    found = nullptr;
    for (const Type* type : TypeRegistry::Get().WithShortName(name))
        if (type->Is(base)) {
            if (found) return nullptr;
            found = type;
        }
    return found;
}

const std::vector<const Type*>& Types::All() {
    return TypeRegistry::Get().InDiscoveryOrder();
}

std::vector<const Type*> Types::Derived(const Type& base, bool abstractToo, bool interfacesToo) {
    std::vector<const Type*> found;
    for (const Type* type : All()) {
        if (type == &base || !type->Is(base)) continue;
        // For an interface only `interfacesToo` decides, even if it is abstract as well.
        if (type->isInterface ? interfacesToo : !type->isAbstract || abstractToo) found.push_back(type);
    }
    return found;
}

std::string Types::ReadableName(const std::type_info& cpp) {
    int status = 0;
    // The demangler allocates with malloc, hence free. On failure it gives null and the raw name
    // is returned.
    const std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(cpp.name(), nullptr, nullptr, &status),
                                                           &std::free);
    return text ? text.get() : cpp.name();
}

std::shared_ptr<void> Type::Create() const {
    void* object = New();
    return object ? own(object) : nullptr;
}

Object* Type::NewObject() const {
    // Checked before creating, so no object is made that couldn't be handed back.
    void* object = toObject ? New() : nullptr;
    return object ? toObject(object) : nullptr;
}

// `object` must point to the start of a whole object of this very class, as the offsets count from
// there.
void* Type::Cast(void* object, const Type& to) const {
    if (&to == this) return object;
    const auto found = ancestors.find(&to);
    return found == ancestors.end() ? nullptr : static_cast<char*>(object) + found->second;
}

const engine::Field* Type::Field(std::string_view wanted) const {
    const auto byName = std::ranges::find(fields, wanted, &engine::Field::name);
    if (byName != fields.end()) return &*byName;
    // Fields without an alias hold an empty one and would match here.
    if (wanted.empty()) return nullptr;
    const auto byAlias = std::ranges::find(fields, wanted, &engine::Field::alias);
    return byAlias != fields.end() ? &*byAlias : nullptr;
}

const Operation* Type::FindOperation(std::string_view wanted) const {
    const auto found = std::ranges::find(operations, wanted, &Operation::name);
    return found == operations.end() ? nullptr : &*found;
}

/// The arguments as an operation takes them; fewer than it has when one doesn't fit.
static std::vector<Value> Convert(const std::vector<Value>& arguments, const Operation& operation) {
    // Expects no more arguments than parameters, which Call has checked. Stopping at the first
    // misfit leaves the result short, and Call takes that as a refusal.
    std::vector<Value> converted;
    for (size_t i = 0; i < arguments.size(); ++i) {
        Value fitting = arguments[i].As(*operation.parameters[i]);
        if (!fitting) break;
        converted.push_back(std::move(fitting));
    }
    return converted;
}

// Tries operations of that name and argument count in order, own before inherited, and runs the
// first whose parameters accept the arguments. True means that it ran, not that it achieved
// anything.
bool Type::Call(void* object, std::string_view name, const std::vector<Value>& arguments) const {
    for (const Operation& operation : operations) {
        if (operation.name != name || operation.parameters.size() != arguments.size()) continue;
        const std::vector<Value> converted = Convert(arguments, operation);
        if (converted.size() != arguments.size()) continue;
        // These point into `converted`, which has to live until the operation returns.
        std::vector<void*> pointers;
        for (const Value& argument : converted) pointers.push_back(argument.Data());
        operation.run(object, pointers.data());
        return true;
    }
    return false;
}

}  // namespace engine
