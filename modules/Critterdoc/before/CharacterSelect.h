#pragma once
// The waiting rooms, side by side: a finger slides them along, a tap on an animal calls it in.
#include "engine/audio/AudioClip.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/before/Puppet.h"
#include "modules/Critterdoc/before/VirtualTouch.h"
#include "toolkit/pictures/Popup.h"

namespace Before {

class CharacterSelect_Camera : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool TakesEveryTouch() const override { return true; }
  void OnTouchBegin(const VTouch&) override {
    held_ = true;
    isPanning_ = false;
    velocity_ = 0;
  }
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch&) override { held_ = false; }

 private:
  void Move(float way);
  float backgroundSize = 6, velocity_ = 0;
  bool held_ = false, isPanning_ = false;
};

class CharacterSelect_Character : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { ShowHealth(); }
  void ShowHealth();
  Puppet& Animal() const { return *animal; }
  void OnTouchBegin(const VTouch&) override { movedAmount_ = 0; }
  void OnTouchMove(const VTouch& touch) override { movedAmount_ += touch.deltaPosition.Length(); }
  void OnTouchFinish(const VTouch&) override;

 private:
  engine::Ref<Puppet> animal;
  engine::Ref<engine::AudioClip> selectSound;
  float movedAmount_ = 0;
};

// When all are well, night falls and everybody sleeps, until the alarm clock brings new patients.
class CharacterSelect_Scene : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(WaitForNight()); }
  void ResetAllTheThings();

 private:
  engine::Routine WaitForNight();
  engine::Routine ToneDown(float alpha);
  engine::Ref<engine::SpriteRenderer> night;
  engine::Ref<Pictures::Popup> restart;
  engine::Ref<engine::AudioClip> snore, wakerKlocken;
};

}  // namespace Before
