#pragma once
// Turns the doll by a finger. It coasts, and is giddy after a spin. An arm that is worked on stays in sight.
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace Facelet {

class CharacterAnimation;

class RotationManager3D : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void DragStarted(float x) { oldXPos_ = x; }
  void Drag(float x);  // pixels
  void Stop();         // at once, and it isn't giddy

 private:
  void PlaySound();
  bool CheckArmRotationLimits();  // false when it has come to one
  engine::Ref<CharacterAnimation> charAnim;
  std::vector<engine::Ref<engine::AudioClip>> rotateClips;
  float slowForce = 0.05f, rotationMultiplier = 0.7f;
  float rotateSpeed = 0, oldXPos_ = 0, soundTime_ = 0;  // degrees of a frame; pixels; degrees
};

}  // namespace Facelet
