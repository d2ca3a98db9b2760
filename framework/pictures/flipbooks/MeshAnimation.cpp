/*
 * Holds the data side of flip-books and the rules for changing it. Meshes are looked up by frame,
 * then by layer, and an index out of range gives none. New frames or layers clear the version,
 * which ResetVersion fills again; an animator compares that version with its own copy to see
 * whether it must rebuild. Sources hand the animation over to the animator on their own object.
 */
#include "framework/pictures/flipbooks/MeshAnimation.h"

#include <algorithm>
#include <stdexcept>

#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "framework/pictures/flipbooks/AnimationVersion.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"

using namespace engine;

namespace MirelMesh {

template <class T>
static const T* At(const std::vector<T>& list, int index) {
  // The address points into the list and is good only until the list changes.
  return index >= 0 && index < static_cast<int>(list.size()) ? &list[static_cast<size_t>(index)] : nullptr;
}
static Ref<Mesh> MeshAt(const std::vector<Ref<Mesh>>& meshes, int index) {
  const Ref<Mesh>* mesh = At(meshes, index);
  return mesh ? *mesh : Ref<Mesh>();
}

void MeshAnimationFrame::Fields(FieldVisitor& f) { f("m_AudioClips", m_AudioClips), f("m_Meshes", m_Meshes); }
Ref<Mesh> MeshAnimationFrame::GetMesh(int layerIndex) const { return MeshAt(m_Meshes, layerIndex); }
void MeshAnimationLayer::Fields(FieldVisitor& f) { f("m_Meshes", m_Meshes), f("m_Texture", m_Texture); }
Ref<Mesh> MeshAnimationLayer::GetMesh(int frameIndex) const { return MeshAt(m_Meshes, frameIndex); }

void MeshAnimation::Fields(FieldVisitor& f) {
  f("m_AnchorPoint", m_AnchorPoint);
  f("m_AssetBundlePath", m_AssetBundlePath);
  f("m_AssetBundlePathLocked", m_AssetBundlePathLocked);
  f("m_ContentSize", m_ContentSize);
  f("m_Frames", m_Frames);
  f("m_FramesPerSecond", m_FramesPerSecond);
  f("m_Layers", m_Layers);
  f("m_PixelsPerMeter", m_PixelsPerMeter);
  f("m_Version", m_Version);
}

static void SetVector(Vector2& field, Vector2 value) {
  // A change shorter than 0.00001 counts as none and leaves the field as it was.
  if ((value - field).SqrLength() >= 1e-10f) field = value;
}
void MeshAnimation::SetAnchorPoint(Vector2 point) { SetVector(m_AnchorPoint, point); }
void MeshAnimation::SetContentSize(Vector2 size) { SetVector(m_ContentSize, size); }

const std::string& MeshAnimation::AssetBundlePath() {
  m_AssetBundlePathLocked = true;
  return m_AssetBundlePath;
}
void MeshAnimation::SetAssetBundlePath(const std::string& path) {
  if (m_AssetBundlePathLocked) throw std::logic_error("AssetBundlePath is locked.");
  m_AssetBundlePath = path;
  m_AssetBundlePathLocked = true;
}

void MeshAnimation::SetFrames(std::vector<MeshAnimationFrame> frames) {
  // Equal frames keep the version, so animators showing them needn't rebuild.
  if (frames == m_Frames) return;
  m_Frames = std::move(frames);
  m_Version.clear();
}
void MeshAnimation::SetLayers(std::vector<MeshAnimationLayer> layers) {
  if (layers == m_Layers) return;
  m_Layers = std::move(layers);
  m_Version.clear();
}

void MeshAnimation::ResetVersion() {
  // Two layers and 24 frames of "Walk" give "Walk_2_24_" and the time, which tells apart builds
  // that agree in the rest.
  m_Version = Format("{0}_{1}_{2}_{3}", Name(), m_Layers.size(), m_Frames.size(), VersionStamp());
}

const MeshAnimationFrame* MeshAnimation::GetFrame(int frameIndex) const { return At(m_Frames, frameIndex); }
const MeshAnimationLayer* MeshAnimation::GetLayer(int layerIndex) const { return At(m_Layers, layerIndex); }
Ref<Mesh> MeshAnimation::GetMesh(int frameIndex, int layerIndex) const {
  // Goes by the frame's own list; the meshes that m_Layers holds aren't consulted.
  const MeshAnimationFrame* frame = GetFrame(frameIndex);
  return frame ? frame->GetMesh(layerIndex) : Ref<Mesh>();
}
Ref<Mesh> MeshAnimation::GetMesh(const MeshAnimation* animation, int frameIndex, int layerIndex) {
  return animation ? animation->GetMesh(frameIndex, layerIndex) : Ref<Mesh>();
}

// --- Collections

void MeshAnimationCollection::SetAnimations(List animations) {
  List unique;
  // The first of equal entries keeps its place: A, B, none, A becomes A, B.
  for (const Ref<MeshAnimation>& animation : animations)
    if (animation && std::find(unique.begin(), unique.end(), animation) == unique.end())
      unique.push_back(animation);
  m_Animations = std::move(unique);
}

std::map<std::string, Ref<MeshAnimation>> MeshAnimationCollection::Dictionary() const {
  std::map<std::string, Ref<MeshAnimation>> byName;
  // try_emplace leaves a name that is already there alone, so a later namesake is reachable only
  // through the list.
  for (const Ref<MeshAnimation>& animation : m_Animations)
    if (animation) byName.try_emplace(animation->Name(), animation);
  return byName;
}

bool MeshAnimationCollection::Contains(const MeshAnimation* animation) const {
  // Compares addresses: a copy with the same name and frames isn't contained.
  return animation && std::any_of(m_Animations.begin(), m_Animations.end(),
                                  [&](const Ref<MeshAnimation>& one) { return one.Get() == animation; });
}

// --- Sources

void MeshAnimationSource::SetAnimation(const Ref<MeshAnimation>& animation) {
  if (animation == m_Animation) return;
  m_Animation = animation;
  // Not forced: the animator beside it rebuilds only when the new animation's version differs from
  // the one it copied.
  if (Ref<MeshAnimator> animator = Get<MeshAnimator>()) animator->Pull(false);
}

Ref<MeshAnimation> LocalizedMeshAnimationSource::Animation() {
  // Nothing is kept here; each call goes through Load again.
  return m_LocalizedMeshAnimationReference ? m_LocalizedMeshAnimationReference->Load()->Asset<MeshAnimation>()
                                           : Ref<MeshAnimation>();
}

}  // namespace MirelMesh
