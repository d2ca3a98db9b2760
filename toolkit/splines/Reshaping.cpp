// How a RudizazevaSpline gets another shape.
#include <algorithm>

#include "toolkit/splines/RudizazevaSpline.h"

using namespace engine;

namespace Toolkit {

// --- Points

int RudizazevaSpline::GetNode(int number) const {
  // NodeCount() itself is valid and means the last node: seven points have the nodes 0, 1 and 2 at
  // points 0, 3 and 6.
  if (number < 0 || number > NodeCount()) throw std::out_of_range("The spline has no such node.");
  return number * 3;
}

bool RudizazevaSpline::PointHasTransform(int index) {
  if (!updated_) UpdateSpline();
  // A negative index becomes a huge one here and fails the size check, so it counts as not tied.
  const auto i = static_cast<size_t>(index);
  return i < tied_.size() && tied_[i] && transformNodes[i].transform;
}

Vector3 RudizazevaSpline::GetControlPoint(int index) {
  const Vector3& point = points.at(static_cast<size_t>(index));
  return PointHasTransform(index) ? *tied_[static_cast<size_t>(index)] : point;
}

Vector3 RudizazevaSpline::GetPointWorldSpace(int index) {
  const Vector3 point = GetControlPoint(index);
  // positionOffset counts for untied points alone, and before the matrix.
  return PointHasTransform(index) ? Space().TransformPoint(point)
                                  : splineTransformMx_.Point(point + positionOffset);
}

void RudizazevaSpline::SetPoint(int index, const Vector3& position) {
  const auto i = static_cast<size_t>(index);
  if (!PointHasTransform(index)) {
    points.at(i) = position;
    return;
  }
  // Kept here as well as in the object, so that GetControlPoint gives the new place at once. The
  // entry in `points` stays as it was.
  tied_[i] = position;
  transformNodes[i].transform->SetPosition(Space().TransformPoint(position));
}

void RudizazevaSpline::TranslateSpline(const Vector3& way) {
  for (Vector3& point : points) point += way;
  onTriggerUpdate();
}

// --- Nodes and their handles

// The one before a node (side -1) or behind it (1); the ends of a loop share theirs. -1: there is none.
int RudizazevaSpline::HandleOf(int node, int side) const {
  const int handle = node + side, last = ControlPointCount() - 1;
  if (handle >= 0 && handle <= last) return handle;
  if (!loop) return -1;
  // In a loop of seven points, the handle before node 0 is point 5 and the one behind point 6 is
  // point 1.
  return side < 0 ? last - 1 : 1;
}

void RudizazevaSpline::Follow(int index, const Vector3& position) {
  // Points that move along with another leave their objects alone unless moveTransformsAsBeziers
  // is set.
  if (moveTransformsAsBeziers || !PointHasTransform(index)) SetPoint(index, position);
}

void RudizazevaSpline::SetControlPoint(int index, const Vector3& point) {
  index = std::max(index, 0);
  const int last = ControlPointCount() - 1;
  // Taken before anything moves, since the handles below are shifted by the same way.
  const Vector3 way = point - GetControlPoint(index);
  // A node takes its handles along, so the curve keeps its shape around it; a handle moves alone.
  if (index % 3 == 0) {
    for (int side : {-1, 1})
      if (int handle = HandleOf(index, side); handle >= 0) Follow(handle, GetControlPoint(handle) + way);
    if (loop && (index == 0 || index == last)) Follow(last - index, point);
  }
  SetPoint(index, point);
  // Needs the new place of the point, so it comes after SetPoint.
  EnforceMode(index);
  onTriggerUpdate();
}

BezierControlPointMode RudizazevaSpline::GetControlPointMode(int index) const {
  // A node and its two handles share a mode: points 2, 3 and 4 give node 1.
  const auto node = static_cast<size_t>(index + 1) / 3;
  return node < modes.size() ? modes[node] : BezierControlPointMode::Free;
}

void RudizazevaSpline::SetControlPointMode(int index, BezierControlPointMode mode) {
  // GetNode is called for its range check; the division undoes its factor.
  const int node = GetNode((index + 1) / 3) / 3;
  modes.resize(static_cast<size_t>(NodeCount()) + 1, BezierControlPointMode::Free);
  modes[static_cast<size_t>(node)] = mode;
  if (loop && node == 0) modes.back() = mode;
  if (loop && node == NodeCount()) modes.front() = mode;
  EnforceMode(index);
}

// Of a node's handles, the one that was moved stays.
void RudizazevaSpline::EnforceMode(int index) {
  const BezierControlPointMode mode = GetControlPointMode(index);
  // For point 4 the node is 3, so 4 stays and 2 is adjusted. For the node itself the handle before
  // it stays.
  const int node = (index + 1) / 3 * 3, side = index <= node ? -1 : 1;
  const int fixed = HandleOf(node, side), enforced = HandleOf(node, -side);
  if (mode == BezierControlPointMode::Free || fixed < 0 || enforced < 0) return;
  const Vector3 middle = GetControlPoint(node);
  Vector3 way = middle - GetControlPoint(fixed);
  // Aligned keeps the other handle's distance, otherwise it takes over the fixed one's. With the
  // node at 3, the fixed handle at 1 and the other at 4, aligned leaves it at 4 and mirroring puts
  // it at 5.
  if (mode == BezierControlPointMode::Aligned)
    way = way.Normalized() * Distance(middle, GetControlPoint(enforced));
  Follow(enforced, middle + way);
}

// --- More nodes, fewer, and in another order

// Does the same to all lists that have an entry a point.
template <class F>
void RudizazevaSpline::Rearrange(const F& change) {
  if (!updated_) UpdateSpline();
  // The lists may be shorter than `points`, and `change` uses the same positions in all three.
  // `modes` has an entry a node instead, so callers rearrange it themselves, after this has given
  // it its full length.
  transformNodes.resize(points.size());
  tied_.resize(points.size());
  modes.resize(static_cast<size_t>(NodeCount()) + 1, BezierControlPointMode::Free);
  change(points), change(transformNodes), change(tied_);
}

// The ends of a loop are one node.
void RudizazevaSpline::Finish() {
  if (loop) {
    modes.back() = modes.front();
    const int last = ControlPointCount() - 1;
    const Vector3 start = GetControlPoint(0);
    // Shifts the last handle by as much as the end is about to move: with the start at 0, the end
    // at 5 and the handle at 4, it goes to -1. SetControlPoint then brings the end to the start,
    // enforces the mode and triggers the update.
    Follow(last - 1, GetControlPoint(last - 1) + start - GetControlPoint(last));
    SetControlPoint(0, start);
  } else {
    onTriggerUpdate();
  }
}

void RudizazevaSpline::SetLoop(bool closed) {
  loop = closed;
  if (!loop || NodeCount() < 2) return;
  // Changes nothing but the lists' lengths; Finish needs a mode for both ends.
  Rearrange([](auto&) {});
  Finish();
}

// Three points around `middle`; the new node is like the one before it.
void RudizazevaSpline::Insert(int at, const Vector3& middle, const Vector3& step) {
  Rearrange([at](auto& list) { list.insert(list.begin() + at, 3, {}); });
  for (int i = 0; i < 3; ++i) points[static_cast<size_t>(at + i)] = middle + step * static_cast<float>(i - 1);
  // `at` is two behind a node inside the spline but one behind it at the end; 5 and 4 both give
  // node 1.
  const int before = (at - 1) / 3;
  modes.insert(modes.begin() + before, modes[static_cast<size_t>(before)]);
  // At the end of the spline, the first new point becomes the handle behind the old last node,
  // which has to fit that node's mode.
  EnforceMode(before * 3);
  Finish();
}

void RudizazevaSpline::AddNode(int after) {
  if (loop && after == NodeCount()) --after;  // behind a loop's last node there is nothing
  // Inside, the new points go between the two handles of the stretch; behind the last node they go
  // to the end. With points at 1, 2, 3 and 4 on a line and a velocity factor of 1, node 1 is
  // followed by 5, 6 and 7.
  const int at = std::min(GetNode(after) + 2, ControlPointCount());
  const Vector3 handle = GetControlPoint(at - 1);
  const Vector3 step = (handle - GetControlPoint(at - 2)) * fixedVelocityOnNewNode;
  Insert(at, handle + step * 2, step);
}

void RudizazevaSpline::InsertNodeFromPosition(const Vector3& world) {
  const float t = ClosestTimeFromPoint(world);
  // Undoes what GetPointWorldSpace does to an untied point: first the matrix, then the offset. The
  // node goes to the given place itself, even if that isn't on the curve.
  const Matrix4 toOwn = splineTransformMx_.Inverse();
  Insert(static_cast<int>(Find(t).first) + 2, toOwn.Point(world) - positionOffset,
         toOwn.Direction(GetVelocity(t)) * (fixedVelocityOnNewNode / 3));
}

void RudizazevaSpline::RemoveNode(int number) {
  const int node = GetNode(number);
  if (NodeCount() < 2) throw std::out_of_range("A spline needs four points.");
  // Removes the node with both handles, or at an end the three outermost points. Of seven points,
  // node 0 takes 0 to 2, node 1 takes 2 to 4 and node 2 takes 4 to 6.
  const int from = Clamp(node - 1, 0, ControlPointCount() - 3);
  Rearrange([from](auto& list) { list.erase(list.begin() + from, list.begin() + from + 3); });
  modes.erase(modes.begin() + number);
  Finish();
}

void RudizazevaSpline::ReverseAllNodes() {
  // Nodes land on nodes, as there is one point more than a multiple of three: of seven, point i
  // goes to 6 - i.
  Rearrange([](auto& list) { std::reverse(list.begin(), list.end()); });
  std::reverse(modes.begin(), modes.end());
  Finish();
}

void RudizazevaSpline::SwapNodes(int from, int to) {
  const int last = ControlPointCount() - 1;
  int a = GetNode(from), b = GetNode(to);
  if (loop) {
    // The last point of a loop stands for the first one; Finish brings the end back in line.
    a %= last;
    b %= last;
  }
  const Vector3 way = GetControlPoint(b) - GetControlPoint(a);
  // Swaps the nodes and the handles on the same side. Where an end of an open spline lacks a
  // handle, the other node's handle keeps its index and moves by the way between the nodes.
  for (int side : {-1, 0, 1}) {
    const int one = side == 0 ? a : HandleOf(a, side), other = side == 0 ? b : HandleOf(b, side);
    if (one >= 0 && other >= 0)
      Rearrange([one, other](auto& list) {
        std::swap(list[static_cast<size_t>(one)], list[static_cast<size_t>(other)]);
      });
    else if (one >= 0)
      Follow(one, GetControlPoint(one) + way);
    else if (other >= 0)
      Follow(other, GetControlPoint(other) - way);
  }
  std::swap(modes[static_cast<size_t>(a / 3)], modes[static_cast<size_t>(b / 3)]);
  Finish();
}

void RudizazevaSpline::Reset() {
  points = {{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
  // Four points make one stretch with two nodes, so there are two modes.
  modes.assign(2, BezierControlPointMode::Aligned);
  transformNodes.assign(4, {});
  tied_.clear();
}

std::vector<Ref<SceneObject>> RudizazevaSpline::ExportToTransforms() {
  std::vector<Ref<SceneObject>> objects;
  for (int i = 0; i < ControlPointCount(); ++i) {
    objects.push_back(SceneObject::Create("Point " + std::to_string(i), &Owner()));
    objects.back()->SetPosition(GetPointWorldSpace(i));
  }
  // Handles go under their nodes, 4 under 3 and 5 under 6. This takes a second loop, because the
  // node behind a handle is created after it.
  if (exportWithNodeStructure)
    for (size_t i = 0; i < objects.size(); ++i)
      if (i % 3 != 0) objects[i]->SetParent(&*objects[(i + 1) / 3 * 3]);
  return objects;
}

}  // namespace Toolkit
