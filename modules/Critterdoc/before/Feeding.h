#pragma once
// The healed animal is hungry. It bites what comes near its mouth; when all is eaten it goes to sleep.
#include "engine/audio/AudioClip.h"
#include "modules/Critterdoc/before/Puppet.h"
#include "modules/Critterdoc/before/VirtualTouch.h"

namespace Before {

// Its children are what it looks like, bite by bite. Let go, it falls to the ground.
class Food : public Touchable_Abstract {
 public:
  void OnStart() override { floor_ = Owner().Position().y; }
  void OnFrame() override;
  void OnTouchBegin(const VTouch& touch) override {
    held_ = true;
    finger_ = touch.position;
  }
  void OnTouchMove(const VTouch& touch) override { finger_ = touch.position; }
  void OnTouchFinish(const VTouch&) override {
    held_ = false;
    speed_ = 0;
  }
  bool IsHeld() const { return held_; }
  bool EatFood();  // true when nothing is left

 private:
  engine::Vector2 finger_;
  float floor_ = 0, speed_ = 0;
  int bites_ = 0;
  bool held_ = false;
};

class Feed_Scene : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Routine OfferFood(engine::Ref<Food> food);
  engine::Routine GoToCharSel();
  std::vector<engine::Ref<engine::SceneObject>> animals;
  std::vector<engine::Ref<Food>> foods;
  engine::Ref<engine::AudioClip> biteSound, happySound, sleepySound;
  engine::Ref<engine::SceneObject> crumb;
  engine::Ref<Puppet> animal_;
  bool busyEating_ = false, offered_ = false;
};

}  // namespace Before
