#pragma once
// The closed line that the train runs on, and what stands beside it. Places on it are shares of a lap, 0
// to 1.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Tracklet {

class Track final : public engine::Component {
 public:
  static engine::Ref<Track> Instance();
  void Fields(engine::FieldVisitor& f) override { f("m_Points", m_Points), f("m_LapSeconds", m_LapSeconds); }

  void SetPoints(std::vector<engine::Vector3> points, float lapSeconds) {
    m_Points = std::move(points);
    m_LapSeconds = lapSeconds;
    line_.clear();
  }
  float Length() const;                              // units
  float LapSeconds() const { return m_LapSeconds; }  // at full speed
  engine::Vector3 PositionAt(float time) const;
  engine::Vector3 DirectionAt(float time) const;
  // Straight above or below counts as near.
  float DistanceTo(const engine::Vector3& place) const;

 private:
  const std::vector<engine::Vector3>& Line() const;  // evenly spaced, closed
  std::vector<engine::Vector3> m_Points;             // the line goes smoothly through them
  float m_LapSeconds = 100;
  mutable std::vector<engine::Vector3> line_;
  mutable float length_ = 0;
};

// Puts its object beside the track when the scene begins, looking along it.
class TrackPlace final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Time", m_Time), f("m_Behind", m_Behind), f("m_Right", m_Right), f("m_Up", m_Up), f("m_Turn", m_Turn);
  }
  void OnCreate() override;

 private:
  float m_Time = 0, m_Behind = 0;  // units behind that place
  float m_Right = 0, m_Up = 0, m_Turn = 0;
};

}  // namespace Tracklet
