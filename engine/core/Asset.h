#pragma once
#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace engine {

/// Data that scenes and components share by reference: pictures, sounds, clips, materials, settings of a designer.
class Asset : public Object {
public:
    std::string name;

    std::string Describe() const override;
};

/// Takes an asset over: it lives until `Destroy` or the end of the process life.
void KeepAsset(std::unique_ptr<Asset> asset);

/// Makes an asset that lives until it is destroyed; hold it by Ref.
template <class T, class... Args>
T* Make(Args&&... args) {
    auto asset = std::make_unique<T>(std::forward<Args>(args)...);
    T* made = asset.get();
    KeepAsset(std::move(asset));
    return made;
}

}  // namespace engine
