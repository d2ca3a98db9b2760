/*
 * Holds the state of a container that a finger takes up, tilts and shakes, together with the pool
 * of food pieces it owns. The touch in panState_ decides whether it is held, while the remembered
 * positions and timers carry a move across frames. Speeds, thresholds and curves have defaults
 * here.
 */
#pragma once
// Food for plants, in something that is turned over and shaken. It goes back to its place on the shelf.
#include <memory>
#include <vector>

#include "engine/animation/Curve.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/stations/nutrition/NutrientPiece.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class ShakeableContainer : public UpdateManagedBehaviour,
                           public ISetuppable,
                           public ITickable,
                           public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float DRAGGING_Z_POSITION = -4.5f;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  // An empty panState_ has to be ruled out first, because the second test reaches through it.
  bool IsHeld() const { return panState_ && panState_->IsHeld(); }
  // The point turns with the container. Upright and unscaled, with height 3, it lies 3 above the
  // origin; upside down it lies 3 below.
  Vector3 Opening() const { return Owner().TransformPoint({0, height, 0}); }

  // The container keeps ownership: callers can neither add nor remove pieces, though a piece
  // itself can be changed through its pointer.
  const std::vector<std::unique_ptr<NutrientPiece>>& Pieces() const { return nutrientPool_; }

  engine::Event<float> OnShake;  // it has landed on the shelf, so hard

 private:
  void LetGo();
  void Drag(float seconds);
  void Return(float seconds);
  void Rest(float seconds);
  void SpawnPiece();
  NutrientPiece& FreePiece();
  void PointUp(const Vector3& up);
  void OpenLid(float seconds);

  NutrientType nutrientType = NutrientType::Manure;
  engine::Ref<engine::SceneObject> nutrientPrefab, lid;  // the lid turns about its hinge
  std::vector<engine::Color> particleColors;             // of what is eaten
  int audioIndex = 1;
  float height = 3, touchRadius = 1.7f;
  float shakeThreshold = 2, dragSpeed = 25, flipSpeed = 10, returnSpeed = 10, scaleUpWhenDraggingSpeed_ = 5,
        dragSize = 1.08f, shelfShakeWhenReturn = 0.2f;
  // xReturnCurve must stay declared before yReturnCurveWhenAboveTarget_, which starts as a copy of
  // it. yReturnCurve rises to 1.12 before it settles at 1, so it overshoots by 12 percent.
  engine::Curve xReturnCurve = engine::Curve::Ease(0, 1), yReturnCurve{"0:0 0.7:1.12 1:1"},
                yReturnCurveWhenAboveTarget_ = xReturnCurve, xIntroMove{"0:0 0.5:1"},
                yIntroMove{"0:0 0.25:0.5 0.5:0 0.65:0.18 0.8:0"};
  float positionOffsetForIntro_ = 1.5f, introWobbleTime_ = 1.2f, introWobbleDelay = 0.8f;

  std::vector<std::unique_ptr<NutrientPiece>> nutrientPool_;
  HeldTouch panState_;
  Vector3 originalPosition_, releasePosition_, prevFrameShakeVector_;
  float shakeValue_ = 0, returnTimer_ = 1.1f, returnTime_ = 0.3f, shakeCooldown_ = 0, introAnimTimer_ = 0,
        sinceShakeAudio_ = 1, lidOpen_ = 0;
};

}  // namespace Greenvat
