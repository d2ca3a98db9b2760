/*
 * Turns a closed ring of points into a smooth curve and answers where a share of the lap lies,
 * which way it runs and how far a place is from it. The first query builds an evenly spaced line
 * and its length, which later queries reuse until the points are set anew. Fewer than four points
 * give no line.
 */
#include "modules/Tracklet/train/Track.h"

#include "engine/scene/World.h"

using namespace engine;

namespace Tracklet {

static constexpr size_t kSteps = 1024;

Ref<Track> Track::Instance() { return World::FindFirst<Track>(Inactive::kInclude); }

// A curve from b to c that is steered by their neighbours: t 0 gives b, t 1 gives exactly c.
// Indices wrap, so place 9.5 of 10 points lies between the last and the first.
static Vector3 Between(const std::vector<Vector3>& points, float place) {
  auto count = static_cast<int>(points.size()), index = FloorToInt(place);
  auto at = [&](int i) { return points[static_cast<size_t>((index + i + count) % count)]; };
  Vector3 a = at(-1), b = at(0), c = at(1), d = at(2);
  float t = place - static_cast<float>(index);
  return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - c * 3 + d - a) * t) * t) * (t / 2);
}

// Walked in small steps first, then cut into equal ones.
const std::vector<Vector3>& Track::Line() const {
  if (!line_.empty() || m_Points.size() < 4) return line_;
  constexpr int kFine = 64;
  std::vector<Vector3> fine;
  std::vector<float> ways{0};
  for (int i = 0; i <= static_cast<int>(m_Points.size()) * kFine; ++i) {
    fine.push_back(Between(m_Points, static_cast<float>(i) / kFine));
    if (i > 0) ways.push_back(ways.back() + Distance(fine[fine.size() - 2], fine.back()));
  }
  length_ = ways.back();
  // next only moves forward because way grows, and it stops in time since way stays below length_.
  for (size_t step = 0, next = 1; step < kSteps; ++step) {
    float way = length_ * static_cast<float>(step) / kSteps;
    while (ways[next] < way) ++next;
    line_.push_back(Lerp(fine[next - 1], fine[next], InverseLerp(ways[next - 1], ways[next], way)));
  }
  return line_;
}

// Line() comes first because it fills length_.
float Track::Length() const { return Line(), length_; }

Vector3 Track::PositionAt(float time) const {
  const std::vector<Vector3>& line = Line();
  if (line.empty()) return {};
  return Between(line, Repeat(time, 1) * static_cast<float>(line.size()));
}

Vector3 Track::DirectionAt(float time) const {
  constexpr float kNear = 0.5f / kSteps;
  return (PositionAt(time + kNear) - PositionAt(time - kNear)).Normalized();
}

float Track::DistanceTo(const Vector3& place) const {
  float nearest = 1e9f;
  const std::vector<Vector3>& line = Line();
  for (size_t i = 0; i < line.size(); i += 4) {
    Vector3 way = line[i] - place;
    nearest = std::min(nearest, way.x * way.x + way.z * way.z);
  }
  // Without a line this is the root of 1e9, about 31623, so no place seems near.
  return std::sqrt(nearest);
}

void TrackPlace::OnCreate() {
  Ref<Track> track = Track::Instance();
  if (!track || track->Length() == 0) return;
  // Units become a share: 10 behind on a line of 200 is 0.05 of a lap. Hence the check for length
  // 0.
  float time = m_Time - m_Behind / track->Length();
  Quaternion along = Quaternion::LookRotation(track->DirectionAt(time));
  Owner().SetPosition(track->PositionAt(time) + along * Vector3(m_Right, m_Up, 0));
  Owner().SetRotation(along * Quaternion::Euler(0, m_Turn, 0));
}

}  // namespace Tracklet
