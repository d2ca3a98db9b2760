#pragma once
// Drives a play module: every hook goes to the root and its parts first, then to each master.
//
//   class Game : public Toolkit::RootBehaviour<Game> { ... };
//   Game::Instance()->...
//
// What a hook throws ends that round for those behind it; the next round reaches everybody again.
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/loop/Root.h"

namespace Toolkit {

class RootDriver : public MasterBehaviour {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override { _Tick(); }
  void OnLateFrame() override { _LateTick(); }
  void OnStep() override { _FixedTick(); }

  void _Init() override;
  void _LateSetup() override;
  void _Tick() override;
  void _LateTick() override;
  void _FixedTick() override;

 private:
  engine::Routine LateSetupCR();
};

template <class T>
class RootBehaviour : public RootDriver {
 public:
  // None when the root that is open is no T.
  static engine::Ref<T> Instance() { return Root::root.template As<T>(); }
};

}  // namespace Toolkit
