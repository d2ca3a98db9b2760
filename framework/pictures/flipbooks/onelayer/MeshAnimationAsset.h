#pragma once
// Flip-books of one layer: a whole mesh a frame. MirelMesh's have layers.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Asset.h"

namespace engine {
class AudioClip;
}

namespace MirelEngine {

// One frame. Its content may be larger than what the mesh draws.
class MeshAsset : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector2 AnchorPoint, ContentSize;  // the anchor as a share of the size
  bool IsOpaque = false;
  engine::Ref<engine::Mesh> Mesh;
  engine::Bounds Bounds() const { return Mesh ? Mesh->GetBounds() : engine::Bounds(); }
  engine::Bounds Crop() const;  // flat: the whole content
};

struct MeshAudioAssetBinding {
  std::vector<engine::Ref<engine::AudioClip>> m_AudioClips;
  int m_Frame = 0;
  void Fields(engine::FieldVisitor& f);
};

// Sounds by frame.
class MeshAudioAsset : public engine::Asset {
 public:
  using Clips = std::vector<engine::Ref<engine::AudioClip>>;
  void Fields(engine::FieldVisitor& f) override;
  // False when nothing changed.
  bool AddAudioClip(int frame, const engine::Ref<engine::AudioClip>& clip);
  bool RemoveAudioClip(int frame, const engine::Ref<engine::AudioClip>& clip);
  std::vector<int> GetFrames() const;  // those that have sounds, ascending
  Clips GetAudioClips(int frame) const;
  Clips GetAudioClips() const;  // all bindings', one after another
  void CopyAsset(MeshAudioAsset& to) const;
  void Clear() { m_BindingList.clear(); }

 private:
  const MeshAudioAssetBinding* Find(int frame) const;
  std::vector<MeshAudioAssetBinding> m_BindingList;  // of several for one frame the last counts
};

class MeshAnimationAsset : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;  // measures it
  engine::Vector2 AnchorPoint, ContentSize;
  engine::Ref<MeshAudioAsset> Audio;
  float Duration = 0;  // seconds for all frames
  std::vector<engine::Ref<MeshAsset>> Meshes;
  std::string Path;  // what the animator that plays it calls it
  virtual int FrameCount() const { return static_cast<int>(Meshes.size()); }
  virtual engine::Ref<engine::Mesh> FrameMesh(int index) const;
  float Interval() const { return FrameCount() > 0 ? Duration / static_cast<float>(FrameCount()) : 0; }
  float FramesPerSecond() const { return Duration > 0 ? static_cast<float>(FrameCount()) / Duration : 0; }

  // Around all frames and the origin.
  const engine::Bounds& Bounds() const { return m_Bounds; }
  const engine::Bounds& Crop() const { return m_Crop; }
  virtual void RecalculateBounds();
  virtual void RecalculateCrop();

 protected:
  engine::Bounds m_Bounds, m_Crop;
};

}  // namespace MirelEngine
