#pragma once
// A path that content gives as a few points; a smooth curve leads through them.
#include "framework/base/curves/Path.h"

namespace MirelPaths {

class CurvedPathData : public PathData {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Points", m_Points), f("m_Resolution", m_Resolution); }
  void OnLoaded() override;

 private:
  std::vector<engine::Vector2> m_Points;
  int m_Resolution = 12;  // straight pieces from one point to the next
};

}  // namespace MirelPaths
