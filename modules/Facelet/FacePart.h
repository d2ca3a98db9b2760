#pragma once
// An eye, an eyebrow, a nose or a mouth: it hugs the head, and takes part in what the doll feels.
#include <span>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Facelet {

class BodyPart;

enum class Expression { Neutral, Happy, Disappointed, Blink, Surprised, Proud, Pleased, Dizzy };
inline std::span<const engine::EnumName> EnumNames(Expression) {
  static constexpr engine::EnumName names[] = {{"Neutral", 0}, {"Happy", 1},     {"Disappointed", 2},
                                               {"Blink", 3},   {"Surprised", 4}, {"Proud", 5},
                                               {"Pleased", 6}, {"Dizzy", 7}};
  return names;
}

class FacePart : public engine::Component {
 public:
  static engine::Ref<FacePart> Make(const engine::Ref<engine::Texture>& picture,
                                    const engine::Ref<engine::Material>& material, bool flipped);
  // By what its picture is called: "Eye_3".
  bool Is(std::string_view kind) const {
    return picture_->Name().starts_with(kind) && (kind != "Eye" || !Is("Eyebrow"));
  }
  const engine::Ref<engine::Texture>& Picture() const { return picture_; }
  bool Flipped() const { return flipped_; }
  float Size() const;

  // Where the ray meets the head. False when it doesn't.
  bool Place(BodyPart& head, const engine::Ray& ray);
  void SetOrder(int order);  // later ones lie on top
  void Express(Expression expression) { expression_ = expression; }
  void Look(engine::Vector2 gaze) { gaze_ = gaze; }  // as far as 1 to each side
  void SetLids(const std::vector<engine::Ref<engine::Texture>>& lids) {
    lids_ = lids;
  }  // of a shut eye; of a laughing one
  void OnFrame() override;

 private:
  struct Shape {
    engine::Vector2 scale{1, 1};
    float turn = 0, rise = 0;
  };
  Shape Wanted() const;
  float Side() const;  // of the face: -1, 0 or 1
  void Hug(const BodyPart& head);
  bool IsShut() const { return shown_ != picture_; }
  void ShowLid(bool shut);
  void MovePupil();
  engine::Ref<engine::Texture> picture_, shown_;
  std::vector<engine::Ref<engine::Texture>> lids_;
  bool flipped_ = false;
  Expression expression_ = Expression::Neutral;
  Shape shape_;
  engine::Vector2 gaze_, pupil_;
  engine::Vector3 place_;  // on the head, and its rotation there
  engine::Quaternion rotation_;
};

}  // namespace Facelet
