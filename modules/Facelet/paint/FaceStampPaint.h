#pragma once
// An eye, an eyebrow, a nose or a mouth: it hugs the head, and shows what the doll feels.
#include <optional>
#include <string>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "toolkit/pictures/faces/FaceSprite.h"

namespace engine {
struct RaycastHit3D;
}

namespace Facelet {

class BodyPart;

// All pieces that a face is made of, by their names: "Eye_3". Noses are pictures: they feel nothing.
class FacePieces : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("sheets", sheets), f("pictures", pictures), f("material", material);
    f("pixels", pixels), f("maxMaxQuads", maxMaxQuads), f("minMaxQuads", minMaxQuads);
  }
  std::vector<engine::Ref<Pictures::FaceSheet>> sheets;
  std::vector<engine::Ref<engine::Texture>> pictures;
  engine::Ref<engine::Material> material;
  int pixels = Pictures::FaceSprite::kPixels;
  float maxMaxQuads = 380, minMaxQuads = 200;  // cells of the grid that hugs the head
  engine::Ref<engine::Texture> PictureOf(const std::string& name) const;  // as it is in the menu
};

class FaceStampPaint : public engine::Component {
 public:
  static engine::Ref<FaceStampPaint> Make(const FacePieces& pieces, const std::string& name, bool flipX);
  const std::string& Kind() const { return kind_; }  // "Eye", "Eyebrow", "Nose" or "Mouth"
  const engine::Ref<engine::Texture>& Picture() const { return picture_; }
  bool FlipX() const { return flipX_; }
  float Height() const { return size_.y; }         // of its picture, on the head
  float SeenBelow() const { return -visible_.y; }  // how far it is seen below its middle

  // Where the ray meets the head. False when it doesn't, or when not all of it would fit on the face.
  bool Place(BodyPart& head, const engine::Ray& ray);
  bool IsHit(const engine::Vector3& point) const;  // on the head
  void SetOrder(int order);                        // later ones lie on top
  int Order() const;
  void Play(const std::string& expression);  // what it has no looks for leaves it as it is
  void OnFrame() override;

 private:
  void FindSize();
  void Hug(const BodyPart& head);
  std::string kind_;
  std::optional<Pictures::FaceSprite> sprite_;
  engine::Ref<engine::Texture> picture_;
  bool flipX_ = false;
  float cells_ = 0;
  engine::Vector2 size_;  // of the picture, on the head
  engine::Rect visible_;  // what can be seen of it at rest, about its middle
};

}  // namespace Facelet
