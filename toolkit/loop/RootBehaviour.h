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

// When the root and the masters of its scene are set up. It ticks from then on.
enum class SetupTime {
  AtOnce,          // the root before any master starts, each master as it starts
  AfterFirstFrame  // all in one step, when everybody has started
};

class RootDriver : public MasterBehaviour {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override {
    if (IsSetUp()) _Tick();
  }
  void OnLateFrame() override {
    if (IsSetUp()) _LateTick();
  }
  void OnStep() override {
    if (IsSetUp()) _FixedTick();
  }
  virtual SetupTime WhenToSetUp() const { return SetupTime::AtOnce; }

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
