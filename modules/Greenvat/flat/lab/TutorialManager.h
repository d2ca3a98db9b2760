#pragma once
// The first time, the view goes by all machines, and each shows itself. Then the plant drops in.
#include <optional>
#include <vector>

#include "engine/core/Math.h"

namespace Greenvat::Flat {

class TutorialManager {
 public:
  void ShowTutorial(std::vector<float> stops) {
    stops_ = std::move(stops);
    next_ = 0;
    time_ = 0;
  }
  bool IsPlayingTutorial() const { return next_ < stops_.size(); }
  float Position() const;                     // of the view
  std::optional<size_t> Tick(float seconds);  // the stop that was reached now

 private:
  std::vector<float> stops_;
  size_t next_ = 0;
  float time_ = 0;
};

}  // namespace Greenvat::Flat
