/*
 * Paints the frames of a flip-book on demand and keeps the meshes until room is needed. Loading
 * fixes the number of frames, gathers the sounds and draws frame 0 for its bounds; a later request
 * returns the stored mesh or paints mount, friend and puppet, in that order, into a new one. The
 * count of drawn frames and the list of last use are shared by all flip-books, so one that is
 * shown can push out the frames of another.
 */
#include "modules/Hushwick/animation/puppet/PuppetAnimation.h"

#include <cmath>
#include <numbers>

#include "engine/audio/AudioClip.h"

using namespace engine;

namespace Hushwick {

static constexpr float kFramesPerSecond = 24;

void PuppetAnimation::Fields(FieldVisitor& f) {
  MeshAnimationAsset::Fields(f);
  f("m_Puppet", m_Puppet), f("m_Motion", m_Motion), f("m_Mood", m_Mood), f("m_Layer", m_Layer);
  f("m_FacesLeft", m_FacesLeft), f("m_Mount", m_Mount);
}

void PuppetAnimation::OnLoaded() {
  if (!m_Puppet || !m_Motion) return;
  Duration = m_Puppet->SecondsOf(*m_Motion);
  // Two frames at least, which keeps the divisor in FrameMesh above zero for a motion that doesn't
  // loop. 1.5 seconds give 36 frames.
  frames_.assign(static_cast<size_t>(std::max(2L, std::lround(Duration * kFramesPerSecond))), nullptr);
  if (m_Layer == PuppetLayer::kAll || m_Layer == PuppetLayer::kBody) CollectSounds();
  // All frames are about as large as the first.
  m_Bounds = m_Crop = FrameMesh(0)->GetBounds();
  m_Crop.center.z = m_Crop.extents.z = 0;
}

void PuppetAnimation::CollectSounds() {
  for (const PuppetSound& sound : m_Motion->m_Sounds) {
    // A sound at share 1 would fall one past the end, so it is held to the last frame; of 36
    // frames, 0.5 means frame 18.
    int frame = std::min(static_cast<int>(sound.at * static_cast<float>(FrameCount())), FrameCount() - 1);
    for (const Ref<AudioClip>& clip : m_Puppet->Sounds(sound.name)) {
      if (!Audio) Audio = MakeAsset<MeshAudioAsset>();
      Audio->AddAudioClip(frame, clip);
    }
  }
}

// Empties the slots but keeps their number, so that frames can be drawn again. The shared list
// holds bare pointers, which is why the destructor comes through here too.
void PuppetAnimation::Forget() const {
  for (Ref<Mesh>& frame : frames_) frame = nullptr;
  allDrawn_ -= std::exchange(drawn_, 0);
  std::erase(shown_, this);
}

// Puts this flip-book last before it makes room, so the loop stops on reaching it; alone in the
// list, it may grow past the limit.
void PuppetAnimation::MakeRoom() const {
  if (shown_.empty() || shown_.back() != this) {
    std::erase(shown_, this);
    shown_.push_back(this);
  }
  while (allDrawn_ >= kMostFrames && shown_.front() != this) shown_.front()->Forget();
}

Ref<Mesh> PuppetAnimation::FrameMesh(int index) const {
  // The reference outlasts MakeRoom, which neither resizes the slots nor empties those of this
  // flip-book.
  Ref<Mesh>& frame = frames_.at(static_cast<size_t>(index));
  MakeRoom();
  if (frame) return frame;
  frame = MakeAsset<Mesh>();
  ++drawn_;
  ++allDrawn_;
  // A loop leaves out share 1, where it would begin again; other motions end on it. The last of 5
  // frames gets 0.8 or 1.
  float share = static_cast<float>(index) / static_cast<float>(FrameCount() - (m_Motion->m_Loop ? 0 : 1));
  if (m_Mount) DrawMount(share, *frame);
  if (m_Puppet->m_Friend) DrawFriend(share, *frame);
  Draw(*m_Puppet, share, {}, *frame);
  frame->Changed();
  return frame;
}

// Who ride together sit close and rock with the horse; who sleep together lie side by side.
void PuppetAnimation::DrawFriend(float share, Mesh& mesh) const {
  PuppetPose pose;
  m_Motion->Apply(share, pose);
  float lying = pose[Joint::Seat] > 0 ? Clamp01(std::abs(pose[Joint::Tilt]) / 90) : 0;
  Vector2 at = m_Puppet->m_FriendAt * m_Puppet->m_Scale;
  at = Lerp(at, Vector2(0.08f, 0.3f), lying);
  // Off the mount the friend acts later: a delay of 0.2 in a motion of 2 seconds puts it 0.1
  // behind. What falls below zero wraps round in a loop and is otherwise held at the start.
  float late = m_Mount ? share : share - m_Puppet->m_FriendDelay / std::max(Duration, 0.1f);
  if (m_Mount)
    at = {at.x * 0.7f, at.x * 0.7f * std::sin(pose[Joint::Tilt] * std::numbers::pi_v<float> / 180)};
  Draw(*m_Puppet->m_Friend, m_Motion->m_Loop ? Repeat(late, 1) : std::max(late, 0.0f), at, mesh);
}

void PuppetAnimation::DrawMount(float share, Mesh& mesh) const {
  PuppetPose rider, pose;
  m_Motion->Apply(share, rider);
  pose[Joint::Tilt] = rider[Joint::Tilt];
  pose[Joint::Eyes] = 0;  // it has its own
  PuppetPainter(*m_Mount, pose, m_Layer).Paint(mesh, {}, m_FacesLeft);
}

// What the light of its torch falls on. Its sister's is drawn first.
std::vector<Vector2> PuppetAnimation::GetPolyColliderPoints(int index) const {
  std::vector<Vector2> outline;
  if (m_Layer != PuppetLayer::kLight) return outline;
  const std::vector<Vector3>& points = FrameMesh(index)->positions;
  size_t count = std::min(points.size(), PuppetPainter::kBeamPoints);
  for (size_t i = points.size() - count; i < points.size(); ++i) outline.push_back(points[i].XY());
  return outline;
}

void PuppetAnimation::Draw(const Puppet& puppet, float share, Vector2 at, Mesh& mesh) const {
  PuppetPose pose;
  m_Motion->Apply(share, pose);
  if (m_Mood) m_Mood->Apply(share, pose);
  // The puppet's manner is added last, so it shifts what motion and mood have set.
  for (const PuppetTrack& track : puppet.m_Manner) pose[track.joint] += track.curve(share);
  PuppetPainter(puppet, pose, m_Layer).Paint(mesh, at, m_FacesLeft);
}

}  // namespace Hushwick
