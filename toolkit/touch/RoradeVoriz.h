#pragma once
// RoradeVoriz is a toy's touch router: without one in the scene, nothing can be touched. It hands each
// frame's touches to those who registered, highest priority first. Who takes a touch marks it as Used and may
// keep reading it until it is lifted.
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Toolkit {

using OnTouchDelegate = engine::Delegate<void(const TouchList&)>;
using TouchCondition = engine::Delegate<bool(STTouch&)>;

// Where the modules' routers differ.
struct TouchRouterOptions {
  bool releasesAtOnce = false;  // and then calls everybody with no touches; else with those that it released
  bool yieldsToSelection = true;     // lets go of all touches while an element of a canvas is selected
  bool stopsAtDeactivation = false;  // also those who come later in the same frame
  bool releasesOnResume = false;
  bool showsEnded = true;  // else a lifted finger is missing from the list
  bool rightButtonIsFinger = false;
  STTouchState withdrawn = STTouchState::Release;
};

class RoradeVoriz : public SingleBehaviour<RoradeVoriz, SinglePolicy::kHolderClears> {
 public:
  explicit RoradeVoriz(const TouchRouterOptions& options = {}) : options_(options) {}
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

  // One that is registered already keeps its priority.
  void AddTouchDelegate(const OnTouchDelegate& delegate, int priority);
  bool RemoveTouchDelegate(const OnTouchDelegate& delegate);  // false when it wasn't registered

  bool IsRunning() const { return running_; }
  bool IsReleasingTouches() const { return isReleasingTouches_; }
  void Deactivate();         // all touches are withdrawn, and there are none until Reactivate
  void DelayedDeactivate();  // withdraws them at the end of the frame: for buttons that leave the scene
  void Reactivate() { running_ = true; }
  // Withdraws all touches: at the end of this frame's round (or of the next one), or right now.
  void ReleaseAll(bool now = false);

  const TouchList& GetLastActiveTouch() const { return *activeTouch_; }
  // The first that fits; none when none does. No condition lets all pass.
  static STTouch* FilterTouch(const TouchList& touches, STTouchState state,
                              const TouchCondition& condition = {}, bool useUsedTouches = false);
  static STTouch* FilterTouch(const TouchList& touches, const TouchCondition& condition,
                              bool useUsedTouches = false);

  // In the world, under a point of the screen, as MainCamera sees it.
  static engine::Vector3 ScreenPositionAtZ(engine::Vector2 screen, float z) {
    return STTouch::ScreenPositionAtZ(screen, z);
  }
  static engine::Vector3 ScreenPositionAtZPerspective(engine::Vector2 screen, float z);

  engine::Ref<engine::Camera> MainCamera;  // the scene's main camera when content names none
  bool debugWhoTakesTouch = false;         // writes it to the log

 private:
  struct TouchDelegate {
    OnTouchDelegate Delegate;
    int Priority;
  };
  engine::Routine Begin();
  engine::Routine DisableTouchDelayed();
  bool Dispatch();  // false: the round ends here
  void Call(bool onlyWhileRunning);
  void ReleasePass();
  int Untaken() const;

  const TouchRouterOptions options_;
  std::unique_ptr<STTouchProxy> proxy_;
  // A new list for each release: somebody may still be walking the one before.
  std::shared_ptr<TouchList> activeTouch_ = std::make_shared<TouchList>();
  std::vector<TouchDelegate> touchDelegates_;
  bool started_ = false, running_ = false, releaseAll_ = false, isReleasingTouches_ = false;
};

// The modules whose routers let go at once.
class GreenvatRouter : public RoradeVoriz {
 public:
  GreenvatRouter() : RoradeVoriz({.releasesAtOnce = true, .withdrawn = STTouchState::Cancel}) {}
};
class SimmerlyRouter : public RoradeVoriz {
 public:
  SimmerlyRouter()
      : RoradeVoriz({.releasesAtOnce = true,
                     .yieldsToSelection = false,
                     .stopsAtDeactivation = true,
                     .rightButtonIsFinger = true}) {}
};
class WildmereRouter : public RoradeVoriz {
 public:
  WildmereRouter()
      : RoradeVoriz({.releasesAtOnce = true,
                     .yieldsToSelection = false,
                     .releasesOnResume = true,
                     .showsEnded = false,
                     .rightButtonIsFinger = true}) {}
};

}  // namespace Toolkit
