#pragma once
// The band that a moving object leaves behind. It begins at the object and ends with the oldest point.
#include <deque>

#include "engine/render/Renderer.h"
#include "engine/render/Ribbon.h"

namespace engine {

class TrailRenderer : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  float Seconds() const { return m_Seconds; }
  void SetSeconds(float seconds) { m_Seconds = seconds; }  // how long a point stays
  float MinDistance() const { return m_MinDistance; }
  void SetMinDistance(float distance) { m_MinDistance = distance; }
  bool IsEmitting() const { return m_Emitting; }
  void SetEmitting(bool emitting) { m_Emitting = emitting; }
  RibbonStyle& Style() { return m_Style; }
  void Clear() { points_.clear(); }
  int PointCount() const { return static_cast<int>(points_.size()); }

  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

  static void RunAll();  // once a frame, after everything has moved

 private:
  struct Point {
    Vector3 position;
    double time;
  };
  void Run();
  std::deque<Point> points_;  // the newest first; it follows the object
  float m_Seconds = 5, m_MinDistance = 0.1f;
  bool m_Emitting = true;
  RibbonStyle m_Style;
  Ref<Mesh> mesh_;
};

}  // namespace engine
