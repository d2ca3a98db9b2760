#pragma once
// Three plates: one before each traveller and one before the child. A plate that waits finds what is put on
// it; in the meal it hands that over to be eaten.
#include "modules/Creakhall/topfloor/TopFloor.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

enum class TopFloorPlateObjectType { None, Glass, Fruit, Nut };
inline std::span<const engine::EnumName> EnumNames(TopFloorPlateObjectType) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Glass", 1}, {"Fruit", 2}, {"Nut", 3}};
  return names;
}

// What can be served.
class ITopFloorPlateObject {
 public:
  virtual ~ITopFloorPlateObject() = default;
  virtual bool IsItemReady() const = 0;
  virtual bool IsTouched() const = 0;
  virtual engine::SceneObject& GetAnimatedTransform() = 0;   // where it is bitten
  virtual engine::SceneObject& GetEyesPivotTransform() = 0;  // what is looked at while it is eaten
  virtual void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) = 0;
  virtual void StopConsuming() = 0;
};

class TopFloorPlate : public Toolkit::MasterBehaviour {
 public:
  enum class State { None, WaitingForObject, ReceivedObject, Served, Consuming };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouch(const Toolkit::TouchList& touches);

  void SetWaitingForObjects(bool isWaiting);  // one that was served stays so until the meal
  void SetPlateObject(ITopFloorPlateObject& object);
  void StartEndSequence() { SetState(State::Consuming); }
  void StartEating();
  void StopEndSequence();
  void SetRingInAir(bool inAir);
  bool ItemReadyAndDown() const {
    return _plateObject && _plateObject->IsItemReady() && !_plateObject->IsTouched();
  }
  ITopFloorPlateObject* GetPlateObject() const { return _plateObject; }
  engine::Bounds GetBounds() const { return collider_->GetBounds(); }

 private:
  void SetState(State state);
  void Look();
  void Glow(float seconds);
  void MoveRing(float seconds);
  bool IsHittingPlate(const STTouch& touch) const;
  engine::Ref<engine::SceneObject> hoveringRingPivot, eatingPivot;
  engine::Ref<engine::SpriteRenderer> haloRenderer;
  engine::Color waitingColor{0.55f, 0.75f, 1, 0.7f}, acceptedColor{1, 0.85f, 0.35f, 0.9f};
  engine::Curve acceptScale{"0:1 0.12:1.16 0.25:0.95 0.4:1.04"}, ringHeightCurve{"0:0.06 0.3:0.3 1:1.5"};
  int notePitch = 0;
  bool autoConsume = true;  // the child eats by hand

  engine::Ref<engine::Collider3D> collider_;
  ITopFloorPlateObject* _plateObject = nullptr;
  State currState = State::None;
  engine::Color halo_{1, 1, 1, 0};
  Vector3 initScale_;
  float acceptTime = 0, pressTime_ = 1, ringTime_ = 0;
  bool ringInAir = false;
  std::vector<engine::Ref<STTouch>> touches_;
  engine::Ref<engine::ParticleSystem> eatingParticles_;
};

class TopFloorPlateManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("plates", plates); }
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
    Each([](TopFloorPlate& plate) { plate.StopEndSequence(); });
  }
  void PlatesLifting() {
    Each([](TopFloorPlate& plate) { plate.SetRingInAir(true); });
  }
  void PlateLanded(size_t plate) { plates.at(plate)->SetRingInAir(false); }
  bool ArePlatesReady() const { return readyTime > READY_TIME; }  // served, and left alone for a while
  engine::Vector3 GetPlateAt(const engine::Vector3& position,
                             float radius) const;  // on top of the plate that is there
  std::vector<engine::Ref<TopFloorPlate>> plates;  // of the left traveller, the right one, and the child

 private:
  static constexpr float READY_TIME = 2;
  template <class F>
  void Each(const F& call) {
    for (const engine::Ref<TopFloorPlate>& plate : plates) call(*plate);
  }
  void OnTouch(const Toolkit::TouchList& touches) {
    Each([&](TopFloorPlate& plate) { plate.OnTouch(touches); });
  }
  float readyTime = 0;
};

}  // namespace Creakhall
