/*
 * Makes the pieces of a face, fits them to the head and changes their shape with the expression.
 * Make gives a part its own mesh and picture, and Place finds its spot and lets Hug bend the mesh
 * to the surface. place_ and rotation_ keep that spot; each frame OnFrame eases shape_ towards
 * Wanted and sets the part anew from them, so nothing adds up. A part must be placed before its
 * frames mean anything. IsShut depends on shown_, which ShowLid changes before the scale and the
 * pupil are worked out.
 */
#include "modules/Facelet/FacePart.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"
#include "modules/Facelet/BodyPart.h"

using namespace engine;

namespace Facelet {

Ref<FacePart> FacePart::Make(const Ref<Texture>& picture, const Ref<Material>& material, bool flipped) {
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::CreateGameObject(picture->Name());
  Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMaterial(material);
  renderer->OwnMaterial().SetMainTexture(picture);
  // Each part needs a mesh of its own, because Hug and MovePupil write into it.
  renderer->SetSharedMesh(MakeAsset<Mesh>());
  Ref<FacePart> part = object->Add<FacePart>();
  part->picture_ = part->shown_ = picture;
  part->flipped_ = flipped;
  return part;
}

float FacePart::Size() const { return Is("Eyebrow") ? 0.42f : Is("Eye") ? 0.5f : Is("Nose") ? 0.42f : 0.66f; }

bool FacePart::Place(BodyPart& head, const Ray& ray) {
  RaycastHit3D hit;
  if (!head.Hit(ray, hit)) return false;
  // The crown and the neck are no place for a face.
  if (hit.uv.y < 0.16f || hit.uv.y > 0.86f) return false;
  Owner().SetParent(&head.Owner());
  Owner().SetPosition(hit.point);
  // Forward points into the head. Hug casts its rays that way, and a smaller z lies nearer to the
  // viewer.
  Owner().SetRotation(Quaternion::LookRotation(-hit.normal, head.Owner().Up()));
  // Must come before Hug, which measures through this transform; OnFrame may have left it
  // stretched.
  Owner().SetLocalScale({1, 1, 1});
  place_ = Owner().LocalPosition();
  rotation_ = Owner().LocalRotation();
  Hug(head);
  return true;
}

constexpr int kCells = 14;

// Where a point of its mesh lies on the picture.
static Vector2 FlatAt(int point) {
  // Points run row by row, 15 to a row: point 16 is (1/14, 1/14), and point 112 is the middle.
  return Vector2(static_cast<float>(point % (kCells + 1)), static_cast<float>(point / (kCells + 1))) / kCells;
}

void FacePart::Hug(const BodyPart& head) {
  constexpr float kLift = 0.012f;
  Mesh& mesh = *Get<MeshRenderer>()->SharedMesh();
  mesh.Clear();
  // The height is fixed by kind and the width follows the picture: a mouth twice as wide as high
  // is 1.32 by 0.66.
  float high = Size(),
        wide = high * static_cast<float>(picture_->Width()) / static_cast<float>(picture_->Height());
  for (int i = 0; i < (kCells + 1) * (kCells + 1); ++i) {
    Vector2 at = FlatAt(i);
    Vector3 flat{(at.x - 0.5f) * wide, (at.y - 0.5f) * high, 0};
    RaycastHit3D hit;
    Vector3 from = Owner().TransformPoint(flat - Vector3(0, 0, 1));
    // Each point drops onto the head from one unit in front. Where the ray misses, the point stays
    // in the flat plane.
    if (head.Hit({from, Owner().Forward()}, hit)) flat.z = Owner().InverseTransformPoint(hit.point).z;
    mesh.positions.push_back(flat - Vector3(0, 0, kLift));
    mesh.uv.push_back({flipped_ ? 1 - at.x : at.x, at.y});
  }
  // The mesh now shows the picture unshifted, so the pupil starts from the middle too.
  pupil_ = {};
  for (uint32_t row = 0; row < kCells; ++row)
    for (uint32_t column = 0; column < kCells; ++column) {
      uint32_t a = row * (kCells + 1) + column, c = a + kCells + 1;
      mesh.triangles[0].insert(mesh.triangles[0].end(), {a, c, a + 1, a + 1, c, c + 1});
    }
  mesh.RecalculateBounds();
  mesh.Changed();
}

void FacePart::SetOrder(int order) { Get<MeshRenderer>()->SetSortingOrder(order); }

// --- What it feels

float FacePart::Side() const { return place_.x > 0.08f ? 1 : place_.x < -0.08f ? -1 : 0; }

// Eyes close and widen, eyebrows rise and tilt, mouths stretch and open. The proud one winks.
FacePart::Shape FacePart::Wanted() const {
  using enum Expression;
  // Side mirrors the tilt, and a brow in the middle stays level.
  if (Is("Eyebrow")) switch (expression_) {
      case Happy:
      case Pleased:
        return {{1, 1}, 0, 0.03f};
      case Surprised:
        return {{1, 1.2f}, 0, 0.09f};
      case Disappointed:
        return {{1, 1}, -14 * Side(), 0};
      case Proud:
        return {{1, 1.1f}, 0, Side() < 0 ? 0.09f : -0.03f};
      case Dizzy:
        return {{1, 1}, 16, 0.04f};
      default:
        return {};
    }
  if (Is("Eye")) switch (expression_) {
      case Blink:
        return {{1.05f, 0.08f}};
      case Happy:
        return {{1.1f, 0.08f}};
      case Pleased:
        return {{1.04f, 0.75f}};
      case Disappointed:
        return {{1, 0.7f}, -8 * Side()};
      case Surprised:
        return {{1.15f, 1.25f}};
      case Proud:
        // 0.08 is below kShut in OnFrame, so this eye gets its lid while the one on the other side
        // stays open.
        return Side() < 0 ? Shape{} : Shape{{1.05f, 0.08f}};
      case Dizzy:
        return {{1.12f, 1.12f}};
      default:
        return {};
    }
  if (Is("Mouth")) switch (expression_) {
      case Happy:
        return {{1.3f, 1.25f}};
      case Pleased:
        return {{1.2f, 0.9f}};
      case Surprised:
        return {{0.7f, 1.5f}};
      case Disappointed:
        return {{0.8f, 0.7f}};
      case Proud:
        return {{1.1f, 1}, 9};
      case Dizzy:
        return {{0.9f, 0.8f}, -8};
      default:
        return {};
    }
  return {};
}

void FacePart::OnFrame() {
  Shape wanted = Wanted();
  // At 60 frames a second it goes 37% of the way each frame. A blink falls from 1 to below 0.25 in
  // the fourth frame, well before its 0.14 seconds are over.
  float share = 22 * Time::DeltaTime();
  shape_ = {Lerp(shape_.scale, wanted.scale, share), Lerp(shape_.turn, wanted.turn, share),
            Lerp(shape_.rise, wanted.rise, share)};
  constexpr float kShut = 0.25f;
  if (Is("Eye") && !lids_.empty()) ShowLid(shape_.scale.y < kShut);
  // A lid is drawn shut already, so it keeps its full height. Without lids the open eye itself is
  // squashed.
  Owner().SetLocalScale({shape_.scale.x, IsShut() ? 1 : shape_.scale.y, 1});
  Owner().SetLocalRotation(rotation_ * Quaternion::Euler(0, 0, shape_.turn));
  // Turned or stretched it no longer hugs the head: it would sink in.
  float lift = 0.003f * std::abs(shape_.turn) + 0.06f * std::max(0.f, shape_.scale.y - 1);
  Owner().SetLocalPosition(place_ + Vector3(0, shape_.rise, 0) - rotation_ * Vector3(0, 0, lift));
  if (Is("Eye")) MovePupil();
}

void FacePart::ShowLid(bool shut) {
  // lids_ needs two pictures, the second for a laughing eye.
  const Ref<Texture>& wanted = shut ? lids_[expression_ == Expression::Happy ? 1 : 0] : picture_;
  if (wanted == shown_) return;
  shown_ = wanted;
  Get<MeshRenderer>()->OwnMaterial().SetMainTexture(shown_);
}

// Dizzy eyes squint at the nose. The picture's middle moves, its rim stays.
void FacePart::MovePupil() {
  constexpr float kFar = 0.09f, kInside = 0.16f, kRim = 0.42f, kVisible = 0.004f;
  Vector2 gaze = expression_ == Expression::Dizzy ? Vector2(-1.5f * Side(), -0.4f) : gaze_;
  Vector2 pupil = IsShut() ? Vector2() : Lerp(pupil_, gaze * kFar, 12 * Time::DeltaTime());
  // The step shrinks with the distance left, so this stops rewriting the mesh once about 0.0003 is
  // left.
  if ((pupil - pupil_).Length() < kVisible * Time::DeltaTime()) return;
  pupil_ = pupil;
  Mesh& mesh = *Get<MeshRenderer>()->SharedMesh();
  for (size_t i = 0; i < mesh.uv.size(); ++i) {
    Vector2 at = FlatAt(static_cast<int>(i));
    // 1 within 0.16 of the middle, 0 from 0.42 outwards, and smoothed between: at 0.29 the picture
    // moves half as far.
    float moves = Clamp01((kRim - (at - Vector2(0.5f, 0.5f)).Length()) / (kRim - kInside));
    // Reading further left moves the picture right. Mirroring comes afterwards, so a flipped eye
    // still looks the same way.
    at = at - pupil_ * (moves * moves * (3 - 2 * moves));
    mesh.uv[i] = {flipped_ ? 1 - at.x : at.x, at.y};
  }
  mesh.Changed();
}

}  // namespace Facelet
