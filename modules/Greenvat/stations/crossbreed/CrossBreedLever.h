#pragma once
// The lever that starts it all: it resists, trembles, and snaps over when it is drawn far enough. Until
// somebody has grabbed it, it nods now and then.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class CrossBreedLever : public UpdateManagedBehaviour,
                        public ISetuppable,
                        public ITickable,
                        public ITouchReceiver {
 public:
  static constexpr float DRAG_ROTATION_CLAMP = 70, TIME_TO_DO_LEVER_HINT = 3, PAUSE_AFTER_FIRST_HINT = 15;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override {}
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  void Reset();
  void DoInteractionHint();

 private:
  void Drag(float seconds);
  void PullComplete();
  void TurnTo(float angle, float share);
  void ScaleTo(float scale, float share);
  static float AngleOf(float pull) { return DRAG_ROTATION_CLAMP * (1 - 2 * pull); }
  engine::Curve resistanceOverLength{"0:0 0.5:0.22 1:0.6"},
      vibrationOverLength = engine::Curve::Linear(0, 1), finalSnapCurve{"0:0.6 0.3:1.12 0.6:0.96 1:1"},
      finalSnapSizeCurve{"0:1 0.3:1.15 0.8:1"}, interactionHintCurve{"0:0 0.2:18 0.4:2 0.6:9 0.9:0"};
  float dragLength = 4, holdScale = 1.12f;

  static inline bool touched_ = false;  // once in this run of the app
  HeldTouch panState_;
  float pullLerp_ = 0, finalLerp_ = 0, prevEuler_ = DRAG_ROTATION_CLAMP, scale_ = 1,
        interactionHintTime_ = -42, sinceHint_ = 0;
  int interactionHintCount_ = 0;
  bool pulled_ = false;
};

}  // namespace Greenvat
