/*
 * Turns a list of pictures with motion curves into ready-made frame meshes when the asset is
 * loaded. OnLoaded samples the curves once a frame for each picture; Pose copies the sprite's mesh
 * and bakes position, turn, scale and alpha into it, with PlaceOf supplying the matrix. The
 * results fill the base class's frames and layers.
 */
#include "framework/pictures/flipbooks/PosedMeshAnimation.h"

#include <cmath>

using namespace engine;

namespace MirelMesh {

void PosedPicture::Fields(FieldVisitor& f) {
  f("m_Sprite", m_Sprite), f("m_With", m_With), f("m_At", m_At), f("m_Pivot", m_Pivot), f("m_X", m_X),
      f("m_Y", m_Y), f("m_Angle", m_Angle), f("m_Scale", m_Scale);
  f("m_ScaleX", m_ScaleX), f("m_ScaleY", m_ScaleY), f("m_Alpha", m_Alpha);
}

void PosedMeshAnimation::Fields(FieldVisitor& f) {
  MeshAnimation::Fields(f);
  f("m_Seconds", m_Seconds), f("m_Pictures", m_Pictures);
}

void PosedMeshAnimation::OnLoaded() {
  // Rounded to whole frames: 0.5 seconds at 30 a second give 15. At least one is made, even for 0
  // seconds.
  int count = std::max(1, static_cast<int>(std::lround(m_Seconds * static_cast<float>(m_FramesPerSecond))));
  std::vector<MeshAnimationFrame> frames(static_cast<size_t>(count));
  std::vector<MeshAnimationLayer> layers;
  for (size_t i = 0; i < m_Pictures.size(); ++i) {
    const PosedPicture& picture = m_Pictures[i];
    MeshAnimationLayer layer;
    Ref<Sprite> sprite;
    if (const Sprite* source = picture.m_Sprite.Get())
      sprite = MakeAsset<Sprite>(source->texture, source->rect, picture.m_Pivot, source->pixelsPerUnit);
    if (sprite) layer.m_Texture = sprite->texture;
    for (size_t frame = 0; frame < frames.size(); ++frame) {
      // Frame 15 at 30 a second samples the curves at 0.5 seconds. The end itself isn't sampled:
      // one second ends with frame 29, at about 0.967.
      float time = static_cast<float>(frame) / static_cast<float>(std::max(m_FramesPerSecond, 1));
      // Nearer pictures lie a little nearer, so that they are drawn later.
      layer.m_Meshes.push_back(sprite ? Pose(picture, *sprite, time, -0.001f * static_cast<float>(i))
                                      : nullptr);
      // Layer and frame share the mesh. Null ones are added too, so that an index means the same
      // picture and the same moment in both.
      frames[frame].m_Meshes.push_back(layer.m_Meshes.back());
    }
    layers.push_back(std::move(layer));
  }
  SetFrames(std::move(frames));
  SetLayers(std::move(layers));
  ResetVersion();
}

// A rider's place is written as if what carries it stood still. Carriers come before their riders.
Matrix4 PosedMeshAnimation::PlaceOf(const PosedPicture& picture, float time) const {
  float scale = picture.m_Scale(time);
  Matrix4 own = Matrix4::Compose({picture.m_At.x + picture.m_X(time), picture.m_At.y + picture.m_Y(time), 0},
                                 Quaternion::Euler({0, 0, picture.m_Angle(time)}),
                                 {scale * picture.m_ScaleX(time), scale * picture.m_ScaleY(time), 1});
  if (picture.m_With.empty()) return own;
  for (const PosedPicture& carrier : m_Pictures) {
    // Looking no further than the picture itself ends the recursion, as each carrier has a smaller
    // index. This needs a reference into m_Pictures, not a copy.
    if (&carrier == &picture) break;
    // With a carrier at x 2 and a rider at x 3, taking off the 2 leaves the rider 1 from the
    // carrier's pivot. If the carrier moves by 1, the rider lands at 4.
    if (carrier.m_Sprite && carrier.m_Sprite->Name() == picture.m_With)
      return PlaceOf(carrier, time) * Matrix4::Translate({-carrier.m_At.x, -carrier.m_At.y, 0}) * own;
  }
  return own;
}

// None where the picture can't be seen.
Ref<Mesh> PosedMeshAnimation::Pose(const PosedPicture& picture, const Sprite& sprite, float time,
                                   float depth) const {
  float alpha = Clamp01(picture.m_Alpha(time));
  if (alpha <= 0 || picture.m_Scale(time) <= 0) return nullptr;
  // Depth is added after the whole chain, so a rider doesn't inherit its carrier's.
  Matrix4 place = Matrix4::Translate({0, 0, depth}) * PlaceOf(picture, time);
  // The positions are overwritten below, so each frame needs a mesh of its own.
  Ref<Mesh> mesh = sprite.GetMesh()->Copy();
  for (Vector3& position : mesh->positions) position = place.Point(position);
  mesh->colors.assign(mesh->positions.size(),
                      Color32(255, 255, 255, static_cast<uint8_t>(std::lround(alpha * 255))));
  mesh->RecalculateBounds();
  return mesh;
}

}  // namespace MirelMesh
