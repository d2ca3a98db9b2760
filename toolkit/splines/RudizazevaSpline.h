#pragma once
// RudizazevaSpline is a curve through the scene that things move along: cubic Bezier segments between nodes.
// Times run from 0 to 1, each segment taking the same share, however long it is.
//
// It stays where it was at the first question; who moves it calls UpdateSpline().
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class SplineExtension;

// Ties a control point to an object.
struct TransformNode {
  bool enabled = true;
  engine::Ref<engine::SceneObject> transform;
  void Fields(engine::FieldVisitor& f) { f("enabled", enabled), f("transform", transform); }
};

struct SplinePositionTime {
  engine::Vector3 position;
  float time = 0;
};

// What the handles of a node do when one of them is moved.
enum class BezierControlPointMode {
  Aligned,   // the other one points the opposite way, and stays as long as it is
  Mirrored,  // it is as long, too
  Free,
};

class RudizazevaSpline : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  enum class SplineScaleMode { Local, Lossy };

  void Fields(engine::FieldVisitor& f) override;

  Vector3 GetPoint(float t);
  // With clampDirection, the end of an open spline has the direction in which it got there; else none.
  Vector3 GetDirection(float t, bool clampDirection = false);
  Vector3 GetNormal(float t, bool clampDirection = false);  // level, to the left
  // By the time of its segment, in the order of the points, also when the spline is reversed.
  Vector3 GetVelocity(float t);
  // In straight steps; the last one is left out.
  float GetLength(float resolution);

  // In `precisionSteps` steps a round. Of an open spline's very end, the time is a little less than 1.
  float ClosestTimeFromPoint(const Vector3& point, int precisionSteps = 10);
  Vector3 ClosestPointFromPosition(const Vector3& point, int precisionSteps = 10);
  SplinePositionTime ClosestSplinePositionAndTime(const Vector3& point, int precisionSteps = 10);

  int NodeCount() const { return (static_cast<int>(points.size()) - 1) / 3; }  // segments
  bool Loop() const { return loop; }
  const std::vector<Vector3>& Points() const { return points; }
  void SetPoints(
      std::vector<Vector3> newPoints);  // in the spline's own space: node, handle, handle, node ...

  // Follows its object and those that points are tied to. Raises the event when it is told to and its object
  // moved.
  void UpdateSpline(bool triggerUpdateEvent = false);
  engine::Event<> onTriggerUpdate;

  // --- Reshaping. Point 3n is node n, between its handles. All places are in the spline's own space, and objects
  // that points are tied to move with them. A node or point that isn't there throws std::out_of_range.
  int ControlPointCount() const { return static_cast<int>(points.size()); }
  int GetNode(int number) const;  // the point that it is
  Vector3 GetControlPoint(int index);
  Vector3 GetPointWorldSpace(int index);
  bool PointHasTransform(int index);
  void SetPoint(int index, const Vector3& position);  // moves nothing else
  void TranslatePoint(int index, const Vector3& way) { SetPoint(index, GetControlPoint(index) + way); }
  void TranslateSpline(const Vector3& way);  // but for tied points
  // A node takes its handles along, a handle the opposite one.
  void SetControlPoint(int index, const Vector3& point);
  BezierControlPointMode GetControlPointMode(int index) const;
  void SetControlPointMode(int index, BezierControlPointMode mode);
  void SetLoop(bool closed);
  void AddNode() { AddNode(NodeCount()); }
  void AddNode(int after);
  void InsertNodeFromPosition(const Vector3& world);  // into the segment that is nearest
  void RemoveNode(int number);
  void RemoveFirst() { RemoveNode(0); }
  void RemoveLast() { RemoveNode(NodeCount()); }
  void ReverseAllNodes();
  void SwapNodes(int from, int to);
  void Reset();  // one straight segment
  // New objects below its own, one at each point.
  std::vector<engine::Ref<engine::SceneObject>> ExportToTransforms();

  void RegisterSplineExtension(SplineExtension* extension);
  void RefreshSplineExtensions();

 private:
  Vector3 InversePoint(size_t index) const {
    return index < tied_.size() && tied_[index] ? *tied_[index] : points[index];
  }
  float MapTime(float t) const;
  struct Place {
    size_t first;  // point of the segment
    float t;       // 0..1 in it
  };
  Place Find(float t);
  Vector3 Step(float t, bool clampDirection);
  float ClosestBetween(const Vector3& point, float start, float end, int steps);
  const engine::SceneObject& Space() const { return splineTransform ? *splineTransform : Owner(); }

  int HandleOf(int node, int side) const;
  void Follow(int index, const Vector3& position);
  void EnforceMode(int index);
  template <class F>
  void Rearrange(const F& change);
  void Insert(int at, const Vector3& middle, const Vector3& step);
  void Finish();

  std::vector<Vector3> points;
  std::vector<TransformNode> transformNodes;  // as many as points, or fewer
  bool loop = false, reverse = false;
  bool timeModulus = false;  // times are shifted by timeOffset, and go round
  float timeOffset = 0;
  Vector3 positionOffset;
  engine::Ref<engine::SceneObject> splineTransform;  // whose space tied points are in; none: its own object
  SplineScaleMode scaleMode = SplineScaleMode::Local;
  std::vector<BezierControlPointMode> modes;  // of the nodes; those without one are free
  float fixedVelocityOnNewNode = 0.5f;        // how long the handles of new nodes are, by their neighbours'
  bool moveTransformsAsBeziers = false;       // tied points follow nodes and opposite handles, too
  bool exportWithNodeStructure = false;       // handles hang below their nodes

  engine::Matrix4 splineTransformMx_;
  std::vector<std::optional<Vector3>> tied_;  // where tied points were at the last update
  std::vector<engine::Ref<SplineExtension>> splineExtensions;
  bool updated_ = false;
};

}  // namespace Toolkit
