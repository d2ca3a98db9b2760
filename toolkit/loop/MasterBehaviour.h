#pragma once
// The base of nearly everything that lives in a play module. It has no frame hooks of its own: the scene's
// root calls all masters, one after the other, and each hands every hook on to its parts.
//
// Modules override Init, Setup and so on. Those with an underscore run a master's hook and then those of its
// parts; they are overridden only to change when that happens.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "toolkit/loop/SubComponent.h"

namespace Toolkit {

class MasterBehaviour : public engine::Component {
 public:
  void OnStart() override;  // once; a copy may be started before its first frame
  void OnDestroy() override;

  virtual void _Init();
  virtual void _Setup();
  virtual void _Unsetup();  // the parts first
  virtual void _LateSetup();
  virtual void _Tick();  // these three: not while it is disabled or its own object is switched off
  virtual void _LateTick();
  virtual void _FixedTick();

  virtual void Init() {}       // once, when it starts
  virtual void Setup() {}      // right after Init, unless its root waits with that (SetupTime)
  virtual void LateSetup() {}  // a frame after the root started; never for masters that start later
  virtual void Tick() {}       // every frame
  virtual void LateTick() {}   // every frame, after routines and animation
  virtual void FixedTick() {}  // every physics step
  virtual void Unsetup() {}    // when it is destroyed, even if it never started

  // From Init on. A part that is added again gets another Init, but is called once.
  void AddSubComponent(SubComponent& part);
  template <class T>
  T& InitSubComponent(T& part) {
    AddSubComponent(part);
    return part;
  }
  // Makes the part when there is none yet.
  template <class T>
  T& InitSubComponent(std::unique_ptr<T>& part) {
    if (!part) part = std::make_unique<T>();
    return InitSubComponent(*part);
  }
  // The component of this object; added when it has none.
  template <class T>
  engine::Ref<T> InitComponent(engine::Ref<T>& component) {
    return component = Owner().GetOrAdd<T>();
  }
  // The first on this object or below it; may be none.
  template <class T>
  engine::Ref<T> InitChildComponent(engine::Ref<T>& component) {
    return component = GetBelow<T>();
  }

  bool IsSetUp() const { return isSetUp_; }

  std::vector<SubComponent*> components;
  engine::SceneObject* trans = nullptr;

 protected:
  void Begin();  // what every Init can rely on
  void SetUp();  // once

 private:
  friend class RootDriver;
  bool isStarted_ = false, isSetUp_ = false;
  bool Ticks() const { return Enabled() && Owner().ActiveSelf() && !Destroyed(); }
  // Lists may change while they are walked.
  template <void (SubComponent::*kHook)()>
  void EachPart() {
    for (size_t i = 0; i < components.size(); ++i) (components[i]->*kHook)();
  }
};

}  // namespace Toolkit
