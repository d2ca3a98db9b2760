#pragma once
// Keeps a record for each finger that is down.
#include <memory>
#include <vector>

#include "toolkit/touch/STTouch.h"

namespace engine {
struct Touch;
}

namespace Toolkit {

using TouchList = std::vector<STTouch*>;

// Whoever plays with a mouse has its right button as a second finger.
void AddRightButton(std::vector<engine::Touch>& fingers);

class STTouchProxy {
 public:
  // The right mouse button may be a finger, too.
  explicit STTouchProxy(bool withRightButton = false);

  // Adds this frame's touches to `active`. False when there are none.
  bool Update(TouchList& active, bool withEnded);
  // Fingers that stay down are unknown from now on, until they are lifted and come down again.
  void ReleaseAllTouches(STTouchState state);

 private:
  STTouch* GetTouchById(int index) const;
  STTouch* Press(const engine::Touch& finger);
  std::vector<std::unique_ptr<STTouch>> touches_;
  const bool withRightButton_;
  TouchList touchPool_, touchList_;  // free ones; those whose finger is down
};

}  // namespace Toolkit
