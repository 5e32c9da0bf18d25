#include "engine/core/Types.h"

#include <cxxabi.h>

#include <algorithm>
#include <mutex>
#include <shared_mutex>
#include <unordered_set>

#include "engine/core/Describe.h"

namespace engine {

namespace {
std::vector<Description (*)()>& Pending() {
    static auto* pending = new std::vector<Description (*)()>;
    return *pending;
}
std::vector<std::string>& Order() {
    static auto* order = new std::vector<std::string>;
    return *order;
}

bool SameLetters(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) {
        return std::tolower(static_cast<unsigned char>(x)) == std::tolower(static_cast<unsigned char>(y));
    });
}

std::string_view WithoutBlanks(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}
}  // namespace

void Description::Add(Description (*write)()) { Pending().push_back(write); }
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
        std::unique_lock writing(lock);
        return *Entry(cpp);
    }

    const Type* Find(std::string_view fullName) {
        std::shared_lock reading(lock);
        const auto found = byName.find(std::string(fullName));
        return found == byName.end() ? nullptr : found->second;
    }

    void Ensure(const std::type_info& cpp, Description (*write)()) {
        std::unique_lock writing(lock);
        Type& type = *Entry(cpp);
        if (inherited.contains(&type)) return;
        std::vector<Description> one{write()};
        Name(type, one.front());
        Fill(type, one.front());
        Inherit(type, one);
        SortByDiscovery();
    }

    const std::vector<const Type*>& InDiscoveryOrder() const { return described; }

private:
    TypeRegistry() {
        std::vector<Description> descriptions;
        for (const auto write : Pending()) descriptions.push_back(write());
        for (const Description& description : descriptions) Name(*Entry(*description.cpp), description);
        for (Description& description : descriptions) Fill(*byCpp.at(*description.cpp), description);
        for (const Description& description : descriptions) Inherit(*byCpp.at(*description.cpp), descriptions);
        SortByDiscovery();
    }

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
        for (size_t at; (at = readable.find("(anonymous namespace)::")) != std::string::npos;) readable.erase(at, 23);
        for (size_t at; (at = readable.find("::")) != std::string::npos;) readable.replace(at, 2, ".");
        type.fullName = readable;
        const size_t end = std::min(readable.find('<'), readable.size());
        const size_t dot = readable.rfind('.', end);
        type.name = dot == std::string::npos ? readable : readable.substr(dot + 1);
    }

    /// "../../engine/scene/Copy.cpp" is in engine_scene.
    static std::string ModuleOf(std::string_view file) {
        while (file.starts_with("../")) file.remove_prefix(3);
        std::string module(file.substr(0, std::min(file.rfind('/'), file.size())));
        std::ranges::replace(module, '/', '_');
        return module;
    }

    void Name(Type& type, const Description& description) {
        if (!description.name.empty()) SetNames(type, description.name);
        type.module = ModuleOf(description.file);
        byName[type.fullName] = &type;
        for (const std::string& former : description.formerNames) byName.try_emplace(former, &type);
        described.push_back(&type);
    }

    void Fill(Type& type, Description& description) {
        type.isAbstract = description.isAbstract;
        type.isInterface = description.isInterface;
        type.marks = std::move(description.marks);
        type.callbacks = description.callbacks;
        type.make = std::move(description.make);
        type.destroy = std::move(description.destroy);
        type.toObject = description.toObject;
        for (const std::type_info* needed : description.needs) type.needs.push_back(Entry(*needed));
    }

    /// Bases are filled first, so that every class has its whole list of fields, operations and ancestors.
    void Inherit(Type& type, const std::vector<Description>& descriptions) {
        if (!inherited.insert(&type).second) return;
        const auto own = std::ranges::find(descriptions, type.cpp, &Description::cpp);
        if (own == descriptions.end()) return;
        type.fields = own->fields;
        type.operations = own->operations;
        for (const Description::Parent& parent : own->parents) {
            Type& above = *Entry(*parent.cpp);
            Inherit(above, descriptions);
            if (above.isInterface)
                type.interfaces.push_back(&above);
            else if (!type.base)
                type.base = &above;
            type.ancestors.try_emplace(&above, parent.offset);
            for (const auto& [ancestor, offset] : above.ancestors)
                type.ancestors.try_emplace(ancestor, parent.offset + offset);
            for (Field field : above.fields) {
                field.offset += parent.offset;
                type.fields.push_back(std::move(field));
            }
            for (const Operation& operation : above.operations) {
                Operation moved = operation;
                moved.run = [run = operation.run, by = parent.offset](void* object, void* const* arguments) {
                    run(static_cast<char*>(object) + by, arguments);
                };
                type.operations.push_back(std::move(moved));
            }
        }
    }

    void SortByDiscovery() {
        const std::vector<std::string>& order = Order();
        const auto place = [&](const Type* type) { return std::ranges::find(order, type->fullName) - order.begin(); };
        std::ranges::sort(described, [&](const Type* a, const Type* b) {
            const auto first = place(a), second = place(b);
            return first != second ? first < second : a->fullName < b->fullName;
        });
    }

    std::shared_mutex lock;
    std::unordered_map<std::type_index, Type*> byCpp;
    std::unordered_map<std::string, Type*> byName;
    std::vector<const Type*> described;
    std::unordered_set<const Type*> inherited;
};

const Type& Types::Of(const std::type_info& cpp) { return TypeRegistry::Get().Of(cpp); }
const Type* Types::Find(std::string_view fullName) { return TypeRegistry::Get().Find(fullName); }

void Types::Ensure(const std::type_info& cpp, Description (*write)()) { TypeRegistry::Get().Ensure(cpp, write); }

const Type* Types::FindBelow(const Type& base, std::string_view name) {
    const Type* found = Find(name);
    if (found && found->Is(base)) return found;
    found = nullptr;
    for (const Type* type : TypeRegistry::Get().InDiscoveryOrder())
        if (type->name == name && type->Is(base)) {
            if (found) return nullptr;
            found = type;
        }
    return found;
}

std::vector<const Type*> Types::Derived(const Type& base, bool abstractToo, bool interfacesToo) {
    std::vector<const Type*> found;
    for (const Type* type : TypeRegistry::Get().InDiscoveryOrder()) {
        if (type == &base || !type->Is(base)) continue;
        if (type->isInterface ? interfacesToo : !type->isAbstract || abstractToo) found.push_back(type);
    }
    return found;
}

std::string Types::ReadableName(const std::type_info& cpp) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(cpp.name(), nullptr, nullptr, &status), &std::free);
    return text ? text.get() : cpp.name();
}

std::shared_ptr<void> Type::Create() const {
    void* object = New();
    return object ? std::shared_ptr<void>(object, destroy) : nullptr;
}

Object* Type::NewObject() const {
    void* object = toObject ? New() : nullptr;
    return object ? toObject(object) : nullptr;
}

void* Type::Cast(void* object, const Type& to) const {
    if (&to == this) return object;
    const auto found = ancestors.find(&to);
    return found == ancestors.end() ? nullptr : static_cast<char*>(object) + found->second;
}

const engine::Field* Type::Field(std::string_view wanted) const {
    const auto byName = std::ranges::find(fields, wanted, &engine::Field::name);
    if (byName != fields.end()) return &*byName;
    if (wanted.empty()) return nullptr;
    const auto byAlias = std::ranges::find(fields, wanted, &engine::Field::alias);
    return byAlias != fields.end() ? &*byAlias : nullptr;
}

const Operation* Type::FindOperation(std::string_view wanted) const {
    const auto found = std::ranges::find(operations, wanted, &Operation::name);
    return found == operations.end() ? nullptr : &*found;
}

bool Type::Call(void* object, std::string_view name, const std::vector<Value>& arguments) const {
    for (const Operation& operation : operations) {
        if (operation.name != name || operation.parameters.size() != arguments.size()) continue;
        std::vector<Value> converted;
        std::vector<void*> pointers;
        for (size_t i = 0; i < arguments.size(); ++i) {
            converted.push_back(arguments[i].As(*operation.parameters[i]));
            if (!converted.back()) return false;
            pointers.push_back(converted.back().Data());
        }
        operation.run(object, pointers.data());
        return true;
    }
    return false;
}

// Enumerations

namespace {
std::unordered_map<std::type_index, const EnumType*>& Enums() {
    static auto* enums = new std::unordered_map<std::type_index, const EnumType*>;
    return *enums;
}
}  // namespace

EnumType::EnumType(const std::type_info& cpp, bool isFlags, std::vector<Member> members)
    : fullName(Types::ReadableName(cpp)), isFlags(isFlags), members(std::move(members)) {
    for (size_t at; (at = fullName.find("::")) != std::string::npos;) fullName.replace(at, 2, ".");
    name = fullName.substr(fullName.rfind('.') + 1);
    Enums()[cpp] = new EnumType(*this);
}

const EnumType* EnumType::Of(const std::type_info& cpp) {
    const auto found = Enums().find(cpp);
    return found == Enums().end() ? nullptr : found->second;
}

std::string EnumType::NameOf(int64_t value) const {
    for (const Member& member : members)
        if (member.value == value) return member.name;
    if (!isFlags || value == 0) return std::to_string(value);

    std::vector<const Member*> parts;
    int64_t rest = value;
    for (size_t i = members.size(); i-- > 0 && rest;) {
        const Member& member = members[i];
        if (member.value == 0 || (rest & member.value) != member.value) continue;
        parts.insert(parts.begin(), &member);
        rest &= ~member.value;
    }
    if (rest) return std::to_string(value);
    std::string text;
    for (const Member* part : parts) text += (text.empty() ? "" : ", ") + part->name;
    return text;
}

std::optional<int64_t> EnumType::Parse(std::string_view text, bool ignoreCase) const {
    text = WithoutBlanks(text);
    if (text.empty()) return std::nullopt;
    if (isFlags && text.find(',') != std::string_view::npos) {
        int64_t all = 0;
        while (true) {
            const size_t comma = text.find(',');
            const auto part = Parse(text.substr(0, comma), ignoreCase);
            if (!part) return std::nullopt;
            all |= *part;
            if (comma == std::string_view::npos) return all;
            text.remove_prefix(comma + 1);
        }
    }
    for (const Member& member : members)
        if (ignoreCase ? SameLetters(member.name, text) : member.name == text) return member.value;

    const std::string digits(text);
    char* end = nullptr;
    errno = 0;
    const int64_t number = std::strtoll(digits.c_str(), &end, 10);
    return errno == 0 && *end == 0 ? std::optional(number) : std::nullopt;
}

}  // namespace engine
