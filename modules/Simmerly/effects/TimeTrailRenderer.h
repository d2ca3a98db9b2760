#pragma once
// A ribbon behind a moving thing. Each point keeps how the thing was turned and dies after a time; colours
// and widths go by its age, and may be changed while it runs.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Simmerly {

class TimeTrailRenderer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  bool emit = true;  // once off, it never grows again
  std::vector<engine::Color> colors;
  std::vector<float> widths;
  int PointCount() const { return static_cast<int>(points_.size()); }

 private:
  struct Point {
    double timeCreated;
    engine::Vector3 position;
    engine::Quaternion rotation;
  };
  Point Here() const;
  void Grow();
  void Rebuild();
  engine::Ref<engine::SceneObject> trailObj_;
  engine::Ref<engine::Mesh> mesh_;
  engine::Ref<engine::Material> material;
  std::vector<Point> points_;  // the newest first
  engine::Vector3 prevPosition_;
  float lifeTime = 1, maxAngle = 2, minVertexDistance = 0.1f, maxVertexDistance = 1,
        optimizeAngleInterval = 0.1f, optimizeDistanceInterval = 0.05f, accumulatedMovement_ = 0;
  int optimizeCount = 30, sortingOrder = 0;
  bool emittingDone_ = false;
};

// The value at a share of the way along a list of keys; `none` without any, and one key goes over into `end`.
template <class T>
T AlongKeys(const std::vector<T>& keys, float share, const T& end) {
  if (keys.size() == 1) return engine::Lerp(keys[0], end, engine::Clamp01(share));
  float at = share * static_cast<float>(keys.size() - 1);
  size_t key = std::min(static_cast<size_t>(std::max(0.f, at)), keys.size() - 2);
  return engine::Lerp(keys[key], keys[key + 1], engine::Clamp01(at - static_cast<float>(key)));
}

}  // namespace Simmerly
