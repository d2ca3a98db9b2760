/*
 * Draws the frames of an animation when they are asked for and keeps them while there is room.
 * Open has to come first, as it sets the duration and the number of frames; Frame then poses and
 * paints mount, friend, puppet and cover into one mesh. The flip-books share a count of drawn
 * frames and a list in order of last use, which decides whose frames go first.
 */
#include "toolkit/pictures/flipbooks/puppet/PuppetBook.h"

#include <cmath>
#include <numbers>

#include "engine/audio/AudioClip.h"

using namespace engine;

namespace Toolkit {

static constexpr float kFramesPerSecond = 24;

void PuppetBook::Fields(FieldVisitor& f) {
  f("m_Puppet", m_Puppet), f("m_Motion", m_Motion), f("m_Mood", m_Mood), f("m_Layer", m_Layer);
  f("m_FacesLeft", m_FacesLeft), f("m_Mount", m_Mount), f("m_Cover", m_Cover);
}

bool PuppetBook::Open() {
  if (!m_Puppet || !m_Motion) return false;
  duration_ = m_Puppet->SecondsOf(*m_Motion);
  // Two frames at least, because a motion that doesn't loop divides by one less than their number.
  // One second gives 24, and 0.05 seconds would give 1.
  frames_.assign(static_cast<size_t>(std::max(2L, std::lround(duration_ * kFramesPerSecond))), nullptr);
  return true;
}

Ref<MirelEngine::MeshAudioAsset> PuppetBook::Sounds() const {
  Ref<MirelEngine::MeshAudioAsset> sounds;
  // Only these layers sound, so a figure split into several isn't heard once for each.
  if (m_Layer != PuppetLayer::kAll && m_Layer != PuppetLayer::kBody) return sounds;
  for (const PuppetSound& sound : m_Motion->m_Sounds) {
    // A sound at 0.25 of 24 frames falls on frame 6; one at 1 would fall behind the last frame
    // without the limit.
    int frame = std::min(static_cast<int>(sound.at * static_cast<float>(FrameCount())), FrameCount() - 1);
    for (const Ref<AudioClip>& clip : m_Puppet->Sounds(sound.name)) {
      if (!sounds) sounds = MakeAsset<MirelEngine::MeshAudioAsset>();
      sounds->AddAudioClip(frame, clip);
    }
  }
  return sounds;
}

void PuppetBook::Forget() const {
  for (Ref<Mesh>& frame : frames_) frame = nullptr;
  // The exchange sets the own count to zero as it is taken off the total, so forgetting twice
  // takes nothing off twice.
  allDrawn_ -= std::exchange(drawn_, 0);
  std::erase(shown_, this);
}

// Puts this flip-book last in the list, then empties others from the front until the total is
// below the limit. It stops at itself, so the slot that Frame refers to stays, even if this one
// alone exceeds the limit.
void PuppetBook::MakeRoom() const {
  if (shown_.empty() || shown_.back() != this) {
    std::erase(shown_, this);
    shown_.push_back(this);
  }
  while (allDrawn_ >= kMostFrames && shown_.front() != this) shown_.front()->Forget();
}

Ref<Mesh> PuppetBook::Frame(int index) const {
  Ref<Mesh>& frame = frames_.at(static_cast<size_t>(index));
  // Comes before the test, so that showing a frame already drawn counts as use, too.
  MakeRoom();
  if (frame) return frame;
  frame = MakeAsset<Mesh>();
  ++drawn_;
  ++allDrawn_;
  // A loop stops one step short of its start, at 23/24 with 24 frames, or the same picture would
  // show twice. Other motions reach 1 in the last frame.
  float share = static_cast<float>(index) / static_cast<float>(FrameCount() - (m_Motion->m_Loop ? 0 : 1));
  // What is painted later lies nearer, so this order puts the mount behind and the cover in front.
  if (m_Mount) DrawMount(share, *frame);
  if (m_Puppet->m_Friend) DrawFriend(share, *frame);
  Draw(*m_Puppet, share, {}, *frame);
  if (m_Cover) DrawCover(share, *frame);
  frame->Changed();
  return frame;
}

// Who ride together sit close and rock with the horse; who sleep together lie side by side.
void PuppetBook::DrawFriend(float share, Mesh& mesh) const {
  PuppetPose pose;
  m_Motion->Apply(share, pose);
  // Only a sitting or lying figure counts: with Seat above 0 a tilt of 45 gives 0.5, and 90 or
  // more gives 1.
  float lying = pose[PuppetJoint::Seat] > 0 ? Clamp01(std::abs(pose[PuppetJoint::Tilt]) / 90) : 0;
  Vector2 at = m_Puppet->m_FriendAt * m_Puppet->m_Scale;
  at = Lerp(at, Vector2(0.03f, 0.11f), lying);
  // The delay is in seconds and becomes a share of the motion. On a mount there is none, or the
  // two would rock apart.
  float late = m_Mount ? share : share - m_Puppet->m_FriendDelay / std::max(duration_, 0.1f);
  if (m_Mount)
    at = {at.x * 0.7f, at.x * 0.7f * std::sin(pose[PuppetJoint::Tilt] * std::numbers::pi_v<float> / 180)};
  // Before its delay has passed, the friend shows the end of a loop, or waits at the start of
  // other motions.
  Draw(*m_Puppet->m_Friend, m_Motion->m_Loop ? Repeat(late, 1) : std::max(late, 0.0f), at, mesh);
}

void PuppetBook::DrawMount(float share, Mesh& mesh) const {
  PuppetPose rider, pose;
  m_Motion->Apply(share, rider);
  pose[PuppetJoint::Tilt] = rider[PuppetJoint::Tilt];
  pose[PuppetJoint::Eyes] = 0;  // it has its own
  PuppetPainter(*m_Mount, pose, m_Layer).Paint(mesh, {}, m_FacesLeft);
}

// Takes only the breath, the opening and the light from the sleeper; its tilt and limbs would move
// the cover away.
void PuppetBook::DrawCover(float share, Mesh& mesh) const {
  PuppetPose sleeper, pose;
  m_Motion->Apply(share, sleeper);
  for (PuppetJoint joint : {PuppetJoint::Stretch, PuppetJoint::Open, PuppetJoint::On})
    pose[joint] = sleeper[joint];
  pose[PuppetJoint::Eyes] = 0;
  PuppetPainter(*m_Cover, pose, m_Layer).Paint(mesh, {}, m_FacesLeft);
}

// What the light of its torch falls on. Its sister's is drawn first.
std::vector<Vector2> PuppetBook::LitOutline(int index) const {
  std::vector<Vector2> outline;
  if (m_Layer != PuppetLayer::kLight) return outline;
  // Relies on the puppet's beam being the last thing in the mesh: first its source, then its rim.
  const std::vector<Vector3>& points = Frame(index)->positions;
  size_t count = std::min(points.size(), PuppetPainter::kBeamPoints);
  for (size_t i = points.size() - count; i < points.size(); ++i) outline.push_back(points[i].XY());
  return outline;
}

void PuppetBook::Draw(const Puppet& puppet, float share, Vector2 at, Mesh& mesh) const {
  PuppetPose pose;
  // The order matters: the mood replaces the joints it has tracks for, while the manner adds to
  // the result. An arm at 30 with a manner of 5 ends at 35.
  m_Motion->Apply(share, pose);
  if (m_Mood) m_Mood->Apply(share, pose);
  for (const PuppetTrack& track : puppet.m_Manner) pose[track.joint] += track.curve(share);
  PuppetPainter(puppet, pose, m_Layer).Paint(mesh, at, m_FacesLeft);
}

}  // namespace Toolkit
