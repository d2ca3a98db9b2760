/*
 * Builds the pieces of a face and lays them on the head. Make sets up picture, mesh and size, and
 * Place relies on all of them. Place turns down a bad spot before it moves anything, so the piece
 * keeps its last good one; otherwise it sets the piece against the surface and has Hug bend the
 * mesh to it.
 */
#include "modules/Facelet/paint/FaceStampPaint.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/paint/SurfaceGrid.h"

using namespace engine;

namespace Facelet {

// Single pictures win over sheets, and a name that neither knows gives an empty Ref.
Ref<Texture> FacePieces::PictureOf(const std::string& name) const {
  for (const Ref<Texture>& picture : pictures)
    if (picture->Name() == name) return picture;
  for (const Ref<Pictures::FaceSheet>& sheet : sheets)
    if (sheet->Find(name)) return Pictures::FaceSprite(sheet, name).Picture();
  return {};
}

Ref<FaceStampPaint> FaceStampPaint::Make(const FacePieces& pieces, const std::string& name, bool flipX) {
  Ref<SceneObject> object = SceneObject::Create(name);
  Ref<FaceStampPaint> part = object->Add<FaceStampPaint>();
  // "Eye_3" becomes "Eye"; a name without an underscore is kept whole, as substr then runs to the
  // end.
  part->kind_ = name.substr(0, name.find('_'));
  part->flipX_ = flipX;
  for (const Ref<Pictures::FaceSheet>& sheet : pieces.sheets)
    if (sheet->Find(name)) part->sprite_.emplace(sheet, name, pieces.pixels);
  part->picture_ = part->sprite_ ? part->sprite_->Picture() : pieces.PictureOf(name);
  Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMaterial(pieces.material);
  renderer->OwnMaterial().SetMainTexture(part->picture_);
  // Hug writes into this mesh at each placement, so no two pieces may share one.
  renderer->SetSharedMesh(MakeAsset<Mesh>());
  float area = static_cast<float>(part->picture_->Width() * part->picture_->Height());
  // With limits of 200 and 380, a picture of 10000 pixels gets about 288 cells, and one of 5000 is
  // raised from 144 to 200.
  part->cells_ = std::clamp(pieces.maxMaxQuads * area / 13200, pieces.minMaxQuads, pieces.maxMaxQuads);
  part->FindSize();
  return part;
}

// Faces are drawn in units of their own; a nose is as high as the next.
void FaceStampPaint::FindSize() {
  constexpr float kEyeUnit = 0.00311f, kMouthUnit = 0.00369f, kNose = 0.42f;
  float wide = static_cast<float>(picture_->Width()), high = static_cast<float>(picture_->Height());
  float unit = kind_ == "Mouth" ? kMouthUnit : kEyeUnit;
  // Without a sprite the height is fixed and the width follows the picture: 100 by 200 pixels
  // become 0.21 by 0.42.
  size_ = sprite_ ? Vector2(1, 1) * Pictures::kFaceFrame * unit : Vector2(kNose * wide / high, kNose);
  Vector2 least{1, 1}, most;
  for (int y = 0; y < picture_->Height(); ++y)
    for (int x = 0; x < picture_->Width(); ++x) {
      if (picture_->Pixel(x, y).a < 128) continue;
      Vector2 at{static_cast<float>(x) / wide, static_cast<float>(y) / high};
      least = {std::min(least.x, at.x), std::min(least.y, at.y)};
      most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
  // Shares of the picture turn into lengths about its middle: solid pixels from 0.25 to 0.75 of a
  // width of 0.4 give x = -0.1 and a width of 0.2.
  visible_ = {(least.x - 0.5f) * size_.x, (least.y - 0.5f) * size_.y, (most.x - least.x) * size_.x,
              (most.y - least.y) * size_.y};
}

bool FaceStampPaint::Place(BodyPart& head, const Ray& ray) {
  // The crown and the neck are no place for a face.
  constexpr float kLowest = 0.14f, kHighest = 1.6f;
  RaycastHit3D hit;
  if (!head.Hit(ray, hit)) return false;
  float y = head.Owner().InverseTransformPoint(hit.point).y;
  if (y + visible_.y < kLowest || y + visible_.YMax() > kHighest) return false;
  Owner().SetParent(&head.Owner());
  Owner().SetLayer(head.Owner().Layer());
  Owner().SetPosition(hit.point);
  Owner().SetRotation(Quaternion::LookRotation(-hit.normal, head.Owner().Up()));
  Owner().SetLocalScale({1, 1, 1});
  // The side ends up as -1, 0 or 1: a local x of 0.05 gives 0.42 and rounds to 0, while 0.07 gives
  // 0.58 and rounds to 1. It is read after SetParent, so it is relative to the head.
  float side =
      Clamp01(std::abs(Owner().LocalPosition().x) / 0.12f) * (Owner().LocalPosition().x < 0 ? -1.f : 1.f);
  if (sprite_) sprite_->SetSide(std::round(flipX_ ? -side : side));
  Hug(head);
  return true;
}

bool FaceStampPaint::IsHit(const Vector3& point) const {
  Vector3 at = Owner().InverseTransformPoint(point);
  constexpr float kFinger = 0.04f;
  // visible_ was measured on the unmirrored picture, so the point is mirrored to match.
  float x = flipX_ ? -at.x : at.x;
  return x > visible_.x - kFinger && x < visible_.XMax() + kFinger && at.y > visible_.y - kFinger &&
         at.y < visible_.YMax() + kFinger;
}

void FaceStampPaint::Hug(const BodyPart& head) {
  SurfaceGrid grid(cells_, size_);
  grid.Project(head, Owner());
  grid.CopyTo(*Get<MeshRenderer>()->SharedMesh(), flipX_);
}

void FaceStampPaint::SetOrder(int order) { Get<MeshRenderer>()->SetSortingOrder(order); }
int FaceStampPaint::Order() const { return Get<MeshRenderer>()->SortingOrder(); }

void FaceStampPaint::Play(const std::string& expression) {
  if (sprite_) sprite_->Play(expression);
}
void FaceStampPaint::OnFrame() {
  if (sprite_) sprite_->Run(Time::DeltaTime());
}

}  // namespace Facelet
