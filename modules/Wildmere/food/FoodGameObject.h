#pragma once
// Food: it grows on the land or swims in its water, the child collects it and throws it to the animals.
#include <memory>

#include "engine/render/Renderer.h"
#include "modules/Wildmere/food/FoodCategory.h"
#include "modules/Wildmere/land/CollisionRefObject.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/touch/STTouch.h"

namespace Wildmere {

class BioSphere;
class FoodGameObject;
class NatureSegment;
class SubFoilageHabitat;
class TerrestrialBehaviour;

enum class FoodState { Grow, Droped, Droping, Draging, Absorbing };

// A food's circle on the map.
class FoodCollsionObject final : public CollisionRefObject {
 public:
  FoodCollsionObject(FoodGameObject& food, CollisionRef ref, float radius, Vector2 position)
      : CollisionRefObject(ref, radius, position), FoodGO(food) {}
  FoodGameObject& FoodGO;
};

class FoodGameObject : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Start(); }
  void OnFrame() override;

  void InitGrow(BioSphere& bs);
  void InitDrag();
  // The finger that holds it; without one it falls, as the finger moved it.
  void Continue(Toolkit::STTouch* touch);
  void Release();                                // back into its box
  void OnTouchRelease(Toolkit::STTouch& touch);  // somebody tapped it
  void KillMe();
  void FinishEating();
  void DoShake() { shakeTimer_ = kShakeTime; }
  void AnimateChew(float share, bool love);
  bool IsDroped() const { return state == FoodState::Droped; }
  bool Feedable() const;
  bool Dying() const { return dieFlag_; }
  Vector3 EatingPosition() const { return Owner().Position() + EatOffset; }
  void MoveTowards(const Vector3& mouth, float distance);

  float Radius = 0.3f;
  FoodCategory Category = FoodCategory::Mushroom;
  bool TreeHugger = false;  // grows at the foot of trees
  bool WaterFood = false;
  float MinWaterDepth = 1.2f;
  bool DropedFish = false;  // the child gave it back to the water
  const SubFoilageHabitat* OriginHabitat = nullptr;
  engine::Ref<TerrestrialBehaviour> Eater;
  Vector3 EatOffset;
  Vector2 TouchPos;

 private:
  virtual void DestroyMe();
  static constexpr float kShakeTime = 0.58f, kPop = 0.62f;
  void Start();
  // --- Growing
  void Grow();
  void Swim();
  void MoveOn();
  void UpdateDepth();
  void ComputeEatOffset();
  void RecalculateDir(float heading);
  void PlaceCollision(const Vector3& p);
  bool CheckPos(const Vector3& p) const;  // true: blocked
  bool TryPlaceCollision(const Vector3& p);
  void LeaveGround();
  // --- Lying, falling, held, collected
  void Lie();
  void Fall();
  void Land();
  void FollowFinger();
  Vector3 GetTouchTarget(const Vector3& previous) const;
  void FlyToCamera();
  void PrepareFall();
  void DoFishDrop();
  void SplashAt(const Vector3& at) const;
  void Shake();
  void EatUpdate();
  void ShowLight(float seconds);
  engine::SceneObject& Eye() const;  // the camera on the ground
  void ShowMesh(const engine::Ref<engine::Mesh>& mesh);

  engine::Ref<engine::Mesh> DropedMesh, orgMesh_;
  bool DropedOnSide = false;
  engine::Ref<Toolkit::DeviceLockFilter> SmallScreenFilter;
  engine::Color color{1, 1, 1, 1};

  FoodState state = FoodState::Grow;
  engine::Ref<engine::MeshRenderer> rend_;
  engine::Ref<NatureSegment> segment_;
  engine::Listening ground_;  // to its changes
  std::unique_ptr<FoodCollsionObject> collsionObject_;
  BioSphere* bioSphere_ = nullptr;
  engine::Ref<Toolkit::SASource> eatFoodLoop_;
  bool started_ = false, introFlag_ = false, dieFlag_ = false, eatFlag_ = false;
  float time = 0, holdTime_ = 0, dieTime_ = 0, dropingTime_ = 0.21f;
  float height_ = 0, floorOffset_ = 0, lit_ = 0;
  float shakeTimer_ = 0, dropedTimer_ = 0, TimeSinceDroped = 0;
  Vector3 targetP_, dragInertia_, orgPos_, initialTargetPos_;
  Quaternion orgRot_, targetRot_;

  // Of a fish.
  enum class Turning { Straight, Right, Left } tureMode = Turning::Straight;
  float baseRot_ = 0, turnTimer_ = 0, tureStateTime_ = 0;
  static constexpr float speed = 0.05f;  // a frame
  int stuckFrames_ = 0;
  Vector3 dir_, spawnPos_;
  Quaternion dirRot_;
};

}  // namespace Wildmere
