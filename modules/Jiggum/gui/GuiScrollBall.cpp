/*
 * Reads how far the finger on the ball moved, and turns the ball by the smoothed movement of the
 * view.
 */
#include "modules/Jiggum/gui/GuiScrollBall.h"

#include "engine/input/Input.h"

using namespace engine;

namespace Jiggum {

static constexpr float kDegreesAUnit = 38;

void GuiScrollBall::Fields(FieldVisitor& f) { f("m_Ball", m_Ball); }

Vector2 GuiScrollBall::Movement() const {
  for (const Touch& touch : Input::Touches())
    if (touch.finger == finger_) return touch.delta;
  return {};
}

void GuiScrollBall::RollWith(Vector2 viewMoved) {
  // Goes half the way to the new value, so the ball runs out softly: 0.08, 0.04, 0.02 after the
  // view has stopped.
  speed_ += (viewMoved.x + viewMoved.y - speed_) * 0.5f;
  if (m_Ball && std::abs(speed_) > 0.0005f)
    m_Ball->SetLocalRotation(Quaternion::AngleAxis(-speed_ * kDegreesAUnit, {0, 0, 1}) *
                             m_Ball->LocalRotation());
}

}  // namespace Jiggum
