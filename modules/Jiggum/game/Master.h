#pragma once
// The base of all that lives in one of this toy's scenes: a master, called by its scene's root. A whole scene
// is set up in one step at the end of its first frame, and only then begins to tick.
#include "engine/scene/World.h"
#include "toolkit/loop/RootBehaviour.h"

namespace Jiggum {

using Toolkit::MasterBehaviour;
using Toolkit::Root;
using Toolkit::SubComponent;

template <class T>
class RootBehaviour : public Toolkit::RootBehaviour<T> {
 public:
  Toolkit::SetupTime WhenToSetUp() const override { return Toolkit::SetupTime::AfterFirstFrame; }
};

// One in its scene, reached through its class, also while it is switched off. None once it is gone.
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

// A copy that is set up already. It goes with the scene.
template <class T>
engine::Ref<T> InstantiateMaster(const engine::Ref<engine::SceneObject>& original,
                                 engine::SceneObject* parent = nullptr) {
  engine::Ref<T> master =
      engine::Instantiate(original, parent ? parent : &Root::root->Owner())->template Get<T>();
  master->OnStart();
  return master;
}

}  // namespace Jiggum
