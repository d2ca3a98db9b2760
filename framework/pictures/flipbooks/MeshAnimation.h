/*
 * Describes the data that an animator plays and the components that supply it. A MeshAnimation
 * lists meshes both by frame and by layer, and keeps the textures with the layers; its own GetMesh
 * reads the frames. Whoever builds one sets frames and layers first and the version last, since
 * both setters clear it. A collection groups animations without doubles, and an
 * IMeshAnimatorSource tells the animator on the same object which one to show.
 */
#pragma once
// A flip-book: in each frame every layer shows one mesh.
#include <map>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "framework/texts/LocalizedResourceReference.h"

namespace engine {
class AudioClip;
}

namespace MirelMesh {

// What one frame shows: m_Meshes[2] is the mesh that an animator gives to its layer 2.
struct MeshAnimationFrame {
  std::vector<engine::Ref<engine::AudioClip>> m_AudioClips;
  std::vector<engine::Ref<engine::Mesh>> m_Meshes;  // by layer; an entry may be none
  void Fields(engine::FieldVisitor& f);
  engine::Ref<engine::Mesh> GetMesh(int layerIndex) const;
  bool operator==(const MeshAnimationFrame&) const = default;
};

// The other way round: m_Meshes[5] is this layer in frame 5. Nothing here keeps it in step with
// the frames, so whoever changes one list must see to the other.
struct MeshAnimationLayer {
  std::vector<engine::Ref<engine::Mesh>> m_Meshes;  // by frame
  engine::Ref<engine::Texture> m_Texture;           // that the meshes are cut from; none: only their colours
  void Fields(engine::FieldVisitor& f);
  engine::Ref<engine::Mesh> GetMesh(int frameIndex) const;
  bool operator==(const MeshAnimationLayer&) const = default;
};

class MeshAnimation : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  engine::Vector2 AnchorPoint() const { return m_AnchorPoint; }
  void SetAnchorPoint(engine::Vector2 point);
  engine::Vector2 ContentSize() const { return m_ContentSize; }
  void SetContentSize(engine::Vector2 size);
  // Can be written once, and only before anybody has read it.
  const std::string& AssetBundlePath();
  // Throws std::logic_error once locked; writing locks as well as reading.
  void SetAssetBundlePath(const std::string& path);

  // New frames or layers make it another version, which animators notice.
  const std::vector<MeshAnimationFrame>& Frames() const { return m_Frames; }
  void SetFrames(std::vector<MeshAnimationFrame> frames);
  const std::vector<MeshAnimationLayer>& Layers() const { return m_Layers; }
  void SetLayers(std::vector<MeshAnimationLayer> layers);
  const std::string& Version() const { return m_Version; }
  void SetVersion(const std::string& version) { m_Version = version; }
  // Call it after the last SetFrames or SetLayers, which would clear the new version again.
  void ResetVersion();

  int FramesPerSecond() const { return m_FramesPerSecond; }
  void SetFramesPerSecond(int rate) { m_FramesPerSecond = rate; }
  int PixelsPerMeter() const { return m_PixelsPerMeter; }
  void SetPixelsPerMeter(int pixels) { m_PixelsPerMeter = pixels; }
  // 100 pixels per meter make 0.01; a value of 0 or less gives 0 instead of a division by zero.
  float MetersPerPixel() const { return m_PixelsPerMeter > 0 ? 1 / static_cast<float>(m_PixelsPerMeter) : 0; }
  int FrameCount() const { return static_cast<int>(m_Frames.size()); }
  float Duration() const {  // seconds; 0 when it stands still
    // 60 frames at 30 a second last 2 seconds.
    return m_FramesPerSecond > 0 ? static_cast<float>(FrameCount()) / static_cast<float>(m_FramesPerSecond)
                                 : 0;
  }

  const MeshAnimationFrame* GetFrame(int frameIndex) const;  // null when there is none
  const MeshAnimationLayer* GetLayer(int layerIndex) const;
  engine::Ref<engine::Mesh> GetMesh(int frameIndex, int layerIndex) const;
  // Takes a null animation as well, so MeshAnimator::Jump can ask for meshes when its source has
  // nothing to show.
  static engine::Ref<engine::Mesh> GetMesh(const MeshAnimation* animation, int frameIndex, int layerIndex);

 protected:
  // A subclass that writes these directly goes round the clearing of the version and must see to
  // that itself.
  std::vector<MeshAnimationFrame> m_Frames;
  std::vector<MeshAnimationLayer> m_Layers;
  int m_FramesPerSecond = 30, m_PixelsPerMeter = 100;

 private:
  engine::Vector2 m_AnchorPoint, m_ContentSize;
  std::string m_AssetBundlePath, m_Version;
  bool m_AssetBundlePathLocked = false;
};

class MeshAnimationCollection : public engine::Asset {
 public:
  using List = std::vector<engine::Ref<MeshAnimation>>;
  void Fields(engine::FieldVisitor& f) override { f("m_Animations", m_Animations); }
  // Loading fills m_Animations through Fields, past SetAnimations, so empty entries and doubles
  // are removed afterwards.
  void OnLoaded() override { Normalize(); }
  const List& Animations() const { return m_Animations; }
  void SetAnimations(List animations);  // without empty entries and repetitions
  // SetAnimations takes its list by value: it reads a copy of the member and may replace the
  // member at the end.
  void Normalize() { SetAnimations(m_Animations); }
  std::map<std::string, engine::Ref<MeshAnimation>> Dictionary() const;  // by name; the first of a name wins
  bool Contains(const MeshAnimation* animation) const;

 private:
  List m_Animations;
};

// Beside an animator: says what it shows.
class IMeshAnimatorSource {
 public:
  virtual ~IMeshAnimatorSource() = default;
  // Asked several times for each frame played, as animators don't keep the answer.
  virtual engine::Ref<MeshAnimation> Animation() = 0;
};

class MeshAnimationSource : public engine::Component, public IMeshAnimatorSource {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Animation", m_Animation); }
  engine::Ref<MeshAnimation> Animation() override { return m_Animation; }
  void SetAnimation(const engine::Ref<MeshAnimation>& animation);

 private:
  engine::Ref<MeshAnimation> m_Animation;
};

using LocalizedMeshAnimationReference = MirelLocalization::LocalizedReferenceTo<MeshAnimation>;

// The animation of the current language.
class LocalizedMeshAnimationSource : public engine::Component, public IMeshAnimatorSource {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_LocalizedMeshAnimationReference", m_LocalizedMeshAnimationReference);
  }
  engine::Ref<MeshAnimation> Animation() override;

 private:
  engine::Ref<LocalizedMeshAnimationReference> m_LocalizedMeshAnimationReference;
};

}  // namespace MirelMesh
