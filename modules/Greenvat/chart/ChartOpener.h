#pragma once
// A rolled up chart hangs from the top of the screen, below the camera, with a handle. Pulled down, it
// unrolls over everything and leads to the chart's scene.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

class ChartOpener : public UpdateManagedBehaviour,
                    public ISetuppable,
                    public ITickable,
                    public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 7; }
  int GetPriortyLevel() const override { return 1; }
  void HideHandle() { isHidingHandle_ = true; }
  void ShowHandle() { isHidingHandle_ = false; }
  void AnimateDownChart(bool isEvolution);
  // The chart has just been left: its sheet rolls up here.
  static inline Toolkit::PerVisit<bool> shouldMoveUpCurtain{false};

 private:
  enum class State { Normal, Transitioning };
  void MoveToBottom();
  void Drag(float seconds);
  void Hint(float seconds);
  void Swing(float seconds);
  float HandleRest() const;
  float ScreenHeight() const;  // at its distance

  void BendChart(float seconds);

  engine::Ref<engine::SceneObject> roll;
  std::vector<engine::Ref<engine::SceneObject>> chartDivisions;    // what is unrolled, from the roll upwards
  engine::Curve chartAngleDivision = engine::Curve::Linear(1, 0),  // how much of its turn each has
      angleClampingCurve{"linear 0:0 2:2 10:9"};                   // at most, by the height above the bottom
  float distance = 20, releaseDelay = 0.3f, chartRotationSpeed = 5;

  State state_ = State::Normal;
  HeldTouch panState_;
  SceneAudioHub::Source loopingSource_;
  Toolkit::Spring drop_;  // how far it is pulled down
  Toolkit::Spring turn_;
  float chartTurn_ = 0, leansTo_ = 0, smoothedPanSpeed_ = 0, sinceHint_ = 0, hintInterval_ = 10,
        lowered_ = -1, sinceUnrolling_ = 0;
  bool isHidingHandle_ = false, hasArrived_ = false;
};

}  // namespace Greenvat
