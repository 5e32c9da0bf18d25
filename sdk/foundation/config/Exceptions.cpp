#include "sdk/foundation/config/Exceptions.h"

#include "engine/core/Log.h"
#include "engine/text/Locale.h"

namespace Quorvane {

void Exceptions::Initialize(const std::shared_ptr<PropertyTree>& diagnosticsTree) {
    Deinitialize();
    throwExceptionsProperty = diagnosticsTree ? diagnosticsTree->GetProperty(throwExceptionsPropertyPath) : nullptr;
    if (!throwExceptionsProperty) throwExceptionsProperty = std::make_shared<PropertyTree::Property>("true");
    subscription = throwExceptionsProperty->ValueChanged.Subscribe(&Exceptions::Follow);
    Follow(throwExceptionsProperty->Value());
}

void Exceptions::Deinitialize() {
    if (throwExceptionsProperty) throwExceptionsProperty->ValueChanged.Unsubscribe(subscription.Value());
}

void Exceptions::Follow(const std::string& value) {
    throwExceptions = engine::Lower(value, engine::Locale::Invariant()) == "true";
}

void Exceptions::Report(const std::exception& error) {
    WouldThrow.Raise(error);
    engine::Log::Error(std::string("Exception has not been thrown! ") + error.what());
}

}  // namespace Quorvane
