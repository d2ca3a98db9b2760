/*
 * Turns pictures that move along curves into the ready frames of a mesh animation. Once the fields
 * are loaded, OnLoaded samples each picture at every frame through Pose, and gives the same meshes
 * to the frames and to one layer per picture.
 */
#include "framework/mirelmesh/PosedMeshAnimation.h"

#include <cmath>

using namespace engine;

namespace MirelMesh {

void PosedPicture::Fields(FieldVisitor& f) {
  f("m_Sprite", m_Sprite), f("m_At", m_At), f("m_X", m_X), f("m_Y", m_Y), f("m_Angle", m_Angle), f("m_Scale", m_Scale);
  f("m_ScaleX", m_ScaleX), f("m_ScaleY", m_ScaleY), f("m_Alpha", m_Alpha);
}

void PosedMeshAnimation::Fields(FieldVisitor& f) {
  MeshAnimation::Fields(f);
  f("m_Seconds", m_Seconds), f("m_Pictures", m_Pictures);
}

void PosedMeshAnimation::OnLoaded() {
  // 1.5 seconds at 24 frames per second make 36 frames; a very short animation still gets one.
  int count = std::max(1, static_cast<int>(std::lround(m_Seconds * static_cast<float>(m_FramesPerSecond))));
  std::vector<MeshAnimationFrame> frames(static_cast<size_t>(count));
  std::vector<MeshAnimationLayer> layers;
  for (size_t i = 0; i < m_Pictures.size(); ++i) {
    MeshAnimationLayer layer;
    if (m_Pictures[i].m_Sprite) layer.m_Texture = m_Pictures[i].m_Sprite->texture;
    for (size_t frame = 0; frame < frames.size(); ++frame) {
      // Counts from 0, so the last of those 36 frames shows the time 35 / 24, just before the end.
      float time = static_cast<float>(frame) / static_cast<float>(m_FramesPerSecond);
      // Nearer pictures lie a little nearer, so that they are drawn later.
      layer.m_Meshes.push_back(Pose(m_Pictures[i], time, -0.001f * static_cast<float>(i)));
      // A null mesh is added too, so that each layer has an entry for each frame.
      frames[frame].m_Meshes.push_back(layer.m_Meshes.back());
    }
    layers.push_back(std::move(layer));
  }
  SetFrames(std::move(frames));
  SetLayers(std::move(layers));
  ResetVersion();
}

// None where the picture can't be seen.
Ref<Mesh> PosedMeshAnimation::Pose(const PosedPicture& picture, float time, float depth) const {
  float alpha = Clamp01(picture.m_Alpha(time)), scale = picture.m_Scale(time);
  if (!picture.m_Sprite || alpha <= 0 || scale <= 0) return nullptr;
  Matrix4 place = Matrix4::Compose({picture.m_At.x + picture.m_X(time), picture.m_At.y + picture.m_Y(time), depth},
                                   Quaternion::Euler({0, 0, picture.m_Angle(time)}),
                                   {scale * picture.m_ScaleX(time), scale * picture.m_ScaleY(time), 1});
  // The sprite's own mesh serves all frames, so only a copy may be moved and coloured.
  Ref<Mesh> mesh = picture.m_Sprite->GetMesh()->Copy();
  for (Vector3& position : mesh->positions) position = place.Point(position);
  // An alpha of 0.5 gives 127.5, which is rounded to 128.
  mesh->colors.assign(mesh->positions.size(), Color32(255, 255, 255, static_cast<uint8_t>(std::lround(alpha * 255))));
  mesh->RecalculateBounds();
  return mesh;
}

}  // namespace MirelMesh
