#pragma once
// What the doctor works with. A tool slides onto the stage, tells when its step is done, and leaves when it
// is told to.
#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"
#include "modules/Critterdoc/Puppet.h"
#include "modules/Critterdoc/VirtualTouch.h"

namespace Critterdoc {

class Tool : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  bool CanBeTouched() const override { return !busy_; }
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override { finger_ = touch.position; }
  void OnTouchFinish(const VTouch& touch) override;
  virtual void FinishThis();
  engine::Event<> CorrectCallback;

 protected:
  void Done();  // once
  engine::Routine Glide(engine::Vector3 to, float angle, float seconds);
  engine::Vector3 home_;
  engine::Vector2 finger_;
  bool busy_ = false, isPicked_ = false;
  engine::Ref<engine::AudioClip> pickSound, correctSound, cancelSound;

 private:
  bool done_ = false;
  float rested_ = 0;
};

// Is put in its place. Dropped elsewhere, it returns to where it lay.
class DragDropObject : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchFinish(const VTouch& touch) override;
  void FinishThis() override;

 private:
  engine::Routine MoveToGoalPos();
  engine::Ref<engine::SceneObject> moveToTransform;  // what it covers
  float distToHitGoal = 1;
  bool staysOn = false;
};

// Flies about until it is caught.
class Flyer : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  float range = 0.4f, speed = 1;
};

// A tap bursts it.
class Bubble : public Flyer {
 public:
  void OnTouchBegin(const VTouch& touch) override;
  void FinishThis() override {}

 private:
  engine::Routine Burst();
};

// Is carried into a jar, where it stays, or to a mouth that spits it far away.
class LeguanFly : public Flyer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  void FinishThis() override {}

 private:
  void ShowEater(const char* mood) const;  // whose mouth it is, if it is one
  engine::Routine MoveToGoalPos();
  engine::Ref<engine::SceneObject> moveToTransform;
  bool staysThere = false;
};

// An animal that lies on its back is rolled over. Let go too early, it rocks back.
class TurnOver : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { isPicked_ = false; }
  void FinishThis() override {}

 private:
  engine::Ref<Puppet> animal;
  float angle_ = 180;
};

// Each push of an end toward the middle loosens the knot a little.
class Knot : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { isPicked_ = false; }
  void FinishThis() override {}

 private:
  std::vector<engine::Ref<engine::SceneObject>> knots;  // ever looser
  engine::Ref<Puppet> animal;
  size_t currentStep_ = 0;
};

// Something on the animal that wears off with treatment.
class DirtSpots : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("power", power), f("radius", radius); }
  void OnStart() override { full_ = power; }
  bool IsGone() const { return power <= 0; }
  bool IsNear(engine::Vector2 point) const {
    return engine::Distance(Owner().Position().XY(), point) < radius;
  }
  bool ModPower(float by);  // true when it has just gone

 private:
  float power = 2.5f, radius = 0.75f, full_ = 1;
};

// Rubs its spots away: a swab, a brush, cream.
class Cotton : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  std::vector<engine::Ref<DirtSpots>> spots;
  engine::Vector2 tip;
};

// Drips for as long as it is held.
class FlaskNew : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  struct Drop {
    engine::Ref<engine::SceneObject> object;
    float speed = 0;
  };
  bool Falls(Drop& drop);
  std::vector<engine::Ref<DirtSpots>> spots;
  engine::Ref<engine::SceneObject> drop;
  engine::Vector2 tip;
  float liquidDelay = 0.25f, next_ = 0;
  std::vector<Drop> drops_;
};

}  // namespace Critterdoc
