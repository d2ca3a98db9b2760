#pragma once
// The knife: each stroke over food cuts it in two.
#include "engine/particles/ParticleSystem.h"
#include "modules/Rollmira/cutting/SlicingToolAudioController.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/food/MeshCutter.h"
#include "toolkit/visit/Visit.h"

namespace Rollmira {

class SlicingTool final : public Tool {
 public:
  using Instance = engine::Ref<FoodInstance>;
  void Fields(engine::FieldVisitor& f) override;
  bool IsInterestedInReceivingTouchFromStation(const STTouch&) override { return true; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Init() override;
  void Tick() override;

  // The piece that lies beyond the line; none when the line misses it.
  // The middles of the new faces stand out by `bulge`.
  Instance SliceFood(const Instance& food, const Vector3& start, const Vector3& way, float bulge = 0);
  // What lies above the line is left; none when nothing is.
  Instance ShortenFood(const Instance& food, const Vector3& start, const Vector3& end);
  // True: it was too small, and is gone.
  bool CheckMinArea(const Instance& food, const engine::Plane& plane, bool checkColliderArea = false) const;

  // For developers: shows the line of each cut, and the outlines of what it leaves.
  static inline Toolkit::PerVisit<bool> debugSlicing;

 private:
  void DrawCut(const FoodInstance& food, const FoodInstance& piece, const Vector3& start, const Vector3& way);
  void TryCut(const Vector3& start, const Vector3& end, float normalizedSpeed, bool animateTrail);
  void ShowCut(Food& food, Food& piece, const Vector3& start, const Vector3& way, bool animateTrail);
  void PushApart(Food& food, Food& piece, const Vector3& way, float normalizedSpeed) const;
  static void ShowInside(FoodInstance& food, FoodInstance& piece, const engine::Vector2& normal);
  static Vector3 TakeHalf(FoodInstance& food, const engine::Ref<engine::Mesh>& half);
  void SplitAttachments(FoodInstance& food, FoodInstance& piece, const Vector3& start,
                        const Vector3& way) const;
  // Stems, leaves and bones fly off when the knife meets them; inner ones stay the first time.
  bool SliceTrashFood(FoodInstance& food, const Instance& trash, const Vector3& start,
                      const Vector3& way) const;
  void MoveKnife();
  void FlyTrail();
  engine::Curve cuttingSpeedToStrengthCurve = engine::Curve::Linear(0, 1);
  engine::Ref<engine::SceneObject> knife;  // follows the stroke
  engine::Ref<engine::ParticleSystem> sliceActionParticles;
  engine::Ref<engine::ParticleSystem> burst_;  // a copy of those
  SlicingToolAudioController audioController;
  Toolkit::MeshCutter cutter_;
  float sliceSpeed_ = 0, lastCutTime_ = -1, knifeTime_ = -1;
  bool slicedFromTouch_ = false;
  bool doCutFromFoodTouchDrag_ = false;  // the finger wanted to draw food, and went on as a knife
  Vector3 sliceTrailStartPos_, sliceTrailTarget_;
  float sliceTrailAnimationTime_ = -1;
  Vector3 knifeHome_, knifeTarget_;
  engine::Quaternion knifeRotation_;
  bool knifeKnown_ = false;
};

}  // namespace Rollmira
