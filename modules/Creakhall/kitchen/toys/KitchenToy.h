#pragma once
// What lies about in the kitchen, and can be dragged, thrown, and held by blobs. Blobs and trunks are toys,
// too, so that others can hold them.
#include "engine/physics2d/Joints2D.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/KitchenShapes.h"
#include "toolkit/dragging/ObjectDragger.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class KitchenMonsterTentacle;
class KitchenNodeMonster;
class KitchenToysManager;
struct KitchenNodeMonsterGroup;

class KitchenToy : public Toolkit::MasterBehaviour,
                   public Toolkit::IDraggable,
                   public engine::IContact2DHandler {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using ObjectDragger = Toolkit::ObjectDragger;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnContactBegin(const engine::Contact2D& contact) override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragUpdate(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;

  virtual void OnToyImpact(bool /*pulled*/) {}  // something went off beside it, or a blob lost it
  virtual void OnRecycle() {}                   // back in the box
  virtual void OnShootOut() {}                  // and out again
  void OnImpactToyGroupGroup();                 // also for all that its blobs hold

  // --- Who holds it
  void ConnectToJoint(engine::Ref<engine::Joint2D> joint, KitchenNodeMonster& holder,
                      KitchenMonsterTentacle& tentacle);
  void ReleaseFromJoint(KitchenNodeMonster& holder, KitchenMonsterTentacle& tentacle, bool pulled);
  void DisconnectFromJoints();  // from all of them, and it flies off
  bool IsGrabbed() const { return !connectedNodes.empty(); }
  bool IsPulledBy(const KitchenMonsterTentacle& tentacle) const;  // it, or somebody else who holds it
  bool IsGrabbable() const { return releaseTimer_ < 0; }
  bool IsNode() const { return node != nullptr; }
  bool HasTouch() const;
  void GrabTick(KitchenToy& grabbing);  // every frame, while one of them reaches for the other
  bool IsAvailableForRecycling() const;

  void OnShapeChange();  // it has other colliders now
  void EnableColliders(bool enable) const;
  engine::Collider2D& Collider() const { return *collider_; }
  engine::Rigidbody2D& Body() const { return *rigidbody_; }
  void DropShadow();

  std::shared_ptr<KitchenNodeMonsterGroup> group;  // of the blobs that hold it; may be none
  engine::Ref<KitchenNodeMonster> node;            // none: a mere thing
  std::vector<engine::Ref<KitchenNodeMonster>> connectedNodes;
  std::vector<engine::Ref<KitchenMonsterTentacle>> connectedTentacles;  // the same order
  JointType jointType = JointType::FixedJoint;
  ToyShapeEnum toyShape = ToyShapeEnum::None;
  bool isDispensible = false;

 protected:
  engine::Ref<engine::SceneObject> graphicsPivot;

 private:
  // Runs from its start until it is stopped; -1 while it doesn't.
  struct Clock {
    float time = -1;
    bool IsRunning() const { return time >= 0; }
    void Start() { time = 0; }
    void Stop() { time = -1; }
    float Advance();
  };
  void OnGrabStart();
  void OnGrabEnd();
  void ShowShadow();
  void Dance();
  void PlayCollision(const engine::Contact2D& contact);
  void PlaySwoosh() const;
  void CountTaps();
  Vector3 ScaleOffset();

  engine::Ref<engine::Collider2D> collider_;
  std::vector<engine::Ref<engine::Collider2D>> colliders_;
  engine::Ref<engine::Rigidbody2D> rigidbody_;
  engine::Ref<engine::TargetJoint2D> dragJoint_;
  float originalFrequency_ = 0;
  Toolkit::Shadow* shadow_ = nullptr;
  engine::Ref<KitchenToysManager> toyManager_;
  std::vector<engine::Ref<engine::Joint2D>> joints_;  // the same order as the two above

  Clock onCollisionAnimationTime_, touchAnimationTime_, touchReleaseAnimationTime_, grabAnimationTime_,
      grabReleaseAnimationTime_;
  Vector3 touchScale_, grabScale_, originalGraphicsLocalScale_;
  engine::Quaternion originalGraphicsLocalRotation_;
  float bobbingWeight_ = 0, bobbingLerpedSign_ = 1;
  Vector2 centerOfMassOffset;
  float collisionScaleFactor = 1;
  bool canDance = true;
  KitchenMonsterCollisionType collisionType = KitchenMonsterCollisionType::None;
  AudioManager::Effect collisionSoundEffect, pickUpSoundEffect, releaseSoundEffect;  // none: of its kind

  bool hasTouch_ = false, swooshTriggered_ = false;
  double lastSoundEffectTriggerTime_ = -1, lastTapTime_ = -1;
  int tapCount_ = 0;
  float releaseTimer_ = -1, grabbingTime_ = 0;
  bool isGrabbing_ = false, isGrabbingTarget_ = false;
  engine::Ref<KitchenToy> grabbingToy_;
};

// How toys feel, and how many of them are heard at once.
class KitchenToysManager : public Toolkit::MasterBehaviour {
 public:
  static constexpr int MAX_COLLISIONS_PER_SECOND = 15;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<KitchenToy> GetToy(const engine::Collider2D& collider) const;  // none: it is no toy
  void PlayLimitedCollisionEffect(const AudioManager::Effect& effect, float volume,
                                  const engine::SceneObject& place);

  Toolkit::Vector2AnimationCurve onTouchPressScaleCurve, onTouchPressWhenGrabbedScaleCurve,
      onCollisionScaleCurve, onGrabScaleCurve;
  engine::Curve onTouchReleaseScaleCurve{"0:1 0.12:-0.6 0.25:0.3 0.4:0"},
      onGrabReleaseScaleCurve{"0:1 0.12:-0.5 0.3:0"}, bobbingRotationCurve{"0:-9 0.45:9 0.9:-9 loop"},
      soundToVelocityCurve{"0:0 2:0 6:0.4 25:1"};

 private:
  int availableCollisions_ = MAX_COLLISIONS_PER_SECOND;
  float resetCollisionCounterTimer_ = 0;
};

}  // namespace Creakhall
