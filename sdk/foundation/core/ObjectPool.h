/*
 * Hands out objects and takes them back for later use, so that fewer have to be made. Get moves an
 * element from the waiting list to the active one, or makes it; Release moves it back or destroys
 * it. The base class does the bookkeeping, while subclasses say how an element is made, destroyed,
 * taken and returned. The lists have no lock, so calls from several threads need one outside.
 */
#pragma once
#include <algorithm>
#include <functional>
#include <stdexcept>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/Exceptions.h"

namespace Quorvane {

/// Keeps objects for the next use. T is what is handed out: a pointer or a Ref.
template <class T>
class BaseObjectPool {
public:
    // Applies in Release only: with a limit of 3, Populate(5) still leaves five waiting.
    size_t MaximumInactiveElements = 0;  ///< more are destroyed; 0: no limit

    // Doesn't destroy the elements: a virtual call from here would no longer reach the subclass.
    // Clear has to come earlier if DestroyElement matters.
    virtual ~BaseObjectPool() = default;

    size_t Count() const { return Active() + Inactive(); }
    size_t Active() const { return active.size(); }
    size_t Inactive() const { return inactive.size(); }

    // The element returned last is handed out first. Dead ones are dropped only at the end of the
    // list, so Count may include others further down.
    T Get() {
        while (!inactive.empty() && !inactive.back()) inactive.pop_back();  // destroyed meanwhile
        T element{};
        if (inactive.empty()) {
            element = CreateElement();  // which may return others
        } else {
            element = inactive.back();
            inactive.pop_back();
        }
        // Listed before the hook runs, so a handler can already release the element.
        active.push_back(element);
        OnObjectTaken(element);
        return element;
    }
    /// Nothing happens to an element that isn't in use.
    void Release(const T& element) {
        const auto found = std::find(active.begin(), active.end(), element);
        if (found == active.end()) return;
        // A copy, because erasing makes the iterator invalid.
        const T returned = *found;
        active.erase(found);
        // With a limit of 2 and two waiting, a third is not kept: it still passes OnObjectReturned
        // and is then destroyed. An element that has been destroyed elsewhere isn't kept either.
        const bool isKept = returned && (MaximumInactiveElements == 0 || Inactive() < MaximumInactiveElements);
        if (isKept) inactive.push_back(returned);
        OnObjectReturned(returned);
        if (!isKept) DestroyElement(returned);
    }
    /// Makes elements until so many wait.
    void Populate(size_t size) {
        while (Inactive() < size) inactive.push_back(CreateElement());
    }
    /// While none is in use.
    void Clear() {
        // DestroyElement must not change the waiting list, which is being walked here.
        for (const T& element : inactive) DestroyElement(element);
        inactive.clear();
    }

protected:
    virtual T CreateElement() = 0;
    virtual void DestroyElement(const T& element) = 0;
    virtual void OnObjectTaken(const T&) {}
    virtual void OnObjectReturned(const T&) {}

private:
    std::vector<T> inactive, active;
};

/// Shared objects of any class.
template <class T>
class ObjectPool : public BaseObjectPool<std::shared_ptr<T>> {
public:
    using Element = std::shared_ptr<T>;

    explicit ObjectPool(std::function<Element()> creator = &std::make_shared<T>, size_t size = 0,
                        std::function<void(T&)> resetter = {}, std::function<void(T&)> destructor = {})
        : creator(std::move(creator)), resetter(std::move(resetter)), destructor(std::move(destructor)) {
        // The functions are already in place, as members are set before the body. An override of
        // CreateElement in a further subclass is not reached from here.
        this->Populate(size);
    }

protected:
    Element CreateElement() override { return creator(); }
    void DestroyElement(const Element& element) override {
        // The function runs now, but the object itself lives on while someone else shares it.
        if (destructor && element) destructor(*element);
    }
    void OnObjectReturned(const Element& element) override {
        // Runs on return and not on taking, so a newly made element hasn't been through it.
        if (resetter && element) resetter(*element);
    }

private:
    std::function<Element()> creator;
    std::function<void(T&)> resetter, destructor;
};

/// Copies of a template; active while they are in use.
class TemplateObjectPool : public BaseObjectPool<engine::Ref<engine::SceneObject>> {
public:
    using Element = engine::Ref<engine::SceneObject>;

    engine::Ref<engine::SceneObject> parent;  ///< optional
    engine::Event<engine::SceneObject*> Created, WillBeDestroyed, Taken, Returned;

    explicit TemplateObjectPool(engine::SceneObject* original) : original(original) {}
    explicit TemplateObjectPool(const std::string& resourcePath)
        : original(engine::Resources::Find<engine::SceneObject>(resourcePath)) {
        // Stops a wrong path here, not at the first copy.
        if (!original)
            Exceptions::Throw(std::invalid_argument("Resource Load Exception. The resource under " + resourcePath +
                                                    " can't be found!"));
    }

protected:
    Element CreateElement() override {
        Element copy = engine::Copy(original, parent);
        // Switched off before Created is raised; a copy made by Populate waits like this, and Get
        // switches it on. The parent is read for each copy, so a change affects later ones only.
        copy->SetActive(false);
        Created.Raise(copy);
        return copy;
    }
    void DestroyElement(const Element& element) override {
        if (!element) return;
        // Raised first, while handlers can still use the object.
        WillBeDestroyed.Raise(element);
        engine::Destroy(element);
    }
    void OnObjectTaken(const Element& element) override {
        element->SetActive(true);
        Taken.Raise(element);
    }
    void OnObjectReturned(const Element& element) override {
        if (!element) return;
        element->SetActive(false);
        Returned.Raise(element);
    }

private:
    engine::Ref<engine::SceneObject> original;
};

/// Components of one class on one object.
template <class T>
class ComponentObjectPool : public BaseObjectPool<engine::Ref<T>> {
public:
    // Taking and returning have no hooks here, so a waiting component stays on the holder just as
    // its user left it.
    explicit ComponentObjectPool(engine::SceneObject* holder) : holder(holder) {}

protected:
    engine::Ref<T> CreateElement() override { return holder->template Add<T>(); }
    void DestroyElement(const engine::Ref<T>& element) override {
        if (element) engine::Destroy(element);
    }

private:
    engine::Ref<engine::SceneObject> holder;
};

}  // namespace Quorvane
