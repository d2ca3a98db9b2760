/*
 * Holds the data of one-layer flip-books: single frames, the sounds bound to frame numbers, and
 * the animation that joins them. Sound edits replace a frame's binding as a whole, and reading
 * goes through Find, which settles which binding counts. The animation's bounds and crop are
 * computed from its meshes and kept, so they have to be measured again after the meshes change.
 */
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"

#include <algorithm>
#include <set>

#include "engine/audio/AudioClip.h"

using namespace engine;

namespace MirelEngine {

void MeshAsset::Fields(FieldVisitor& f) {
  f("m_AnchorPoint", AnchorPoint);
  f("m_ContentSize", ContentSize);
  f("m_IsOpaque", IsOpaque);
  f("m_Mesh", Mesh);
}

// The anchor is the origin: a size of 200 by 100 anchored at (0.5, 0) reaches from (-100, 0) to
// (100, 100).
engine::Bounds MeshAsset::Crop() const {
  Vector2 low = -(AnchorPoint * ContentSize);
  return engine::Bounds::MinMax(low, low + ContentSize);
}

// --- Sounds

void MeshAudioAssetBinding::Fields(FieldVisitor& f) {
  f("m_AudioClips", m_AudioClips), f("m_Frame", m_Frame);
}
void MeshAudioAsset::Fields(FieldVisitor& f) { f("m_BindingList", m_BindingList); }

// Searches from the back, so that the last binding wins. The pointer goes stale once the list
// changes.
const MeshAudioAssetBinding* MeshAudioAsset::Find(int frame) const {
  auto found = std::find_if(m_BindingList.rbegin(), m_BindingList.rend(),
                            [frame](const MeshAudioAssetBinding& b) { return b.m_Frame == frame; });
  return found == m_BindingList.rend() ? nullptr : &*found;
}

// Leaves one binding for the frame, made from the one that counted: with [a] and then [b] bound to
// frame 5, adding c leaves [b, c].
bool MeshAudioAsset::AddAudioClip(int frame, const Ref<AudioClip>& clip) {
  Clips clips = GetAudioClips(frame);
  if (std::find(clips.begin(), clips.end(), clip) != clips.end()) return false;
  clips.push_back(clip);
  std::erase_if(m_BindingList, [frame](const MeshAudioAssetBinding& b) { return b.m_Frame == frame; });
  m_BindingList.push_back({std::move(clips), frame});
  return true;
}

bool MeshAudioAsset::RemoveAudioClip(int frame, const Ref<AudioClip>& clip) {
  Clips clips = GetAudioClips(frame);
  if (std::erase(clips, clip) == 0) return false;
  std::erase_if(m_BindingList, [frame](const MeshAudioAssetBinding& b) { return b.m_Frame == frame; });
  // An emptied frame gets no binding, or GetFrames would still list it.
  if (!clips.empty()) m_BindingList.push_back({std::move(clips), frame});
  return true;
}

std::vector<int> MeshAudioAsset::GetFrames() const {
  std::set<int> frames;
  for (const MeshAudioAssetBinding& binding : m_BindingList) frames.insert(binding.m_Frame);
  return {frames.begin(), frames.end()};
}

MeshAudioAsset::Clips MeshAudioAsset::GetAudioClips(int frame) const {
  const MeshAudioAssetBinding* binding = Find(frame);
  return binding ? binding->m_AudioClips : Clips();
}

MeshAudioAsset::Clips MeshAudioAsset::GetAudioClips() const {
  Clips clips;
  for (const MeshAudioAssetBinding& binding : m_BindingList)
    clips.insert(clips.end(), binding.m_AudioClips.begin(), binding.m_AudioClips.end());
  return clips;
}

void MeshAudioAsset::CopyAsset(MeshAudioAsset& to) const {
  // Clearing the target would otherwise empty the source as well.
  if (&to == this) return;
  to.Clear();
  for (int frame : GetFrames())
    for (const Ref<AudioClip>& clip : GetAudioClips(frame)) to.AddAudioClip(frame, clip);
}

// --- The animation

void MeshAnimationAsset::Fields(FieldVisitor& f) {
  f("m_AnchorPoint", AnchorPoint);
  f("m_Audio", Audio);
  f("m_ContentSize", ContentSize);
  f("m_Duration", Duration);
  f("m_Meshes", Meshes);
}

// Fields doesn't carry the bounds and the crop, so they are worked out once the meshes are there.
void MeshAnimationAsset::OnLoaded() {
  RecalculateBounds();
  RecalculateCrop();
}

Ref<Mesh> MeshAnimationAsset::FrameMesh(int index) const {
  // An index out of range throws, a negative one too, as it turns into a huge size_t. An empty
  // slot gives no mesh.
  const Ref<MeshAsset>& frame = Meshes.at(static_cast<size_t>(index));
  return frame ? frame->Mesh : Ref<Mesh>();
}

void MeshAnimationAsset::RecalculateBounds() {
  m_Bounds = {};
  for (const Ref<MeshAsset>& mesh : Meshes)
    if (mesh) m_Bounds.Encapsulate(mesh->Bounds());
}

void MeshAnimationAsset::RecalculateCrop() {
  m_Crop = {};
  for (const Ref<MeshAsset>& mesh : Meshes)
    if (mesh) m_Crop.Encapsulate(mesh->Crop());
}

}  // namespace MirelEngine
