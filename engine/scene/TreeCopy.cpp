/*
 * Copies object trees in two passes. The first creates objects and components, copies their fields
 * as they are and notes the twin of each original. The second revisits the components whose fields
 * can hold references and redirects those that name a copied original; references to anything else
 * stay. It has to wait for the whole first pass, because a reference may name an object that is
 * copied later.
 */
#include "engine/scene/TreeCopy.h"

#include "engine/scene/SceneWork.h"

namespace engine {

namespace {

bool HoldsReferences(const ValueType& type) {
    static std::unordered_map<const ValueType*, bool> known;
    // A list of records of the same type would otherwise ask about itself without end.
    const auto [entry, isNew] = known.try_emplace(&type, true);  // also the answer within a circle of records
    if (!isNew) return entry->second;
    bool holds = type.kind == Kind::Pointer || type.kind == Kind::Event;
    if (type.Element()) holds = HoldsReferences(*type.Element());
    if (type.kind == Kind::Record)
        for (const Field& field : type.Class()->Fields()) holds = holds || HoldsReferences(*field.type);
    // Looked up again, because the recursion may have added types and a rehash invalidates
    // `entry`.
    return known[&type] = holds;
}

/// What copying a component of one class takes.
struct CopiedFields {
    // The second list is a subset of the first. Both point at the type's own field descriptions,
    // which must stay where they are.
    std::vector<const Field*> all, withReferences;
};
const CopiedFields& CopiedFieldsOf(const Type& type) {
    static std::unordered_map<const Type*, CopiedFields> known;
    const auto [entry, isNew] = known.try_emplace(&type);
    if (isNew)
        for (const Field& field : type.Fields()) {
            // Such a field keeps the value that the new component starts with.
            if (!field.inCopy) continue;
            entry->second.all.push_back(&field);
            if (HoldsReferences(*field.type)) entry->second.withReferences.push_back(&field);
        }
    return entry->second;
}

}  // namespace

TreeCopy::TreeCopy(const std::vector<SceneObject*>& originals) {
    for (const SceneObject* original : originals) roots.push_back(CopyObject(*original, nullptr));
    for (Component* copy : withReferences)
        for (const Field* field : CopiedFieldsOf(SceneWork::TypeOf(*copy)).withReferences)
            TurnToTwins(*field->type, field->Get(dynamic_cast<void*>(copy)));
}

SceneObject* TreeCopy::CopyObject(const SceneObject& from, SceneObject* parent) {
    SceneObject* to = SceneWork::NewObject(from.name.Text());
    // Noted for objects as well as components, since references may name either.
    twins[&from] = to;
    to->tag = from.tag;
    to->layer = from.layer;
    SceneWork::CopyPose(*to, from);
    SceneWork::SetActiveQuietly(*to, from.IsActiveSelf());
    for (const Component* component : from.Components()) CopyComponent(*component, *to);
    // Roots have no parent here and stay unattached; the caller finds them in `roots`.
    if (parent) SceneWork::HangQuietly(*to, parent);
    for (int i = 0; i < from.ChildCount(); ++i) CopyObject(*from.Child(i), to);
    return to;
}

void TreeCopy::CopyComponent(const Component& from, SceneObject& host) {
    const Type& type = SceneWork::TypeOf(from);
    Component* to = SceneWork::AddAlone(host, type);
    // Without a copy there is no twin, so references to this component go on naming the original.
    if (!to) return;
    twins[&from] = to;
    SceneWork::SetEnabledQuietly(*to, from.IsEnabled());
    const CopiedFields& fields = CopiedFieldsOf(type);
    // The cast yields the address of the complete object, whatever base the pointer came through;
    // the fields are read and written from there.
    void* target = dynamic_cast<void*>(to);
    const void* source = dynamic_cast<const void*>(&from);
    for (const Field* field : fields.all) field->Set(target, field->Get(source));
    if (!fields.withReferences.empty()) withReferences.push_back(to);
}

Object* TreeCopy::FindTwin(const Object* original) const {
    const auto twin = original ? twins.find(original) : twins.end();
    // Null stands both for no original and for one outside the copied trees. Callers then leave
    // the reference as it is.
    return twin == twins.end() ? nullptr : twin->second;
}

void TreeCopy::TurnToTwins(const ValueType& type, void* value) const {
    if (!HoldsReferences(type)) return;
    const auto turnPart = [&](const ValueType& part, void* inner) {
        part.DropHandlers(inner);  // they came along when the whole was copied
        TurnToTwins(part, inner);
    };
    // The kinds are handled by what they hold: references to objects are swapped, wired calls have
    // target and arguments turned, owning pointers get a new record, and records and containers
    // are walked part by part.
    if (type.IsRef()) {
        if (Object* twin = FindTwin(type.GetObject(value))) type.SetObject(value, twin);
    } else if (WiredCalls* calls = type.Wired(value)) {
        TurnCalls(calls->wired);
    } else if (type.kind == Kind::Pointer) {
        TurnOwned(type, value);
    } else if (type.kind == Kind::Record) {
        for (const Field& field : type.Class()->Fields()) turnPart(*field.type, field.Get(value));
    } else {
        for (size_t i = 0; i < type.Count(value); ++i) turnPart(*type.Element(), type.At(value, i));
    }
}

void TreeCopy::TurnCalls(std::vector<WiredCall>& calls) const {
    for (WiredCall& call : calls) {
        if (Object* twin = FindTwin(call.target)) call.target = twin;
        for (Value& argument : call.with) {
            if (!HoldsReferences(argument.Type())) continue;
            // The turning is done in a separate value that then replaces the argument, so the data
            // of the present one is not written to.
            const Value own(argument.Type());
            own.Type().Copy(own.Data(), argument.Data());
            TurnToTwins(own.Type(), own.Data());
            argument = own;
        }
    }
}

/// The copy gets a record of its own, also behind a shared pointer. What has no fields is no record and stays shared.
void TreeCopy::TurnOwned(const ValueType& type, void* pointer) const {
    // Holds on to the original record, because `Create` makes the pointer lead to a new one.
    const Value before(type);
    type.Copy(before.Data(), pointer);
    const Instance original = type.Target(before.Data());
    // A null pointer ends here too. Two pointers that shared one record each get their own.
    if (!original || original.type->Fields().empty() || !type.Create(pointer, *original.type)) return;
    void* own = type.Target(pointer).object;
    detail::CopyFields(*original.type, own, original.object);
    // The fields were copied as they are, so references inside the new record still name originals
    // until this loop has run.
    for (const Field& field : original.type->Fields()) TurnToTwins(*field.type, field.Get(own));
}

}  // namespace engine
