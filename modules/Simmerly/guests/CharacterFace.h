#pragma once
// Gives a guest's figure its looks: clips say how its mouth, eyes and hands are, and the figure follows.
#include "engine/core/Fields.h"
#include "engine/render/SkinnedMeshRenderer.h"

namespace Simmerly {

class CharacterFace : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  engine::Vector2 Mouth() const;  // in the world
  engine::Vector2 Eyes() const;

  engine::Vector2 look, head;  // where its eyes look, -1..1, and where its head turns
  float turn = 0;              // degrees, of all of it
  float blink = 0;             // 1: closed

 private:
  void Stand();
  void MoveHand(const engine::Ref<engine::SceneObject>& hand, const char* arm, float side);
  void ShowMood();
  void Show(const char* shape, float share);
  engine::SceneObject* Bone(const char* name) const { return figure->FindBelow(name).Get(); }

  engine::Ref<engine::SkinnedMeshRenderer> figure_;
  engine::Ref<engine::SceneObject> figure, leftHand, rightHand;
  engine::Vector3 place_;

  // --- What clips move
  float open = 0, wide = 0.62f, smile = 0.5f, skew = 0, tongue = 0.3f;
  float lid = 0, squint = 0, raise = 0, frown = 0, pupil = 1, cross = 0, blush = 0.5f, puff = 0;
  engine::Color tint = engine::Color::White();
};

}  // namespace Simmerly
