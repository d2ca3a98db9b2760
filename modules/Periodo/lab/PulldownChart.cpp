#include "modules/Periodo/lab/PulldownChart.h"

#include <algorithm>

using namespace engine;

namespace Periodo {

static constexpr float kWidth = 2.3f;

void PulldownChart::Place(const Rect& room) {
  top_ = {room.XMax() - 1.6f, room.YMax()};
  height_ = room.height + 1;
}

bool PulldownChart::Press(Vector2 at) {
  const Vector2 handle = Handle();
  if (isFalling_ || std::abs(at.x - top_.x) > kWidth / 2 + 0.3f || at.y < handle.y - 0.7f) return false;
  isHeld_ = true;
  pressedAt_ = at.y;
  grabbed_ = length_ + at.y;
  return true;
}
void PulldownChart::Drag(Vector2 to) { target_ = std::max(0.3f, grabbed_ - to.y); }

// A tap is enough, too.
void PulldownChart::Release() {
  isHeld_ = false;
  if (std::abs(target_ - kRest) < 0.15f || target_ > kPull)
    DragDown();
  else
    target_ = kRest;
}

bool PulldownChart::Tick(float seconds) {
  time_ += seconds;
  swing_ = MoveTowards(swing_, 0.15f, 0.2f * seconds);
  if (isFalling_) target_ = height_ + 0.5f;
  length_ += (target_ - length_) * Clamp01(seconds * (isHeld_ ? 16 : 5));
  return isFalling_ && length_ > height_ - 1;
}

void PulldownChart::Paint(Painter& painter, const std::vector<Color>& found) const {
  const Vector2 foot = top_ - Vector2(0, length_), handle = Handle();
  painter.Line({foot, handle + Vector2(0, 0.25f)}, 0.07f, {0.5f, 0.42f, 0.4f});
  painter.Spot(handle, 0.36f, {0.91f, 0.36f, 0.4f});
  painter.Spot(handle, 0.19f, {0.68f, 0.87f, 1});
  painter.Box({top_.x - kWidth / 2, foot.y, kWidth, length_ + 0.5f}, 0.1f, {1, 0.98f, 0.92f},
              {1, 0.95f, 0.85f});
  static constexpr int kColumns = 6;
  for (int i = 0; i * 0.34f / kColumns < length_; ++i) {  // the newest ones first, from below
    const Vector2 cell(foot.x + 0.34f * (static_cast<float>(i % kColumns) - 2.5f),
                       foot.y + 0.38f + 0.34f * static_cast<float>(i / kColumns));
    const size_t index = static_cast<size_t>(i);
    painter.Box({cell.x - 0.14f, cell.y - 0.14f, 0.28f, 0.28f}, 0.06f,
                index < found.size() ? found[found.size() - 1 - index] : Color(0.85f, 0.83f, 0.8f));
  }
  painter.Line({foot - Vector2(kWidth / 2, 0), foot + Vector2(kWidth / 2, 0)}, 0.22f, {0.24f, 0.61f, 0.91f});
}

}  // namespace Periodo
