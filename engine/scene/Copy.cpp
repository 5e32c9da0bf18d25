#include <unordered_map>

#include "engine/scene/SceneWork.h"

namespace engine {

namespace {

/// Originals and their copies within one copied tree.
using Twins = std::unordered_map<const Object*, Object*>;

bool HoldsReferences(const ValueType& type) {
    static std::unordered_map<const ValueType*, bool> known;
    const auto [entry, isNew] = known.try_emplace(&type, false);  // false also ends circles of records
    if (!isNew) return entry->second;
    bool holds = type.IsRef() || type.kind == Kind::Event || (type.kind == Kind::Pointer && type.Class());
    if (!holds && type.Element()) holds = HoldsReferences(*type.Element());
    if (!holds && type.kind == Kind::Record)
        for (const Field& field : type.Class()->Fields()) holds = holds || HoldsReferences(*field.type);
    return known[&type] = holds;
}

/// Points every reference into the original's tree at its twin.
void TurnToTwins(const ValueType& type, void* value, const Twins& twins) {
    if (!HoldsReferences(type)) return;
    const auto twinOf = [&](Object* original) {
        const auto twin = twins.find(original);
        return twin == twins.end() ? nullptr : twin->second;
    };
    if (type.IsRef()) {
        if (Object* twin = twinOf(type.GetObject(value))) type.SetObject(value, twin);
    } else if (WiredCalls* calls = type.Wired(value)) {
        for (WiredCall& call : calls->wired) {
            if (Object* twin = twinOf(call.target)) call.target = twin;
            for (Value& argument : call.with) {
                Value own(argument.Type());
                own.Type().Copy(own.Data(), argument.Data());
                TurnToTwins(own.Type(), own.Data(), twins);
                argument = own;
            }
        }
    } else if (type.kind == Kind::Record || type.kind == Kind::Pointer) {
        if (const Instance held = type.Target(value))
            for (const Field& field : held.type->Fields()) TurnToTwins(*field.type, field.Get(held.object), twins);
    } else {
        for (size_t i = 0; i < type.Count(value); ++i) TurnToTwins(*type.Element(), type.At(value, i), twins);
    }
}

}  // namespace

/// Builds the copy of a tree: first all objects and values, then the references.
class TreeCopy {
public:
    explicit TreeCopy(SceneObject& original) : copy(CopyObject(original)) {
        for (const auto& [from, to] : twins)
            if (auto* component = dynamic_cast<Component*>(to))
                for (const Field& field : component->GetType().Fields())
                    if (field.inCopy) TurnToTwins(*field.type, field.Get(dynamic_cast<void*>(component)), twins);
    }

    Object* TwinOf(const Object* original) const { return twins.at(original); }

private:
    SceneObject* CopyObject(SceneObject& from) {
        SceneObject* to = SceneWork::NewObject(from.name.Text());
        twins[&from] = to;
        to->tag = from.tag;
        to->layer = from.layer;
        SceneWork::CopyPose(*to, from);
        SceneWork::SetActiveQuietly(*to, from.IsActiveSelf());
        for (Component* component : from.Components()) CopyComponent(*component, *to);
        for (SceneObject* child : from.Children()) SceneWork::HangQuietly(*CopyObject(*child), *to);
        return to;
    }

    void CopyComponent(Component& from, SceneObject& host) {
        const Type& type = from.GetType();
        Component* to = SceneWork::AddAlone(host, type);
        if (!to) return;
        twins[&from] = to;
        SceneWork::SetEnabledQuietly(*to, from.IsEnabled());
        void* target = dynamic_cast<void*>(to);
        const void* source = dynamic_cast<const void*>(&from);
        for (const Field& field : type.Fields())
            if (field.inCopy) field.Set(target, field.Get(source));
    }

    Twins twins;

public:
    SceneObject* const copy;
};

namespace {
/// Places a finished copy and lets it wake up.
void Settle(SceneObject& copy, SceneObject* parent) {
    copy.name = copy.name.Text() + "(Clone)";
    Scene* scene = parent ? parent->GetScene() : Scenes::Active().Get();
    if (!scene && !parent) scene = Scenes::Create("").Get();
    if (!scene) return;
    SceneWork::Enter(*scene, {&copy});
    SceneWork::WakeUp({&copy});
}

Object* CopyTree(SceneObject& original, const Object& wanted, SceneObject* parent, Keep keep) {
    const TreeCopy made(original);
    if (parent) SceneWork::HangQuietly(*made.copy, *parent);
    if (keep == Keep::World) made.copy->SetPose(original.Position(), original.Rotation());
    Object* twin = made.TwinOf(&wanted);
    Settle(*made.copy, parent);
    return twin;
}

Object* CopyTreeAt(SceneObject& original, const Object& wanted, const Vector3& position, const Quaternion& rotation,
                   SceneObject* parent) {
    const TreeCopy made(original);
    if (parent) SceneWork::HangQuietly(*made.copy, *parent);
    made.copy->SetPose(position, rotation);
    Object* twin = made.TwinOf(&wanted);
    Settle(*made.copy, parent);
    return twin;
}
}  // namespace

SceneObject* Copy(SceneObject* original, SceneObject* parent, Keep keep) {
    return original ? static_cast<SceneObject*>(CopyTree(*original, *original, parent, keep)) : nullptr;
}
SceneObject* CopyAt(SceneObject* original, const Vector3& position, const Quaternion& rotation, SceneObject* parent) {
    if (!original) return nullptr;
    return static_cast<SceneObject*>(CopyTreeAt(*original, *original, position, rotation, parent));
}
Component* Copy(Component* original, SceneObject* parent, Keep keep) {
    return original ? static_cast<Component*>(CopyTree(*original->Host(), *original, parent, keep)) : nullptr;
}
Component* CopyAt(Component* original, const Vector3& position, const Quaternion& rotation, SceneObject* parent) {
    if (!original) return nullptr;
    return static_cast<Component*>(CopyTreeAt(*original->Host(), *original, position, rotation, parent));
}

}  // namespace engine
