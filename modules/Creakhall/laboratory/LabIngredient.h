/*
 * LabThing does the work common to carried things: it remembers who drags it, sets the drag of the
 * body, plays sounds and ticks the shadow. LabIngredient builds on it with a state that decides
 * what a touch or a contact does, and calls the LabThing versions from its own overrides. Its
 * container and particles must be set before it grows, bursts or enters the flask, because those
 * steps use them without a check.
 */
#pragma once
// What is thrown into the flask: bodies that a finger drags out of their container. A tap tosses them there.
#include "engine/physics3d/Joints3D.h"
#include "modules/Creakhall/laboratory/Flask.h"
#include "toolkit/dragging/ObjectDragger.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"
#include "toolkit/pools/ReusePool.h"

namespace Creakhall {

class LabBaseIngredientContainer;

// What ingredients and vials share.
class LabThing : public Toolkit::MasterBehaviour,
                 public Toolkit::Reusable,
                 public Toolkit::IDraggable,
                 public engine::IContact3DHandler {
 public:
  using Vector3 = engine::Vector3;
  using ObjectDragger = Toolkit::ObjectDragger;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragUpdate(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void PrepareForRecycle();
  // True from OnDragStart until OnDragEnd or LetGo, which clear the pointer.
  bool IsDragged() const { return static_cast<bool>(objectDragger_); }
  const LabMixItem& GetMixItem() const { return mixItem; }
  engine::Rigidbody3D& Body() const { return *rigidbody_; }
  engine::Collider3D& Collider() const { return *collider_; }

 protected:
  static Flask& TheFlask();
  virtual bool HasShadow() const = 0;
  // OnDragEnd calls this on each release, taps included, before Toss has set its velocity.
  virtual void PlayThrow() const;
  void PlayCollision(float speed) const;
  void LetGo();  // whoever holds it

  LabMixItem mixItem;
  AudioManager::Effect takeEffect, throwEffect, breakEffect, collideEffect;
  engine::Curve velocityToSound{"0:0 1:0.1 8:1"};
  engine::Ref<engine::Rigidbody3D> rigidbody_;
  engine::Ref<engine::Collider3D> collider_;
  // Not owned; null while nobody holds the thing.
  ObjectDragger* objectDragger_ = nullptr;
  // Stays set until PrepareForRecycle, so picking the thing up again plays no takeEffect.
  bool dragedFromContainer_ = false;
  float dragedFromContainerTime_ = 0;

 private:
  Toolkit::OwnShadow shadow_;
};

class LabIngredient : public LabThing {
 public:
  // The usual path is Idle, Dragging, Falling, GoingInsideFlask, Disappearing. A drag straight
  // into the opening can skip Falling, and a burst goes from Falling to Disappearing.
  enum class StateEnum {
    None,
    Idle,
    Pulling,
    Dragging,
    Falling,
    GoingInsideFlask,
    BounceOffFlask,
    Disappearing
  };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void SetState(StateEnum state);
  bool IsInterestedInTouch(const Toolkit::STTouch& touch) const;
  void WaitAt(engine::SceneObject& place, float extraPush, int meshVariantIndex);
  void SetMeshVariantIndex(int index);  // below 0: any

  LabBaseIngredientContainer* container = nullptr;            // where it came from
  Toolkit::StrengthBasedParticleSystem* particles = nullptr;  // the container's

 private:
  bool HasShadow() const override { return state_ != StateEnum::Idle && state_ != StateEnum::Pulling; }
  void PlayThrow() const override;  // the faster, the higher
  void Toss();
  void GoInside();
  void GoingInsideFlaskTick(float seconds);
  void BounceOff();
  void Burst(float speed);
  std::vector<engine::Ref<engine::Mesh>> meshVariants;  // none: it always looks the same
  StateEnum state_ = StateEnum::Idle;
  // The factor multiplies only the upward speed of a toss. appearTime_ holds the seconds since
  // WaitAt while the ingredient grows, and -1 once it is done or was grabbed.
  float throwExtraPushFactor = 1, appearTime_ = -1;
  Vector3 jumpVelocity_, jumpAxisRotation_;
  float goingIntoFlaskSpeed_ = 0, goingInsideFlaskTime_ = 0;
  // Chosen once in GoInside; it selects between the hop and the pull through the throat for the
  // whole way down.
  bool doingJumpInsideFlask_ = false;
  // Shared by all ingredients, so taps on different kinds climb the same five steps, 0 to 4, and
  // then start over.
  static inline Toolkit::PerVisit<int> pressPitch_{
      0};  // each tap sounds higher than the one before, five times
};

}  // namespace Creakhall
