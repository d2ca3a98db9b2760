/*
 * Simulates a rope as a row of points whose speed is the difference between position and oldPos,
 * and poses the joints after it. Setup comes first and needs at least one joint, since it measures
 * the lengths that the rope later tries to keep. Tick then runs Step at a fixed rate, Step lets
 * Contract pull neighbours back to their distance, and Show hands the result to the scene.
 */
#include "toolkit/ropes/VerletRope.h"

#include "engine/core/Fields.h"

using namespace engine;

namespace Toolkit {

static constexpr float kStep = 1 / 60.0f, kGravity = -9.81f, kHeavyEnd = 5;
static constexpr int kPasses = 4;

void VerletRope::Fields(FieldVisitor& f) {
  f("points", points), f("root", root), f("stiffness", stiffness), f("damping", damping), f("mass", mass);
  f("gravityMultiplier", gravityMultiplier), f("follows", follows), f("stretches", stretches);
}

void VerletRope::Setup() {
  for (const Ref<SceneObject>& point : points)
    verletPoints_.push_back({point->Position(), point->Position(), mass});
  // Mass counts only in the fall, not in Contract: with the defaults a joint gains about -0.0027
  // per step, the last one -0.0136.
  verletPoints_.back().mass *= kHeavyEnd;
  for (size_t i = 1; i < verletPoints_.size(); ++i)
    origDistances_.push_back(Distance(verletPoints_[i - 1].position, verletPoints_[i].position));
  originalStartPos_ = root ? root->Position() : verletPoints_.front().position;
  originalEndPos_ = verletPoints_.back().position;
  rest_ = points.back()->Rotation();
}

// The whole rope moves with its root, which isn't a swing.
void VerletRope::PinEndTo(const Vector3& position) {
  isEndPinned_ = true;
  pin_ = position;
  const Vector3 way = position - originalEndPos_ - drawnUp_;
  if (root) originalStartPos_ = root->Position();
  // The top goes up whichever way the end is pulled: with follows at 0.7 and 0.3, a pull of (1,
  // -2, 0) moves it by (0.7, 0.6, 0).
  const Vector3 top =
      originalStartPos_ + drawnUp_ + Vector3(follows.x * way.x, follows.y * std::abs(way.y), way.z);
  const Vector3 moved = top - verletPoints_.front().position;
  for (VerletPoint& point : verletPoints_) {
    // Both places move alike, so the shift adds no speed.
    point.position += moved;
    point.oldPos += moved;
  }
}

void VerletRope::StopPinning() {
  isEndPinned_ = false;
  Vector3& top = verletPoints_.front().position;
  // One call covers only a thirtieth of the way left, so it has to be repeated until the top is
  // back.
  top = Lerp(top, originalStartPos_ + drawnUp_, Clamp01(2 * kStep));
}

void VerletRope::PushEnd(const Vector3& way) {
  // oldPos stays behind, so the push lives on as speed.
  if (!isEndPinned_) verletPoints_.back().position += way;
}

void VerletRope::Tick(float seconds) {
  // What is left of a frame waits for the next: 0.02 seconds make one step and leave 0.0033. The
  // cap keeps a long frame from causing more than about six steps.
  for (owed_ = std::min(owed_ + seconds, 0.1f); owed_ >= kStep; owed_ -= kStep) Step();
  // Exact even in frames without a step, and without speed for when it is let go.
  if (isEndPinned_) verletPoints_.back().position = verletPoints_.back().oldPos = pin_;
  Show();
}

void VerletRope::Step() {
  for (size_t i = 0; i < verletPoints_.size(); ++i) {
    VerletPoint& point = verletPoints_[i];
    const Vector3 before = point.position;
    const float fall = kGravity * gravityMultiplier * point.mass * damping * kStep * kStep;
    if (i > 0 && IsPinned(i))
      point.position = pin_;
    else if (i > 0)
      point.position += (point.position - point.oldPos) * 0.98f + Vector3(0, fall, 0);
    point.oldPos = before;
  }
  for (int pass = 0; pass < kPasses; ++pass)
    for (size_t edge = origDistances_.size(); edge > 0; --edge) Contract(edge - 1);
}

void VerletRope::Contract(size_t edge) {
  VerletPoint &a = verletPoints_[edge], &b = verletPoints_[edge + 1];
  const Vector3 way = b.position - a.position;
  // At stiffness 0.5, an edge of length 1 drawn out to 1.2 moves each end by 0.05; beside a pinned
  // end, the free one takes both shares, 0.1.
  const Vector3 half = way.Normalized() * ((way.Length() - origDistances_[edge]) * 0.5f * stiffness);
  const bool holdsA = IsPinned(edge), holdsB = IsPinned(edge + 1);
  if (!holdsA) a.position += half * (holdsB ? 2.0f : 1.0f);
  if (!holdsB) b.position -= half * (holdsA ? 2.0f : 1.0f);
}

// From the end on: where joints hang on each other, it carries the others.
void VerletRope::Show() const {
  points.back()->SetPosition(verletPoints_.back().position);
  for (size_t i = points.size() - 1; i-- > 0;) {
    const Vector3 way = verletPoints_[i].position - verletPoints_[i + 1].position;
    points[i]->SetPosition(verletPoints_[i].position);
    // Joints that nearly coincide give no direction, so the old rotation stays.
    if (way.Length() > 0.001f)
      points[i]->SetRotation(Quaternion::FromTo({0, 1, 0}, way.Normalized()) * rest_);
    if (stretches) points[i]->SetLocalScale({1, way.Length() / origDistances_[i], 1});
  }
}

float VerletRope::EndLean() const {
  const Vector3 way = End() - verletPoints_[verletPoints_.size() - 2].position;
  // Straight down gives 0, and (1, -1, 0) gives 45; z doesn't count. It takes at least two joints.
  return std::atan2(way.x, -way.y) * kRadToDeg;
}

}  // namespace Toolkit
