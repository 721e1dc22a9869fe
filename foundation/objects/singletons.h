#pragma once

#include "engine/base/log.h"
#include "engine/scene_object.h"

#include <stdexcept>
#include <unordered_map>

namespace Kelvane {

// A manager that lives in a scene, found through its class:
//     class LootManager : public Kelvane::SingletonMonoClass<LootManager> { ... };
// The first one that is created counts, a second one goes with its whole object. Once the first is
// destroyed the next one takes its place.
template <class T> class SingletonMonoClass : public engine::Component {
public:
    // For whoever can do without it. Instance() writes an error when there is none.
    static T* Find() { return s_instance.Get(); }
    static T* Instance() {
        T* instance = Find();
        if (!instance) engine::LogError("{} 单例没有实例化", engine::ClassOf<T>().name);
        return instance;
    }

    // Derived classes call this first. Their own set-up also runs on a duplicate.
    void OnCreate() override {
        if (s_instance) {
            engine::LogError("重复单例");
            Object().Destroy();
        } else
            s_instance = static_cast<T*>(this);
    }

private:
    static inline engine::Ref<T> s_instance;
};

// A plain object that is made when it is first asked for, and lives to the end of the process.
template <class T> class SingletonClass {
public:
    static T& Instance() {
        static T instance;
        return instance;
    }
    SingletonClass(const SingletonClass&) = delete;

protected:
    SingletonClass() = default;
};

// Components that are found by their class, sleeping ones included. T is the root class, which
// names itself; Base is another component for it to stand on.
template <class T, class Base = engine::Component> class SelfCollectionMono : public Base {
public:
    // In the order of their creation; valid until the next one comes or goes.
    static std::span<T* const> All() { return s_all; }

    // The instances of exactly that class: a subclass is listed on its own.
    template <class C> static std::span<T* const> InstancesOf() {
        const auto found = s_typeToInstances.find(&engine::ClassOf<C>());
        return found == s_typeToInstances.end() ? std::span<T* const>() : found->second;
    }

    // The oldest of them. There has to be one.
    template <class C> static C& Get() {
        const auto instances = InstancesOf<C>();
        if (instances.empty())
            throw std::out_of_range("there is no " + std::string(engine::ClassOf<C>().name));
        return static_cast<C&>(*instances[0]);
    }

    void OnCreate() override {
        Base::OnCreate();
        s_all.push_back(static_cast<T*>(this));
        s_typeToInstances[&this->Class()].push_back(static_cast<T*>(this));
    }
    void OnDestroy() override {
        Base::OnDestroy();
        std::erase(s_all, this);
        std::erase(s_typeToInstances[&this->Class()], this);
    }

private:
    static inline std::vector<T*> s_all;
    static inline std::unordered_map<const engine::ClassInfo*, std::vector<T*>> s_typeToInstances;
};

// The same for a kind of button. What a derived class adds goes into the three operations at the
// end, which follow the button's own hooks.
template <class T, class Button> class SelfCollectionButton : public SelfCollectionMono<T, Button> {
    using Collection = SelfCollectionMono<T, Button>;

public:
    void OnCreate() final {
        Collection::OnCreate();
        AwakeImpl();
    }
    void OnFirstFrame() final {
        Button::OnFirstFrame();
        StartImpl();
    }
    void OnDestroy() final {
        Collection::OnDestroy();
        OnDestoryImpl();
    }

protected:
    virtual void AwakeImpl() {}
    virtual void StartImpl() {}
    virtual void OnDestoryImpl() {}
};

} // namespace Kelvane
