#pragma once
// The base of all that lives in one of this toy's scenes. The scene's root calls every hook of each master
// and of its parts. A whole scene is set up in one step at the end of its first frame, and only then begins
// to tick; what comes later is made by Root::Instantiate, which sets it up at once.
#include <memory>
#include <vector>

#include "engine/scene/World.h"

namespace Jiggum {

class MasterBehaviour;

// A part of a master, with the same hooks.
class SubComponent : public engine::Object {
 public:
  virtual void Init() {}
  virtual void Setup() {}
  virtual void LateSetup() {}
  virtual void Tick() {}
  virtual void LateTick() {}
  virtual void Destroy() {}

  MasterBehaviour* master = nullptr;
  engine::SceneObject* transform = nullptr;  // the master's
};

class MasterBehaviour : public engine::Component {
 public:
  void OnStart() override { _Init(); }
  void OnDestroy() override { _Destroy(); }

  // A hook of the master, then those of its parts.
  virtual void _Setup();
  virtual void _LateSetup();
  virtual void _Tick();
  virtual void _LateTick();

  virtual void Init() {}
  virtual void Setup() {}
  virtual void PostSetup() {}  // after the parts' Setup
  virtual void LateSetup() {}
  virtual void Tick() {}
  virtual void LateTick() {}
  virtual void Destroy() {}

 protected:
  virtual void _Init();
  void _Destroy();
  void AddSubComponent(SubComponent& part);
  template <class T>
  T& InitSubComponent(T& part) {
    AddSubComponent(part);
    return part;
  }
  template <class T>
  T& InitSubComponent(std::unique_ptr<T>& part) {
    if (!part) part = std::make_unique<T>();
    return InitSubComponent(*part);
  }
  std::vector<SubComponent*> components;
  bool initialised_ = false;

 private:
  template <void (SubComponent::*kHook)()>
  void EachPart() {
    for (size_t i = 0; i < components.size(); ++i) (components[i]->*kHook)();
  }
};

// One in its scene, reached through its class. None once it is gone.
template <class T>
class SingleMasterBehaviour : public MasterBehaviour {
 public:
  static T* Instance() { return instance_ ? &*instance_ : nullptr; }

 protected:
  void _Init() override {
    instance_ = engine::Ref<T>(static_cast<T*>(this));
    MasterBehaviour::_Init();
  }

 private:
  static inline engine::Ref<T> instance_;
};

}  // namespace Jiggum
