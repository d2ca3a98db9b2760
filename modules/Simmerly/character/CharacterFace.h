#pragma once
// Eyes, brows, cheeks and mouth of a guest, painted anew in each frame. Clips move every part of them.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshRenderer;
class SpriteRenderer;
}  // namespace engine

namespace Simmerly {

class FaceBrush;

class CharacterFace : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  engine::Vector2 Mouth() const;  // its middle, in the world

  engine::Vector2 look;  // where the pupils are, -1..1
  float blink = 0;       // 1: closed

 private:
  void PaintEye(FaceBrush& brush, float side) const;
  void PaintLid(FaceBrush& brush, engine::Vector2 eye) const;
  void PaintBrow(FaceBrush& brush, float side) const;
  void PaintCheeks(FaceBrush& brush) const;
  void PaintMouth(FaceBrush& brush) const;
  engine::Color Skin() const;

  // --- How the guest looks
  engine::Vector2 eyes{0.72f, 1.85f}, eyeSize{0.46f, 0.52f}, mouth{0, 0.72f};
  engine::Color skin, iris{0.3f, 0.2f, 0.3f, 1}, brow;
  float fang = 0;                            // 1: it has some
  engine::Ref<engine::SpriteRenderer> head;  // lends its tint

  // --- What clips move
  float open = 0, wide = 0.62f, smile = 0.5f, skew = 0, tongue = 0.3f;
  float lid = 0, squint = 0, raise = 0, frown = 0, pupil = 1, cross = 0, blush = 0.5f, puff = 0;
};

}  // namespace Simmerly
