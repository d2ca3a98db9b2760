#pragma once
// An eye, an eyebrow, a nose or a mouth: it hugs the head, and takes part in what the doll feels.
#include <span>
#include <string>

#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Facelet {

class BodyPart;

enum class Expression { Neutral, Happy, Disappointed, Blink, Surprised, Proud, Pleased };
inline std::span<const engine::EnumName> EnumNames(Expression) {
  static constexpr engine::EnumName names[] = {{"Neutral", 0}, {"Happy", 1}, {"Disappointed", 2}, {"Blink", 3},
                                               {"Surprised", 4}, {"Proud", 5}, {"Pleased", 6}};
  return names;
}

class FacePart : public engine::Component {
 public:
  static engine::Ref<FacePart> Make(const engine::Ref<engine::Texture>& picture, const engine::Ref<engine::Material>& material, bool flipped);
  // By what its picture is called: "Eye_3".
  bool Is(std::string_view kind) const { return picture_->Name().starts_with(kind) && (kind != "Eye" || !Is("Eyebrow")); }
  const engine::Ref<engine::Texture>& Picture() const { return picture_; }
  bool Flipped() const { return flipped_; }
  float Size() const;

  // Where the ray meets the head. False when it doesn't.
  bool Place(BodyPart& head, const engine::Ray& ray);
  void SetOrder(int order);                // later ones lie on top
  void Express(Expression expression) { expression_ = expression; }
  void OnFrame() override;

 private:
  void Hug(const BodyPart& head);
  engine::Ref<engine::Texture> picture_;
  bool flipped_ = false;
  Expression expression_ = Expression::Neutral;
  engine::Vector2 shape_{1, 1};
};

}  // namespace Facelet
