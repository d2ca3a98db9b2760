/*
 * Moves an object sideways along a sine for a short time, and calls an action once a press has
 * lasted long enough. Both run as routines that go on frame by frame and end by themselves.
 */
#include "framework/parents/screens/widgets/SmallWidgets.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/EventSystem.h"
#include "framework/parents/forms/FormInputNavigation.h"

using namespace engine;

namespace MirelStore {

// --- Shake

void Shake::Fields(FieldVisitor& f) {
  f("m_Frequency", m_Frequency), f("m_Amplitude", m_Amplitude), f("m_Duration", m_Duration);
}
Routine Shake::ShakeAsync() {
  // A second call during a shake ends here; otherwise it would take a displaced position as its
  // start.
  if (std::exchange(IsShaking, true)) co_return;
  Vector3 start = Owner().LocalPosition();
  double begin = Time::Now();
  for (double time = 0; time < m_Duration; time = Time::Now() - begin) {
    Vector3 place = Owner().LocalPosition();
    float way = m_Amplitude * static_cast<float>(std::sin(2 * kPi * m_Frequency * time));
    Owner().SetLocalPosition({start.x + way, place.y, place.z});
    co_await NextFrame();
  }
  Owner().SetLocalPosition(start);
  IsShaking = false;
}

// --- ButtonLongPress

void ButtonLongPress::OnPointerDown(PointerEvent&) {
  m_IsPressing = true;
  // After a quick release and a new press the old routine could still be waiting, and both would
  // then count.
  StopRoutine(m_LongPressRoutine);
  m_LongPressRoutine = StartRoutine(Hold());
}
void ButtonLongPress::OnPointerUp(PointerEvent&) { m_IsPressing = false; }

Routine ButtonLongPress::Hold() {
  for (float elapsed = 0; m_IsPressing; elapsed += Time::DeltaTime()) {
    if (elapsed >= m_LongPressDuration) {
      LongPressAction();
      co_return;
    }
    co_await NextFrame();
  }
}

}  // namespace MirelStore
