#pragma once
// Food for plants, in something that is turned over and shaken. It goes back to its place on the shelf.
#include <memory>
#include <vector>

#include "engine/animation/Curve.h"
#include "modules/Greenvat/loop/UpdateManager.h"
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
  bool IsHeld() const { return _panState && _panState->IsHeld(); }
  Vector3 Opening() const { return Owner().TransformPoint({0, height, 0}); }

  const std::vector<std::unique_ptr<NutrientPiece>>& Pieces() const { return _nutrientPool; }

  engine::Event<float> OnShake;  // it has landed on the shelf, so hard

 private:
  void LetGo();
  void Drag(float seconds);
  void Return(float seconds);
  void Rest(float seconds);
  void SpawnPiece();
  NutrientPiece& FreePiece();
  void PointUp(const Vector3& up);

  NutrientType nutrientType = NutrientType::Manure;
  engine::Ref<engine::SceneObject> nutrientPrefab;
  int audioIndex = 1;
  float height = 3, touchRadius = 1.7f;
  float shakeThreshold = 2, dragSpeed = 25, flipSpeed = 10, returnSpeed = 10, scaleUpWhenDraggingSpeed = 5,
        dragSize = 1.08f, shelfShakeWhenReturn = 0.2f;
  engine::Curve xReturnCurve = engine::Curve::Ease(0, 1), yReturnCurve{"0:0 0.7:1.12 1:1"},
                yReturnCurveWhenAboveTarget = xReturnCurve, xIntroMove{"0:0 0.5:1"},
                yIntroMove{"0:0 0.25:0.5 0.5:0 0.65:0.18 0.8:0"};
  float positionOffsetForIntro = 1.5f, introWobbleTime = 1.2f, introWobbleDelay = 0.8f;

  std::vector<std::unique_ptr<NutrientPiece>> _nutrientPool;
  HeldTouch _panState;
  Vector3 _originalPosition, _releasePosition, _prevFrameShakeVector;
  float _shakeValue = 0, _returnTimer = 1.1f, _returnTime = 0.3f, _shakeCooldown = 0, _introAnimTimer = 0,
        _sinceShakeAudio = 1;
};

}  // namespace Greenvat
