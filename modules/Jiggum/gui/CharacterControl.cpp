/*
 * Notes that a finger holds the button and since when, for those who ask.
 */
#include "modules/Jiggum/gui/CharacterControl.h"

#include "engine/core/Time.h"

namespace Jiggum {

void CharacterControl::Fields(engine::FieldVisitor& f) { f("m_ActionType", m_ActionType); }

void CharacterControl::OnPointerDown(engine::PointerEvent&) {
  held_ = true;
  touchTime_ = engine::Time::Now();
}

}  // namespace Jiggum
