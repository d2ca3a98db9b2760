#pragma once
// Who drives a scene, and the masters that it calls.
//
//   class Loader : public RootBehaviour<Loader> { ... };
//   Loader::Instance()->...
#include "modules/Jiggum/loop/MasterBehaviour.h"

namespace Jiggum {

class Root {
 public:
  static void SetRoot(MasterBehaviour* rootBehaviour);
  static void AddMaster(MasterBehaviour* master);  // from the next pass on
  static void AddNewMasters();

  // A copy that is set up already. It goes with the scene.
  template <class T>
  static engine::Ref<T> Instantiate(const engine::Ref<engine::SceneObject>& original,
                                    engine::SceneObject* parent = nullptr) {
    engine::Ref<T> master =
        engine::Instantiate(original, parent ? parent : &root->Owner())->template Get<T>();
    master->OnStart();
    master->_Setup();
    master->_LateSetup();
    return master;
  }

  // Those that were destroyed are left out, and forgotten in the next pass.
  template <void (MasterBehaviour::*kHook)()>
  static void EachMaster() {
    for (size_t i = 0; i < MasterBehaviours.size(); ++i)
      if (MasterBehaviours[i]) ((*MasterBehaviours[i]).*kHook)();
  }

  static inline engine::Ref<MasterBehaviour> root;

 private:
  static inline std::vector<engine::Ref<MasterBehaviour>> MasterBehaviours, NewMasterBehaviours;
};

class RootDriver : public MasterBehaviour {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override {
    if (IsRunning()) _Tick();
  }
  void OnLateFrame() override {
    if (IsRunning()) _LateTick();
  }
  bool IsGameSetup() const { return isGameSetup_; }

  void _Setup() override;
  void _LateSetup() override;
  void _Tick() override;
  void _LateTick() override;

 protected:
  void _Init() override;

 private:
  bool IsRunning() const { return isGameSetup_ && Root::root; }
  engine::Routine SetupRoutine();
  bool isGameSetup_ = false;
};

template <class T>
class RootBehaviour : public RootDriver {
 public:
  // None when the scene that is open has another root.
  static T* Instance() { return Root::root ? dynamic_cast<T*>(&*Root::root) : nullptr; }
};

}  // namespace Jiggum
