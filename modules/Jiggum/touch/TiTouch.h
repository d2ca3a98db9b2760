#pragma once
// A finger on the screen, and who has taken it.
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {
class Camera;
}

namespace Jiggum {

class TouchReceiver;

enum class TiTouchState : int32_t { Press = 0, Hold = 1, Release = 2, Cancel = 3 };

struct TiTouch {
  int Index = 0;             // the finger's number; 0 for one that the tutorial moves
  engine::Vector2 Position;  // pixels from the bottom left
  const TouchReceiver* CurrentReceiver = nullptr;
  TiTouchState State = TiTouchState::Release;

  bool IsReleased() const { return State == TiTouchState::Release; }
  bool IsCanceled() const { return State == TiTouchState::Cancel; }
  void Cancel() {
    CurrentReceiver = nullptr;
    State = TiTouchState::Cancel;
  }
  engine::Vector2 In(const engine::Camera& camera) const;  // the point of its world below the finger
};

// The source that a touch comes from and those who follow it share it.
using TouchRef = std::shared_ptr<TiTouch>;
using TouchList = std::vector<TouchRef>;

}  // namespace Jiggum
