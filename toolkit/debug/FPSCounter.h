#pragma once
// How fast it runs: frames and physics steps a second, green from 30 on, the memory in use, red when little
// is left of it, and the last frames as a graph.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class FPSCounter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override { ++steps_; }
  void OnGui() override;

 private:
  void Sample();
  engine::Rect startRect{10, 10, 180, 20};  // of the first line
  float frequency = 0.5f;                   // seconds between two looks
  int nbDecimal = 1;
  bool updateColor = true;  // else the rates are white
  bool drawsGraph = true;

  struct Line {
    std::string text;
    engine::Color color{1, 1, 1, 1};
  };
  Line ForRate(double count, const char* unit) const;
  std::vector<Line> lines_;
  std::vector<float> graph_;  // frames a second, the newest last
  int frames_ = 0, steps_ = 0;
  double since_ = 0;
};

}  // namespace Toolkit
