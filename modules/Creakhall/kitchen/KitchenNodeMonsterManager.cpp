/*
 * Owns the blobs and the springs between them, and settles once a frame who pushes, reaches for,
 * sticks to or eats whom. Tick frees the double-tapped, moves the song on, compares blobs with
 * blobs and then with toys, tears overstretched joints, and ticks the blobs last. Joints keep
 * plain pointers to blobs that nodes_ owns, so a blob has to outlive its joints. Release and
 * IsTorn both end a joint through Part.
 */
#include "modules/Creakhall/kitchen/KitchenNodeMonsterManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

static constexpr float kReach = 1, kGrip = 0.35f, kPullDuration = 0.35f, kPullFactor = 1.3f;

// The note comes from how many blobs there were before: 0, 2, 4, 6, 8, then 0 again for the sixth.
// The reference stays good when the vector grows, since the blobs live on the heap.
KitchenNodeMonster& KitchenNodeMonsterManager::Add(const KitchenNodeMonster::Looks& looks, Vector2 at) {
  nodes_.push_back(
      std::make_unique<KitchenNodeMonster>(floor_, looks, at, static_cast<int>(nodes_.size()) % 5 * 2));
  return *nodes_.back();
}

// --- Who sticks to whom

bool KitchenNodeMonsterManager::AreJoined(const KitchenNodeMonster& a, const KitchenNodeMonster& b) const {
  return std::any_of(joints_.begin(), joints_.end(), [&](const Joint& joint) {
    return (joint.a == &a && joint.b == &b) || (joint.a == &b && joint.b == &a);
  });
}

void KitchenNodeMonsterManager::Combine(KitchenNodeMonster& a, KitchenNodeMonster& b) {
  if (&a == &b || AreJoined(a, b)) return;
  DistanceJointDef def(a.Body(), b.Body());
  def.collideConnected = true;
  // Shorter than both radii together, so joined blobs rest inside each other: radii of 1 and 1
  // rest at 1.52, and count as pulled beyond 1.3 times that, 1.976, about where they stop
  // touching.
  def.length = 0.76f * (a.Radius() + b.Radius());
  def.frequencyHz = 4;
  def.dampingRatio = 0.5f;
  joints_.push_back({&a, &b, B2D::CreateDistanceJoint(def), def.length});
  a.BeHappy(1.2f);
  b.BeHappy(1.2f);
  a.LookAt(b.At(), 1.2f);
  b.LookAt(a.At(), 1.2f);
  floor_.Play(KitchenSound::Stick);
  b.Say(KitchenSound::Giggle);
  Log::Info("[Kitchen] Two blobs stick together");
}

// Leaves the entry in joints_; the callers erase it by returning true to erase_if. Both blobs are
// dried, since one still sticky could be joined again by the next Meet.
void KitchenNodeMonsterManager::Part(const Joint& joint) {
  B2D::DestroyJoint(joint.joint);
  joint.a->BecomeDry();
  joint.b->BecomeDry();
  const Vector2 way = (joint.b->At() - joint.a->At()).Normalized();
  joint.a->AddVelocity(way * -4 + Vector2(0, 2));
  joint.b->AddVelocity(way * 4 + Vector2(0, 2));
  floor_.Splash(Lerp(joint.a->At(), joint.b->At(), 0.5f), joint.a->GetColor(), 10, 3);
  floor_.Play(KitchenSound::Pop);
  Log::Info("[Kitchen] Two blobs let go");
}

void KitchenNodeMonsterManager::Release(const KitchenNodeMonster& node) {
  std::erase_if(joints_, [&](const Joint& joint) {
    if (joint.a != &node && joint.b != &node) return false;
    Part(joint);
    return true;
  });
}

// Stretched for long enough by a finger, it tears. Until then it gets weaker.
bool KitchenNodeMonsterManager::IsTorn(Joint& joint, float seconds) {
  const float factor = Distance(joint.a->At(), joint.b->At()) / joint.length;
  joint.a->PullBy(factor);
  joint.b->PullBy(factor);
  const bool isPulled = factor > kPullFactor && (joint.a->IsHeld() || joint.b->IsHeld());
  // One frame without a finger, or with less stretch, starts the count over.
  joint.pulledTime = isPulled ? joint.pulledTime + seconds : 0;
  // Half way through the 0.35 seconds the spring is down from 4 to 2.75, at the end to 1.5.
  B2D::DistanceJointSetFrequency(joint.joint, 4 - 2.5f * joint.pulledTime / kPullDuration);
  // A blob that is gone, or a stretch of 4 times the rest length, tears it at once, with or
  // without a finger.
  const bool areThere = joint.a->IsThere() && joint.b->IsThere();
  if (areThere && joint.pulledTime < kPullDuration && factor < 4) return false;
  Part(joint);
  return true;
}

// --- Every frame

void KitchenNodeMonsterManager::Meet(KitchenNodeMonster& a, KitchenNodeMonster& b) {
  const Vector2 way = b.At() - a.At();
  const float distance = way.Length(), both = a.Radius() + b.Radius(), gap = distance - both;
  // Middles this close give no direction, and the division below needs one.
  if (gap > kReach || distance < 0.01f) return;
  if (gap < 0) {  // each gives way as much as its size says
    // Radii 1 and 3 with middles 3 apart share a side 0.75 from the first and 2.25 from the
    // second. The normal points away from the blob that is given it.
    const Vector2 normal = way / distance, middle = a.At() + way * (a.Radius() / both);
    a.Press({middle, normal});
    b.Press({middle, -normal});
  }
  if (AreJoined(a, b)) return;
  if (a.IsHeld() != b.IsHeld()) {
    a.ReachFor(b.At());
    b.ReachFor(a.At());
  }
  // IsSticky is false for a held blob, so neither is in a finger when they join. One sticky blob
  // grips across a gap of 0.35; two sticky ones have to overlap.
  if ((a.IsSticky() && !b.IsHeld()) || (b.IsSticky() && !a.IsHeld()))
    if (gap < (a.IsSticky() && b.IsSticky() ? 0 : kGrip)) Combine(a, b);
}

// What it can reach it draws to its mouth.
void KitchenNodeMonsterManager::Meet(KitchenNodeMonster& node, KitchenToy& toy, float seconds) {
  const Vector2 way = toy.At() - node.At(), normal = way.Normalized();
  const float gap = way.Length() - node.Radius() - toy.Radius();
  if (gap > kReach || !toy.IsThere()) return;
  // The side is the toy's nearest point and carries its radius. A blob that can't eat the toy is
  // dented by it all the same.
  if (gap < 0) node.Press({toy.At() - normal * toy.Radius(), normal, toy.Radius()});
  if (!node.CanEat(toy)) return;
  if (gap < 0.05f) return node.Eat(toy);
  node.WantToEat(toy.At());
  toy.AddVelocity(normal * (-25 * seconds));
}

// Left alone they sing, one after the other, in the key of the house's music, and the last note together.
void KitchenNodeMonsterManager::SingTogether(float seconds) {
  static constexpr float kNotes[] = {0, 3, 7, 10, 12, 10, 7, 3}, kBeat = 60 / 156.0f,
                         kChord[] = {0, 7, 12, 3};
  // With 3 blobs the eight notes go to 0, 1, 2, 0, 1, 2, 0, 1, a beat of about 0.38 seconds apart.
  // A blob that isn't there leaves its note silent.
  if ((untilSong_ -= seconds) > 0 || nodes_.empty()) return;
  untilSong_ = kBeat;
  if (verse_ < std::size(kNotes)) {
    KitchenNodeMonster& singer = *nodes_[verse_ % nodes_.size()];
    if (singer.IsThere()) singer.Sing(kNotes[verse_]);
    ++verse_;
    return;
  }
  // Moves on only when a blob sings, so absent ones use up no note of the chord. A fifth blob
  // stays silent.
  size_t voice = 0;
  for (const auto& node : nodes_)
    if (node->IsThere() && voice < std::size(kChord)) node->Sing(kChord[voice++]);
  verse_ = 0;
  untilSong_ = Random::Range(14.0f, 24.0f);
}

void KitchenNodeMonsterManager::Tick(float seconds, const Toys& toys) {
  for (const auto& node : nodes_)
    if (node->TakeDoubleTap()) Release(*node);
  SingTogether(seconds);
  for (size_t i = 0; i < nodes_.size(); ++i)
    for (size_t j = 0; j < i; ++j)
      if (nodes_[i]->IsThere() && nodes_[j]->IsThere()) Meet(*nodes_[i], *nodes_[j]);
  // Toys come after the blobs because ReachFor keeps a single point: food within reach replaces a
  // neighbour.
  for (const auto& node : nodes_)
    for (const auto& toy : toys) Meet(*node, *toy, seconds);
  std::erase_if(joints_, [&](Joint& joint) { return IsTorn(joint, seconds); });
  // Last, so that sides, reach and pull are set before a blob's own Tick runs.
  for (const auto& node : nodes_) {
    // Now and then one looks at another.
    if (Random::Value() < seconds * 0.2f)
      node->LookAt(nodes_[static_cast<size_t>(Random::Range(0, static_cast<int>(nodes_.size())))]->At(),
                   1.5f);
    node->Tick(seconds);
  }
}

void KitchenNodeMonsterManager::Paint(Pictures::FlatPainter& painter) const {
  for (const auto& node : nodes_) node->PaintArm(painter);
  for (const Joint& joint : joints_) {
    const Vector2 a = joint.a->At(), b = joint.b->At(), middle = Lerp(a, b, 0.5f);
    // Stretched to twice its length, the bridge is 0.475 wide, and 0.33 at the middle, where the
    // two colours meet.
    const float width = 0.95f * std::min(1.0f, joint.length / Distance(a, b));
    painter.Line(a, middle, 1.2f, width * 0.7f, joint.a->GetColor());
    painter.Line(middle, b, width * 0.7f, 1.2f, joint.b->GetColor());
  }
  for (const auto& node : nodes_) node->Paint(painter);
}

}  // namespace Creakhall
