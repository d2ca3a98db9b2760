/*
 * Declares the toy box and its four parts: the lid, the shooter, the recycler and the particles.
 * The box holds the parts by value and keeps two lists, the toys waiting inside and the toys out
 * in the room. The shooter and the recycler each have a pointer back to the box and a list of the
 * toys they are busy with. A toy on its way back sits in the recycler's list, and the box counts
 * it as available already.
 */
#pragma once
// A box full of toys. Held open it spits them out one after another, a tap gets one; what lies about unused
// hops back in.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/kitchen/toys/KitchenToy.h"
#include "modules/Creakhall/kitchen/toys/KitchenToyDispenserLid.h"
#include "toolkit/screen/AspectRatioMover.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Creakhall {

// Declared ahead because the parts below point back to the box, while the box contains them by
// value and so has to be defined after them.
class KitchenToyDispenser;
using KitchenToys = std::vector<engine::Ref<KitchenToy>>;

// Toys fly along a line into the room, and are solid once they are there.
class KitchenToyDispenserShooter : public Toolkit::SubComponent {
 public:
  static constexpr float SHOOT_SPEED = 28, SHOOT_VARIANCE = 3, SHOOT_ANGULAR_SPEED = 720,
                         SHOOT_HEIGHT_VARIANCE = 0.4f;
  void Fields(engine::FieldVisitor& f) override {
    f("shootDirection", shootDirection), f("shotSpline", shotSpline);
  }
  void Init() override;
  void Tick() override;
  void ShootToy(KitchenToy& toy);

 private:
  engine::Ref<engine::SceneObject> shootDirection;
  engine::Ref<Toolkit::RudizazevaSpline> shotSpline;
  KitchenToyDispenser* dispenser_ = nullptr;
  KitchenToys shootKitchenToys_;
};

class KitchenToyDispencerRecycler : public Toolkit::SubComponent {
 public:
  enum class ResycleType { Jump, Scale, None };
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Tick() override;
  void Add(KitchenToy& toy);
  int Count() const { return static_cast<int>(recycleList_.size()); }
  float RecycleTime() const;

 private:
  // Start place and time are kept for each toy, so toys added at different moments can be at
  // different points of their way back.
  struct ToyRecycle {
    engine::Ref<KitchenToy> toy;
    engine::Vector3 startPos;
    double timestamp;
    float xVelocity;
  };
  void Move(const ToyRecycle& entry, float share) const;
  ResycleType recycleType = ResycleType::Jump;
  engine::Ref<Toolkit::RudizazevaSpline> jumpOfSpline;
  engine::Curve jumpProggress = engine::Curve::Linear(0, 1);
  KitchenToyDispenser* dispenser_ = nullptr;
  std::vector<ToyRecycle> recycleList_;
};

class KitchenToyDispenserParticles : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("toyShootOutParticle", toyShootOutParticle), f("toySpitParticle", toySpitParticle);
  }
  void Tick() override;
  void Spit(bool spits) const;
  void PlayToyShootOut() const;  // it is out of toys
  // Puts a delay on the list rather than playing anything here; several can wait at once. The
  // overload without a delay is const and leaves the list alone.
  void PlayToyShootOut(float delay) { delays_.push_back(delay); }

 private:
  engine::Ref<engine::ParticleSystem> toyShootOutParticle, toySpitParticle;
  std::vector<float> delays_;
};

class KitchenToyDispenser : public Toolkit::MasterBehaviour {
 public:
  static constexpr int AVAILABLE_POOL_SIZE = 11, MAX_TOYS_IN_SCENE = 30;
  static constexpr float SHOOT_INTERVALL_MACHINEGUN = 0.1f;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void Unsetup() override;

  void Register(KitchenToy& toy);
  void RecycleToy(KitchenToy& toy);
  void AddToQueue(KitchenToy& toy, bool animate);
  void AddToActive(KitchenToy& toy) { activeToys_.emplace_back(&toy); }
  void CleanPlayArea();
  engine::Ref<KitchenToy> GetToy(ToyShapeEnum toyShape);  // out of the box, if need be; none: there is none
  const KitchenToys& GetActiveToys() const { return activeToys_; }
  // Includes toys still on their way back, so this can be above zero while disabledToys_ is empty.
  int NumbAvalableToysInQueue() const { return static_cast<int>(disabledToys_.size()) + recycler.Count(); }
  int NumbActiveRecycableToys() const;
  // Toys that can be recycled do not use up the limit. With 25 active toys, 4 of them recyclable,
  // 30 + 4 - 25 leaves 9 to shoot.
  int NumbToysLeftToShootOut() const {
    return MAX_TOYS_IN_SCENE + NumbActiveRecycableToys() - static_cast<int>(activeToys_.size());
  }
  bool CanShoot() const;
  engine::Ref<KitchenToy> ShootToy();  // none: it can't

  KitchenToyDispenserLid lid;
  KitchenToyDispenserShooter shooter;
  KitchenToyDispencerRecycler recycler;
  KitchenToyDispenserParticles particles;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnBeat();
  void PlaceToyCollider() const;
  void TakeBackSwallowed();
  void TriggerRecycle();
  float ShootInterval() const;
  // Needs both the angle and the finger: a lid that a tap has thrown open is past SHOOT_ROTATION
  // too, but its status is Tap, not Touch.
  bool IsHeldOpen() const { return lid.IsOpen() && lid.IsTouch(); }
  engine::Ref<KitchenToy> RemoveFromQueueAt(size_t index);
  engine::Ref<Toolkit::AspectRatioPositioner> positioner;
  engine::Ref<engine::SceneObject> toyCollider;  // what toys and blobs bump into
  engine::Curve shootOutFrequency{"0:4 1:2 2.7:1"};
  engine::Ref<engine::Collider3D> lidCollider_;
  KitchenToys disabledToys_, activeToys_;
  engine::Ref<Toolkit::STTouch> lidTouch_;
  AudioManager::Source source_;
  bool isShotAchievement_ = false;
  double shootTimeStamp_ = 0;
  engine::Listening heard_;
};

}  // namespace Creakhall
