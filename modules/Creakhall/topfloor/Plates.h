/*
 * Ties together what can be served, the plates that take it, and the manager that speaks to the
 * plates as one. A served thing implements ITopFloorPlateObject, and a plate holds a plain pointer
 * to it and asks it whether it is ready or under a finger. The manager passes calls and touches on
 * to each plate in its list, or finds a single plate by its target. It also keeps the looks the
 * plates share, such as halo gradients and scale curves, and a clock that tells how long the
 * plates have been ready.
 */
#pragma once
// Three plates: one before each traveller and one before the child. A plate that waits finds what is put on
// it; in the meal it hands that over to be eaten.
#include "modules/Creakhall/topfloor/TopFloor.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

enum class TopFloorPlateTarget { None, LeftTraveller, RightTraveller, Player };

// PlateObjectInfo pairs each kind with an eating pivot, so a new kind needs an entry in
// plateObjectInfos as well as a value here.
enum class TopFloorPlateObjectType { None, Glass, Fruit, Nut };

// What can be served.
class ITopFloorPlateObject {
 public:
  virtual ~ITopFloorPlateObject() = default;
  virtual bool IsItemReady() const = 0;
  virtual bool IsTouched() const = 0;
  virtual engine::SceneObject& GetAnimatedTransform() = 0;   // where it is bitten
  virtual engine::SceneObject& GetEyesPivotTransform() = 0;  // what is looked at while it is eaten
  // A factor, so 1 leaves the particles at their own size. An object overrides it when its bites
  // should look bigger or smaller.
  virtual float GetEatingParticlesScale() const { return 1; }
  virtual void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) = 0;
  virtual void StopConsuming() = 0;
  virtual TopFloorPlateObjectType GetPlateObjectType() const = 0;
};

class TopFloorPlateManager;

class TopFloorPlate : public Toolkit::MasterBehaviour {
 public:
  // Served: its object was handed over by a puzzle, and stays until the meal.
  enum class State { None, WaitingForObject, ReceivedObjectAndWaitingForConsumption, Consuming, Served };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnTouch(const Toolkit::TouchList& touches);

  void SetWaitingForObjects(bool isWaiting);
  // Takes a reference, so the caller must have an object to give. GetPlateObject answers with a
  // pointer, which is null while the plate is empty.
  void SetPlateObject(ITopFloorPlateObject& object);
  void StartEndSequence();
  void StartEating();
  void StopEndSequence();
  void PlateLanding();
  void PlateLifting(bool skipAnimation);
  // The null test has to come first, as the other two call into the object. A ready item that is
  // still held by a finger does not count: IsTouched makes this false until it is let go.
  bool ItemReadyAndDown() const {
    return plateObject_ && plateObject_->IsItemReady() && !plateObject_->IsTouched();
  }
  ITopFloorPlateObject* GetPlateObject() const { return plateObject_; }
  // Goes straight through collider_, so it can be asked once that is set and not before.
  engine::Bounds GetBounds() const { return collider_->GetBounds(); }
  engine::Ref<engine::SceneObject> hoveringRingPivot;
  TopFloorPlateTarget plateTarget = TopFloorPlateTarget::None;

 private:
  static constexpr float CAST_RADIUS = 1, TOUCH_DISTANCE = 0.3f, ACCEPT_SCALE_TIME = 0.4f, HOVER_TIME = 0.2f;
  // Where it is eaten.
  struct PlateObjectInfo {
    engine::Ref<engine::SceneObject> eatingPivot;
    TopFloorPlateObjectType objectType = TopFloorPlateObjectType::None;
    void Fields(engine::FieldVisitor& f) { f("eatingPivot", eatingPivot), f("objectType", objectType); }
  };
  void SetState(State state);
  ITopFloorPlateObject* GetOverlappingReadyPlateObject() const;
  void Look();
  void Scale(float seconds);
  void Glow(float seconds);
  void GlowFromStateToState(float seconds);
  void ShowHalos(const engine::Color& small, const engine::Color& big);
  void ColourRing(float seconds);
  bool IsHittingPlate(const STTouch& touch) const;
  engine::Ref<engine::Renderer> hoveringRingRender;
  engine::Ref<engine::SpriteRenderer> haloSmallRenderer, haloBigRenderer;
  std::vector<PlateObjectInfo> plateObjectInfos;
  int notePitch = 0;

  engine::Ref<engine::Collider3D> collider_;
  // A plain pointer does not keep the object alive. Whatever destroys a served object has to see
  // that no plate still points to it.
  ITopFloorPlateObject* plateObject_ = nullptr;
  State currState_ = State::None, prevState_ = State::None;
  Vector3 initScale_;
  float haloAnimTime_ = -1, introHaloAnimTime_ = -1;  // shares; below 0: idle
  float acceptTime_ = 0, hovertime_ = 0, ringColorTime_ = 0, particlesEndTimer_ = -1;
  bool ringInAir_ = false, animateHover_ = false;
  std::vector<engine::Ref<STTouch>> touches_;
  engine::Ref<engine::ParticleSystem> eatingParticles_;  // of travellers
  engine::Ref<engine::SceneObject> particlesTarget_;
  Vector3 particlesScale_;
};

class TopFloorPlateManager : public Toolkit::MasterBehaviour {
 public:
  // The light of both halos, from one state to another.
  struct HaloGradiants {
    // One gradient serves both halos, while small and big are separate curves, so the two can run
    // differently over the same time.
    engine::Gradient gradiant;
    engine::Curve small = engine::Curve::Linear(0, 1), big = engine::Curve::Linear(0, 1);
    float time = 0.4f;
    void Fields(engine::FieldVisitor& f) {
      f("gradiant", gradiant), f("small", small), f("big", big), f("time", time);
    }
  };
  struct RingGradiant {
    engine::Gradient gradiant;
    engine::Curve animation = engine::Curve::Linear(0, 1);
    float time = 0.6f;
    void Fields(engine::FieldVisitor& f) {
      f("gradiant", gradiant), f("animation", animation), f("time", time);
    }
  };

  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetWaitingForObjects(bool isWaiting) {
    Each([=](TopFloorPlate& plate) { plate.SetWaitingForObjects(isWaiting); });
  }
  void StartEndSequence() {
    Each([](TopFloorPlate& plate) { plate.StartEndSequence(); });
  }
  void StartEating() {
    Each([](TopFloorPlate& plate) { plate.StartEating(); });
  }
  void StopEating() {
    // The names differ here: to stop eating is to end the whole end sequence of each plate.
    Each([](TopFloorPlate& plate) { plate.StopEndSequence(); });
  }
  void PlatesLifting(bool skipAnimation) {
    Each([=](TopFloorPlate& plate) { plate.PlateLifting(skipAnimation); });
  }
  void PlateLifting(TopFloorPlateTarget target, bool skipAnimation) {
    // GetPlate may find none for this target, and then nothing is lifted. PlatesLifting above is
    // the call for the whole list.
    if (auto plate = GetPlate(target)) plate->PlateLifting(skipAnimation);
  }
  void PlateLanded(TopFloorPlateTarget target) {
    if (auto plate = GetPlate(target)) plate->PlateLanding();
  }
  engine::Ref<TopFloorPlate> GetPlate(TopFloorPlateTarget target) const;  // may be none
  int GetNumberOfReadyPlates() const;
  // The 3 is a fixed number and not the length of plates, so it has to change together with that
  // list.
  bool AreAllPlatesReady() const { return GetNumberOfReadyPlates() == 3; }
  // Compares strictly: at exactly 2 the plates are not ready yet. AreAllPlatesReady answers for
  // this moment, this one for the time that has passed.
  bool ArePlatesReady() const { return readyTime_ > READY_TIME; }  // and left alone for a while
  engine::Vector3 GetPlateAt(const engine::Vector3& position,
                             float radius) const;  // on top of the plate that is there
  std::vector<engine::Ref<TopFloorPlate>> plates;  // of the left traveller, the right one, and the child

  Toolkit::Vector3AnimationCurve acceptScale, hoverScale;  // factors, over 0..1
  RingGradiant floatingRing;
  // White with alpha 0, so a halo or ring of this colour cannot be seen.
  engine::Color inActive{1, 1, 1, 0};
  HaloGradiants intro, inActiveToWaiting, inActiveToAccepted, waitingToAccepted, acceptedToInActive,
      waitingToInActive;

 private:
  static constexpr float READY_TIME = 2;
  template <class F>
  void Each(const F& call) {
    // Each entry is dereferenced without a test, so plates must not hold an empty reference.
    for (const engine::Ref<TopFloorPlate>& plate : plates) call(*plate);
  }
  void OnTouch(const Toolkit::TouchList& touches) {
    Each([&](TopFloorPlate& plate) { plate.OnTouch(touches); });
  }
  float readyTime_ = 0;
};

}  // namespace Creakhall
