/*
 * Draws an arrow that grows along a bowed path between two plants. SetPositions samples the path
 * and stores how far along it each point lies, as a share of the whole length. Tick then advances
 * the time, the curve turns it into progress, and the line is cut off at that share with the arrow
 * at its tip. SetPositions must come before the first Tick, since the lookup needs points.
 */
#include "modules/Greenvat/chart/ChartLine.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr float kDepth = 1.35f, kFromHeart = 2.2f;

void ChartLine::Fields(FieldVisitor& f) {
  f("lineRenderer", lineRenderer), f("arrow", arrow), f("chartLineAppearCurve", chartLineAppearCurve);
}

void ChartLine::SetPositions(const Vector2& from, const Vector2& to, const Vector2& bow) {
  // The ends are moved towards the bend, so the line keeps clear of both plants. From (0, 0) to
  // (10, 0) without a bow it runs from x = 2.2 to x = 7.5.
  const Vector2 over = (from + to) * 0.5f + bow, start = from + (over - from).Normalized() * kFromHeart,
                end = to + (over - to).Normalized() * (kFromHeart + 0.3f);
  positions_.clear();
  distanceAtPosition_.clear();
  float far = 0;
  // The half step of margin makes sure that t = 1 is sampled despite rounding, which gives 11
  // points.
  for (float t = 0; t < 1 + STEP_SIZE / 2; t += STEP_SIZE) {
    const Vector2 at = Lerp(Lerp(start, over, t), Lerp(over, end, t), t);
    if (!positions_.empty()) far += Distance(positions_.back(), {at.x, at.y, kDepth});
    positions_.push_back({at.x, at.y, kDepth});
    distanceAtPosition_.push_back(far);
  }
  // Shares of the length, not of t, make the tip's pace follow the curve alone.
  for (float& distance : distanceAtPosition_) distance /= std::max(far, 0.01f);
  time_ = 0;
  Owner().SetActive(true);
  UpdateProgress();
}

void ChartLine::Tick(float seconds) {
  time_ += seconds;
  UpdateProgress();
}

Vector3 ChartLine::PositionAtProgress(float progress) const {
  const auto next = std::ranges::lower_bound(distanceAtPosition_, progress);
  if (next == distanceAtPosition_.begin()) return positions_.front();
  if (next == distanceAtPosition_.end()) return positions_.back();
  const auto i = static_cast<size_t>(next - distanceAtPosition_.begin());
  const float from = distanceAtPosition_[i - 1];
  // lower_bound leaves from < progress <= *next, so the divisor is above zero.
  return Lerp(positions_[i - 1], positions_[i], Clamp01((progress - from) / (*next - from)));
}

void ChartLine::UpdateProgress() {
  const float progress = Clamp01(chartLineAppearCurve(std::min(time_, chartLineAppearCurve.Duration())));
  const Vector3 tip = PositionAtProgress(progress);
  std::vector<Vector3> shown;
  // Points strictly before the tip are kept whole and the tip closes the line; at progress 0 only
  // the tip is left, and nothing is drawn.
  for (size_t i = 0; i < positions_.size() && distanceAtPosition_[i] < progress; ++i)
    shown.push_back(positions_[i]);
  shown.push_back(tip);
  if (shown.size() < 2) shown.clear();
  lineRenderer->SetPositions(std::move(shown));
  PropertyBlock block = lineRenderer->GetPropertyBlock();
  // time_ isn't capped here, so the flow goes on after the line is fully grown.
  block.SetFloat("_Flow", time_);
  lineRenderer->SetPropertyBlock(block);
  // The arrow points from a spot slightly behind the tip to the tip; at the very start nothing is
  // behind it, so it looks ahead instead.
  const Vector3 way = progress > 0 ? tip - PositionAtProgress(std::max(progress - 0.1f, 0.0f))
                                   : PositionAtProgress(0.1f) - tip;
  arrow->SetLocalPosition(tip + Vector3(0, 0, -0.1f));
  arrow->SetLocalRotation(Quaternion::FromTo({0, 1, 0}, way.Normalized()));
}

}  // namespace Greenvat
