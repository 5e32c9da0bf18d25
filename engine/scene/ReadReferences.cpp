/*
 * Turns values of a content file into object pointers and wired calls. ReadReference tells the
 * forms apart: null, an asset written in place, text starting with '#' that names an object known
 * to the reader, and other text that names an asset or a template. ReadCalls passes each list
 * entry to ReadCall, which finds the object, then the receiver on it, then an operation that
 * accepts the arguments. Names that lead nowhere are reported as faults on the value that holds
 * them.
 */
#include <charconv>

#include "engine/core/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/TreeReader.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {

/// The asset itself, in place: nobody else finds it. It lives as long as the file that holds it.
Object* ReadOwnAsset(const FileValue& from, const Type& declared) {
    // Without an "asset" key the declared class itself is made; a key can only pick a class found
    // below it.
    const Type* made = from["asset"] ? Types::FindBelow(declared, from["asset"].Text()) : &declared;
    std::unique_ptr<Object> object(made ? made->NewObject() : nullptr);
    auto* asset = dynamic_cast<Asset*>(object.get());
    if (!asset) return nullptr;
    // Both pointers name one object, so `object` must give up ownership before a new unique_ptr
    // takes it.
    object.release();
    KeepAsset(std::unique_ptr<Asset>(asset));
    // The cast to void* gives the start of the complete object, wherever its Asset base lies
    // within it.
    FileReader::ReadFields(from, dynamic_cast<void*>(asset), *made, {"asset"});
    return asset;
}

/// Sets the reference to the object or to its first component that fits, passing over `skipped` others.
bool Point(void* reference, const ValueType& type, SceneObject& object, size_t skipped) {
    // When the object itself fits, it is taken at once and `skipped` has no effect.
    if (type.SetObject(reference, &object)) return true;
    // SetObject writes each fitting component while counting: with `skipped` 2, two fits are
    // overwritten and the third stays.
    for (Component* component : object.Components())
        if (type.SetObject(reference, component) && skipped-- == 0) return true;
    // Fits that were passed over have been written too, so a miss has to clear the reference.
    type.SetObject(reference, nullptr);
    return false;
}

/// Takes "[2]" off the end of a reference.
size_t TakeIndex(std::string_view& reference) {
    const size_t bracket = reference.rfind('[');
    size_t index = 0;
    if (bracket == std::string_view::npos || !reference.ends_with(']')) return index;
    // Parsing stops at the ']': "#Door[2]" gives 2 and leaves "#Door". Without digits the index
    // stays 0.
    std::from_chars(reference.data() + bracket + 1, reference.data() + reference.size(), index);
    reference = reference.substr(0, bracket);
    return index;
}

/// The fixed arguments of a wired call, typed as the operation takes them.
bool ReadArguments(const FileValue& from, const Operation& operation, std::vector<Value>& arguments) {
    const size_t count = operation.parameters.size();
    // A single parameter takes the whole value, so a list of three can fill one list parameter;
    // only a list of one is unpacked.
    const bool isOne = count == 1 && !(from.IsList() && from.Count() == 1);
    // Checked before anything is appended, so after false the caller can try another operation
    // with the same vector.
    if (!isOne && (from.IsList() ? from.Count() : 1) != count) return false;
    for (size_t i = 0; i < count; ++i) {
        arguments.emplace_back(*operation.parameters[i]);
        (isOne ? from : from.At(i)).ReadInto(arguments.back().Data(), *operation.parameters[i]);
    }
    return true;
}

/// "SetActive" is called on the object, "LiftPanel.Show" on its first component of that class.
Object* FindReceiver(SceneObject& object, std::string_view call) {
    const size_t dot = call.rfind('.');
    if (dot == std::string_view::npos) return &object;
    const Type* type = Types::FindBelow(Types::Of<Component>(), call.substr(0, dot));
    for (Component* component : object.Components())
        if (type && component->GetType().Is(*type)) return component;
    return nullptr;
}

}  // namespace

// Returns true even when a name finds nothing, because that fault is reported here; false comes
// without a fault from this method.
bool FileReader::ReadReference(const FileValue& from, void* into, const ValueType& type) {
    const Type& declared = *type.Class();
    if (from.IsNull()) return type.SetObject(into, nullptr);
    if (from.IsObject()) {
        Object* own = ReadOwnAsset(from, declared);
        return own && type.SetObject(into, own);
    }
    if (!from.IsText()) return false;

    std::string_view text = from.Text();
    if (text.starts_with('#')) {
        const size_t index = TakeIndex(text);
        SceneObject* object = from.reader->FindObject(text, from);
        if (object && !Point(into, type, *object, index)) from.Fault(object->Path() + " has no such " + declared.name);
        return true;
    }
    if (declared.Is<Asset>()) {
        // SetObject can accept null as well, so GetObject tells whether an asset was really found.
        if (type.SetObject(into, Resources::FindObject(text, declared)) && type.GetObject(into)) return true;
    } else if (auto* original = TreeReader::FindTemplate(from.Text())) {
        if (Point(into, type, *original, 0)) return true;
    }
    from.Fault("there is no " + declared.name + " " + from.Text());
    return true;
}

// The null result lets callers stop without reporting a second fault.
SceneObject* FileReader::FindObject(std::string_view reference, const FileValue& asked) {
    asked.Fault("there are no objects here to refer to: " + std::string(reference));
    return nullptr;
}

void FileReader::ReadCall(const FileValue& from, std::vector<WiredCall>& calls) {
    SceneObject* object = from["on"].IsNull() ? nullptr : from.reader->FindObject(from["on"].Text(), from["on"]);
    if (!object) return;
    const std::string& name = from["call"].Text();
    WiredCall call;
    call.target = FindReceiver(*object, name);
    // Without a dot, npos + 1 wraps to 0 and the whole name stays; "LiftPanel.Show" gives "Show".
    call.operation = name.substr(name.rfind('.') + 1);
    call.hasWith = bool(from["with"]);
    bool isKnown = false;
    if (call.target)
        for (const Operation& operation : call.target->GetType().Operations()) {
            if (operation.name != call.operation) continue;
            // Operations may share a name, so the search goes on until one takes the arguments.
            // Without "with", the first of that name is accepted whatever its parameters.
            isKnown = !call.hasWith || ReadArguments(from["with"], operation, call.with);
            if (isKnown) break;
        }
    if (isKnown)
        calls.push_back(std::move(call));
    else
        from.Fault(object->Path() + " has no operation " + name + (call.hasWith ? " for these arguments" : ""));
}

bool FileReader::ReadCalls(const FileValue& from, WiredCalls* into) {
    if (!from.IsList() || !into) return false;
    into->wired.clear();
    for (size_t i = 0; i < from.Count(); ++i) ReadCall(from.At(i), into->wired);
    return true;
}

}  // namespace engine
