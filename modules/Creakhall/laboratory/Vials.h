#pragma once
// Liquids hang from arms above the table. Held over the flask a vial turns upside down and pours; thrown, it
// breaks.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/laboratory/LabContainers.h"
#include "modules/Creakhall/laboratory/TubeRigs.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class VialSpawner;

// What runs out of a vial. It belongs to the flask's opening: when the vial is taken away, the rest of it sinks
// in.
class VialSpiller : public engine::Component {
 public:
  void SetTargetVial(const engine::Ref<engine::SceneObject>& spout, const engine::Color& color);
  void Stop();
  void OnStart() override { Owner().SetParent(nullptr); }  // it doesn't swing with the vial
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> spout_;  // none: it doesn't run
  bool followsVial_ = false;
};

class Vial : public LabThing {
 public:
  static constexpr float INVULNERABLE_TIME = 0.5f;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void FixedTick() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragUpdate(const Vector3& dragPosition, ObjectDragger& dragger) override;
  std::optional<Vector3> HangsBy() const override { return spillPivot->LocalPosition(); }
  void Restart(VialSpawner& spawner);        // full, and on its arm
  void ResetMixing() { hasMixed_ = false; }  // the flask is empty again
  void Disappear();
  engine::Color GetColor() const;  // the emptier, the whiter
  bool IsFree() const { return !IsDragged() && !vialSpawner_; }

 private:
  bool HasShadow() const override { return !vialSpawner_; }
  void TurnOver();
  void Pour();
  engine::Ref<engine::SceneObject> liquid, spillPivot;
  engine::Ref<VialSpiller> stream;
  float pourSpeed = 0.22f;  // of the flask, a second
  engine::Ref<VialSpawner> vialSpawner_;
  Vector3 draggingPos_;
  float amount_ = Flask::kShareOfItem;
  bool hasMixed_ = false, hasPoured_ = false, isPouring_ = false, isOverFlask_ = false;
};

// All of them, also those that lie about.
class VialManager : public Toolkit::MasterBehaviour {
 public:
  static constexpr size_t kMostVials = 30;
  Vial& Get(engine::SceneObject& vialTemplate);
  void Recycle(Vial& vial);
  void Break(Vial& vial, const engine::Color& color);
  void ResetMixing() const;

 private:
  using Pool = Toolkit::ReusePool<Vial>;
  std::map<const engine::SceneObject*, std::unique_ptr<Pool>> pools_;  // by what they are made from
  std::vector<engine::Ref<Vial>> vials_;                               // that are about, the oldest first
  Toolkit::StrengthBasedParticleSystem particles_;
};

// An arm that holds one vial. Without it, it goes in behind its door and fetches a new one.
class VialSpawner : public LabBaseIngredientContainer {
 public:
  enum class State { Idle, GoingIn, GoingOut };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Explode(float strength) override;
  void DettachVial();

 private:
  void SetState(State state);
  void HangNew();
  void MoveDoor(const Toolkit::Vector2AnimationCurve& curve, float share) const;
  engine::Ref<engine::HingeJoint3D> joint;
  engine::Ref<engine::SceneObject> arm, door, vialTemplate;
  engine::Ref<TubeSupport> support;  // reaches from the arm to the vial
  engine::Curve inOutCurve{"ease 0 1 0.45"};
  Toolkit::Vector2AnimationCurve doorOpenCurve, doorCloseCurve;  // along and up
  Vector3 outPosition_, inPosition_, doorOriginalLocalPosition_;
  engine::Ref<Vial> vial_;
  State state_ = State::Idle;
  float stateTime_ = 0;
};

}  // namespace Creakhall
