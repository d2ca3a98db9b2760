#pragma once
// An animal of flat pictures that breathes, blinks, looks at the finger and shows how it feels.
#include <string>

#include "engine/scene/Component.h"

namespace Before {

class Puppet : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // "Sick", "Idle", "Happy", "Offer" (its mouth is open), "Eat" or "Sleepy"; some look another way when they
  // are sick
  void Play(const std::string& mood);
  void PlayFor(const std::string& mood, float seconds, const std::string& next);
  void Hop() { hop_ = 0; }
  void Tickle();  // nobody stays sad
  void ShowAilment(bool show);
  void SetTurned(float degrees) { turned_ = degrees; }  // about its middle
  engine::Vector2 Mouth() const;

 private:
  void Show(const char* group, const std::string& name);
  engine::Vector3 LookAt() const;
  std::string mood = "Sick", sickLook = "Sick";
  engine::Ref<engine::SceneObject> head_, pupils_, mouths_;
  engine::Vector3 home_, size_;
  float sickTurn = 0;  // how it lies
  float hop_ = -1, blink_ = 2, phase_ = 0, turned_ = 0;
};

}  // namespace Before
