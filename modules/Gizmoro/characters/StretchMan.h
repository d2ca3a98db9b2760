#pragma once
// Rolls on one wheel and stretches its neck: it puts blocks above its head, or smashes them.
#include "modules/Gizmoro/characters/Character.h"

namespace engine {
class AudioSource;
}

namespace Gizmoro {

class StretchManIndicator;

class StretchMan : public Character {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void willBecomeActive() override;
  void willDeactivateCharacter() override;
  void ButtonPressed(bool pressed) override;
  engine::SceneObject& followObject() override { return head ? *head : Owner(); }
  float HeadHeight() override { return height + 1.5f; }
  void ForceUpdateHeight(float newHeight);

 private:
  int HeightOverHead() const;  // level of the lowest block above it, at most 7
  void UpdateHeight();
  void NeckSound(float speed);  // in blocks a second
  void UpdateNeck();
  void Move();
  void Lean(const engine::Vector3& moved);
  void StandStraight();
  engine::Routine DropBlock();
  void SmashBlock();
  engine::Ref<engine::SceneObject> head, stretchRoot, leanParent, ball, rotationY;
  engine::Ref<StretchManIndicator> marker;
  engine::Ref<engine::AudioSource> rolling, stretchUpAudio, stretchDownAudio;
  engine::Vector3 lean_;
  float actualHeight_ = 0;
  int heightIndex_ = 0;
  bool isDroppingBlock_ = false, coasts_ = false;
};

}  // namespace Gizmoro
